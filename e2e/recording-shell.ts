/*
 * Stands in for the native side of a Capacitor app inside a browser page. An init script installs
 * the bridge objects and keeps the recorded calls, the scripted answers and the listeners on
 * `window.recordingShell`. The app reaches this state through `nativePromise` and
 * `nativeCallback`, the test through the returned functions, which run in the page by `evaluate`.
 * The state belongs to one page load: after a reload the calls are empty and the answers are again
 * those first given.
 */
import type { Page } from '@playwright/test';

/** One call of the app to a plugin of the phone's shell, for instance `Haptics.vibrate`. */
export interface ShellCall {
  method: string;
  options: Record<string, unknown>;
}

/**
 * These become the plugin headers from which Capacitor learns what the native side offers. A
 * method that the app newly calls has to be added here to reach the recorder.
 */
const plugins = {
  App: ['getInfo', 'getState', 'getLaunchUrl', 'minimizeApp', 'exitApp'],
  Browser: ['open', 'close'],
  Haptics: ['vibrate'],
  LiveUpdate: [
    'deleteBundle',
    'downloadBundle',
    'fetchLatestBundle',
    'getCurrentBundle',
    'getDownloadedBundles',
    'ready',
    'reload',
    'setConfig',
    'setNextBundle',
  ],
  Network: ['getStatus'],
  SplashScreen: ['show', 'hide'],
  StatusBar: ['setStyle', 'setOverlaysWebView', 'setBackgroundColor', 'show', 'hide'],
};

/**
 * Puts the bridge of a phone's shell into the page, as the real shell does, so that the app and the plugins run
 * as on a phone. It records every call and answers with `answers` ("Network.getStatus": …) or nothing;
 * "failure" lets a call fail, "pending" keeps it waiting for another answer. `openedBy` is the address that starts the
 * app. To be called before the app loads.
 */
export async function putRecordingShell(
  page: Page,
  platform: 'android' | 'ios' = 'android',
  answers: Record<string, unknown> = {},
  openedBy: string | null = null,
) {
  const wifi = { connected: true, connectionType: 'wifi' };
  // The function is sent to the page as text, so it can't use variables from outside; what it
  // needs comes in as its argument.
  await page.addInitScript(
    ({ platform, answers, plugins, openedBy }) => {
      type Listener = (data: unknown) => void;
      const calls: ShellCall[] = [];
      const listeners = new Map<string, { id: string; notify: Listener }[]>();
      // Gives back the stored array itself, also when it has just been created, so that a `push`
      // on the result registers a listener.
      const listenersOf = (event: string) => listeners.get(event) ?? listeners.set(event, []).get(event)!;
      let early: [event: string, data: unknown][] = openedBy ? [['App.appUrlOpen', { url: openedBy }]] : [];
      let nextId = 1;
      const shell = {
        calls,
        answers: answers as Record<string, unknown>,
        fire(event: string, data: unknown) {
          // An event without a listener is kept and delivered to the first one that registers for
          // it.
          if (!listenersOf(event).length) early.push([event, data]);
          for (const { notify } of listenersOf(event)) notify(data);
        },
      };
      const bridge = { postMessage: () => undefined };
      const method = (rtype: string) => (name: string) => ({ name, rtype });
      // Capacitor tells the platform by these objects: `androidBridge` means Android, the WebKit
      // message handler means iOS.
      Object.assign(window, {
        recordingShell: shell,
        ...(platform === 'ios' ? { webkit: { messageHandlers: { bridge } } } : { androidBridge: bridge }),
        Capacitor: {
          PluginHeaders: Object.entries(plugins).map(([name, methods]) => ({
            name,
            methods: [
              ...methods.map(method('promise')),
              ...['addListener', 'removeListener'].map(method('callback')),
            ],
          })),
          nativePromise: async (plugin: string, name: string, options = {}) => {
            calls.push({ method: `${plugin}.${name}`, options });
            // Read anew at each use, so that an answer set by the test meanwhile releases a
            // pending call.
            const answer = () => shell.answers[`${plugin}.${name}`] ?? {};
            while (answer() === 'pending') await new Promise((resolve) => setTimeout(resolve, 20));
            if (answer() === 'failure') throw new Error(`${plugin}.${name} failed`);
            return answer();
          },
          nativeCallback: async (
            plugin: string,
            name: string,
            options: { eventName: string; callbackId?: string },
            notify: Listener,
          ) => {
            const event = `${plugin}.${options.eventName}`;
            const known = listenersOf(event);
            if (name === 'removeListener') {
              // Puts a new array in place of the old one, so a listener that removes itself while
              // `fire` runs doesn't make the loop skip the next.
              listeners.set(
                event,
                known.filter(({ id }) => id !== options.callbackId),
              );
              return;
            }
            const id = String(nextId++);
            known.push({ id, notify });
            // The shell keeps an address that opened the app until somebody listens.
            for (const [, data] of early.filter(([of]) => of === event)) notify(data);
            // Events handed over are dropped, so a second listener doesn't get them again; those
            // of other names go on waiting.
            early = early.filter(([of]) => of !== event);
            return id;
          },
        },
      });
    },
    { platform, answers: { 'Network.getStatus': wifi, ...answers }, plugins, openedBy },
  );

  const inPage = (event: string, data: unknown) =>
    page.evaluate(
      ([event, data]) =>
        (
          window as never as { recordingShell: { fire(event: string, data: unknown): void } }
        ).recordingShell.fire(event as string, data),
      [event, data] as const,
    );
  return {
    // Gives a copy of the calls so far; later ones need another call.
    calls: () =>
      page.evaluate(
        () => (window as never as { recordingShell: { calls: ShellCall[] } }).recordingShell.calls,
      ),
    answer: (method: string, answer: unknown) =>
      page.evaluate(
        ([method, answer]) => {
          (
            window as never as { recordingShell: { answers: Record<string, unknown> } }
          ).recordingShell.answers[method as string] = answer;
        },
        [method, answer] as const,
      ),
    downloaded: (progress: number) => inPage('LiveUpdate.downloadBundleProgress', { progress }),
    pause: () => inPage('App.pause', {}),
    resume: () => inPage('App.resume', {}),
    openAddress: (url: string) => inPage('App.appUrlOpen', { url }),
    changeNetwork: (connectionType: string) =>
      inPage('Network.networkStatusChange', { connected: connectionType !== 'none', connectionType }),
  };
}

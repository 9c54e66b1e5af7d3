import { Injectable } from '@angular/core';
import { App } from '@capacitor/app';
import { Capacitor, type PluginListenerHandle } from '@capacitor/core';
import { Observable } from 'rxjs';

function fromListener<Event>(
  listen: (notify: (event: Event) => void) => Promise<PluginListenerHandle>,
): Observable<Event> {
  return new Observable((subscriber) => {
    const handle = listen((event) => subscriber.next(event));
    return () => void handle.then((registered) => registered.remove());
  });
}

/**
 * The native shell around the web view. It puts its bridge into the page before the first script runs, so it is
 * ready from the start. Tests drive the same road: `e2e/recording-shell.ts` puts a bridge there that records.
 */
@Injectable({ providedIn: 'root' })
export class Shell {
  readonly inside = Capacitor.isNativePlatform();
  readonly ios = Capacitor.getPlatform() === 'ios';

  readonly paused$ = fromListener<void>((notify) => App.addListener('pause', () => notify()));
  readonly resumed$ = fromListener<void>((notify) => App.addListener('resume', () => notify()));
  /** Addresses of the app's own scheme. The shell keeps one that came too early for the first listener. */
  readonly openedAddress$ = fromListener<string>((notify) =>
    App.addListener('appUrlOpen', ({ url }) => notify(url)),
  );

  /** Settles once the listeners have heard of all that the shell has kept for them: it answers in turn. */
  async caughtUp(): Promise<void> {
    await App.getState().catch(() => undefined);
  }
}

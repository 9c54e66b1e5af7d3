import { Capacitor } from '@capacitor/core';

type Load<File = unknown> = () => Promise<File>;

/** Files of the app that could not be loaded when they were last asked for. */
const missing = new Set<Load>();

const lastTime = 'loadedAnewAt';
/** A file that is really gone must not send the driver round in circles. */
const longestRound = 60_000;

/**
 * A file of the app that comes when it is needed. Some browsers remember one that failed to load until the page is loaded
 * anew: after a moment without a line the driver would be without it for the rest of the day. So every `import()` that he
 * may wait for goes through here, and `askAgain` helps him.
 */
export function appFile<File>(load: Load<File>): Load<File> {
  return async () => {
    try {
      const file = await load();
      missing.delete(load);
      return file;
    } catch (error) {
      missing.add(load);
      throw error;
    }
  };
}

/** Without a line he would lose the app that still works. */
const isReachable = () =>
  fetch(document.baseURI, { method: 'HEAD', cache: 'no-store', signal: AbortSignal.timeout(3000) }).then(
    ({ ok }) => ok,
    () => false,
  );

/**
 * To be called where the driver asks once more for something that may lack its file. If the browser won't load that, the page
 * is loaded anew: only right after a tap, never in the middle of his work.
 */
export async function askAgain(): Promise<void> {
  const isTapped = () => !!navigator.userActivation?.isActive;
  // The phone's shell has its files with it.
  if (!missing.size || !isTapped() || Capacitor.isNativePlatform()) return;
  await Promise.allSettled([...missing].map((load) => appFile(load)()));
  if (!missing.size || Date.now() - Number(sessionStorage.getItem(lastTime)) < longestRound) return;
  if (!(await isReachable()) || !isTapped()) return;
  sessionStorage.setItem(lastTime, String(Date.now()));
  location.reload();
}

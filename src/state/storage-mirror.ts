import type { ActionReducer, MetaReducer } from '@ngrx/store';

/** A stored text that can't be read counts as absent: it must never stop the start. */
function read(key: string): unknown {
  try {
    return JSON.parse(localStorage.getItem(key) ?? 'null');
  } catch (error) {
    console.error(`storage-mirror:: the entry "${key}" can't be read and counts as absent.`, error);
    return null;
  }
}

function isRecord(value: unknown): value is Record<string, unknown> {
  return typeof value === 'object' && value !== null && !Array.isArray(value);
}

/**
 * Keeps slices of a feature in local storage, each under its own name, and lays the stored copies over the
 * initial values when the feature is registered.
 *
 * Writing waits until the frame has been painted, because a full tour takes longer to write than a frame
 * lasts, and serves all actions since. Nothing is left open when the page is hidden: the phone may end the app
 * then without another word.
 */
export function mirrored<State extends object>(...slices: (keyof State & string)[]): MetaReducer<State> {
  return (reducer: ActionReducer<State>): ActionReducer<State> => {
    let latest: State | undefined;
    let waiting = false;
    let refused = false;
    const written = new Map<string, unknown>();

    const write = () => {
      waiting = false;
      if (!latest) return;
      const present = new Set(Object.keys(localStorage));
      for (const slice of slices) {
        const value = latest[slice];
        if (value === written.get(slice) && present.has(slice)) continue;
        try {
          if (value === undefined || value === null) localStorage.removeItem(slice);
          else localStorage.setItem(slice, JSON.stringify(value));
          written.set(slice, value);
          refused = false;
        } catch (error) {
          if (!refused) console.error(`storage-mirror:: writing "${slice}" was refused.`, error);
          refused = true;
        }
      }
    };
    const writeSoon = () => {
      if (waiting) return;
      waiting = true;
      if (document.hidden) setTimeout(write);
      else requestAnimationFrame(() => setTimeout(write));
    };
    document.addEventListener('visibilitychange', () => document.hidden && write());
    addEventListener('pagehide', write);

    let registered = false;
    return (state, action) => {
      let next = reducer(state, action);
      if (!registered) {
        registered = true;
        const restored = { ...next };
        for (const slice of slices) {
          const stored = read(slice);
          if (isRecord(stored)) restored[slice] = { ...next[slice], ...stored } as State[typeof slice];
        }
        next = restored;
      }
      latest = next;
      writeSoon();
      return next;
    };
  };
}

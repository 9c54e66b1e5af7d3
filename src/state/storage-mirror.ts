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

/** Records never change in place, so the text of one that is still there stays valid. */
const texts = new WeakMap<object, string | undefined>();

/**
 * The JSON text of a slice, in which only changed records are written anew. `levels` tells how deep the records lie
 * (slice, list, `entities`, record). On a phone the text of a full tour takes 50 ms otherwise, after every scan;
 * a list of waiting commands grows as long in a cellar.
 */
export function jsonText(value: unknown, levels = 3): string | undefined {
  if (typeof value !== 'object' || value === null) return JSON.stringify(value);
  if (levels > 0 && Object.getPrototypeOf(value) === Object.prototype && !('toJSON' in value)) {
    const fields = Object.entries(value).map(([name, field]) => [name, jsonText(field, levels - 1)]);
    const written = fields.filter(([, text]) => text !== undefined);
    return `{${written.map(([name, text]) => `${JSON.stringify(name)}:${text}`).join(',')}}`;
  }
  if (levels > 0 && Array.isArray(value) && typeof value[0] === 'object') {
    return `[${value.map((part) => jsonText(part, 0) ?? 'null').join(',')}]`;
  }
  if (!texts.has(value)) texts.set(value, JSON.stringify(value));
  return texts.get(value);
}

/**
 * Keeps slices of a feature in local storage, each under its own name, and lays the stored copies over the
 * initial values when the feature is registered.
 *
 * Writing waits until the frame has been painted, because a full tour takes longer to write than a frame
 * lasts, and serves all actions since; after a long one the next waits, two seconds at most. Nothing is left open when
 * the page is hidden: the phone may end the app then without another word.
 */
export function mirrored<State extends object>(...slices: (keyof State & string)[]): MetaReducer<State> {
  return (reducer: ActionReducer<State>): ActionReducer<State> => {
    let latest: State | undefined;
    let waiting = false;
    let refused = false;
    let earliest = 0;
    const written = new Map<string, unknown>();

    const write = () => {
      waiting = false;
      if (!latest) return;
      const begun = performance.now();
      const present = new Set(Object.keys(localStorage));
      for (const slice of slices) {
        const value = latest[slice];
        if (value === written.get(slice) && present.has(slice)) continue;
        try {
          if (value === undefined || value === null) localStorage.removeItem(slice);
          else localStorage.setItem(slice, jsonText(value)!);
          written.set(slice, value);
          refused = false;
        } catch (error) {
          if (!refused) console.error(`storage-mirror:: writing "${slice}" was refused.`, error);
          refused = true;
        }
      }
      const ended = performance.now();
      earliest = ended + Math.min(10 * (ended - begun), 2000);
    };
    const writeSoon = () => {
      if (waiting) return;
      waiting = true;
      if (document.hidden) setTimeout(write);
      else requestAnimationFrame(() => setTimeout(write, earliest - performance.now()));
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

import type { ActionReducer, MetaReducer } from '@ngrx/store';
import { afterPaint } from '../device/after-paint';
import { parsed, restored } from './readable';

export function readEntry(key: string): unknown {
  return parsed(localStorage.getItem(key), key);
}

/** Records never change in place, so the text of one that is still there stays valid. */
const texts = new WeakMap<object, string>();

function append(parts: string[], value: unknown, levels: number): void {
  if (typeof value !== 'object' || value === null) {
    parts.push(JSON.stringify(value) ?? 'null');
  } else if (levels > 0 && Object.getPrototypeOf(value) === Object.prototype && !('toJSON' in value)) {
    let before = '{';
    for (const [name, field] of Object.entries(value)) {
      if (field === undefined) continue;
      parts.push(before, JSON.stringify(name), ':');
      append(parts, field, levels - 1);
      before = ',';
    }
    parts.push(before === '{' ? '{}' : '}');
  } else if (levels > 0 && Array.isArray(value) && typeof value[0] === 'object') {
    value.forEach((item, index) => {
      parts.push(index ? ',' : '[');
      append(parts, item, 0);
    });
    parts.push(']');
  } else {
    const text = texts.get(value) ?? JSON.stringify(value);
    texts.set(value, text);
    parts.push(text);
  }
}

/**
 * The JSON text of a slice, in which only changed records are written anew: a full tour, or the commands that wait in
 * a cellar, take three times as long otherwise, after every scan. `levels` tells how deep the records lie at most
 * (slice, list, `entities`).
 */
export function jsonText(value: unknown, levels = 0): string {
  const parts: string[] = [];
  append(parts, value, levels);
  return parts.join('');
}

/** Holds the slices too, up to the last moment before a sudden end. */
export interface DurableCopy<State> {
  /** What the last run has left of a slice, wherever that lies. */
  read(slice: keyof State & string): unknown;
  keep(state: State): void;
  /** Called in the turn in which local storage was written. */
  noteMirrored(): void;
}

/** So long must nothing have happened before a visible page writes. */
const quiet = 1000;

/**
 * Keeps slices of a feature in local storage, each under its own name, and lays the stored copies over the
 * initial values when the feature is registered.
 *
 * They are written whole, which takes a phone 40 ms with a full tour: whenever the page is hidden, as the phone may end
 * the app then without another word, and otherwise between two scans and for a thousandth of the time at most.
 */
export function mirrored<State extends object>(
  slices: readonly (keyof State & string)[],
  copy?: DurableCopy<State>,
): MetaReducer<State> {
  return (reducer: ActionReducer<State>): ActionReducer<State> => {
    let latest: State | undefined;
    let changedAt = 0;
    let waiting = false;
    let refused = false;
    // The first screen comes first.
    let earliest = 2000;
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
          else localStorage.setItem(slice, jsonText(value, 3));
          written.set(slice, value);
          refused = false;
        } catch (error) {
          if (!refused) console.error(`storage-mirror:: writing "${slice}" was refused.`, error);
          refused = true;
        }
      }
      copy?.noteMirrored();
      const ended = performance.now();
      earliest = ended + 1000 * (ended - begun);
    };
    const writeInQuiet = () => {
      const rest = Math.max(earliest, changedAt + quiet) - performance.now();
      if (rest > 0 && !document.hidden) afterPaint(writeInQuiet, rest);
      else write();
    };
    const writeSoon = () => {
      changedAt = performance.now();
      if (waiting) return;
      waiting = true;
      afterPaint(writeInQuiet, quiet);
    };
    document.addEventListener('visibilitychange', () => document.hidden && write());
    addEventListener('pagehide', write);

    let registered = false;
    return (state, action) => {
      let next = reducer(state, action);
      if (!registered) {
        registered = true;
        next = { ...next };
        for (const slice of slices) {
          const stored = copy ? copy.read(slice) : readEntry(slice);
          if (stored) next[slice] = restored(next[slice], stored, slice) as State[typeof slice];
        }
      }
      if (next !== latest) copy?.keep(next);
      latest = next;
      writeSoon();
      return next;
    };
  };
}

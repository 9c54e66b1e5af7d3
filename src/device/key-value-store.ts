import { Injectable } from '@angular/core';
import { type Observable, filter, fromEvent, map } from 'rxjs';

/** Keeps the entries apart from the mirrored store slices, one of which is called "lang" like an entry here. */
const prefix = 'vexo/vexo/';

@Injectable({ providedIn: 'root' })
export class KeyValueStore {
  /** The value stored under the key, or null. One that can't be read counts as absent: it must not stop the start. */
  async get<Value = string>(key: string): Promise<Value | null> {
    try {
      return JSON.parse(localStorage.getItem(prefix + key) ?? 'null') as Value | null;
    } catch (error) {
      console.error(`KeyValueStore:: the entry "${key}" can't be read and counts as absent.`, error);
      return null;
    }
  }

  async set(key: string, value: unknown): Promise<void> {
    localStorage.setItem(prefix + key, JSON.stringify(value ?? null));
  }

  async remove(key: string): Promise<void> {
    localStorage.removeItem(prefix + key);
  }

  /** What another window of the browser writes under the key; null when it removes the entry. */
  changedElsewhere<Value>(key: string): Observable<Value | null> {
    return fromEvent<StorageEvent>(window, 'storage').pipe(
      filter((change) => change.key === prefix + key),
      map(({ newValue }) => JSON.parse(newValue ?? 'null')),
    );
  }
}

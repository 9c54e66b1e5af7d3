import { Injectable } from '@angular/core';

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
}

/*
 * Writes and reads small values by key through the key-value store, and logs a failed write
 * instead of passing it on.
 */
import { Injectable, inject } from '@angular/core';
import { BehaviorSubject, type Observable, from, map } from 'rxjs';
import { KeyValueStore } from './key-value-store';

/** Small things that may get lost. */
@Injectable({ providedIn: 'root' })
export class TempStorageService {
  private readonly store = inject(KeyValueStore);

  /** The key written last. */
  readonly keyChange$ = new BehaviorSubject<string | null>(null);

  setValue(key: string, value: unknown): void {
    this.store
      .set(key, value)
      .catch((error) => console.error(`TempStorageService:: "${key}" was not written.`, error));
    // Does not wait for the write.
    this.keyChange$.next(key);
  }

  getValue<Value>(key: string, defaultValue: Value): Observable<Value> {
    // `0`, `''` and `false` come back as stored; null and undefined give the default.
    return from(this.store.get<Value>(key)).pipe(map((value) => value ?? defaultValue));
  }
}

import { Injectable } from '@angular/core';

/** A command's place among those that still count, or the mark that it needs nothing more. */
export type JournalRecord =
  | { readonly id: string; readonly list: string; readonly place: number; readonly text: string }
  | { readonly id: string; readonly settledAt: number };

const storeName = 'commands';

function settled<Result>(request: IDBRequest<Result>): Promise<Result> {
  return new Promise((resolve, reject) => {
    request.onsuccess = () => resolve(request.result);
    request.onerror = () => reject(request.error);
  });
}

/**
 * One record per command, on disk before the driver has the next container in front of the camera. Local
 * storage is no such place: the web view writes it seconds late, and a phone that is switched off in between
 * forgets the scans of those seconds.
 */
@Injectable({ providedIn: 'root' })
export class CommandJournal {
  private database?: Promise<IDBDatabase>;
  private changes = new Map<string, JournalRecord | null>();
  private writing = false;

  /** Fails in the end when the database hangs: the driver has to get into the app all the same. */
  read(): Promise<JournalRecord[]> {
    return Promise.race([
      this.readAll(),
      new Promise<never>((_, reject) => setTimeout(() => reject(new Error('No answer in time.')), 5000)),
    ]);
  }

  private async readAll(): Promise<JournalRecord[]> {
    const transaction = (await this.open()).transaction(storeName);
    return settled<JournalRecord[]>(transaction.objectStore(storeName).getAll());
  }

  /**
   * All changes of one turn go to disk together and only the last one of each command, so that a command on its
   * way from list to list is never missing there.
   */
  write(record: JournalRecord): void {
    this.change(record.id, record);
  }

  forget(id: string): void {
    this.change(id, null);
  }

  private change(id: string, record: JournalRecord | null): void {
    this.changes.set(id, record);
    if (this.writing) return;
    this.writing = true;
    queueMicrotask(() => void this.flush());
  }

  private async flush(): Promise<void> {
    let failures = 0;
    while (this.changes.size && failures < 2) {
      const batch = this.changes;
      this.changes = new Map();
      try {
        await this.commit(batch);
        failures = 0;
      } catch (error) {
        failures++;
        this.changes = new Map([...batch, ...this.changes]);
        // A web view that has slept for long loses its connection. A new one works at once.
        this.database = undefined;
        if (failures === 2)
          console.error('CommandJournal:: writing fails; the next change tries again.', error);
      }
    }
    this.writing = false;
  }

  private async commit(batch: Map<string, JournalRecord | null>): Promise<void> {
    const database = await this.open();
    const transaction = database.transaction(storeName, 'readwrite', { durability: 'strict' });
    const store = transaction.objectStore(storeName);
    for (const [id, record] of batch) {
      if (record) store.put(record);
      else store.delete(id);
    }
    // Otherwise it ends only once the page has read the answers: a phone busy with drawing the scan would lose it.
    transaction.commit();
    await new Promise<void>((resolve, reject) => {
      transaction.oncomplete = () => resolve();
      transaction.onabort = () => reject(transaction.error);
    });
  }

  private open(): Promise<IDBDatabase> {
    this.database ??= (() => {
      const request = indexedDB.open('fenroManager', 1);
      request.onupgradeneeded = () => request.result.createObjectStore(storeName, { keyPath: 'id' });
      return settled(request);
    })();
    return this.database;
  }
}

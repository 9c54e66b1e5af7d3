import { inject, signal } from '@angular/core';
import { FirstScreen } from './first-screen';

/** Where space runs low, a browser clears whatever it hasn't promised to keep. Some ask the driver first. */
export function askForLastingStorage(): void {
  void inject(FirstScreen).shown.then(() => navigator.storage?.persist?.());
}

interface Keyed {
  readonly id: string;
}

function settled<Result>(request: IDBRequest<Result>): Promise<Result> {
  return new Promise((resolve, reject) => {
    request.onsuccess = () => resolve(request.result);
    request.onerror = () => reject(request.error);
  });
}

/**
 * Records that are on disk before the driver has the next container in front of the camera. Local storage is no such
 * place: the web view writes it seconds late, and a phone that is switched off in between forgets those seconds.
 *
 * Every user has a database of its own. In a shared one a new user would need a new version, which an app that has
 * been taken back to its last update can't open any more: the driver's commands would be out of its reach.
 */
export class DurableRecords<Item extends Keyed> {
  private database?: Promise<IDBDatabase>;
  private changes = new Map<string, Item | null>();

  /** Settles once every change so far is on disk, or has been refused. Null when there is nothing to wait for. */
  writing: Promise<void> | null = null;
  /** Nothing more gets to disk, mostly as the phone is full: what is written now ends with the battery. */
  readonly failing = signal(false);

  constructor(
    private readonly name: string,
    private readonly storeName = 'records',
  ) {
    // The first screen waits for what will be read. Whoever reads it hears of a failure.
    void this.open().catch(() => undefined);
  }

  /** Fails in the end when the database hangs: the driver has to get into the app all the same. */
  read(): Promise<Item[]> {
    return Promise.race([
      this.readAll(),
      new Promise<never>((_, reject) => setTimeout(() => reject(new Error('No answer in time.')), 5000)),
    ]);
  }

  private async readAll(): Promise<Item[]> {
    const transaction = (await this.open()).transaction(this.storeName);
    return settled<Item[]>(transaction.objectStore(this.storeName).getAll());
  }

  /**
   * All changes of one turn go to disk together and only the last one of each record, so that a command on its
   * way from list to list is never missing there.
   */
  write(record: Item): void {
    this.change(record.id, record);
  }

  forget(id: string): void {
    this.change(id, null);
  }

  private change(id: string, record: Item | null): void {
    this.changes.set(id, record);
    this.writing ??= Promise.resolve().then(() => this.flush());
  }

  private async flush(): Promise<void> {
    let failures = 0;
    while (this.changes.size && failures < 2) {
      const batch = this.changes;
      this.changes = new Map();
      try {
        await this.commit(batch);
        failures = 0;
        this.failing.set(false);
      } catch (error) {
        failures++;
        this.changes = new Map([...batch, ...this.changes]);
        // A web view that has slept for long loses its connection. A new one works at once.
        this.database = undefined;
        if (failures === 2) {
          console.error(`DurableRecords:: writing "${this.name}" fails; the next change tries again.`, error);
          this.failing.set(true);
        }
      }
    }
    this.writing = null;
  }

  private async commit(batch: Map<string, Item | null>): Promise<void> {
    const database = await this.open();
    const transaction = database.transaction(this.storeName, 'readwrite', { durability: 'strict' });
    const store = transaction.objectStore(this.storeName);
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

  private async open(): Promise<IDBDatabase> {
    this.database ??= (() => {
      const request = indexedDB.open(this.name, 1);
      request.onupgradeneeded = () => request.result.createObjectStore(this.storeName, { keyPath: 'id' });
      return settled(request);
    })();
    return this.database;
  }
}

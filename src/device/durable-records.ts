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

const longestSilence = 5000;

/** A database may hang, and whoever waits for it with it. */
function inTime<Result>(work: Promise<Result>): Promise<Result> {
  let timer: ReturnType<typeof setTimeout>;
  const end = new Promise<never>((_, reject) => {
    timer = setTimeout(() => reject(new Error('No answer in time.')), longestSilence);
  });
  return Promise.race([work, end]).finally(() => clearTimeout(timer));
}

/**
 * An iPhone ends the process that serves the databases when it likes, mostly while the app sleeps. From then on this
 * document can't open any, but a new one can, be it an empty frame's. All databases share it.
 */
let frame: HTMLIFrameElement | undefined;

const databases = () => frame?.contentWindow?.indexedDB ?? indexedDB;

function databasesAnew(dead: IDBFactory): IDBFactory {
  if (databases() === dead) {
    const last = frame;
    // Others may still be asking there, and would never hear that it is in vain.
    setTimeout(() => last?.remove(), longestSilence);
    frame = document.createElement('iframe');
    frame.hidden = true;
    document.body.append(frame);
  }
  return databases();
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
  /** All of them, not only the changes: a database that disappears under the running app has to be filled again. */
  private readonly records = new Map<string, Item>();
  private changed = new Set<string>();
  private later?: ReturnType<typeof setTimeout>;

  /** Settles once every change so far is on disk, or has been refused. Null when there is nothing to wait for. */
  writing: Promise<void> | null = null;
  /** Nothing more gets to disk: what is written now ends with the battery. */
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
    return inTime(this.readAll());
  }

  private async readAll(): Promise<Item[]> {
    const transaction = (await this.open()).transaction(this.storeName);
    const records = await settled<Item[]>(transaction.objectStore(this.storeName).getAll());
    for (const record of records) if (!this.changed.has(record.id)) this.records.set(record.id, record);
    return records;
  }

  /**
   * All changes of one turn go to disk together and only the last one of each record, so that a command on its
   * way from list to list is never missing there.
   */
  write(record: Item): void {
    this.records.set(record.id, record);
    this.change(record.id);
  }

  forget(id: string): void {
    this.records.delete(id);
    this.change(id);
  }

  private change(id: string): void {
    this.changed.add(id);
    this.save();
  }

  private save(): void {
    this.writing ??= Promise.resolve().then(() => this.flush());
  }

  /** What is refused twice is told to the driver, and tried again with the next change or a little later. */
  private async flush(): Promise<void> {
    clearTimeout(this.later);
    let failures = 0;
    do {
      try {
        await this.commit();
        failures = 0;
        this.failing.set(false);
      } catch (error) {
        this.database = undefined;
        if (++failures === 1) {
          await new Promise((resolve) => setTimeout(resolve, 250));
          continue;
        }
        if (!this.failing()) console.error(`DurableRecords:: "${this.name}" can't be written.`, error);
        this.failing.set(true);
        this.later = setTimeout(() => this.save(), longestSilence);
        break;
      }
    } while (this.changed.size);
    this.writing = null;
  }

  private async commit(): Promise<void> {
    const database = await inTime(this.open());
    const batch = this.changed;
    this.changed = new Set();
    try {
      const transaction = database.transaction(this.storeName, 'readwrite', { durability: 'strict' });
      const store = transaction.objectStore(this.storeName);
      for (const id of batch) {
        const record = this.records.get(id);
        if (record) store.put(record);
        else store.delete(id);
      }
      // Otherwise it ends only once the page has read the answers: a phone busy with drawing the scan would lose it.
      transaction.commit();
      await inTime(
        new Promise<void>((resolve, reject) => {
          transaction.oncomplete = () => resolve();
          transaction.onabort = () => reject(transaction.error);
        }),
      );
    } catch (error) {
      for (const id of batch) this.changed.add(id);
      throw error;
    }
  }

  private open(): Promise<IDBDatabase> {
    return (this.database ??= this.connect());
  }

  private async connect(): Promise<IDBDatabase> {
    const source = databases();
    try {
      return await this.openIn(source);
    } catch {
      return this.openIn(databasesAnew(source));
    }
  }

  private async openIn(source: IDBFactory): Promise<IDBDatabase> {
    const request = source.open(this.name, 1);
    request.onupgradeneeded = () => {
      request.result.createObjectStore(this.storeName, { keyPath: 'id' });
      for (const id of this.records.keys()) this.changed.add(id);
    };
    const database = await inTime(settled(request));
    // The next scan must not be the first to find out.
    database.onclose = () => {
      this.database = undefined;
      this.save();
    };
    return database;
  }
}

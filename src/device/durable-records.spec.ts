// @vitest-environment jsdom
import 'fake-indexeddb/auto';
import { IDBFactory, IDBObjectStore, IDBTransaction, forceCloseDatabase } from 'fake-indexeddb';
import { beforeEach, expect, it, vi } from 'vitest';
import { CommandJournal, type JournalRecord } from './command-journal';
import { DurableRecords } from './durable-records';

const waiting = (id: string, place = 1) => ({ id, list: 'commandQueue', place, text: '{}' });
const phone = () => new DurableRecords<JournalRecord>('phone');
/**
 * Reads through a new instance at each try, so only what has reached the database counts, not what
 * the writing one still holds in memory. The records come sorted by id.
 */
const found = (records: JournalRecord[]) =>
  vi.waitFor(async () => expect(await phone().read()).toEqual(records), 10_000);

beforeEach(() => void (globalThis.indexedDB = new IDBFactory()));

it('finds every record again as it was written last, and never misses one that changes twice in a turn', async () => {
  const put = vi.spyOn(IDBObjectStore.prototype, 'put');
  const commit = vi.spyOn(IDBTransaction.prototype, 'commit');
  const journal = phone();
  journal.write(waiting('a'));
  journal.write({ id: 'b', settledAt: 1 });
  journal.write({ ...waiting('b'), list: 'commandStack' });
  await found([waiting('a'), { ...waiting('b'), list: 'commandStack' }]);
  // Three changes but two puts: the flush starts only after the turn, when b is down to its last
  // state.
  expect(put).toHaveBeenCalledTimes(2);
  // Any other transaction is done before its records are on disk.
  expect(put.mock.contexts[0]).toMatchObject({ transaction: { durability: 'strict' } });
  expect(commit).toHaveBeenCalledOnce();
  journal.write({ id: 'a', settledAt: 2 });
  journal.forget('b');
  await found([{ id: 'a', settledAt: 2 }]);
});

it('tells of a write that is refused twice, and brings it to disk once that is over', async () => {
  const report = vi.spyOn(console, 'error').mockReturnValue();
  const put = vi.spyOn(IDBObjectStore.prototype, 'put').mockImplementation(() => {
    throw new DOMException('full', 'QuotaExceededError');
  });
  const journal = phone();
  journal.write(waiting('a'));
  await vi.waitFor(() => expect(journal.failing()).toBe(true));
  expect(put).toHaveBeenCalledTimes(2);
  expect(report).toHaveBeenCalledOnce();
  put.mockRestore();
  // The refused batch went back among the changes, so this write takes a along without waiting for
  // the timer.
  journal.write(waiting('b'));
  await found([waiting('a'), waiting('b')]);
  expect(journal.failing()).toBe(false);
});

it('waits for no database that hangs: the app starts, and the driver is told that his scans are not safe', async () => {
  vi.spyOn(console, 'error').mockReturnValue();
  vi.useFakeTimers();
  // Such a request never fires an event, so only the time limits can end the waiting.
  vi.spyOn(indexedDB, 'open').mockReturnValue({} as IDBOpenDBRequest);
  const journal = phone();
  const reading = expect(journal.read()).rejects.toThrow('No answer in time.');
  journal.write(waiting('a'));
  // The read gives up after 5000 ms. The write has two tries, with a pause between them: 5000 +
  // 250 + 5000 = 10,250 ms until it counts as failing.
  await vi.advanceTimersByTimeAsync(11_000);
  await reading;
  expect(journal.failing()).toBe(true);
  vi.useRealTimers();
});

it('fills a database anew that disappears under the running app', async () => {
  const lastRun = phone();
  lastRun.write(waiting('a'));
  await lastRun.writing;
  const journal = phone();
  // Brings a into this instance's memory. Without it only b could be written again.
  await journal.read();
  journal.write(waiting('b', 2));
  await journal.writing;
  const lost = await journal['database'];
  globalThis.indexedDB = new IDBFactory();
  forceCloseDatabase(lost as never);
  // The journal itself has to create the new database. If the check below opened it first, the
  // journal would meet a finished version 1, get no upgrade event and write nothing back.
  await vi.waitFor(async () => expect(await indexedDB.databases()).toHaveLength(1));
  await found([waiting('a'), waiting('b', 2)]);
});

it('finds the commands that phones hold since the first journal', async () => {
  // Names and version are spelled out here, so that changing them in the journal makes this fail.
  const request = indexedDB.open('fenroManager', 1);
  request.onupgradeneeded = () =>
    request.result.createObjectStore('commands', { keyPath: 'id' }).put(waiting('a'));
  await vi.waitFor(() => expect(request.readyState).toBe('done'));
  expect(await new CommandJournal().read()).toEqual([waiting('a')]);
});

import 'fake-indexeddb/auto';
import { IDBFactory, IDBObjectStore, IDBTransaction } from 'fake-indexeddb';
import { beforeEach, expect, it, vi } from 'vitest';
import { CommandJournal, type JournalRecord } from './command-journal';
import { DurableRecords } from './durable-records';

const waiting = (id: string, place = 1) => ({ id, list: 'commandQueue', place, text: '{}' });
const phone = () => new DurableRecords<JournalRecord>('phone');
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
  expect(put).toHaveBeenCalledTimes(2);
  // Any other transaction is done before its records are on disk.
  expect(put.mock.contexts[0]).toMatchObject({ transaction: { durability: 'strict' } });
  expect(commit).toHaveBeenCalledOnce();
  journal.write({ id: 'a', settledAt: 2 });
  journal.forget('b');
  await found([{ id: 'a', settledAt: 2 }]);
});

it('tries a refused write once more at once, then with the next change', async () => {
  const report = vi.spyOn(console, 'error').mockReturnValue();
  const refuse = () => {
    throw new DOMException('full', 'QuotaExceededError');
  };
  vi.spyOn(IDBObjectStore.prototype, 'put').mockImplementationOnce(refuse).mockImplementationOnce(refuse);
  const journal = phone();
  journal.write(waiting('a'));
  await vi.waitFor(() => expect(report).toHaveBeenCalledOnce());
  journal.write(waiting('b'));
  await found([waiting('a'), waiting('b')]);
});

it('gives up reading a database that hangs, or the app would never start', async () => {
  vi.useFakeTimers();
  vi.spyOn(indexedDB, 'open').mockReturnValue({} as IDBOpenDBRequest);
  const reading = expect(phone().read()).rejects.toThrow('No answer in time.');
  vi.advanceTimersByTime(5000);
  vi.useRealTimers();
  await reading;
});

it('finds the commands that phones hold since the first journal', async () => {
  const request = indexedDB.open('fenroManager', 1);
  request.onupgradeneeded = () =>
    request.result.createObjectStore('commands', { keyPath: 'id' }).put(waiting('a'));
  await vi.waitFor(() => expect(request.readyState).toBe('done'));
  expect(await new CommandJournal().read()).toEqual([waiting('a')]);
});

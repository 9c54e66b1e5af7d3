// @vitest-environment jsdom
import { TestBed } from '@angular/core/testing';
import { type Action, Store } from '@ngrx/store';
import { expect, it, vi } from 'vitest';
import { CommandJournal, type JournalRecord } from '../device/command-journal';
import { fenroManagerReducer, initialFenroManagerState } from '../state/fenro-manager';
import { RequestLists } from './request-lists';

/**
 * The trace id inside the action is what ties a stored entry to its journal record, so it doubles
 * as the record's id below. All commands share the key 'k', which must not matter for the merge.
 */
const command = (traceId: string) => ({
  key: 'k',
  method: 1,
  type: 0,
  action: { fenroManager: { traceId }, type: 'k' },
  error: null,
  date: null,
});
const listed = (id: string, list: string, place: number): JournalRecord => ({
  id,
  list,
  place,
  text: JSON.stringify(command(id)),
});

/** What the journal holds, or why it can't be read. */
type Disk = Map<string, JournalRecord> | Error;

/**
 * Keyed by id, so a later record of the same command replaces the earlier one, as when a settled
 * mark takes the place of a waiting command.
 */
const onDisk = (...records: JournalRecord[]) => new Map(records.map((record) => [record.id, record]));

/** Starts with the stored text as an earlier run left it. */
async function restart(stored: object, disk: Disk) {
  const written = disk instanceof Error ? onDisk() : disk;
  let fenroManager = { ...initialFenroManagerState, ...stored };
  // A fresh TestBed builds a new RequestLists, as a new run of the app would. Only the map passed
  // in as the disk outlives it.
  TestBed.resetTestingModule();
  TestBed.configureTestingModule({
    providers: [
      {
        provide: Store,
        useValue: {
          selectSignal: (selector: (state: object) => unknown) => () =>
            selector({ TeskFenroManager: { fenroManager } }),
          dispatch: (action: Action) => (fenroManager = fenroManagerReducer(fenroManager, action)),
        },
      },
      {
        provide: CommandJournal,
        useValue: {
          read: async () => {
            // Thrown inside an async function, this reaches restore() as a rejected promise.
            if (disk instanceof Error) throw disk;
            return [...disk.values()];
          },
          write: (record: JournalRecord) => written.set(record.id, record),
          forget: (id: string) => written.delete(id),
        },
      },
    ],
  });
  // The constructor takes the stored lists first; restore() then merges the journal into them and
  // dispatches the three command lists.
  await TestBed.inject(RequestLists).restore();
  const traces = (list: readonly object[]) =>
    list.map((entry) => (entry as ReturnType<typeof command>).action.fenroManager.traceId);
  // Read from the reduced state and not from RequestLists, so the update actions are covered as
  // well.
  return {
    stack: traces(fenroManager.commandStack._values),
    queue: traces(fenroManager.commandQueue),
    failed: traces(fenroManager.commandFailed),
  };
}

it('believes the journal, and takes from the stored text only what the journal has never heard of', async () => {
  const stored = {
    commandStack: { _values: [command('accepted')] },
    commandQueue: [command('in flight'), command('unknown'), command('accepted long ago')],
  };
  // Places decide the order, not the sequence of records: 'first' at 6 comes before 'second' at 7.
  // Of the stored commands only 'unknown' has no record, so it alone is appended, behind them.
  const disk = onDisk(
    listed('refused', 'commandFailed', 9),
    listed('second', 'commandQueue', 7),
    listed('first', 'commandQueue', 6),
    listed('in flight', 'commandStack', 5),
    { id: 'accepted', settledAt: Date.now() },
    { id: 'accepted long ago', settledAt: 0 },
    { id: 'accepted today', settledAt: Date.now() },
    { id: 'forgotten', settledAt: 0 },
  );
  expect(await restart(stored, disk)).toEqual({
    stack: ['in flight'],
    queue: ['first', 'second', 'unknown'],
    failed: ['refused'],
  });
  // A mark goes once it is over a day old and no stored text names its command. 'forgotten' meets
  // both conditions; 'accepted today' is too young.
  expect(['accepted today', 'forgotten'].map((id) => disk.has(id))).toEqual([true, false]);
});

it('keeps the order when the clock was set back, and brings back nothing that was cleared', async () => {
  // The place lies a minute ahead of the clock. Merging raises the last place to it, so 'second'
  // gets that place plus one instead of the current time, which would sort it first.
  const disk = onDisk(listed('first', 'commandQueue', Date.now() + 60_000));
  const stored = { commandQueue: [command('second')] };
  await restart(stored, disk);
  expect((await restart({}, disk)).queue).toEqual(['first', 'second']);
  // Clearing writes a settled mark over each record. The stored text still names 'second', but the
  // journal now knows it, so it stays away.
  TestBed.inject(RequestLists).clear();
  expect((await restart(stored, disk)).queue).toEqual([]);
});

it('starts with the stored text alone when the journal is empty or broken', async () => {
  // The entry without an action is dropped in the constructor, before any merge.
  const stored = {
    commandStack: { _values: [command('in flight')] },
    commandQueue: [command('first'), { key: 'without an action' }, command('second')],
  };
  const found = { stack: ['in flight'], queue: ['first', 'second'], failed: [] };
  expect(await restart(stored, onDisk())).toEqual(found);
  const report = vi.spyOn(console, 'error').mockReturnValue();
  expect(await restart(stored, new Error('corrupt'))).toEqual(found);
  expect(report).toHaveBeenCalledOnce();
});

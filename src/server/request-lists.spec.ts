// @vitest-environment jsdom
import { TestBed } from '@angular/core/testing';
import { type Action, Store } from '@ngrx/store';
import { expect, it, vi } from 'vitest';
import { CommandJournal, type JournalRecord } from '../device/command-journal';
import { fenroManagerReducer, initialFenroManagerState } from '../state/fenro-manager';
import { RequestLists } from './request-lists';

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

/** The stored text as an earlier run left it, and what the journal says, or why it can't be read. */
async function restart(stored: object, journal: JournalRecord[] | Error) {
  const forgotten: string[] = [];
  let fenroManager = { ...initialFenroManagerState, ...stored };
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
            if (journal instanceof Error) throw journal;
            return journal;
          },
          write: () => undefined,
          forget: (id: string) => forgotten.push(id),
        },
      },
    ],
  });
  await TestBed.inject(RequestLists).restore();
  const traces = (list: readonly object[]) =>
    list.map((entry) => (entry as ReturnType<typeof command>).action.fenroManager.traceId);
  return {
    stack: traces(fenroManager.commandStack._values),
    queue: traces(fenroManager.commandQueue),
    failed: traces(fenroManager.commandFailed),
    forgotten,
  };
}

it('believes the journal, and takes from the stored text only what the journal has never heard of', async () => {
  const stored = {
    commandStack: { _values: [command('accepted')] },
    commandQueue: [command('in flight'), command('unknown'), command('accepted long ago')],
  };
  const journal = [
    listed('refused', 'commandFailed', 9),
    listed('second', 'commandQueue', 7),
    listed('first', 'commandQueue', 6),
    listed('in flight', 'commandStack', 5),
    { id: 'accepted', settledAt: Date.now() },
    { id: 'accepted long ago', settledAt: 0 },
    { id: 'forgotten', settledAt: 0 },
  ];
  expect(await restart(stored, journal)).toEqual({
    stack: ['in flight'],
    queue: ['first', 'second', 'unknown'],
    failed: ['refused'],
    forgotten: ['forgotten'],
  });
});

it('starts with the stored text alone when the journal is empty or broken', async () => {
  const stored = {
    commandStack: { _values: [command('in flight')] },
    commandQueue: [command('first'), { key: 'without an action' }, command('second')],
  };
  const found = { stack: ['in flight'], queue: ['first', 'second'], failed: [], forgotten: [] };
  expect(await restart(stored, [])).toEqual(found);
  TestBed.resetTestingModule();
  const report = vi.spyOn(console, 'error').mockReturnValue();
  expect(await restart(stored, new Error('corrupt'))).toEqual(found);
  expect(report).toHaveBeenCalledOnce();
});

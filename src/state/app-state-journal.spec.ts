// @vitest-environment jsdom
import 'fake-indexeddb/auto';
import { IDBFactory, IDBObjectStore } from 'fake-indexeddb';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import type { GlobalAppState } from './app-state';
import { AppStateJournal } from './app-state-journal';
import { RemoveZyklen, UpdateZyklus } from './entities';
import { after, loaded, stateAfter } from './testing/tour';

/**
 * The state that the tests start from. The journal compares by identity, so states made from this
 * one by after() cause writes only where the reducers replaced an object.
 */
const chosen = stateAfter(...loaded());
const scan = { payload: { zyklus: { id: '100002', changes: { lagerplatz_id: 'P9' } } } };

/** What the next start finds. */
async function restart() {
  // Only what IndexedDB and local storage hold carries over to a new journal. load() must end
  // before read(), which until then falls back to local storage.
  const journal = new AppStateJournal();
  await journal.load();
  return { journal, api: journal.read('api'), daten: journal.read('daten') };
}

/** Lets everything that waits for the frame or for the disk come to its end, however busy the machine is. */
async function settle(journal: AppStateJournal): Promise<void> {
  // write() clears `waiting` and hands over its records in one go. Awaiting `writing` first could
  // end before the delayed write has begun.
  await vi.waitFor(() => expect(journal['waiting']).toBe(false));
  await journal['records'].writing;
}

/** As the mirror does when the page is hidden. */
function mirror(journal: AppStateJournal, { api, daten }: GlobalAppState): void {
  localStorage.setItem('api', JSON.stringify(api));
  // This entry has to be there before noteMirrored(), which copies its text into the mark. The
  // next start compares the two texts exactly.
  localStorage.setItem('daten', JSON.stringify(daten));
  journal.noteMirrored();
}

beforeEach(() => {
  vi.stubGlobal('requestAnimationFrame', (run: () => void) => setTimeout(run));
  // A new factory begins without databases, so no test finds the records of the one before.
  globalThis.indexedDB = new IDBFactory();
  localStorage.clear();
});
afterEach(() => void vi.unstubAllGlobals());

it('finds after a sudden end what the driver had before him, and writes only what a scan changes', async () => {
  const { journal } = await restart();
  journal.keep(chosen.GlobalAppState);
  await settle(journal);
  // Spied on only now, so that the first full write isn't counted.
  const put = vi.spyOn(IDBObjectStore.prototype, 'put');
  const scanned = after(
    chosen,
    UpdateZyklus(scan),
    RemoveZyklen({ payload: { ids: ['100001'] } }),
  ).GlobalAppState;
  journal.keep(scanned);
  await settle(journal);
  // The removed 100001 causes no put: its record is forgotten, and the shorter ids list tells the
  // rest. The turn closes the batch.
  expect(put.mock.calls.map(([part]) => part.id)).toEqual([
    'api/zyklen/ids',
    'api/zyklen/entities/100002',
    'turn',
  ]);
  const { api, daten } = await restart();
  expect({ api, daten }).toEqual({ api: scanned.api, daten: scanned.daten });
});

const other = {
  daten: { werk: { werkId: 'W9' } },
  api: { zyklen: { ids: [], entities: {} } },
} as unknown as GlobalAppState;

it.each<[string, (journal: AppStateJournal) => unknown, object | null]>([
  ['the journal, as the phone ended suddenly', (journal) => journal.keep(other), other.daten],
  [
    'local storage, as the journal could not write',
    (journal) => {
      vi.spyOn(console, 'error').mockReturnValue();
      vi.spyOn(IDBObjectStore.prototype, 'put').mockImplementation(() => {
        throw new DOMException('full', 'QuotaExceededError');
      });
      journal.keep(other);
      // The mark now says turn 2 while the disk has stayed at turn 1, so the next start prefers
      // local storage.
      mirror(journal, other);
    },
    other.daten,
  ],
  [
    'local storage, as an earlier update of the app has run since',
    () => localStorage.setItem('daten', JSON.stringify(other.daten)),
    other.daten,
  ],
  ['nothing, as the app data were removed', () => localStorage.removeItem('daten'), null],
])('believes %s', async (_, happen, expected) => {
  const { journal } = await restart();
  journal.keep(chosen.GlobalAppState);
  await settle(journal);
  mirror(journal, chosen.GlobalAppState);
  happen(journal);
  await settle(journal);
  vi.restoreAllMocks();
  const next = await restart();
  expect(next.daten).toEqual(expected);
  // After a fallback the mark asks for one turn more than is known. This write reaches it, and the
  // journal counts again.
  next.journal.keep(chosen.GlobalAppState);
  await settle(next.journal);
  expect((await restart()).daten).toEqual(chosen.GlobalAppState.daten);
});

it('does without a tour that two windows have mixed', async () => {
  const windows = [(await restart()).journal, (await restart()).journal];
  for (const journal of windows) {
    journal.keep(chosen.GlobalAppState);
    await settle(journal);
  }
  for (const [index, id] of ['100001', '100002'].entries()) {
    windows[index].keep(after(chosen, RemoveZyklen({ payload: { ids: [id] } })).GlobalAppState);
    await settle(windows[index]);
  }
  // The ids written last still name 100001, whose entity the first window removed. The parts don't
  // fit together, and local storage is empty.
  expect((await restart()).daten).toBeNull();
});

it('does without a copy that holds only the latest changes', async () => {
  const { journal } = await restart();
  // Without the list of cycles beside it, this record can't be assembled into a state.
  journal['records'].write({ id: 'daten', text: '{}' });
  await settle(journal);
  expect((await restart()).daten).toBeNull();
});

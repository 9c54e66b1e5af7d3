/*
 * Plays one scan of container 100001 through a fresh ledger for each row and checks whether the
 * judge counts it as lost. A row varies the log, what the driver reads and whether he touches
 * again before reading it.
 */
import { expect, it } from 'vitest';
import type { LogEntry } from '../../simulator/switches/log';
import { Ledger, office } from './ledger';

const tour = { id: 'T100', vehicle: 'F101' };

function moved(direction: 'einladen' | 'ausladen', at: number, who = office): LogEntry {
  const path = `/vexo/api/logistik/command/container/lager/${direction}`;
  // Without a timestamp_utc the entry matches no deed, so even one by 'fahrer' is no arrival; only
  // a refusal can excuse the scan.
  const body = { container_nummer: '100001', tour_id: tour.id };
  return { path, body, who, at: new Date(at).toISOString(), applied: true } as LogEntry;
}

const inTime = (now: number) => [moved('ausladen', now - 60_000)];

it.each<[string, lost: boolean, log: (now: number) => LogEntry[], says: string | null, again?: boolean]>([
  ['is none where a colleague was faster and the driver is told', false, inTime, 'Container 100001'],
  [
    "is none where his own had arrived in the phone's last moment",
    false,
    (now) => [moved('ausladen', now - 60_000, 'fahrer')],
    'Container 100001',
  ],
  ['is one where he is told nothing', true, inTime, null],
  ['is one where he is told about another container', true, inTime, 'Container 100002'],
  ['is one where he is told so of his next scan only', true, inTime, 'Container 100001', true],
  ['is one where nobody has moved it', true, () => [], 'Container 100001'],
  [
    'is one where a colleague came later',
    true,
    (now) => [moved('ausladen', now + 60_000)],
    'Container 100001',
  ],
  [
    'is one where it has been loaded again since',
    true,
    (now) => [...inTime(now), moved('einladen', now - 30_000)],
    'Container 100001',
  ],
])('a scan of which nothing arrives %s', async (_, lost, log, says, again) => {
  const ledger = new Ledger();
  const now = Date.now();
  await ledger.expect(tour, ['container/lager/ausladen 100001'], async () => ledger.touch(now));
  // Only deeds on disk are owed, so without this no row could lose one.
  ledger.secure(now);
  // The deed keeps its touch at `now` while the latest touch becomes `now + 1`, so the refusal is
  // ignored.
  if (again) ledger.touch(now + 1);
  if (says) ledger.refuse(says);
  ledger.log = log(now);
  expect(ledger.judge()['every scan arrives']).toHaveLength(lost ? 1 : 0);
});

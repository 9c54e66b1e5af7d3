/*
 * Runs a loaded shuttle through the selectors into scannedView and compares title, count and rows
 * as one text, once while loading and once while unloading.
 */
import { expect, it } from 'vitest';
import { type TourStatus, getScanHistory, getTour } from '../../../state/selectors';
import { loaded, stateAfter } from '../../../state/testing/tour';
import { scannedView } from './scanned';

it.each<[TourStatus, string]>([
  ['EINLADEN', 'Eingeladen 4: 200002 10:17, 200001 10:16, 100002 10:12, 100001 10:11'],
  ['AUSLADEN', 'Ausgeladen 2: 200002 12:17, 100005 12:15'],
])('lists what was scanned with its time: %s', (phase, text) => {
  const state = stateAfter(...loaded('shuttle', phase));
  const { title, counts, entries } = scannedView(getTour(state), getScanHistory(state));
  // slice(11, 16) cuts hours and minutes out of an ISO time, without a shift to local time.
  const rows = entries.map(({ number, at }) => `${number} ${at?.slice(11, 16)}`);
  expect(`${title} ${counts[0].value}: ${rows.join(', ')}`).toBe(text);
});

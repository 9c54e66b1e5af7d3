/*
 * Checks the texts of a container's card for a cycle that lacks customer, delivery and pickup.
 */
import { expect, it } from 'vitest';
import type { ContainerZyklus } from '../../../contract/records';
import { cardRows } from './card-rows';

/**
 * Flattens rows and times into one list, so a single comparison covers both; the labels are left
 * out.
 */
const shown = (zyklus: Partial<ContainerZyklus>) => {
  const { rows, times } = cardRows(zyklus as ContainerZyklus, 'pl');
  return [...rows.map(({ value, notes }) => [value, ...notes]), ...times.map(([, time]) => time)];
};

it('says what a cycle holds, and of what is missing nothing', () => {
  const zyklus = {
    container_nummer: '100001',
    container_ist_leasing_waesche: true,
    container_ist_saubere_waesche: true,
    werk_id: 'W1',
    modified_on_utc: '2026-03-02T12:30:00',
  };
  // The hour is left open because it depends on the time zone of the machine.
  expect(shown(zyklus)).toEqual([
    ['100001', 'Saubere-Wäsche-Container', 'Leasing-Wäsche-Container'],
    [undefined, 'W1 | '],
    [undefined, ' | '],
    [undefined, ''],
    expect.stringMatching(/^pon 02\.03\.2026 \d\d:30$/),
    '',
    '',
  ]);
});

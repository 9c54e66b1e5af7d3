/*
 * Checks which counters the title bar gets by flattening them into text: value, tone, "large", and
 * a leading bar for a box that stands apart. The counts come from the test state, while the flags
 * are changed only on the tour handed to headerCounters, so flags can be combined freely over the
 * same row.
 */
import { expect, it } from 'vitest';
import type { Tour } from '../../../contract/records';
import { type TourStatus, getContainerZyklusScanGroupedSelector } from '../../../state/selectors';
import { type Kind, loaded, stateAfter, testTour } from '../../../state/testing/tour';
import { headerCounters } from './header-boxes';

/**
 * The test shuttle goes outbound by itself. Turning it round means clearing that flag as well as
 * setting the other; clearing alone leaves it without direction.
 */
const returning = { ist_hinfahrt: false, ist_rueckfahrt: true };
const undirected = { ist_hinfahrt: false };

const outbound = '0 Rot 1 Orange 0 Gelb 2 Kritisch 0 Gruen large';
const back = '1 Rot large | 2 Hellgruen large';
const arrived = '1 Orange | 0 Gelb large';

// Direction matters only while a shuttle loads: on the road and on arrival the undirected one
// still has its boxes.
it.each<[string, Kind, TourStatus, Partial<Tour>, string]>([
  ['outbound', 'shuttle', 'EINLADEN', {}, outbound],
  ['return trip', 'shuttle', 'EINLADEN', returning, back],
  ['both directions', 'shuttle', 'EINLADEN', { ist_rueckfahrt: true }, `${outbound} ${back}`],
  ['no direction', 'shuttle', 'EINLADEN', undirected, ''],
  ['shuttle on the road', 'shuttle', 'UNTERWEGS', undirected, '2 Hellgruen 0 Gruen large | 0 Gelb large'],
  ['arrived shuttle', 'shuttle', 'AUSLADEN', undirected, arrived],
  ['delivery', 'auslieferung', 'EINLADEN', returning, '1 Gelb 2 Hellgruen'],
  ['delivery on the road', 'auslieferung', 'UNTERWEGS', {}, '1 Hellgruen 1 Gruen large'],
  ['arrived delivery', 'auslieferung', 'AUSLADEN', {}, arrived],
  ['both kinds', 'shuttle', 'AUSLADEN', { ist_auslieferungs_tour: true }, `${arrived} ${arrived}`],
  ['arrived, never started', 'shuttle', 'EINLADEN', { ist_angekommen: true }, ''],
])("counts a customer's containers in the title bar: %s", (_, kind, phase, change, boxes) => {
  const [row] = getContainerZyklusScanGroupedSelector(stateAfter(...loaded(kind, phase)));
  const counters = headerCounters({ ...testTour(kind, phase), ...change }, row);
  const look = ({ value, tone, large, apart }: (typeof counters)[number]) =>
    `${apart ? '| ' : ''}${value} ${tone}${large ? ' large' : ''}`;
  expect(counters.map(look).join(' ')).toBe(boxes);
});

it('keeps its boxes without a container, and makes them square for dirty laundry', () => {
  const tour = testTour('shuttle', 'AUSLADEN');
  // The two boxes of the unloading phase remain, with undefined instead of 0.
  expect(headerCounters(tour)).toMatchObject([{ value: undefined }, { value: undefined }]);
  const rows = getContainerZyklusScanGroupedSelector(stateAfter(...loaded('shuttle', 'AUSLADEN')));
  const dirty = rows.find((row) => row.ist_schmutz_waesche);
  // Nothing of this row is left on the vehicle and one container is unloaded.
  expect(headerCounters(tour, dirty)).toMatchObject([
    { value: 0, schmutz: true },
    { value: 1, schmutz: true },
  ]);
});

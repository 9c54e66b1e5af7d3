/*
 * Checks the rows of the tour page and the list of containers still to scan, each against a state
 * built from a sequence of actions. The loaded helper supplies the actions for a kind of tour and
 * a phase, and later actions replace parts of that state. Rows are compared as strings of
 * container numbers, so one expectation covers membership, grouping and order at once. The test
 * for unchanged objects relies on what the selectors remember from the previous call, so its reads
 * must stay in sequence.
 */
import { describe, expect, it } from 'vitest';
import { ContainerScanUiAction } from '../actions';
import { GetTourErfolgreichAction } from '../binding-actions';
import { ClearTour, UpdateZyklus } from '../entities';
import { type Kind, after, loaded, stateAfter, testTour } from '../testing/tour';
import {
  type ContainerZyklusGruppe,
  getContainerAufFahrzeug,
  getContainerZyklusScanGroupedSelector,
  getZuScannendeContainer,
} from './groups';
import type { TourStatus } from './tour';

/**
 * Drops the first character of each id and joins the rest, so a row of three containers reads
 * "012345 100001 100002".
 */
const numbers = (group: ContainerZyklusGruppe) =>
  group.container_zyklus_ids.map((id) => id.slice(1)).join(' ');

describe('rows of the tour page', () => {
  // Kind, phase, the expected rows from top to bottom, and the number of containers on the
  // vehicle. A shown container need not be on board: while loading, 012345, 100003 and 100004 have
  // rows but don't count.
  const cases: [Kind, TourStatus, string[], number][] = [
    [
      'shuttle',
      'EINLADEN',
      ['012345 100001 100002', '100003', '200001', '200002', '100004'],
      4, // 100001, 100002, 200001, 200002
    ],
    ['shuttle', 'UNTERWEGS', ['100001 100002', '200001', '200002'], 3],
    ['shuttle', 'AUSLADEN', ['100002', '200001', '200002', '100005'], 2],
    ['auslieferung', 'UNTERWEGS', ['100001 100002', '200001', '200002', '100005'], 4],
  ];
  it.each(cases)('%s %s', (kind, phase, rows, onVehicle) => {
    const state = stateAfter(...loaded(kind, phase));
    expect(getContainerZyklusScanGroupedSelector(state).map(numbers)).toEqual(rows);
    expect(getContainerAufFahrzeug(state)).toBe(onVehicle);
  });

  it('are none without a tour and for a tour of neither kind', () => {
    // Without the shuttle flag the tour is of neither kind, so no container is shown and the sum
    // over no rows is 0.
    const tour = { ...testTour(), ist_shuttle_tour: false };
    const other = stateAfter(...loaded(), GetTourErfolgreichAction({ tourId: 'T1', tour }));
    for (const state of [stateAfter(...loaded(), ClearTour()), other]) {
      expect(getContainerZyklusScanGroupedSelector(state)).toEqual([]);
      expect(getContainerAufFahrzeug(state)).toBe(0);
    }
  });

  it("stand by the customer's works on a return trip", () => {
    const tour = { ...testTour('shuttle', 'UNTERWEGS'), ist_rueckfahrt: true };
    const state = stateAfter(
      ...loaded('shuttle', 'UNTERWEGS'),
      GetTourErfolgreichAction({ tourId: 'T1', tour }),
    );
    // On a return trip the groups are sorted once more by the id cut from the works label, which
    // puts both W1 rows before W2.
    const rows = getContainerZyklusScanGroupedSelector(state);
    expect(rows.map((row) => row.kunde_standard_bearbeitungs_werk_werk_id)).toEqual(['W1', 'W1', 'W2']);
  });

  it('tell what the driver reads of a customer', () => {
    const state = stateAfter(...loaded(), ContainerScanUiAction({ payload: '100002' }));
    const [row, ...others] = getContainerZyklusScanGroupedSelector(state);
    expect(row).toMatchObject({
      kunde_bezeichnung: 'Hotel Adler',
      lieferung_lieferzeit_utc: '2026-03-02T06:00:00Z',
      abholung: { abholung_id: 'A20' },
      tour_bezeichnung: 'Nord',
      lagerplatz_id: 'P1',
      letzterContainerScan: true,
      lieferauftraege: [{ lieferauftrag_id: 'O20' }],
      gewogen: { value: 1, changed: false },
      eingeladen: { value: 2, changed: false },
      aufDemFahrzeugSaubereWaesche: { value: 1 },
    });
    // Two containers have no storage place and form a part of their own. The row as a whole still
    // reports P1, the first place found among its containers.
    expect(row.lagerplaetze.map((part) => [part.lagerplatz_id, part.container_zyklus_ids.length])).toEqual([
      [undefined, 2],
      ['P1', 1],
    ]);
    expect(others.some((other) => other.letzterContainerScan)).toBe(false);
  });

  it('stay the same objects unless one of their containers changes', () => {
    const state = stateAfter(...loaded());
    const before = getContainerZyklusScanGroupedSelector(state);
    expect(getContainerZyklusScanGroupedSelector(after(state, ...loaded()))).toBe(before);
    // Replaces the record of 100003 alone, so the row at index 1 is rebuilt and the other four
    // keep their identity.
    const change = UpdateZyklus({ payload: { zyklus: { id: '100003', changes: { gewogen: null } } } });
    const changed = getContainerZyklusScanGroupedSelector(after(state, change));
    expect(changed.map((row, index) => row === before[index])).toEqual([true, false, true, true, true]);
  });
});

describe('containers still to scan', () => {
  const cases: [Kind, TourStatus, string[]][] = [
    // Clean laundry that isn't weighed yet stays out of a shuttle, but not out of a delivery tour.
    ['shuttle', 'EINLADEN', ['012345', '100004']],
    ['auslieferung', 'EINLADEN', ['012345', '100003', '100004']],
    ['shuttle', 'UNTERWEGS', ['100002', '200001', '200002']],
    ['shuttle', 'AUSLADEN', ['100002', '200001']],
  ];
  it.each(cases)('%s %s', (kind, phase, expected) => {
    const containers = getZuScannendeContainer(stateAfter(...loaded(kind, phase)));
    expect(containers?.map((zyklus) => zyklus.container_nummer)).toEqual(expected);
  });

  it('have no value for a tour that arrived without being started', () => {
    // Arrived but never started is a phase with nothing to scan. The selector answers null there,
    // which differs from an empty list, where all is scanned.
    const tour = { ...testTour(), ist_angekommen: true };
    const state = stateAfter(...loaded(), GetTourErfolgreichAction({ tourId: 'T1', tour }));
    expect(getZuScannendeContainer(state)).toBeNull();
  });
});

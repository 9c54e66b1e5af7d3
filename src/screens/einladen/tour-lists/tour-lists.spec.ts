/*
 * Checks the rows of the customers and the view of the empty containers without rendering a
 * component. The first block runs the flags of a tour against both tables, the second covers the
 * wording and numbers of the empty containers, and the third sends test state through the
 * selectors and compares the rows as text. Tours are test tours with some fields replaced; left
 * alone they have not started, and the shuttle goes outbound.
 */
import type { Action } from '@ngrx/store';
import { describe, expect, it } from 'vitest';
import type { Tour } from '../../../contract/records';
import { UpdateZyklus } from '../../../state/entities';
import { getContainerZyklusScanGroupedSelector } from '../../../state/selectors';
import { type Kind, loaded, stateAfter, testTour } from '../../../state/testing/tour';
import type { CounterColumn } from './counter-columns.component';
import { leercontainerView } from './leercontainer-view';
import { rowVariants } from './row-variants';
import { rowView } from './row-view';
import { shownFor } from './tour-cases';

/**
 * Both flags are needed for unloading, since an arrival without a start is no phase.
 */
const both = { ist_gestartet: true, ist_angekommen: true };
const returning = { ist_hinfahrt: false, ist_rueckfahrt: true };

describe('each kind, phase and direction of a tour', () => {
  // The first counter of each row tells its look; the delivery's row also has orders.
  const outbound = 'eingeladen';
  // First counter of the return trip and of the delivery alike; only the " +" for orders tells the
  // two apart.
  const toLoad = 'imLagerEingeladen';
  const unloading = 'aufDemFahrzeug';
  // The last two fields are the expected rows and the expected tones of the badges. They part
  // where a shuttle has arrived without direction: its row asks for none, but its tones do, so
  // there is one row and no badge.
  const cases: [string, Kind, Partial<Tour>, string[], string[]][] = [
    ['outbound', 'shuttle', {}, [outbound], ['Gruen']],
    ['return trip', 'shuttle', returning, [toLoad], ['Hellgruen']],
    ['both directions', 'shuttle', { ist_rueckfahrt: true }, [outbound, toLoad], ['Gruen', 'Hellgruen']],
    ['no direction', 'shuttle', { ist_hinfahrt: false }, [], []],
    ['arrived shuttle', 'shuttle', both, [unloading], ['Orange']],
    ['arrived without direction', 'shuttle', { ...both, ist_hinfahrt: false }, [unloading], []],
    ['on the road', 'shuttle', { ist_gestartet: true }, [], []],
    ['arrived, never started', 'auslieferung', { ist_angekommen: true }, [], []],
    ['delivery', 'auslieferung', returning, [`${toLoad} +`], ['Hellgruen']],
    ['arrived delivery', 'auslieferung', both, [unloading], ['Orange']],
    [
      'both kinds',
      'shuttle',
      { ist_auslieferungs_tour: true },
      [outbound, `${toLoad} +`],
      ['Gruen', 'Hellgruen'],
    ],
  ];
  it.each(cases)('has its rows and badges: %s', (_, kind, change, rows, tones) => {
    const tour = { ...testTour(kind), ...change };
    const drawn = shownFor(rowVariants, tour);
    expect(drawn.map((one) => one.counters[0].name + (one.lieferauftraege ? ' +' : ''))).toEqual(rows);
    // Nothing is ordered here, so the view exists only because the test tours have empty
    // containers on board. On the road it has an empty list of tones, not a missing one.
    expect(leercontainerView(tour, 0)?.tones).toEqual(tones);
  });
});

describe('the empty containers', () => {
  const none = { leer_container_nummern: [] };
  // Sends the tour back to the site it starts from, the condition for showing what was ordered.
  const round = { ziel_standort_id: 'S1' };
  // The number is what was ordered, and null expects no view at all. With nothing on board only a
  // delivery before its start has one.
  const cases: [string, Kind, Partial<Tour>, number, string | null][] = [
    ['loaded', 'shuttle', {}, 0, 'Leercontainer eingeladen: 1'],
    ['loaded and ordered for another site', 'shuttle', {}, 5, 'Leercontainer eingeladen: 1'],
    ['loaded and ordered on a round trip', 'shuttle', round, 5, 'Leercontainer gesamt: 1 of 5'],
    ['only ordered, for a shuttle', 'shuttle', none, 5, null],
    [
      'only ordered, for a delivery',
      'auslieferung',
      { ...none, ...round },
      5,
      'Leercontainer gesamt: 0 of 5',
    ],
    ['only ordered, after the start', 'auslieferung', { ...none, ...both }, 5, null],
    ['of a tour of neither kind', 'shuttle', { ist_shuttle_tour: false }, 5, null],
  ];
  it.each(cases)('%s', (_, kind, change, ordered, text) => {
    const view = leercontainerView({ ...testTour(kind), ...change }, ordered);
    // Adding a text turns the number into text: one container and 5 ordered give "1 of 5", without
    // an ordered number just "1".
    const count = view && view.numbers.length + (view.ordered ? ` of ${view.ordered}` : '');
    expect(view && `${view.title}: ${count}`).toBe(text);
  });
});

describe("a customer's row", () => {
  // The change reaches only the tour that picks the variant, while the actions reach the state
  // that is counted. If several variants match, the first is taken.
  function rows(phase: 'EINLADEN' | 'AUSLADEN', change: Partial<Tour> = {}, ...actions: Action[]) {
    const [variant] = shownFor(rowVariants, { ...testTour('shuttle', phase), ...change });
    const groups = getContainerZyklusScanGroupedSelector(stateAfter(...loaded('shuttle', phase), ...actions));
    return { groups, variant, views: groups.map((group) => rowView(group, variant, 'de')) };
  }
  const look = (counters: readonly CounterColumn[]) =>
    counters.map((one) => `${one.value} ${one.tone}${one.schmutz ? ' schmutz' : ''}`).join(', ');
  // Storage places come first and the row's own counters last; a place without a name is written
  // as "-".
  const text = ({ lagerplaetze, counters }: ReturnType<typeof rowView>) =>
    [...lagerplaetze.map((place) => `${place.name ?? '-'}: ${look(place.counters)}`), look(counters)].join(
      ' | ',
    );

  it('counts what is loaded and, for each storage place, what is still to load', () => {
    // The third and fourth customers have nothing left in store and so no line for a place. The
    // fifth has a line although its three counters are 0, because imLager decides.
    expect(rows('EINLADEN').views.map(text)).toEqual([
      '-: 0 Rot, 1 Orange, 0 Gelb | 2 Kritisch, 0 Gruen',
      '-: 1 Rot, 0 Orange, 0 Gelb | 0 Kritisch, 0 Gruen',
      '0 Kritisch, 1 Gruen',
      '1 Kritisch, 0 Gruen',
      '-: 0 Rot schmutz, 0 Orange schmutz, 0 Gelb schmutz | 0 Kritisch schmutz, 0 Gruen schmutz',
    ]);
  });

  it('counts what is still on the vehicle and, for each storage place, what went there', () => {
    // Gives the unloaded container of the third row a named place, so that row has no extra line
    // with 0. The fourth has no place yet and shows its 1 and the extra 0.
    const placed = UpdateZyklus({ payload: { zyklus: { id: '200002', changes: { lagerplatz_id: 'Q7' } } } });
    expect(rows('AUSLADEN', {}, placed).views.map(text)).toEqual([
      '-: 0 Gelb | 1 Orange',
      '-: 0 Gelb | 1 Orange',
      'Q7: 1 Gelb | 0 Orange',
      '-: 1 Gelb schmutz | -: 0 Gelb | 0 Orange schmutz',
    ]);
  });

  it('tells when the customer is due, by the pick-up first, and nothing without a time', () => {
    const { groups, variant } = rows('EINLADEN');
    // Without the pick-up the delivery time shows through; the third variation has neither.
    const delivery = { ...groups[0], abholung: null };
    const due = [groups[0], delivery, { ...delivery, lieferung_lieferzeit_utc: undefined }].map(
      (group) => rowView(group, variant, 'pl').due,
    );
    // Minutes are enough to tell the two times apart, and the hour stays out of the comparison.
    expect(due.map(({ time }) => time.slice(-3))).toEqual([':30', ':00', '']);
    expect(due[0].weekday).toBe('poniedziałek');
    expect(due[2]).toEqual({ time: '', weekday: '', date: '', shortWeekday: '' });
  });

  it('names the works that washes for the customer on the way back', () => {
    // The flags choose the return variant, while the counted state is still that of the ordinary
    // loading shuttle.
    expect(rows('EINLADEN', returning).views[0]).toMatchObject({
      name: 'Hotel Adler',
      werk: 'Werk Singen - W2 W2',
      nummern: '1020 - i20',
    });
  });
});

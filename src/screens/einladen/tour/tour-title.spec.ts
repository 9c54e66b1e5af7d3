/*
 * Tests the two pure functions behind the tour's title: which departure text and time win, and
 * which direction words appear in which order.
 */
import { expect, it } from 'vitest';
import type { Tour } from '../../../contract/records';
import { departure, directions } from './tour-title';

const abfahrt_zeit_utc = '2026-03-02T04:30:00Z';
/**
 * Eleven minutes after the planned time, so the result shows which of the two was taken.
 */
const gestartet_zeitpunkt_utc = '2026-03-02T04:41:00Z';

it.each<[string, Partial<Tour> | null, string, string?]>([
  ['without a tour', null, 'NochNichtGestartet'],
  ['without any time', { abfahrt_zeit_utc: null }, 'NochNichtGestartet'],
  [
    'with a planned departure',
    { abfahrt_zeit_utc, gestartet_zeitpunkt_utc: null },
    'GeplanteAbfahrt',
    abfahrt_zeit_utc,
  ],
  [
    'once started, whatever was planned',
    { abfahrt_zeit_utc, gestartet_zeitpunkt_utc },
    'Gestartet',
    gestartet_zeitpunkt_utc,
  ],
])('tells the departure %s', (_, tour, key, time) => {
  // toEqual treats an undefined time like a missing one, so rows without a time need no special
  // case.
  expect(departure(tour as Tour)).toEqual({ key: `Hauptseite_Lbl_${key}`, time });
});

it('names every direction whose flag is set, in one order', () => {
  // The delivery flag stands first here but its word comes last in the result: the order isn't
  // that of the tour's fields.
  const tour = { ist_auslieferungs_tour: true, ist_hinfahrt: true, ist_rueckfahrt: false };
  expect(directions(tour as Tour)).toEqual(['Hauptseite_Lbl_Hinfahrt', 'Hauptseite_Lbl_Rundfahrt']);
});

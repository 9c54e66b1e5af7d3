/*
 * Runs the tour selectors against the state that the real reducer builds from real actions, so
 * that reducer, field selectors and the selectors under test are checked together. Most tests
 * begin with `loaded()`, which chooses tour T1 and answers for it, and append the actions that
 * matter to them. An answer appended later stands in place of the one in `loaded()`. The lookup
 * and scan tests begin with an empty state instead, as they don't need a tour. Expected lists are
 * written in full because their order is part of what is checked.
 */
import { describe, expect, it } from 'vitest';
import type { LogistikStammKunde, TourFahrzeug } from '../../contract/records';
import {
  ContainerScanUiAction,
  HomeQrCodeFahrzeugSetzenUiAction,
  WerkTourKundeSetzenUiAction,
} from '../actions';
import * as binding from '../binding-actions';
import { FilterLogistikStammKunde, SelectKunde } from '../entities';
import { loaded, stateAfter, testDataSet, testTour, testZugriff } from '../testing/tour';
import * as selectors from './tour';

const numbers = (zyklen: selectors.TourContainer[]) => zyklen.map((zyklus) => zyklus.container_nummer);

describe('the tour', () => {
  // Arrival is asked first, so the last row, arrived without a recorded start, is already
  // AUSLADEN. Whether the tour has started only counts before arrival, and whether it is unloaded
  // only after it.
  it.each([
    [false, false, false, 'EINLADEN'],
    [true, false, false, 'UNTERWEGS'],
    [true, true, false, 'AUSLADEN'],
    [true, true, true, 'AUSGELADEN'],
    [false, true, false, 'AUSLADEN'],
  ])('started %s, arrived %s, unloaded %s: %s', (ist_gestartet, ist_angekommen, ist_ausgeladen, phase) => {
    const tour = { ...testTour(), ist_gestartet, ist_angekommen, ist_ausgeladen };
    const state = stateAfter(...loaded(), binding.GetTourErfolgreichAction({ tourId: 'T1', tour }));
    expect(selectors.getTourStatus(state)).toBe(phase);
  });

  // The tour's answer comes last and still names KN-VX 1, as it does while the assigning is under
  // way. The expected KN-VX 2 can therefore only come from the chosen vehicle, which
  // `getKennzeichen` asks before the tour.
  it('names the vehicle that scans are booked on while its assigning waits', () => {
    const tour = { ...testTour(), fahrzeug_kennzeichen: 'KN-VX 1' };
    const tourFahrzeugRequest = { tour_id: 'T1', fahrzeug_id: 'F2', timestamp_utc: '' };
    const state = stateAfter(
      ...loaded(),
      HomeQrCodeFahrzeugSetzenUiAction({ payload: { kennzeichen: 'KN-VX 2' } }),
      binding.PostTourFahrzeugZuordnenAction({ tourFahrzeugRequest }),
      binding.GetTourErfolgreichAction({ tourId: 'T1', tour }),
    );
    expect(selectors.getKennzeichen(state)).toBe('KN-VX 2');
  });

  // `letzte_scans` of the test tour holds 100001 under B1, the id in `testZugriff`. That container
  // belongs to customer 20, whose name is then found through the joined record.
  it("knows the signed-in user's last scan and whose laundry it was", () => {
    const state = stateAfter(...loaded());
    expect([selectors.getLastScan(state), selectors.getLastScanCustomer(state)]).toEqual([
      '100001',
      'Hotel Adler',
    ]);
    // B2 has no entry in `letzte_scans`, and without a user the lookup has no id to go by. The
    // third state, `stateAfter()`, has the user B1 but no tour. All of them must give null, not
    // undefined.
    const other = { ...state, Zugriff: { logistik: { ...testZugriff, system_benutzer_id: 'B2' } } };
    const signedOut = { ...state, Zugriff: { logistik: null } };
    for (const nobody of [other, signedOut, stateAfter()]) {
      expect([selectors.getLastScan(nobody), selectors.getLastScanCustomer(nobody)]).toEqual([null, null]);
    }
  });

  // The second data set has no customers, so `kunde` becomes null while L20 and A20 are still
  // found: a missing record must not take the others with it. The delivery time is that of
  // customer 20, whose hour in the test data is 6.
  it('joins customer, delivery and pick-up to its containers, where they are known', () => {
    const containerZyklusScanDataSet = { ...testDataSet(), kunden: [] };
    const answer = binding.GetTourDataSetErfolgreichAction({ tourId: 'T1', containerZyklusScanDataSet });
    expect(selectors.getTourZyklen(stateAfter(...loaded(), answer))['100001']).toMatchObject({
      kunde: null,
      lieferung: { lieferung_lieferzeit_utc: '2026-03-02T06:00:00Z' },
      abholung: { abholung_kunde_id: '20' },
    });
  });
});

describe("the scanned container's cycles", () => {
  const ask = (containerNummer: string) => binding.GetContainerZyklenAction({ containerNummer });
  // Without ids this is the answer that the back end knows no cycle of the container. With ids,
  // each one becomes a cycle that carries the number asked for, by which the selector tells whose
  // answer it holds.
  const answer = (containerNummer: string, ...ids: string[]) =>
    binding.GetContainerZyklenErfolgreichAction({
      containerNummer,
      array: ids.map((container_zyklus_id) => ({
        ...testDataSet().zyklen[0],
        container_nummer: containerNummer,
        container_zyklus_id,
        kunde: null,
      })),
    });
  // No container of the test tour has this number, so what is found can only come from the lookup.
  const scan = ContainerScanUiAction({ payload: '900001' });

  // Null means not known yet, an empty list means known to have none. In the first case the
  // cycle's number 1 differs from 900001, which is enough to reject it. An empty answer has no
  // number to compare and `every` is true for it, so in the second case only the running request
  // keeps the old answer from passing as the new one.
  it.each([
    ['the answer for an earlier number', [ask('1'), answer('1', 'Z1'), scan], null],
    [
      'an earlier empty answer while the new one is on its way',
      [ask('1'), answer('1'), scan, ask('900001')],
      null,
    ],
    ['the answer', [scan, ask('900001'), answer('900001', 'Z8', 'Z9')], ['Z8', 'Z9']],
    ['the answer that there is none', [scan, ask('900001'), answer('900001')], []],
  ])('are known from %s', (_, actions, expected) => {
    const zyklen = selectors.getLastContainerScanZyklen(stateAfter(...actions));
    // The optional chain gives undefined where the selector gives null, and `toEqual` tells these
    // two apart.
    expect(zyklen?.map((zyklus) => zyklus.container_zyklus_id) ?? null).toEqual(expected);
  });
});

describe('the containers that a customer page shows', () => {
  const filter = (werk_id: string | null, tour_id: string | null, kunde_id: string | null) =>
    WerkTourKundeSetzenUiAction({ werk_id, tour_id, kunde_id });
  const select = SelectKunde({ payload: { kundeId: '3' } });
  // 100005 is missing because it only joins the tour at the customer. 012345 comes first although
  // an object lists it after the keys that look like whole numbers, so a list read straight from
  // object keys would fail here.
  const all = ['012345', '100001', '100002', '100003', '100004', '200001', '200002'];

  // With works or a tour in the filter, the filter's customer counts and the selected customer 3
  // is ignored: W2 and customer 20 leave only 100003, and without works all five of customer 20
  // remain. With neither, the selection goes before the filter's customer. Every test container
  // has a customer, so the row without one is empty. Customer 4 has no containers, and the page
  // must then be empty too, not fall back to the whole tour.
  it.each([
    ['no filter', [], all],
    ['a selected customer', [select], ['200001', '200002']],
    ['customer and works', [select, filter('W2', 'T1', '20')], ['100003']],
    ['customer and tour, no works', [select, filter('keinWerk', 'T1', '20')], all.slice(0, 5)],
    ['a row that has no customer', [filter('W2', 'T1', 'keinKunde')], []],
    ['the customer of a stop', [select, filter(null, null, '20')], ['200001', '200002']],
    ['the stop of a customer who has left the tour', [filter(null, null, '4')], []],
  ])('with %s', (_, actions, expected) => {
    expect(numbers(selectors.getContainerZyklusFiltered(stateAfter(...loaded(), ...actions)))).toEqual(
      expected,
    );
  });
});

describe('empty containers and deliveries', () => {
  // The orders ask for 6 containers for customer 20 and 7 for customer 3, so 13 without a
  // selection and 7 with customer 3.
  it('are summed for the selected customer, or for all', () => {
    const state = stateAfter(...loaded());
    const selected = stateAfter(...loaded(), SelectKunde({ payload: { kundeId: '3' } }));
    expect(selectors.getLieferauftraegeAnzahlLeercontainer(state)).toBe(13);
    expect(selectors.getLieferauftraegeAnzahlLeercontainer(selected)).toBe(7);
  });

  // Compared as text, 10:00:00.500Z would come before 10:00:00Z, because a point sorts before Z,
  // and b would wrongly count as later than c. The times have to be compared as points in time.
  // Without a selected customer the list is empty, not that of all customers.
  it("put a customer's latest delivery first, however its time is written", () => {
    const [lieferung] = testDataSet().lieferungen;
    const at = (lieferung_id: string, time: string) => ({
      ...lieferung,
      lieferung_id,
      lieferung_lieferzeit_utc: `2026-03-02T${time}`,
    });
    const lieferungen = [at('a', '08:00:00Z'), at('b', '10:00:00Z'), at('c', '10:00:00.500Z')];
    const containerZyklusScanDataSet = { ...testDataSet(), lieferungen };
    const answer = binding.GetTourDataSetErfolgreichAction({ tourId: 'T1', containerZyklusScanDataSet });
    const state = stateAfter(...loaded(), answer, SelectKunde({ payload: { kundeId: '20' } }));
    expect(selectors.getKundeLieferungen(state).map((row) => row.lieferung_id)).toEqual(['c', 'b', 'a']);
    expect(selectors.getKundeLieferungen(stateAfter(...loaded(), answer))).toEqual([]);
  });
});

describe('lookups', () => {
  // Customer 9 has neither name nor numbers, so the search and the sorting must cope with missing
  // fields. The expected order 9, 11, 7 goes by name with the nameless one first. By object keys
  // it would be 7, 9, 11.
  const kunden = [
    { kunde_id: '7', bezeichnung: 'Zum Löwen (Süd)', kunden_nummer: '4(1)', interne_nummer: 'x1' },
    { kunde_id: '11', bezeichnung: 'Adler', kunden_nummer: '411' },
    { kunde_id: '9' },
  ] as LogistikStammKunde[];
  const answer = binding.GetKundenErfolgreichAction({ array: kunden });

  // As a pattern, "(1" would be an error and "." would match nearly everything. As plain text the
  // first finds 4(1) and the second nothing. "41" finds 411 but not 4(1), where a bracket stands
  // between.
  it.each([
    ['', ['9', '11', '7']],
    ['(1', ['7']],
    ['LÖWEN', ['7']],
    ['.', []],
    ['41', ['11']],
  ])('find customers by "%s" as plain text', (filterString, expected) => {
    const state = stateAfter(answer, FilterLogistikStammKunde({ payload: { filterString } }));
    expect(selectors.getLogistikStammKundenFiltered(state).map((kunde) => kunde.kunde_id)).toEqual(expected);
  });

  it("name the customers of a looked-up container's cycles", () => {
    // The records hold only the fields that this test reads, hence the cast. The second has no
    // customer id and must come back as it was, without a `kunde` field.
    const array = [{ container_zyklus_id: 'a', kunde_id: '7' }, { container_zyklus_id: 'b' }] as never;
    const cycles = binding.GetContainerZyklenErfolgreichAction({ containerNummer: '1', array });
    const [known, unknown] = selectors.getContainerZyklenAll(stateAfter(answer, cycles));
    expect(known.kunde).toMatchObject({ kunde_bezeichnung: 'Zum Löwen (Süd)', kunde_interne_nummer: 'x1' });
    expect(unknown).toEqual({ container_zyklus_id: 'b' });
  });

  it("offer the scanned vehicle's tours, or all when it has none", () => {
    // The ids are 9, 8 and 7, so an order taken from object keys would come out reversed. Plate A
    // is on the first and third row. C is on none, and then all rows are offered rather than an
    // empty list.
    const rows = ['A', 'B', 'A'].map(
      (tour_fahrzeug_kennzeichen, index) =>
        ({ tour_id: `${9 - index}`, tour_fahrzeug_kennzeichen }) as TourFahrzeug,
    );
    const next = binding.GetTourFahrzeugNaechsteErfolgreichAction({ standortId: 'S1', array: rows });
    const offered = (kennzeichen: string) => {
      const scan = HomeQrCodeFahrzeugSetzenUiAction({ payload: { kennzeichen } });
      return selectors.getTourFahrzeugNaechsteFiltered(stateAfter(next, scan)).map((row) => row.tour_id);
    };
    expect(offered('A')).toEqual(['9', '7']);
    expect(offered('C')).toEqual(['9', '8', '7']);
  });
});

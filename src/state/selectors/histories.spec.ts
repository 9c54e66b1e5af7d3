/*
 * Checks the scan histories, the counters at a customer's stop, the customers of a tour and the
 * delivery addresses of the selected customer. Each test builds a state from actions, mostly on
 * the shuttle test tour, and compares container numbers or partial objects. Null and an empty list
 * mean different things in these selectors, so the tests keep them apart. The address tests
 * override single records to reach the fallbacks and the sort rules.
 */
import { describe, expect, it, vi } from 'vitest';
import { ShuttleSauberUnterwegsBeimKundenAngekommenAction } from '../actions';
import { GetTourDataSetErfolgreichAction, GetTourErfolgreichAction } from '../binding-actions';
import { SelectKunde, UpdateAbholung, UpdateZyklus } from '../entities';
import { after, loaded, stateAfter, testDataSet, testTour } from '../testing/tour';
import * as selectors from './histories';
import type { TourContainer, TourStatus } from './tour';

/**
 * Passes null through, so that a history without a value can't be mistaken for an empty one.
 */
const numbers = (zyklen: TourContainer[] | null) => zyklen?.map((zyklus) => zyklus.container_nummer) ?? null;

/** At the stop of the customer 20, where 100001 was unloaded and 100005 loaded. */
function atCustomer(phase: TourStatus = 'UNTERWEGS') {
  // The stop selectors read a filter customer and a selected customer separately. The state
  // therefore gets both an arrival and a selection, for the same record.
  const kunde = testDataSet().kunden[0];
  return stateAfter(
    ...loaded('shuttle', phase),
    ShuttleSauberUnterwegsBeimKundenAngekommenAction({ kunde }),
    SelectKunde({ payload: { kundeId: kunde.kunde_id } }),
  );
}

describe('the scan history', () => {
  it('shows the latest scan of the phase first', () => {
    // Before the start the history holds what was loaded at the start site, with the most recent
    // scan on top.
    expect(numbers(selectors.getScanHistory(stateAfter(...loaded())))).toEqual([
      '200002',
      '200001',
      '100002',
      '100001',
    ]);
    // On the road only what was unloaded at the current stop counts, so the containers loaded at
    // the start are gone from the list.
    expect(numbers(selectors.getScanHistory(atCustomer()))).toEqual(['100001']);
    const arrived = stateAfter(...loaded('shuttle', 'AUSLADEN'));
    // After arrival the list holds what was unloaded at the destination; containers unloaded at
    // their customer are left out.
    expect(numbers(selectors.getScanHistory(arrived))).toEqual(['200002', '100005']);
  });

  it('has no value without a tour and for one that arrived without being started', () => {
    const tour = { ...testTour(), ist_angekommen: true };
    const arrived = stateAfter(...loaded(), GetTourErfolgreichAction({ tourId: 'T1', tour }));
    // A state without actions has no tour. Both cases end at the same early return.
    expect([selectors.getScanHistory(stateAfter()), selectors.getScanHistory(arrived)]).toEqual([null, null]);
  });
});

describe('a stop at a customer', () => {
  it('tells what was unloaded and loaded there', () => {
    const state = atCustomer();
    expect(numbers(selectors.getScanHistoryBeimKundenAusgeladen(state))).toEqual(['100001']);
    expect(numbers(selectors.getScanHistoryBeimKundenEingeladen(state))).toEqual(['100005']);
    // The loading history has one entry here, so the last scan must be that same container.
    expect(selectors.getLastScanBeimKundenEingeladen(state)).toMatchObject({ container_nummer: '100005' });
    // The total counts all containers of the tour, the other two only those in the stop's own
    // history. That is why each part has its own numbers for the same counters.
    expect(selectors.getScanHistoryBeimKundenStatusKopf(state)).toMatchObject({
      gesamt: { beimKundenAusgeladen: 1, beimKundenEingeladen: 1, aufDemFahrzeug: 2 },
      eingeladen: { beimKundenEingeladen: 1, aufDemFahrzeugSchmutzWaesche: 1 },
      ausgeladen: { beimKundenAusgeladenSaubereWaesche: 1, beimKundenAusgeladenLeercontainer: 0 },
    });
  });

  it('has no histories outside the road, and empty ones without a customer', () => {
    // The customer is still selected here, so it is the phase alone that turns both parts into
    // null.
    const kopf = selectors.getScanHistoryBeimKundenStatusKopf(atCustomer('AUSLADEN'));
    expect([kopf.eingeladen, kopf.ausgeladen]).toEqual([null, null]);
    // Silences the expected warning and counts it at the same time.
    const warning = vi.spyOn(console, 'warn').mockReturnValue();
    expect(
      selectors.getScanHistoryBeimKundenEingeladen(stateAfter(...loaded('shuttle', 'UNTERWEGS'))),
    ).toEqual([]);
    expect(warning).toHaveBeenCalledOnce();
    // Without a tour the selector returns before it looks for a customer, so the number of
    // warnings stays at one.
    expect(selectors.getScanHistoryBeimKundenEingeladen(stateAfter())).toEqual([]);
    expect(warning).toHaveBeenCalledOnce();
  });
});

describe('the customers of the tour', () => {
  it('stand by their delivery, earliest first, with address and whether they are finished', () => {
    const finished = { abholung_ist_kunde_fertig: true };
    const data = testDataSet('UNTERWEGS');
    const [adler, birke] = data.lieferungen;
    // Moves the second delivery to 05:00, ahead of the other one, so customer 3 has to come before
    // customer 20 although its containers follow in the data.
    const first = { ...birke, lieferung_lieferzeit_utc: '2026-03-02T05:00:00Z' };
    const containerZyklusScanDataSet = { ...data, lieferungen: [adler, first] };
    // Three overrides on the loaded tour: the earlier delivery, a finished pick-up for customer
    // 20, and an address id without a record, which forces the fallback to the customer's first
    // address.
    const state = stateAfter(
      ...loaded('shuttle', 'UNTERWEGS'),
      GetTourDataSetErfolgreichAction({ tourId: 'T1', containerZyklusScanDataSet }),
      UpdateAbholung({ payload: { abholung: { id: 'A20', changes: finished } } }),
      UpdateZyklus({ payload: { zyklus: { id: '200001', changes: { lieferadresse_id: 'unknown' } } } }),
    );
    expect(selectors.getTourKunden(state)).toMatchObject([
      {
        kunde: { kunde_id: '3' },
        // The customer's first address stands in, without its drop-off address.
        lieferadresse: { lieferadresse_id: 'D3', hat_anlieferungs_adresse: false },
        kunde_abholung_und_lieferungen__fertig: false,
      },
      {
        kunde: { kunde_id: '20' },
        lieferadresse: { lieferadresse_id: 'D20', hat_anlieferungs_adresse: true },
        kunde_abholung_und_lieferungen__fertig: true,
      },
    ]);
  });

  it('keep the order of their containers where no delivery is known', () => {
    // With no deliveries every sort key is the same, and a stable sort leaves the customers in the
    // order of their containers.
    const containerZyklusScanDataSet = { ...testDataSet(), lieferungen: [] };
    const state = stateAfter(
      ...loaded(),
      GetTourDataSetErfolgreichAction({ tourId: 'T1', containerZyklusScanDataSet }),
    );
    expect(selectors.getTourKunden(state).map(({ kunde }) => kunde?.kunde_id)).toEqual(['20', '3']);
  });

  it('are each shown by delivery address, in the order of the address numbers', () => {
    const data = testDataSet('UNTERWEGS');
    // Copies an existing address and changes only id and number. The number may be text or
    // numeric, as both forms have to sort together.
    const address = (lieferadresse_id: string, lieferadressen_nummer: number | string) => ({
      ...data.lieferadressen[0],
      lieferadresse_id,
      lieferadressen_nummer,
    });
    // Listed with 10 first and in mixed types. Compared as plain text "10" would precede "9"; the
    // expected result has 9 first.
    const containerZyklusScanDataSet = { ...data, lieferadressen: [address('D20', '10'), address('D9', 9)] };
    // Moves 100002 to the second address, so that the customer's containers split into two groups.
    const state = after(
      atCustomer(),
      GetTourDataSetErfolgreichAction({ tourId: 'T1', containerZyklusScanDataSet }),
      UpdateZyklus({ payload: { zyklus: { id: '100002', changes: { lieferadresse_id: 'D9' } } } }),
    );
    // Zeros for all counters, so each expected row names only what differs while toEqual still
    // checks every field.
    const none = {
      kunde_fertig: false,
      anzahl_container_sauber: 0,
      anzahl_container_sauber_ausgeladen: 0,
      anzahl_container_schmutz: 0,
      anzahl_container_leer_ausgeladen: 0,
    };
    expect(selectors.getKundeLieferadressenContainerZyklen(state)).toEqual([
      { ...none, lieferadresse: address('D9', 9), anzahl_container_leer_ausgeladen: 1 },
      {
        ...none,
        lieferadresse: address('D20', '10'),
        anzahl_container_sauber_ausgeladen: 1,
        anzahl_container_schmutz: 1,
      },
    ]);
  });
});

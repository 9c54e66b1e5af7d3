/*
 * Builds one small tour in any phase and the state of an app that knows it. `rows` tells in short
 * form what happens to each container in which phase. `testDataSet` picks the rows that are on the
 * tour in the phase asked for and turns them into cycles with stamps, next to customers,
 * deliveries and orders whose ids fit together. `loaded` wraps all this in the actions that the
 * app would receive, and `stateAfter` reduces them from a common start. Records are built anew on
 * each call, so a test can vary them by spreading.
 */
import type { Action } from '@ngrx/store';
import type {
  ContainerZyklusScan,
  ContainerZyklusScanDataSet,
  Kunde,
  StatusMap,
  Tour,
  TourCommands,
  Zugriff,
} from '../../contract/records';
import { GlobalTourFahrzeugSetzenUiAction } from '../actions';
import { globalFeatureName } from '../app-state';
import {
  GetTourCommandsErfolgreichAction,
  GetTourDataSetErfolgreichAction,
  GetTourErfolgreichAction,
} from '../binding-actions';
import { TeskFenroManagerFeature, initialFenroManagerState } from '../fenro-manager';
import { appStateReducer } from '../global-app-state';
import type { TourStatus } from '../selectors';

// One tour for the tests of selectors and reactions: from site S1 by way of the customers 20 and 3 to site S2.
// The customers' ids and the first container's number catch orders that were taken from object keys.

export type Kind = 'shuttle' | 'auslieferung';

/**
 * Each name is the end of a `container_ist_` flag, and `testZyklus` sets exactly the one that
 * matches.
 */
type Laundry = 'saubere_waesche' | 'schmutz_waesche' | 'leer_container' | 'leasing_waesche' | 'neue_waesche';

/**
 * A phase that is missing differs from an empty list: `belongs` takes the mere presence of
 * `EINLADEN` to mean that the container is on the tour while it is loaded.
 */
interface Row {
  kunde: '20' | '3';
  art: Laundry;
  werk?: string;
  lagerplatz?: string;
  lieferschein?: true;
  /** What has happened to the container once the tour has reached a phase. `+` loaded, `-` unloaded. */
  EINLADEN?: ('gewogen' | 'expediert' | '+S1' | '-S1')[];
  /**
   * Loading and unloading at the customer is noted twice, in the general map and in the one for
   * the customer's place.
   */
  UNTERWEGS?: ('+kunde' | '-kunde')[];
  AUSLADEN?: '-S2'[];
}

/**
 * Keys that look like whole numbers come first in an object, in ascending order, so 012345 is
 * enumerated last although it is written first. The data set passes the rows on in that order, and
 * a selector that shows containers by number has to sort them itself.
 */
const rows: Record<string, Row> = {
  '012345': { kunde: '20', art: 'saubere_waesche', EINLADEN: ['expediert', 'gewogen'] },
  '100001': {
    kunde: '20',
    art: 'saubere_waesche',
    lagerplatz: 'P1',
    EINLADEN: ['expediert', 'gewogen', '+S1'],
    UNTERWEGS: ['-kunde'],
  },
  '100002': { kunde: '20', art: 'leer_container', EINLADEN: ['+S1'] },
  '100003': { kunde: '20', art: 'saubere_waesche', werk: 'W2', EINLADEN: ['expediert'] },
  '100004': { kunde: '20', art: 'schmutz_waesche', EINLADEN: [] },
  '100005': { kunde: '20', art: 'schmutz_waesche', UNTERWEGS: ['+kunde'], AUSLADEN: ['-S2'] },
  '200001': {
    kunde: '3',
    art: 'saubere_waesche',
    lieferschein: true,
    EINLADEN: ['expediert', 'gewogen', '+S1'],
  },
  '200002': { kunde: '3', art: 'leasing_waesche', EINLADEN: ['+S1'], AUSLADEN: ['-S2'] },
};

/** What isn't loaded leaves the tour when it starts; dirty laundry joins it at the customers. */
function belongs({ EINLADEN, UNTERWEGS }: Row, phase: TourStatus): boolean {
  // An empty list counts too: 100004 is on the tour during loading with nothing done to it. After
  // the start 012345, 100003 and 100004 are gone, as they were not loaded, and 100005 has come in.
  if (phase === 'EINLADEN') return !!EINLADEN;
  return !!EINLADEN?.includes('+S1') || !!UNTERWEGS?.includes('+kunde');
}

/**
 * The order matters: a phase's place in this list is also the hour of its stamps. AUSGELADEN is
 * left out because no row has steps for it.
 */
const phases = ['EINLADEN', 'UNTERWEGS', 'AUSLADEN'] as const;

/**
 * The flags add up from phase to phase, so AUSGELADEN sets those for loaded, started, arrived and
 * unloaded together. Driver M1, site S1 and the last scan of B1 match `testZugriff`: the signed-in
 * user is this tour's driver and may scan until it is unloaded.
 */
export function testTour(kind: Kind = 'shuttle', phase: TourStatus = 'EINLADEN'): Tour {
  return {
    tour_id: 'T1',
    bezeichnung: 'Nord',
    start_standort_id: 'S1',
    ziel_standort_id: 'S2',
    fahrer_id: 'M1',
    ist_eingeladen: phase !== 'EINLADEN',
    ist_gestartet: phase !== 'EINLADEN',
    ist_angekommen: phase === 'AUSLADEN' || phase === 'AUSGELADEN',
    ist_ausgeladen: phase === 'AUSGELADEN',
    ist_shuttle_tour: kind === 'shuttle',
    ist_auslieferungs_tour: kind === 'auslieferung',
    ist_hinfahrt: true,
    ist_rueckfahrt: false,
    rueckfahrt_id: 'T2',
    leer_container_nummern: ['100002'],
    container_nummern: [],
    letzte_scans: { B1: '100001' },
    modified_on_utc: '2026-03-02T04:00:00Z',
  };
}

/** Stamps follow each other by a minute in the order of the containers, so that histories have an order. */
function testZyklus(container_nummer: string, row: Row, phase: TourStatus = 'EINLADEN'): ContainerZyklusScan {
  const maps: Record<string, StatusMap> = {};
  // The place in enumeration order, from 1 for 100001 to 8 for 012345. It becomes the minute, 11
  // to 18, so it stays at two digits and differs for each container.
  const position = Object.keys(rows).indexOf(container_nummer) + 1;
  // A container has gone through the earlier phases as well: UNTERWEGS gives the first two.
  // AUSGELADEN isn't found in `phases` and would give none, so it is set to all three.
  const reached = phases.slice(0, phase === 'AUSGELADEN' ? 3 : phases.indexOf(phase) + 1);
  // Adds a key to a map without dropping those already in it, so one map can note several places.
  // All steps of a container within a phase share one stamp: 100001 has 10:11 for loading and
  // 11:11 for its unloading at the customer.
  const set = (map: string, key: string, hour: number) => {
    const zeitpunkt_utc = `2026-03-02T${10 + hour}:${10 + position}:00Z`;
    maps[map] = { ...maps[map], [key]: { hat_wert: true, zeitpunkt_utc } };
  };
  reached.forEach((name, hour) => {
    for (const step of row[name] ?? []) {
      // Only a sign at the start means loading or unloading. For `gewogen` or `expediert` the
      // lookup gives undefined, and the step is then itself the name of the map, noted for site
      // S1.
      const map = { '+': 'eingeladen', '-': 'ausgeladen' }[step[0]];
      const place = step.slice(1);
      // Keys of loading and unloading join place and tour: `+S1` becomes `S1/T1` in `eingeladen`.
      // `-kunde` of a container of customer 20 becomes `20/T1`, in `ausgeladen` and in
      // `beim_kunden_ausgeladen`.
      if (!map) set(step, 'S1', hour);
      else if (place !== 'kunde') set(map, `${place}/T1`, hour);
      else for (const name of [map, `beim_kunden_${map}`]) set(name, `${row.kunde}/T1`, hour);
    }
    // What joined the tour at a customer wasn't there when it started, so 100005 has no such
    // stamp. The arrival is noted for every container.
    if (name === 'UNTERWEGS' && row.EINLADEN) set('tour_gestartet', 'T1', hour);
    if (name === 'AUSLADEN') set('tour_angekommen', 'T1', hour);
  });
  // The maps are spread in last. One without an entry is missing altogether, not empty, so code
  // that reads a cycle has to expect undefined. Dirty laundry has no delivery, only a pick-up.
  return {
    id: `zyklus-${container_nummer}`,
    entity_type: 'vexo.cont.zykl.scan',
    container_zyklus_id: `Z${container_nummer}`,
    container_nummer,
    tour_id_liste: ['T1'],
    modified_on_utc: '2026-03-02T04:00:00Z',
    container_ist_saubere_waesche: row.art === 'saubere_waesche',
    container_ist_schmutz_waesche: row.art === 'schmutz_waesche',
    container_ist_leer_container: row.art === 'leer_container',
    container_ist_leasing_waesche: row.art === 'leasing_waesche',
    container_ist_neue_waesche: row.art === 'neue_waesche',
    kunde_id: row.kunde,
    werk_id: row.werk ?? 'W1',
    lagerplatz_id: row.lagerplatz ?? null,
    lieferung_id: row.art === 'schmutz_waesche' ? null : `L${row.kunde}`,
    abholung_id: `A${row.kunde}`,
    lieferadresse_id: `D${row.kunde}`,
    ist_lieferschein: !!row.lieferschein,
    ist_tour_prio: false,
    ...maps,
  };
}

function testKunde(kunde_id: string, kunde_bezeichnung: string, werk: string): Kunde {
  return {
    kunde_id,
    kunde_bezeichnung,
    kunden_nummer: `10${kunde_id}`,
    kunde_interne_nummer: `i${kunde_id}`,
    kunde_kurz_bezeichnung: kunde_bezeichnung.slice(0, 3),
    kunde_standard_bearbeitungs_werk: werk,
    kunde_standard_lagerplatz: 'P1',
  };
}

/**
 * Customer 20 comes before 3, the reverse of what object keys would give. The number serves as the
 * hour of pick-up and delivery and also as the count of empty containers ordered, so the sum over
 * both customers is 13.
 */
function perKunde<T>(build: (kundeId: string, hour: number) => T): T[] {
  return [build('20', 6), build('3', 7)];
}

/**
 * The phase decides only about the cycles. Customers, pick-ups, deliveries and orders are the same
 * in each phase, and their ids follow from the customer's: L20, A20, D20 and O20 belong to
 * customer 20.
 */
export function testDataSet(phase: TourStatus = 'EINLADEN'): ContainerZyklusScanDataSet {
  return {
    kunden: [
      testKunde('20', 'Hotel Adler', 'Werk Singen - W2'),
      testKunde('3', 'Klinik Birke', 'Werk Aach - W1'),
    ],
    abholungen: perKunde((kundeId, hour) => ({
      abholung_id: `A${kundeId}`,
      abholung_kunde_id: kundeId,
      abholung_ist_kunde_fertig: false,
      abholung_abholzeit_utc: `2026-03-02T0${hour}:30:00Z`,
    })),
    lieferungen: perKunde((kundeId, hour) => ({
      lieferung_id: `L${kundeId}`,
      lieferung_kunde_id: kundeId,
      lieferung_lieferzeit_utc: `2026-03-02T0${hour}:00:00Z`,
      lieferung_ist_beim_kunden_angekommen: false,
    })),
    lieferadressen: perKunde((kundeId) => ({
      lieferadresse_id: `D${kundeId}`,
      kunde_id: kundeId,
      lieferadressen_nummer: 1,
      lieferadresse_bezeichnung: 'Hof',
      lieferadresse_strasse: 'Am Markt 1',
      lieferadresse_plz: '78224',
      lieferadresse_ort: 'Singen',
      hat_anlieferungs_adresse: true,
    })),
    lieferauftraege: perKunde((kundeId, hour) => ({
      lieferauftrag_id: `O${kundeId}`,
      kunde_id: kundeId,
      lieferung_id: `L${kundeId}`,
      anzahl_leercontainer: hour,
      bemerkung: '',
    })),
    zyklen: Object.entries(rows)
      .filter(([, row]) => belongs(row, phase))
      .map(([nummer, row]) => testZyklus(nummer, row, phase)),
  };
}

const mayAll = {
  benutzer_kann_fahrzeug_zuordnen: true,
  benutzer_kann_fahrer_zuordnen: true,
  benutzer_kann_starten: true,
  benutzer_kann_ankommen: true,
} as TourCommands;

/** The actions after which the app has chosen the tour and knows all about it. */
export function loaded(kind: Kind = 'shuttle', phase: TourStatus = 'EINLADEN'): Action[] {
  // All four actions must name the same tour, as the answers say which tour they are for. The
  // vehicle's plate comes with the choice alone: `testTour` has none, so a test about the plate
  // adds it.
  const tourId = 'T1';
  return [
    GlobalTourFahrzeugSetzenUiAction({
      payload: {
        tour_id: tourId,
        tour_bezeichnung: 'Nord',
        tour_fahrzeug_id: 'F1',
        tour_fahrzeug_kennzeichen: 'KN-VX 1',
        tour_ist_rueckfahrt: false,
        ist_gestartet: phase !== 'EINLADEN',
        ist_angekommen: phase === 'AUSLADEN' || phase === 'AUSGELADEN',
        tour_ist_ausgeladen: phase === 'AUSGELADEN',
      },
    }),
    GetTourErfolgreichAction({ tourId, tour: testTour(kind, phase) }),
    GetTourCommandsErfolgreichAction({ tourId, tourCommands: { ...mayAll, tour_id: tourId } }),
    GetTourDataSetErfolgreichAction({ tourId, containerZyklusScanDataSet: testDataSet(phase) }),
  ];
}

/**
 * Fits the test tour by user, employee and site. Tests for other rights replace `Zugriff` in the
 * state.
 */
export const testZugriff: Zugriff = {
  system_benutzer_id: 'B1',
  mitarbeiter_id: 'M1',
  standort_id: 'S1',
  ist_fahrer: true,
};

/**
 * The global part starts as the reducer's own initial state. Access and the second feature are set
 * by hand and no action changes them here, so a test that needs other values spreads them over the
 * state.
 */
const start = {
  [globalFeatureName]: appStateReducer(undefined, { type: 'start' }),
  Zugriff: { logistik: testZugriff },
  [TeskFenroManagerFeature]: { fenroManager: initialFenroManagerState },
};

/** The store's tree after some actions, for selectors and for decisions of reactions. */
export const stateAfter = (...actions: Action[]) => after(start, ...actions);

/**
 * Goes on from a state that a test already has, with the actions in the order given. Only the
 * global part is reduced; the rest is passed on as it is, and the given state isn't changed.
 */
export function after(state: typeof start, ...actions: Action[]): typeof start {
  return { ...state, [globalFeatureName]: actions.reduce(appStateReducer, state[globalFeatureName]) };
}

import type { AbholungInfo, ContainerScanRequest, ContainerZyklus, Tour } from '../contract/records';
import {
  getAbholungenAll,
  getContainerZyklenAll,
  getKundeLieferungen,
  getKundenSelected,
  getLagerplatz,
  getLastContainerScan,
  getLastContainerScanNumber,
  getTour,
  getTourFahrzeug,
  getWerk,
} from '../state/selectors';
import { needed } from './steps';

/** The device's clock, written as the back end writes its times. */
export const now = () => new Date().toISOString();

export const theTour = (state: object): Tour => needed(getTour(state), 'The tour');
export const theWerk = (state: object) => needed(getWerk(state), 'The chosen works');
const theLagerplatz = (state: object) => needed(getLagerplatz(state), 'The storage place');
export const theZyklus = (state: object) => needed(getLastContainerScan(state), 'The scanned cycle');
export const theNumber = (state: object) => needed(getLastContainerScanNumber(state), 'The scanned number');
export const theKunde = (state: object) => needed(getKundenSelected(state), 'The selected customer');

/**
 * The one cycle that was looked up for the last scanned number. Until a lookup is answered the list still holds
 * another container's cycles; taking one of them would book that customer's laundry.
 */
export function lookedUpZyklus(state: object): ContainerZyklus | null {
  const number = getLastContainerScanNumber(state);
  const found = getContainerZyklenAll(state).filter((zyklus) => zyklus.container_nummer === number);
  return found.length === 1 ? found[0] : null;
}

/** The selected customer's first pick-up is the one that his containers and his finishing belong to. */
export function firstAbholung(state: object): AbholungInfo | undefined {
  const { kunde_id } = theKunde(state);
  return getAbholungenAll(state).find((abholung) => abholung.abholung_kunde_id === kunde_id);
}

type Fields = (state: object) => Partial<ContainerScanRequest>;

const identity = ({ container_nummer, container_zyklus_id, kunde_id }: ContainerZyklus) => ({
  container_nummer,
  container_zyklus_id,
  kunde_id,
});
const dirty = (zyklus: ContainerZyklus) => ({ ist_schmutzcontainer: zyklus.container_ist_schmutz_waesche });
const use = (zyklus: ContainerZyklus) => ({
  ist_leercontainer: zyklus.container_ist_leer_container,
  ...dirty(zyklus),
});

const planned: Fields = (state) => identity(theZyklus(state));
const unplanned: Fields = (state) => {
  const zyklus = needed(lookedUpZyklus(state), 'The looked-up cycle');
  return { ...identity(zyklus), ...use(zyklus) };
};
const unknown: Fields = (state) => ({ container_nummer: getLastContainerScanNumber(state) });
const empty: Fields = (state) => ({ ...unknown(state), ist_leercontainer: true });

const atWerk: Fields = (state) => ({
  standort_id: theWerk(state).standortId,
  werk_id: theWerk(state).werkId,
});
const atLagerplatz: Fields = (state) => {
  const { standort_id, werk_id } = theLagerplatz(state);
  return { standort_id, werk_id };
};
const onLagerplatz: Fields = (state) => ({ lagerplatz_id: theLagerplatz(state).lagerplatz_id });
const atStart: Fields = (state) => ({
  standort_id: theTour(state).start_standort_id,
  werk_id: theWerk(state).werkId,
});
const atKunde: Fields = (state) => ({ kunde_id: theKunde(state).kunde_id });

/**
 * What each kind of movement tells the back end, besides vehicle, tour and time: the container, then the place. A
 * field that isn't named stays out of the body.
 */
const movements = {
  plannedLoad: [planned, atWerk],
  unplannedLoad: [unplanned, atLagerplatz, onLagerplatz],
  emptyLoad: [empty, atWerk],
  plannedUnloadAgain: [planned, atStart, onLagerplatz],
  emptyUnloadAgain: [empty, atStart, onLagerplatz],
  plannedUnload: [planned, (state) => dirty(theZyklus(state)), atLagerplatz, onLagerplatz],
  emptyUnload: [empty, atLagerplatz, onLagerplatz],
  unplannedUnload: [unplanned, atLagerplatz, onLagerplatz],
  loadAgain: [planned, atLagerplatz],
  kundeUnload: [
    planned,
    (state) => ({ ...use(theZyklus(state)), lieferung_id: theZyklus(state).lieferung_id }),
    atKunde,
  ],
  kundeEmptyUnload: [
    empty,
    (state) => ({ lieferung_id: getKundeLieferungen(state)[0]?.lieferung_id ?? null }),
    atKunde,
  ],
  kundeDirtyLoad: [
    unknown,
    (state) => ({ ist_schmutzcontainer: true, abholung_id: firstAbholung(state)?.abholung_id ?? null }),
    atKunde,
  ],
} satisfies Record<string, Fields[]>;

export function containerScanRequest(state: object, movement: keyof typeof movements): ContainerScanRequest {
  const { tour_fahrzeug_id } = needed(getTourFahrzeug(state), 'The chosen tour');
  const { tour_id } = theTour(state);
  const fields = movements[movement].map((part: Fields) => part(state));
  return Object.assign({}, ...fields, { fahrzeug_id: tour_fahrzeug_id, tour_id, timestamp_utc: now() });
}

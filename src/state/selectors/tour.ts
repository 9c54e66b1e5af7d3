import { createSelector } from '@ngrx/store';
import type {
  AbholungInfo,
  ContainerZyklus,
  ContainerZyklusScan,
  Kunde,
  LieferungInfo,
  Tour,
} from '../../contract/records';
import { containerIstAusgeladenBeimKunden } from '../container-status';
import type { ById } from '../entity-slice';
import * as fields from './fields';
import { latestFirst, perRecord } from './lists';

export const TourStatusTypes = {
  EINLADEN: 'EINLADEN',
  UNTERWEGS: 'UNTERWEGS',
  AUSLADEN: 'AUSLADEN',
  AUSGELADEN: 'AUSGELADEN',
} as const;
export type TourStatus = (typeof TourStatusTypes)[keyof typeof TourStatusTypes];

/** The tour's phase; the empty text without a tour. */
export const getTourStatus = createSelector(fields.getTour, (tour): TourStatus | '' => {
  if (!tour) return '';
  if (!tour.ist_angekommen) return tour.ist_gestartet ? 'UNTERWEGS' : 'EINLADEN';
  return tour.ist_ausgeladen ? 'AUSGELADEN' : 'AUSLADEN';
});

/** The site where the tour has work to do: its start until it leaves, then its destination. */
export const getTourStandortId = createSelector(
  fields.getTour,
  (tour) => (tour?.ist_gestartet ? tour.ziel_standort_id : tour?.start_standort_id) ?? null,
);

/** Of the vehicle that scans are booked on. While an assigning waits, the tour's record names the one before. */
export const getKennzeichen = createSelector(
  fields.getTourFahrzeug,
  fields.getTour,
  (chosen, tour) => chosen?.tour_fahrzeug_kennzeichen ?? tour?.fahrzeug_kennzeichen ?? null,
);

const routeFields = [
  'tour_id',
  'bezeichnung',
  'start_standort_id',
  'ziel_standort_id',
  'ist_gestartet',
  'ist_angekommen',
  'ist_shuttle_tour',
  'ist_auslieferungs_tour',
  'ist_rueckfahrt',
] as const;
export type TourRoute = Pick<Tour, (typeof routeFields)[number]>;

/**
 * What tells where the containers belong. The tour's record also notes each scan: whatever is computed from it goes through
 * all containers once more. As a text it is the same as long as it says the same.
 */
const getRouteText = createSelector(fields.getTour, (tour) => JSON.stringify(tour, [...routeFields]));
export const getTourRoute = createSelector(getRouteText, (text): TourRoute | null => JSON.parse(text));

/** A cycle of the tour with the records that its ids name. */
export interface TourContainer extends ContainerZyklusScan {
  kunde: Kunde | null;
  lieferung: LieferungInfo | null;
  abholung: AbholungInfo | null;
}

const find = <T>(records: ById<T>, id: string | null | undefined) => (id && records[id]) || null;

const getJoined = createSelector(
  fields.getAbholungen,
  fields.getKunden,
  fields.getLieferungenEntities,
  (abholungen, kunden, lieferungen) => ({ abholungen, kunden, lieferungen }),
);

/** Every cycle that is still the same keeps its copy: the pages then redraw only the scanned container's row. */
const join = perRecord(
  (
    zyklus: ContainerZyklusScan,
    { abholungen, kunden, lieferungen }: ReturnType<typeof getJoined>,
    last?: TourContainer,
  ): TourContainer => {
    const kunde = find(kunden, zyklus.kunde_id);
    const lieferung = find(lieferungen, zyklus.lieferung_id);
    const abholung = find(abholungen, zyklus.abholung_id);
    if (last?.kunde === kunde && last.lieferung === lieferung && last.abholung === abholung) return last;
    return { ...zyklus, kunde, lieferung, abholung };
  },
);

const getTourContainer = createSelector(getJoined, fields.getZyklenAll, (joined, zyklen) =>
  zyklen.map((zyklus) => join(zyklus, joined)),
);

/** By container number. For anything that is shown in order read `getContainerZyklusFiltered`. */
export const getTourZyklen = createSelector(getTourContainer, (container): ById<TourContainer> =>
  Object.fromEntries(container.map((zyklus) => [zyklus.container_nummer, zyklus])),
);

/** Without the map above, which costs more than all that a scan has changed. */
const withNumber = (container: TourContainer[], nummer: string | null) =>
  (nummer && container.find((zyklus) => zyklus.container_nummer === nummer)) || null;

export const getLastContainerScan = createSelector(
  getTourContainer,
  fields.getLastContainerScanNumber,
  withNumber,
);

/** The container number that the tour records as the signed-in user's last scan. */
export const getLastScan = createSelector(
  fields.getTour,
  fields.getLogistikZugriff,
  (tour, zugriff) => tour?.letzte_scans?.[zugriff?.system_benutzer_id ?? ''] ?? null,
);

export const getLastScanCustomer = createSelector(
  getTourContainer,
  getLastScan,
  (container, nummer) => withNumber(container, nummer)?.kunde?.kunde_bezeichnung ?? null,
);

export const getKundenSelected = createSelector(fields.getKunden, fields.getKundenSelectedId, find<Kunde>);

/**
 * Which containers the present page is about. What it lists and what can be scanned on it follow this one rule: the
 * driver would else be refused a container that he sees there.
 */
export const getBelongsToPage = createSelector(
  fields.getFilterKundeId,
  fields.getFilterWerkId,
  fields.getFilterTourId,
  getKundenSelected,
  (kundeId, werkId, tourId, selected) => {
    // The page of a customer's row has the tour and, unless the row is without works, the works in its address.
    const isRow = werkId || tourId;
    const id = isRow ? kundeId : (selected?.kunde_id ?? kundeId);
    return (zyklus: ContainerZyklusScan): boolean =>
      (!isRow && !id) || ((zyklus.kunde_id ?? null) === id && (!werkId || zyklus.werk_id === werkId));
  },
);

export const getContainerZyklusFiltered = createSelector(
  getTourContainer,
  getBelongsToPage,
  (zyklen, belongs) => zyklen.filter(belongs),
);

export const getKundeLieferauftraege = createSelector(
  getKundenSelected,
  fields.getLieferauftraegeAll,
  (kunde, auftraege) => kunde && auftraege.filter((auftrag) => auftrag.kunde_id === kunde.kunde_id),
);

/** The selected customer's deliveries, latest first. */
export const getKundeLieferungen = createSelector(
  getKundenSelected,
  fields.getLieferungenAll,
  (kunde, lieferungen) =>
    latestFirst(
      lieferungen.filter((lieferung) => kunde && lieferung.lieferung_kunde_id === kunde.kunde_id),
      (lieferung) => lieferung.lieferung_lieferzeit_utc,
    ),
);

export const getLieferauftraegeAnzahlLeercontainer = createSelector(
  fields.getLieferauftraegeAll,
  getKundenSelected,
  (auftraege, kunde) =>
    auftraege
      .filter((auftrag) => !kunde || auftrag.kunde_id === kunde.kunde_id)
      .reduce((sum, auftrag) => sum + (auftrag.anzahl_leercontainer ?? 0), 0),
);

export const getKundeAnzahlLeercontainerAusgeladen = createSelector(
  getContainerZyklusFiltered,
  fields.getTour,
  (zyklen, tour) =>
    zyklen.filter(
      (zyklus) =>
        zyklus.container_ist_leer_container &&
        containerIstAusgeladenBeimKunden(zyklus, tour, zyklus.kunde_id),
    ).length,
);

/** The search matches name and numbers as plain text. */
export const getLogistikStammKundenFiltered = createSelector(
  fields.getLogistikStammKundenAll,
  fields.getLogistikStammKundenFilterString,
  (kunden, filterString) => {
    const text = (filterString ?? '').toLowerCase();
    return kunden.filter((kunde) =>
      [kunde.bezeichnung, kunde.kunden_nummer, kunde.interne_nummer].some((value) =>
        (value ?? '').toLowerCase().includes(text),
      ),
    );
  },
);

/** The rows of the scanned vehicle; all of them when none is scanned or none matches. */
export const getTourFahrzeugNaechsteFiltered = createSelector(
  fields.getTourFahrzeugNaechste,
  fields.getQrCodeFahrzeug,
  (rows, scanned) => {
    const matching = rows.filter((row) => scanned && row.tour_fahrzeug_kennzeichen === scanned.kennzeichen);
    return matching.length ? matching : rows;
  },
);

/** The looked-up container's cycles with their customers' names from the master data. */
export const getContainerZyklenAll = createSelector(
  fields.getContainerZyklenArray,
  fields.getLogistikStammKundenEntities,
  (zyklen, kunden): ContainerZyklus[] =>
    zyklen.map((zyklus) => {
      const kunde = find(kunden, zyklus.kunde_id);
      if (!kunde) return zyklus;
      return {
        ...zyklus,
        kunde: {
          kunde_id: kunde.kunde_id,
          kunde_bezeichnung: kunde.bezeichnung,
          kunde_kurz_bezeichnung: kunde.kurz_bezeichnung,
          kunden_nummer: kunde.kunden_nummer,
          kunde_interne_nummer: kunde.interne_nummer,
        },
      };
    }),
);

/** What the back end knows of the scanned container; null until it has answered for this very number. */
export const getLastContainerScanZyklen = createSelector(
  fields.getContainerZyklen,
  getContainerZyklenAll,
  fields.getLastContainerScanNumber,
  ({ loading, loaded }, zyklen, nummer) =>
    nummer && loaded && !loading && zyklen.every((zyklus) => zyklus.container_nummer === nummer)
      ? zyklen
      : null,
);

import { createSelector } from '@ngrx/store';
import type { AbholungInfo, Lieferauftrag, Tour } from '../../contract/records';
import { type CounterName, containerZyklusStati } from '../container-counters';
import * as status from '../container-status';
import { getLieferauftraegeAll, getTour } from './fields';
import { groupBy, perRecord, rowBuilder, sortKey, sortedBy } from './lists';
import { type TourContainer, getContainerZyklusFiltered, getLastContainerScan } from './tour';

export interface StatusZaehler {
  value: number;
  changed: boolean;
}

/** The counters of a row. Those by kind of laundry unloaded at the customer belong to the customer's pages only. */
type RowCounter = Exclude<CounterName, `beimKundenAusgeladen${'S' | 'L'}${string}`>;

/** The containers of a row that lie at one storage place. */
export interface LagerplatzGruppe extends Record<RowCounter, StatusZaehler> {
  kunde_id?: string | null;
  kunde_bezeichnung?: string;
  kunde_interne_nummer?: string;
  kunde_kurz_bezeichnung?: string;
  kunden_nummer?: string;
  lieferung_lieferzeit_utc?: string;
  lieferung_id?: string | null;
  abholung: AbholungInfo | null;
  werk_id?: string | null;
  container_zyklus_id: string;
  tour_id: string;
  tour_bezeichnung: string;
  ist_schmutz_waesche: boolean;
  ist_saubere_waesche: boolean;
  kunde_standard_bearbeitungs_werk?: string;
  kunde_standard_lagerplatz?: string;
  kunde_standard_bearbeitungs_werk_werk_id?: string;
  lagerplatz_id?: string | null;
  container_zyklus_ids: string[];
  letzterContainerScan: boolean;
}

/** A row of the tour page. */
export interface ContainerZyklusGruppe extends LagerplatzGruppe {
  lagerplaetze: LagerplatzGruppe[];
  lieferauftraege: Lieferauftrag[];
}

/** The containers that the tour page shows in the tour's phase. */
function shownContainers(tour: Tour, zyklen: TourContainer[]): TourContainer[] {
  if (!tour.ist_shuttle_tour && !tour.ist_auslieferungs_tour) return [];
  if (!tour.ist_gestartet && !tour.ist_angekommen) return zyklen;
  return zyklen.filter((zyklus) => {
    const arrived = status.containerIstAngekommen(zyklus, tour);
    return tour.ist_angekommen
      ? arrived && !status.containerIstAusgeladenBeimKunden(zyklus, tour, zyklus.kunde_id)
      : !arrived && (!tour.ist_shuttle_tour || status.containerIstGestartet(zyklus, tour));
  });
}

function laundry(zyklus: TourContainer) {
  if (zyklus.container_ist_saubere_waesche || zyklus.container_ist_leer_container) return 'sauber';
  return zyklus.container_ist_schmutz_waesche ? 'schmutz' : '';
}

/**
 * Where a container stands on the tour page. While loading, a row is a delivery from one works; on the road it is all
 * that a customer gets.
 */
const place = perRecord((zyklus: TourContainer) => {
  const { kunde, lieferung, werk_id } = zyklus;
  const order = [lieferung?.lieferung_lieferzeit_utc, kunde?.kunde_bezeichnung, werk_id];
  const row = [laundry(zyklus), zyklus.kunde_id];
  return {
    road: { order: sortKey(order), row: JSON.stringify(row) },
    loading: {
      order: sortKey([...order, kunde?.kunde_standard_bearbeitungs_werk]),
      row: JSON.stringify([...row, werk_id, zyklus.lieferung_id]),
    },
  };
});

function counters(zyklen: TourContainer[], tour: Tour) {
  const stati = Object.entries(containerZyklusStati(zyklen, tour)).filter(
    ([name]) => !/^beimKundenAusgeladen./.test(name),
  );
  return Object.fromEntries(stati.map(([name, value]) => [name, { value, changed: false }])) as Record<
    RowCounter,
    StatusZaehler
  >;
}

/** The customer's works is named by a label that ends in "-" and its id. */
function werkIdOf({ kunde }: TourContainer): string | undefined {
  const werk = kunde?.kunde_standard_bearbeitungs_werk;
  return werk?.slice(werk.lastIndexOf('-') + 1).trim();
}

function row(zyklen: TourContainer[], tour: Tour, scanned?: TourContainer): LagerplatzGruppe {
  const [first] = zyklen;
  const { kunde } = first;
  return {
    kunde_id: first.kunde_id,
    kunde_bezeichnung: kunde?.kunde_bezeichnung,
    kunde_interne_nummer: kunde?.kunde_interne_nummer,
    kunde_kurz_bezeichnung: kunde?.kunde_kurz_bezeichnung,
    kunden_nummer: kunde?.kunden_nummer,
    lieferung_lieferzeit_utc: first.lieferung?.lieferung_lieferzeit_utc,
    lieferung_id: first.lieferung_id,
    abholung: first.abholung,
    werk_id: first.werk_id,
    container_zyklus_id: first.container_zyklus_id,
    tour_id: tour.tour_id,
    tour_bezeichnung: tour.bezeichnung,
    ist_schmutz_waesche: first.container_ist_schmutz_waesche,
    ist_saubere_waesche: first.container_ist_saubere_waesche,
    kunde_standard_bearbeitungs_werk: kunde?.kunde_standard_bearbeitungs_werk,
    kunde_standard_lagerplatz: kunde?.kunde_standard_lagerplatz,
    kunde_standard_bearbeitungs_werk_werk_id: werkIdOf(first),
    lagerplatz_id: zyklen.find((zyklus) => zyklus.lagerplatz_id)?.lagerplatz_id,
    ...counters(zyklen, tour),
    container_zyklus_ids: zyklen.map((zyklus) => zyklus.container_zyklus_id),
    letzterContainerScan: !!scanned && zyklen.includes(scanned),
  };
}

/** The containers of each row. */
const getGroups = createSelector(getTour, getContainerZyklusFiltered, (tour, zyklen) => {
  if (!tour) return [];
  const phase = tour.ist_gestartet || tour.ist_angekommen ? 'road' : 'loading';
  const sorted = sortedBy(shownContainers(tour, zyklen), (zyklus) => place(zyklus)[phase].order);
  const groups = groupBy(sorted, (zyklus) => place(zyklus)[phase].row);
  return tour.ist_rueckfahrt ? sortedBy(groups, ([first]) => sortKey([werkIdOf(first)])) : groups;
});

const getAuftraegeByLieferung = createSelector(getLieferauftraegeAll, (auftraege) => {
  const groups = groupBy(auftraege, (auftrag) => auftrag.lieferung_id ?? '');
  return new Map(groups.map((group) => [group[0].lieferung_id ?? '', group]));
});

const buildRows = rowBuilder<ContainerZyklusGruppe>();

/** The rows of the tour page. */
export const getContainerZyklusScanGroupedSelector = createSelector(
  getTour,
  getGroups,
  getLastContainerScan,
  getAuftraegeByLieferung,
  (tour, groups, lastScan, auftraege) => {
    if (!tour) return [];
    const { tour_id, bezeichnung, start_standort_id, ziel_standort_id } = tour;
    return buildRows(
      groups.map((members) => {
        const lieferauftraege = auftraege.get(members[0].lieferung_id ?? '') ?? [];
        const scanned = members.find((zyklus) => zyklus === lastScan);
        const parts = [tour_id, bezeichnung, start_standort_id, ziel_standort_id, scanned];
        return {
          key: members[0].container_nummer,
          parts: [...parts, ...members, ...lieferauftraege],
          build: () => ({
            ...row(members, tour, scanned),
            lagerplaetze: groupBy(members, (zyklus) => zyklus.lagerplatz_id ?? '').map((part) =>
              row(part, tour, scanned),
            ),
            lieferauftraege,
          }),
        };
      }),
    );
  },
);

export const getContainerAufFahrzeug = createSelector(getContainerZyklusScanGroupedSelector, (groups) =>
  groups.reduce((sum, group) => sum + group.aufDemFahrzeug.value, 0),
);

/** The containers still to scan. No value, not an empty list, where the phase has nothing to scan. */
export const getZuScannendeContainer = createSelector(
  getTour,
  getContainerZyklusFiltered,
  (tour, zyklen): TourContainer[] | null => {
    if (!tour) return [];
    const atCustomer = (zyklus: TourContainer) =>
      status.containerIstAusgeladenBeimKunden(zyklus, tour, zyklus.kunde_id);
    if (tour.ist_gestartet && tour.ist_angekommen) {
      return zyklen.filter(
        (zyklus) => !status.containerIstAusgeladenAmZielStandort(zyklus, tour) && !atCustomer(zyklus),
      );
    }
    if (tour.ist_gestartet) {
      return zyklen.filter((zyklus) => !atCustomer(zyklus) && !zyklus.container_ist_schmutz_waesche);
    }
    if (tour.ist_angekommen || (!tour.ist_shuttle_tour && !tour.ist_auslieferungs_tour)) return null;
    return zyklen.filter(
      (zyklus) =>
        !status.containerIstEingeladenAmStartStandort(zyklus, tour) &&
        // A shuttle takes clean laundry only when it has been weighed.
        (!tour.ist_shuttle_tour ||
          !zyklus.container_ist_saubere_waesche ||
          status.containerIstGewogen(zyklus, tour)),
    );
  },
);

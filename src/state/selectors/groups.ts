/*
 * Turns the tour's containers into the rows of the tour page and into the list of those still to
 * scan. Each container is first judged alone, for visibility, scan duty, sort position and row
 * key; the visible ones are then sorted, grouped and built into rows, and the last scan is marked
 * at the very end. Every stage reuses its earlier result where its input says the same, so a scan
 * replaces only the rows it touches. That works only as long as records are replaced and not
 * changed in place.
 */
import { createSelector } from '@ngrx/store';
import type { AbholungInfo, Lieferauftrag } from '../../contract/records';
import { type CounterName, containerZyklusStati } from '../container-counters';
import * as status from '../container-status';
import { getLieferauftraegeAll } from './fields';
import { groupBy, perList, perRecord, rowBuilder, sortKey, sortedBy } from './lists';
import {
  type TourContainer,
  type TourRoute,
  getContainerZyklusFiltered,
  getLastContainerScan,
  getTourRoute,
} from './tour';

export interface StatusZaehler {
  value: number;
  changed: boolean;
}

/** The counters of a row. Those by kind of laundry unloaded at the customer belong to the customer's pages only. */
export type RowCounterName = Exclude<CounterName, `beimKundenAusgeladen${'S' | 'L'}${string}`>;

/** The containers of a row that lie at one storage place. */
export interface LagerplatzGruppe extends Record<RowCounterName, StatusZaehler> {
  kunde_id?: string | null;
  kunde_bezeichnung?: string;
  kunde_interne_nummer?: string;
  kunde_kurz_bezeichnung?: string;
  kunden_nummer?: string;
  lieferung_lieferzeit_utc?: string;
  lieferung_id?: string | null;
  abholung: AbholungInfo | null;
  werk_id?: string | null;
  /**
   * Id of the row's first container in page order; container_zyklus_ids holds all of them.
   */
  container_zyklus_id: string;
  tour_id: string;
  tour_bezeichnung: string;
  ist_schmutz_waesche: boolean;
  ist_saubere_waesche: boolean;
  kunde_standard_bearbeitungs_werk?: string;
  kunde_standard_lagerplatz?: string;
  kunde_standard_bearbeitungs_werk_werk_id?: string;
  /**
   * The first storage place found among the containers, which need not be that of the first
   * container.
   */
  lagerplatz_id?: string | null;
  container_zyklus_ids: string[];
  letzterContainerScan: boolean;
}

/** A row of the tour page. */
export interface ContainerZyklusGruppe extends LagerplatzGruppe {
  /**
   * The same containers split by storage place; those without one share a part.
   */
  lagerplaetze: LagerplatzGruppe[];
  /**
   * Looked up by the delivery of the row's first container.
   */
  lieferauftraege: Lieferauftrag[];
}

/** Whether the tour page shows a container in the tour's phase. */
function isShown(zyklus: TourContainer, route: TourRoute): boolean {
  if (!route.ist_shuttle_tour && !route.ist_auslieferungs_tour) return false;
  // While loading, every container of the tour is shown, whether it is already on the vehicle or
  // not.
  if (!route.ist_gestartet && !route.ist_angekommen) return true;
  // After arrival the page keeps what reached the destination and wasn't unloaded at its customer.
  // On the road it keeps what hasn't arrived, and for a shuttle only containers that have left
  // with it.
  const arrived = status.containerIstAngekommen(zyklus, route);
  return route.ist_angekommen
    ? arrived && !status.containerIstAusgeladenBeimKunden(zyklus, route, zyklus.kunde_id)
    : !arrived && (!route.ist_shuttle_tour || status.containerIstGestartet(zyklus, route));
}

/**
 * Decides independently of isShown. The phases are tested from last to first, because a tour that
 * has arrived normally still counts as started.
 */
function isToScan(zyklus: TourContainer, route: TourRoute): boolean {
  const atCustomer = status.containerIstAusgeladenBeimKunden(zyklus, route, zyklus.kunde_id);
  if (route.ist_angekommen) return !status.containerIstAusgeladenAmZielStandort(zyklus, route) && !atCustomer;
  // On the road only unloading at the customer is left to scan, and dirty laundry isn't delivered
  // there.
  if (route.ist_gestartet) return !atCustomer && !zyklus.container_ist_schmutz_waesche;
  // A shuttle takes clean laundry only when it has been weighed.
  const mayLeave =
    !route.ist_shuttle_tour ||
    !zyklus.container_ist_saubere_waesche ||
    status.containerIstGewogen(zyklus, route);
  // A container drops out as soon as it is loaded at the start. An unweighed clean one is held
  // back from a shuttle but is listed for a delivery tour.
  return mayLeave && !status.containerIstEingeladenAmStartStandort(zyklus, route);
}

function laundry(zyklus: TourContainer) {
  // Empty containers count as clean and so share a row with the clean laundry of the same
  // customer. This test comes first and wins over the dirty flag.
  if (zyklus.container_ist_saubere_waesche || zyklus.container_ist_leer_container) return 'sauber';
  return zyklus.container_ist_schmutz_waesche ? 'schmutz' : '';
}

/**
 * Where a container stands on the tour page. While loading, a row is a delivery from one works; on the road it is all
 * that a customer gets.
 */
function placeOf(zyklus: TourContainer, route: TourRoute): { order: string; row: string } {
  const { kunde, lieferung, werk_id } = zyklus;
  // Delivery time decides first, then the customer's name, then the works. A missing value sorts
  // last.
  const order = [lieferung?.lieferung_lieferzeit_utc, kunde?.kunde_bezeichnung, werk_id];
  // Written as JSON so that neighbouring values can't run together; null and undefined both become
  // null there and fall into the same row.
  const row = [laundry(zyklus), zyklus.kunde_id];
  // Works and delivery are left out of the row key here, so clean containers of one customer from
  // two works merge into one row.
  if (route.ist_gestartet || route.ist_angekommen) return { order: sortKey(order), row: JSON.stringify(row) };
  return {
    order: sortKey([...order, kunde?.kunde_standard_bearbeitungs_werk]),
    row: JSON.stringify([...row, werk_id, zyklus.lieferung_id]),
  };
}

/**
 * Cached by container record for as long as the route is the same object. After a scan only the
 * replaced record is judged again, while a new route makes all of them be judged anew.
 */
const onPage = perRecord((zyklus: TourContainer, route: TourRoute) => ({
  zyklus,
  isShown: isShown(zyklus, route),
  isToScan: isToScan(zyklus, route),
  ...placeOf(zyklus, route),
}));
type OnPage = ReturnType<typeof onPage>;

const getOnPage = createSelector(getTourRoute, getContainerZyklusFiltered, (route, zyklen) =>
  route ? zyklen.map((zyklus) => onPage(zyklus, route)) : [],
);

/** Which containers make up each row, by their positions. A scan moves none of them. */
const arrange = perList(
  (containers: readonly OnPage[]): number[][] => {
    // Sorts positions and not the containers themselves. The result thus stays valid when a record
    // is replaced by one with the same order and row key, for example after weighing.
    const sorted = sortedBy([...containers.keys()], (position) => containers[position].order);
    return groupBy(sorted, (position) => containers[position].row);
  },
  (a, b) => a === b || (a.order === b.order && a.row === b.row),
);

function counters(zyklen: TourContainer[], route: TourRoute) {
  // The dot in the pattern demands at least one more character, so beimKundenAusgeladen itself
  // stays and only the longer names built on it are dropped, in line with RowCounterName.
  const stati = Object.entries(containerZyklusStati(zyklen, route)).filter(
    ([name]) => !/^beimKundenAusgeladen./.test(name),
  );
  return Object.fromEntries(stati.map(([name, value]) => [name, { value, changed: false }])) as Record<
    RowCounterName,
    StatusZaehler
  >;
}

/** The customer's works is named by a label that ends in "-" and its id. */
function werkIdOf({ kunde }: TourContainer): string | undefined {
  const werk = kunde?.kunde_standard_bearbeitungs_werk;
  // "Nord - W1" gives "W1": the cut is made after the last hyphen and the blank is trimmed.
  // Without a hyphen lastIndexOf returns -1, the cut starts at 0 and the whole label is the id.
  return werk?.slice(werk.lastIndexOf('-') + 1).trim();
}

/**
 * Serves for a whole row as well as for one storage place of it. The list must not be empty, which
 * groupBy ensures. Customer and delivery details come from the first container, while counters and
 * ids cover all.
 */
function row(zyklen: TourContainer[], route: TourRoute): LagerplatzGruppe {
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
    tour_id: route.tour_id,
    tour_bezeichnung: route.bezeichnung,
    ist_schmutz_waesche: first.container_ist_schmutz_waesche,
    ist_saubere_waesche: first.container_ist_saubere_waesche,
    kunde_standard_bearbeitungs_werk: kunde?.kunde_standard_bearbeitungs_werk,
    kunde_standard_lagerplatz: kunde?.kunde_standard_lagerplatz,
    kunde_standard_bearbeitungs_werk_werk_id: werkIdOf(first),
    lagerplatz_id: zyklen.find((zyklus) => zyklus.lagerplatz_id)?.lagerplatz_id,
    ...counters(zyklen, route),
    container_zyklus_ids: zyklen.map((zyklus) => zyklus.container_zyklus_id),
    letzterContainerScan: false,
  };
}

/** The containers of each row. */
const getGroups = createSelector(getTourRoute, getOnPage, (route, containers) => {
  // The positions from arrange refer to this filtered list, so they must be resolved against it
  // and not against all containers.
  const shown = containers.filter((container) => container.isShown);
  const groups = arrange(shown).map((positions) => positions.map((position) => shown[position].zyklus));
  // The sort keeps equals in order, so rows of the same works stay sorted by delivery.
  return route?.ist_rueckfahrt ? sortedBy(groups, ([first]) => sortKey([werkIdOf(first)])) : groups;
});

const getAuftraegeByLieferung = createSelector(getLieferauftraegeAll, (auftraege) => {
  const groups = groupBy(auftraege, (auftrag) => auftrag.lieferung_id ?? '');
  return new Map(groups.map((group) => [group[0].lieferung_id ?? '', group]));
});

/**
 * One builder for the whole module. It remembers the rows of its last call only, so a row that was
 * absent once is built anew when it returns.
 */
const buildRows = rowBuilder<ContainerZyklusGruppe>();

const getRows = createSelector(
  getTourRoute,
  getGroups,
  getAuftraegeByLieferung,
  (route, groups, auftraege) => {
    if (!route) return [];
    return buildRows(
      groups.map((members) => {
        const lieferauftraege = auftraege.get(members[0].lieferung_id ?? '') ?? [];
        // The parts must cover everything that build reads, or a row would go stale. Orders are
        // listed one by one because their array is created anew whenever any order changes, even
        // if this row's orders are the same.
        return {
          key: members[0].container_nummer,
          parts: [route, ...members, ...lieferauftraege],
          build: () => ({
            ...row(members, route),
            lagerplaetze: groupBy(members, (zyklus) => zyklus.lagerplatz_id ?? '').map((part) =>
              row(part, route),
            ),
            lieferauftraege,
          }),
        };
      }),
    );
  },
);

/** The rows of the tour page. */
export const getContainerZyklusScanGroupedSelector = createSelector(
  getRows,
  getLastContainerScan,
  (rows, lastScan): ContainerZyklusGruppe[] => {
    // The last scan is marked on a copy, outside the cached rows. A new scan therefore doesn't
    // rebuild them, and unmarked rows pass through as the same objects.
    const marked = <Row extends LagerplatzGruppe>(row: Row): Row =>
      lastScan && row.container_zyklus_ids.includes(lastScan.container_zyklus_id)
        ? { ...row, letzterContainerScan: true }
        : row;
    return rows.map((row) => {
      const found = marked(row);
      // An unchanged object means that the scan isn't in this row, so its storage places needn't
      // be searched.
      return found === row ? row : { ...found, lagerplaetze: row.lagerplaetze.map(marked) };
    });
  },
);

/**
 * Sums over the shown rows, so a container that the page hides is not counted.
 */
export const getContainerAufFahrzeug = createSelector(getContainerZyklusScanGroupedSelector, (groups) =>
  groups.reduce((sum, group) => sum + group.aufDemFahrzeug.value, 0),
);

/** The containers still to scan. No value, not an empty list, where the phase has nothing to scan. */
export const getZuScannendeContainer = createSelector(
  getTourRoute,
  getOnPage,
  (route, containers): TourContainer[] | null => {
    if (!route) return [];
    const isLoading = route.ist_shuttle_tour || route.ist_auslieferungs_tour;
    // Null applies to a tour that arrived without being started and to an unstarted one of neither
    // kind. A missing tour gives an empty list instead.
    if (!route.ist_gestartet && (route.ist_angekommen || !isLoading)) return null;
    // Takes containers from the whole tour, including those without a row, in the order of the
    // tour and not of the page.
    return containers.filter((container) => container.isToScan).map(({ zyklus }) => zyklus);
  },
);

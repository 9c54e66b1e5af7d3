/*
 * Derives what the driver sees about scans and customers: the scan history of the phase, what was
 * loaded and unloaded at a stop, the customers in delivery order and the addresses of the selected
 * one. The histories pick containers with a status test and sort them by the time stored under the
 * key of the place concerned. Null stands for a phase in which a history has no meaning, while an
 * empty list says that nothing is there. The two customer lists share one address lookup and group
 * containers, taking shared details from the first of each group.
 */
import { createSelector } from '@ngrx/store';
import type { ContainerZyklusScan, Kunde, Lieferadresse } from '../../contract/records';
import { type ContainerZyklusStati, containerZyklusStati } from '../container-counters';
import * as status from '../container-status';
import {
  getAbholungenAll,
  getFilterKundeId,
  getKundeLieferadressenEntities,
  getKundenSelectedId,
  getLieferadressenAll,
} from './fields';
import { groupBy, latestFirst, sortKey, sortedBy } from './lists';
import {
  type TourContainer,
  type TourRoute,
  getContainerZyklusFiltered,
  getKundenSelected,
  getTourRoute,
} from './tour';

/**
 * False for a tour that arrived without a start as well as for one that has ended, so it marks the
 * road phase only.
 */
const underway = (tour: TourRoute) => tour.ist_gestartet && !tour.ist_angekommen;

/**
 * The properties of a container that hold its scans at customers, one entry per stop key.
 */
type StopMap = 'beim_kunden_eingeladen' | 'beim_kunden_ausgeladen';

/** What was loaded or unloaded at the stop, latest first. */
function atStop(
  zyklen: TourContainer[],
  tour: TourRoute,
  map: StopMap,
  stopKundeId: string | null,
  kunde: Kunde | null,
): TourContainer[] {
  // The status test has to match the map, or the containers would be picked by one event and
  // sorted by the time of another.
  const happened =
    map === 'beim_kunden_eingeladen'
      ? status.containerIstEingeladenBeimKunden
      : status.containerIstAusgeladenBeimKunden;
  // The selected customer takes precedence for the key and the filter customer stands in. The
  // filter below uses the filter customer alone; a container without an entry under this key sorts
  // last.
  const key = status.istBeimKundenConcatString(tour, kunde?.kunde_id ?? stopKundeId ?? '');
  return latestFirst(
    zyklen.filter((zyklus) => happened(zyklus, tour, stopKundeId)),
    (zyklus) => zyklus[map]?.[key]?.zeitpunkt_utc,
  );
}

/** The containers scanned in the tour's phase, latest first. */
export const getScanHistory = createSelector(
  getFilterKundeId,
  getTourRoute,
  getContainerZyklusFiltered,
  getKundenSelected,
  (stopKundeId, tour, zyklen, kunde): TourContainer[] | null => {
    if (!tour || (tour.ist_angekommen && !tour.ist_gestartet)) return null;
    if (underway(tour)) return atStop(zyklen, tour, 'beim_kunden_ausgeladen', stopKundeId, kunde);
    // The arrived tour without a start has already returned above, so this branch means loading.
    if (!tour.ist_gestartet) {
      const start = status.startStandortConcatString(tour);
      return latestFirst(
        zyklen.filter((zyklus) => status.containerIstEingeladenAmStartStandort(zyklus, tour)),
        (zyklus) => zyklus.eingeladen?.[start]?.zeitpunkt_utc,
      );
    }
    // Only tours that were started and have arrived get this far.
    const ziel = status.zielStandortConcatString(tour);
    return latestFirst(
      zyklen.filter(
        (zyklus) =>
          status.containerIstAusgeladenAmZielStandort(zyklus, tour) &&
          !status.containerIstAusgeladenBeimKunden(zyklus, tour, zyklus.kunde_id),
      ),
      (zyklus) => zyklus.ausgeladen?.[ziel]?.zeitpunkt_utc,
    );
  },
);

/** No value outside the road; the pages tell that from a stop where nothing has happened yet. */
function stopHistory(map: StopMap) {
  // Each call creates a selector with its own memory, so the loading and unloading histories don't
  // displace each other's result.
  return createSelector(
    getFilterKundeId,
    getTourRoute,
    getContainerZyklusFiltered,
    getKundenSelected,
    (stopKundeId, tour, zyklen, kunde): TourContainer[] | null => {
      // Comes before the customer check, so that a page without a tour stays quiet.
      if (!tour) return [];
      // Tested before the phase, so a tour without a selected customer gives an empty list, not
      // null, in every phase.
      if (!kunde) {
        console.warn('ACHTUNG: ES IST IM REDUCER KEIN KUNDE AUSGEWÄHLT. DIES SOLLTE SO NICHT PASSIEREN!!');
        return [];
      }
      return underway(tour) ? atStop(zyklen, tour, map, stopKundeId, kunde) : null;
    },
  );
}

export const getScanHistoryBeimKundenAusgeladen = stopHistory('beim_kunden_ausgeladen');
export const getScanHistoryBeimKundenEingeladen = stopHistory('beim_kunden_eingeladen');

export interface BeimKundenStatusKopf {
  gesamt: ContainerZyklusStati;
  /**
   * Null outside the road, as is the unloading part; the total is present in every phase.
   */
  eingeladen: ContainerZyklusStati | null;
  ausgeladen: ContainerZyklusStati | null;
}

/**
 * The && hands null on but still counts an empty history, since an empty array is truthy. A stop
 * without scans thus gets a set of counters and not null.
 */
export const getScanHistoryBeimKundenStatusKopf = createSelector(
  getContainerZyklusFiltered,
  getScanHistoryBeimKundenEingeladen,
  getScanHistoryBeimKundenAusgeladen,
  getTourRoute,
  (zyklen, eingeladen, ausgeladen, tour): BeimKundenStatusKopf => ({
    gesamt: containerZyklusStati(zyklen, tour),
    eingeladen: eingeladen && containerZyklusStati(eingeladen, tour),
    ausgeladen: ausgeladen && containerZyklusStati(ausgeladen, tour),
  }),
);

export const getLastScanBeimKundenEingeladen = createSelector(
  getFilterKundeId,
  getTourRoute,
  getContainerZyklusFiltered,
  (stopKundeId, tour, zyklen): TourContainer | never[] | null => {
    if (!tour) return [];
    // Also null on the road as long as nothing was loaded at the stop. The selected customer isn't
    // consulted here, so no warning can arise.
    if (!underway(tour)) return null;
    // Of several with the latest time the last one counts.
    return atStop([...zyklen].reverse(), tour, 'beim_kunden_eingeladen', stopKundeId, null)[0] ?? null;
  },
);

/** The address of a cycle, else the first one of its customer, whose drop-off address is not meant. */
const getAddressOf = createSelector(
  getKundeLieferadressenEntities,
  getLieferadressenAll,
  (entities, all) =>
    (zyklus: ContainerZyklusScan): Lieferadresse | null => {
      const own = entities[zyklus.lieferadresse_id ?? ''];
      if (own) return own;
      const first = all.find((adresse) => adresse.kunde_id === zyklus.kunde_id);
      // A copy, because the address record belongs to the store and must keep its own flag.
      return first ? { ...first, hat_anlieferungs_adresse: false } : null;
    },
);

export interface TourKunde {
  kunde: Kunde | null;
  lieferadresse: Lieferadresse | null;
  kunde_abholung_und_lieferungen__fertig: boolean;
}

/** The customers of the loaded containers, earliest delivery first: the next one stands at the top. */
export const getTourKunden = createSelector(
  getContainerZyklusFiltered,
  getAbholungenAll,
  getTourRoute,
  getAddressOf,
  (zyklen, abholungen, tour, addressOf): TourKunde[] => {
    // Only containers loaded at the start count, so a customer whose containers all stayed behind
    // is missing. Sorting before grouping gives each customer the place of their earliest
    // delivery.
    const loaded = sortedBy(
      zyklen.filter((zyklus) => status.containerIstEingeladenAmStartStandort(zyklus, tour)),
      (zyklus) => sortKey([zyklus.lieferung?.lieferung_lieferzeit_utc]),
    );
    // The first container of a group has the earliest delivery and supplies customer and address.
    // A customer without a pick-up record counts as not finished.
    return groupBy(loaded, (zyklus) => zyklus.kunde_id ?? '').map(([first]) => ({
      kunde: first.kunde,
      lieferadresse: addressOf(first),
      kunde_abholung_und_lieferungen__fertig: !!abholungen.find(
        (abholung) => abholung.abholung_kunde_id === first.kunde_id,
      )?.abholung_ist_kunde_fertig,
    }));
  },
);

export interface KundeLieferadresseStatus {
  lieferadresse: Lieferadresse | null;
  kunde_fertig: boolean;
  anzahl_container_sauber: number;
  anzahl_container_sauber_ausgeladen: number;
  anzahl_container_schmutz: number;
  anzahl_container_leer_ausgeladen: number;
}

/** Address numbers arrive as numbers or as texts such as "10a". */
const numbers = new Intl.Collator(undefined, { numeric: true });

/** The selected customer's delivery addresses with what belongs to each. */
export const getKundeLieferadressenContainerZyklen = createSelector(
  getContainerZyklusFiltered,
  getAddressOf,
  getKundenSelectedId,
  getTourRoute,
  (zyklen, addressOf, kundeId, tour): KundeLieferadresseStatus[] => {
    // The check on kundeId keeps the list empty while no customer is selected; otherwise
    // containers without a customer could match a missing id.
    const own = zyklen.filter((zyklus) => kundeId && zyklus.kunde_id === kundeId);
    // Containers without an address id form one group, which gets the customer's first address
    // through the lookup.
    const rows = groupBy(own, (zyklus) => zyklus.lieferadresse_id ?? '').map((group) => {
      const clean = group.filter((zyklus) => zyklus.container_ist_saubere_waesche);
      const unloaded = clean.filter((zyklus) =>
        status.containerIstAusgeladenBeimKunden(zyklus, tour, zyklus.kunde_id),
      );
      // One finished pick-up or one arrived delivery in the group is enough for kunde_fertig.
      // Clean containers are split in two: of 3 clean ones with 1 unloaded, 2 remain to be
      // delivered.
      return {
        lieferadresse: addressOf(group[0]),
        kunde_fertig: group.some(
          ({ abholung, lieferung }) =>
            abholung?.abholung_ist_kunde_fertig || lieferung?.lieferung_ist_beim_kunden_angekommen,
        ),
        anzahl_container_sauber: clean.length - unloaded.length,
        anzahl_container_sauber_ausgeladen: unloaded.length,
        anzahl_container_schmutz: group.filter((zyklus) => zyklus.container_ist_schmutz_waesche).length,
        anzahl_container_leer_ausgeladen: group.filter((zyklus) => zyklus.container_ist_leer_container)
          .length,
      };
    });
    return rows.sort((a, b) => {
      // A row without an address goes last: against one that has it the difference is 1 - 0, and
      // between two such rows it is 0.
      if (!a.lieferadresse || !b.lieferadresse) return Number(!a.lieferadresse) - Number(!b.lieferadresse);
      // Both numbers are turned into text first, since the collator compares strings. Its numeric
      // option puts 9 before 10 and 10 before "10a".
      return numbers.compare(
        `${a.lieferadresse.lieferadressen_nummer}`,
        `${b.lieferadresse.lieferadressen_nummer}`,
      );
    });
  },
);

import { LogistikEntityTypes } from '../../src/contract/notifications';
import type { ContainerScanRequest, ContainerZyklusScan, Tour } from '../../src/contract/records';
import { type Abholung, currentCycle, cyclesOfTour, isOnBoard, mark, unmark } from '../world/world';
import { type Change, type Command, type Order, findTour, refuse, saveCycle, saveTour } from './order';

export type Scan = Order<ContainerScanRequest>;

export function findNumber({ world, record }: Scan): string {
  const nummer = record.container_nummer ?? '';
  return world.container.has(nummer) ? nummer : refuse(`Der Container ${nummer} ist unbekannt.`);
}

export function findCycle(order: Scan): ContainerZyklusScan {
  const { world, record } = order;
  const nummer = findNumber(order);
  // Dirty laundry picked up without a line has a cycle of the phone's own making until the tour is loaded again. Its
  // commands name that one, which nobody else has ever heard of.
  const cycle = world.zyklen.get(record.container_zyklus_id ?? '') ?? currentCycle(world, nummer);
  if (cycle?.container_nummer !== nummer) refuse(`Der Container ${nummer} hat keinen solchen Zyklus.`);
  return cycle;
}

/** The tour remembers each user's last scan; the phones show it once their own is answered. */
export const withScan = (tour: Tour, { record, who }: Scan): Tour => ({
  ...tour,
  letzte_scans: { ...tour.letzte_scans, [who.zugriff.system_benutzer_id!]: record.container_nummer! },
});

/** Containers move at a works while the tour is loaded at its start or unloaded at its destination. */
function checkPlace(tour: Tour, { record }: Scan): void {
  const here = tour.ist_angekommen ? tour.ziel_standort_id : tour.start_standort_id;
  if (tour.ist_gestartet && !tour.ist_angekommen) refuse(`Die Tour ${tour.bezeichnung} ist schon gestartet.`);
  if (record.standort_id !== here)
    refuse(`Die Tour ${tour.bezeichnung} ist nicht am Standort ${record.standort_id}.`);
}

/** Clean laundry loaded unplanned needs a stop at its customer, or nobody could unload it there. */
function planStop(order: Scan, tour: Tour, cycle: ContainerZyklusScan) {
  const { world, at } = order;
  const { kunde_id } = cycle;
  if (!kunde_id || !cycle.container_ist_saubere_waesche) return null;
  const ours = (one: { tour_ids: string[] }) => one.tour_ids.includes(tour.tour_id);
  const changes: Change[] = [];
  let lieferung = [...world.lieferungen.values()].find(
    (one) => one.lieferung_kunde_id === kunde_id && ours(one),
  );
  if (!lieferung) {
    const tour_ids = [tour.tour_id];
    const id = `${tour.tour_id}-${kunde_id}`;
    lieferung = {
      lieferung_id: `${id}-L`,
      lieferung_kunde_id: kunde_id,
      lieferung_lieferzeit_utc: at,
      lieferung_ist_beim_kunden_angekommen: false,
      tour_ids,
    };
    const abholung: Abholung = {
      abholung_id: `${id}-A`,
      abholung_kunde_id: kunde_id,
      abholung_abholzeit_utc: at,
      abholung_ist_kunde_fertig: false,
      tour_ids,
    };
    world.lieferungen.set(lieferung.lieferung_id, lieferung);
    world.abholungen.set(abholung.abholung_id, abholung);
    const { LIEFERUNG, ABHOLUNG } = LogistikEntityTypes;
    changes.push({ entity_type: LIEFERUNG, reason: 'LieferungAngelegtEvent', entity: lieferung });
    changes.push({ entity_type: ABHOLUNG, reason: 'AbholungAngelegtEvent', entity: abholung });
  }
  const planned = world.lieferungen.get(cycle.lieferung_id ?? '');
  return { link: planned && ours(planned) ? {} : { lieferung_id: lieferung.lieferung_id }, changes };
}

const places = {
  Werk: { loaded: 'im_werk_eingeladen', unloaded: 'im_werk_ausgeladen' },
  Lager: { loaded: 'im_lager_eingeladen', unloaded: 'im_lager_ausgeladen' },
} as const;

export const load =
  (place: keyof typeof places): Command<ContainerScanRequest> =>
  (order) => {
    const { world, record, at } = order;
    const tour = findTour(order);
    const nummer = findNumber(order);
    checkPlace(tour, order);
    for (const other of world.touren.values()) {
      if (other === tour || other.ist_ausgeladen) continue;
      if (
        other.leer_container_nummern.includes(nummer) ||
        cyclesOfTour(world, other.tour_id).some(
          (one) => one.container_nummer === nummer && isOnBoard(one, other),
        )
      )
        refuse(`Der Container ${nummer} ist auf der Tour ${other.bezeichnung} eingeladen.`);
    }
    if (record.ist_leercontainer) {
      const leer_container_nummern = [...new Set([...tour.leer_container_nummern, nummer])];
      return [
        saveTour(
          order,
          withScan({ ...tour, leer_container_nummern, ist_ausgeladen: false }, order),
          'TourContainerEingeladenEvent',
        ),
      ];
    }
    const cycle = findCycle(order);
    const key = `${record.standort_id}/${tour.tour_id}`;
    const { loaded, unloaded } = places[place];
    // A container planned for another tour that has not left yet changes over to this one.
    const left = cycle.tour_id_liste.filter((id) => world.touren.get(id)?.ist_gestartet !== false);
    const stop = tour.ist_gestartet ? null : planStop(order, tour, cycle);
    return [
      saveCycle(
        order,
        {
          ...cycle,
          ...stop?.link,
          tour_id_liste: [...new Set([...left, tour.tour_id])],
          eingeladen: mark(cycle.eingeladen, key, at),
          [loaded]: mark(cycle[loaded], key, at),
          ausgeladen: unmark(cycle.ausgeladen, key),
          [unloaded]: unmark(cycle[unloaded], key),
        },
        `ContainerIm${place}EingeladenEvent`,
      ),
      saveTour(order, withScan({ ...tour, ist_ausgeladen: false }, order), 'TourContainerEingeladenEvent'),
      ...(stop?.changes ?? []),
    ];
  };

const isEmpty = (order: Scan, tour: Tour): boolean =>
  !tour.leer_container_nummern.length &&
  !cyclesOfTour(order.world, tour.tour_id).some((one) => isOnBoard(one, tour));

/** The last container off an arrived vehicle ends its tour. */
function finish(order: Scan, tour: Tour): Change[] {
  const changes = [saveTour(order, withScan(tour, order), 'TourContainerAusgeladenEvent')];
  if (!tour.ist_angekommen || tour.ist_ausgeladen || !isEmpty(order, tour)) return changes;
  const last = order.world.touren.get(tour.tour_id)!;
  return [...changes, saveTour(order, { ...last, ist_ausgeladen: true }, 'TourAusgeladenEvent')];
}

export const unload =
  (place: keyof typeof places): Command<ContainerScanRequest> =>
  (order) => {
    const { world, record, at } = order;
    const tour = findTour(order);
    const nummer = findNumber(order);
    checkPlace(tour, order);
    if (record.ist_leercontainer) {
      const leer_container_nummern = tour.leer_container_nummern.filter((one) => one !== nummer);
      return finish(order, { ...tour, leer_container_nummern });
    }
    const cycle = findCycle(order);
    const key = `${record.standort_id}/${tour.tour_id}`;
    const { loaded, unloaded } = places[place];
    const back = world.touren.get(tour.rueckfahrt_id ?? '');
    // Dirty laundry brought here waits for the return trip to the works that washes it.
    const onward =
      tour.ist_angekommen && cycle.container_ist_schmutz_waesche && back && !back.ist_gestartet
        ? [back.tour_id]
        : [];
    return [
      saveCycle(
        order,
        {
          ...cycle,
          tour_id_liste: [...new Set([...cycle.tour_id_liste, tour.tour_id, ...onward])],
          lagerplatz_id: record.lagerplatz_id,
          ausgeladen: mark(cycle.ausgeladen, key, at),
          [unloaded]: mark(cycle[unloaded], key, at),
          // Loaded at a customer it stays so: only the loading at this very place is undone.
          eingeladen: unmark(cycle.eingeladen, key),
          [loaded]: unmark(cycle[loaded], key),
        },
        `ContainerIm${place}AusgeladenEvent`,
      ),
      ...finish(order, tour),
    ];
  };

/*
 * Carries out what a driver does at a customer: unloading and loading containers, and closing a
 * delivery or a pick-up. Each exported command first makes sure that the tour is on the road, then
 * looks up what its record names, then saves to the world and returns the changes. The container
 * commands note a scan under the key `kunde_id/tour_id`, by which a repeated scan is recognised.
 * They save the cycle before the tour and report them in that order.
 */
import { LogistikEntityTypes } from '../../src/contract/notifications';
import type {
  AbholungKundeFertigRequest,
  ContainerScanRequest,
  LieferungTourKundeRequest,
  Tour,
} from '../../src/contract/records';
import { findKunde } from '../world/customers';
import { currentCycle, has, isOnBoard, mark, newCycle, newCycleId, unmark } from '../world/world';
import { type Scan, findCycle, findNumber, withScan } from './containers';
import { type Command, type Order, findTour, refuse, saveCycle, saveTour } from './order';

/**
 * An id that `findKunde` doesn't know ends the command, because `refuse` throws; callers therefore
 * get a plain string and need no check of their own.
 */
function findCustomer({ record }: Order<{ kunde_id?: string | null }>): string {
  return findKunde(record.kunde_id)?.kunde.kunde_id ?? refuse(`Der Kunde ${record.kunde_id} ist unbekannt.`);
}

/**
 * Stricter than `findTour`: the tour must lie between its start and its arrival. Loading and
 * unloading rely on this, as they read the start time that `start` sets together with
 * `ist_gestartet`.
 */
function findTourOnTheRoad(order: Order<{ tour_id?: string | null }>): Tour {
  const tour = findTour(order);
  if (!tour.ist_gestartet) refuse(`Die Tour ${tour.bezeichnung} ist noch nicht gestartet.`);
  if (tour.ist_angekommen) refuse(`Die Tour ${tour.bezeichnung} ist schon angekommen.`);
  return tour;
}

/**
 * Runs for repeated scans as well, so that such a command still saves the tour and reports one
 * change.
 */
const scanned = (order: Scan, tour: Tour, reason: string) => saveTour(order, withScan(tour, order), reason);

/** An empty container gets its cycle only here: on the vehicle it is no more than a number of the tour. */
const unloadEmpty = (order: Scan, tour: Tour, kunde_id: string) => {
  const { world, record, at } = order;
  const nummer = findNumber(order);
  const key = `${kunde_id}/${tour.tour_id}`;
  const known = currentCycle(world, nummer);
  // The current cycle counts as this delivery only if it is an empty one, unloaded at the same
  // customer on the same tour. A number unloaded elsewhere goes on to the check against the tour's
  // list.
  const delivered = known && has(known.beim_kunden_ausgeladen, key) && known.container_ist_leer_container;
  // Scanned twice, it is delivered once.
  if (delivered) return [scanned(order, tour, 'TourContainerAusgeladenEvent')];
  // Has to follow the check for a repeated scan: the first scan takes the number off this list, so
  // the second would be refused here.
  if (!tour.leer_container_nummern.includes(nummer))
    refuse(`Der Leercontainer ${nummer} ist nicht auf dem Fahrzeug.`);
  // With 12 and 15 on the vehicle, unloading 12 leaves 15. The tour itself isn't altered; the
  // shorter list goes into the copy that is saved below.
  const leer_container_nummern = tour.leer_container_nummern.filter((one) => one !== nummer);
  return [
    saveCycle(
      order,
      newCycle(nummer, newCycleId(nummer), {
        tour_id_liste: [tour.tour_id],
        container_ist_leer_container: true,
        kunde_id,
        lieferung_id: record.lieferung_id,
        tour_gestartet: mark(null, tour.tour_id, tour.gestartet_zeitpunkt_utc!),
        ausgeladen: mark(null, key, at),
        beim_kunden_ausgeladen: mark(null, key, at),
        modified_on_utc: at,
      }),
      'ContainerBeimKundenAusladenEvent',
    ),
    scanned(order, { ...tour, leer_container_nummern }, 'TourContainerAusgeladenEvent'),
  ];
};

export const unloadAtCustomer: Command<ContainerScanRequest> = (order) => {
  const { record, at } = order;
  const tour = findTourOnTheRoad(order);
  const kunde_id = findCustomer(order);
  // Has to branch off before `findCycle`, since an empty container gets the cycle for this
  // delivery inside `unloadEmpty`.
  if (record.ist_leercontainer) return unloadEmpty(order, tour, kunde_id);
  const cycle = findCycle(order);
  const key = `${kunde_id}/${tour.tour_id}`;
  // Refused only if the container is neither on board nor already unloaded under this key. A
  // second scan therefore passes and runs through the same marks again.
  if (!isOnBoard(cycle, tour) && !has(cycle.ausgeladen, key))
    refuse(`Der Container ${cycle.container_nummer} ist nicht auf dem Fahrzeug.`);
  // Unloading also takes back a loading at the same customer: for customer K1 on tour T1, `K1/T1`
  // is marked in the two unloaded fields and unmarked in the two loaded ones.
  return [
    saveCycle(
      order,
      {
        ...cycle,
        kunde_id,
        ausgeladen: mark(cycle.ausgeladen, key, at),
        beim_kunden_ausgeladen: mark(cycle.beim_kunden_ausgeladen, key, at),
        eingeladen: unmark(cycle.eingeladen, key),
        beim_kunden_eingeladen: unmark(cycle.beim_kunden_eingeladen, key),
      },
      'ContainerBeimKundenAusladenEvent',
    ),
    scanned(order, tour, 'TourContainerAusgeladenEvent'),
  ];
};

/** Dirty laundry begins a new cycle of its container. */
export const loadAtCustomer: Command<ContainerScanRequest> = (order) => {
  const { world, record, at } = order;
  const tour = findTourOnTheRoad(order);
  const nummer = findNumber(order);
  const kunde_id = findCustomer(order);
  const key = `${kunde_id}/${tour.tour_id}`;
  const known = currentCycle(world, nummer);
  // Scanned twice, it is on the vehicle once.
  if (known && has(known.beim_kunden_eingeladen, key))
    return [scanned(order, tour, 'TourContainerEingeladenEvent')];
  // Comes after the check for a repeated scan, so what is refused here is on board without having
  // been loaded at this customer on this tour.
  if (known && isOnBoard(known, tour)) refuse(`Der Container ${nummer} ist schon auf dem Fahrzeug.`);
  const { kunde } = findKunde(kunde_id)!;
  // The plant's id is the trimmed text after the last hyphen of the customer's standard plant:
  // `Werk Nord - 12` gives `12`. Without a hyphen the whole text is taken.
  return [
    saveCycle(
      order,
      newCycle(nummer, newCycleId(nummer), {
        tour_id_liste: [tour.tour_id],
        container_ist_schmutz_waesche: true,
        kunde_id,
        werk_id: kunde.kunde_standard_bearbeitungs_werk.split('-').at(-1)!.trim(),
        abholung_id: record.abholung_id,
        lieferadresse_id: `${kunde_id}-1`,
        tour_gestartet: mark(null, tour.tour_id, tour.gestartet_zeitpunkt_utc!),
        eingeladen: mark(null, key, at),
        beim_kunden_eingeladen: mark(null, key, at),
        modified_on_utc: at,
      }),
      'ContainerBeimKundenEinladenEvent',
    ),
    scanned(order, tour, 'TourContainerEingeladenEvent'),
  ];
};

export const finishDelivery: Command<LieferungTourKundeRequest> = (order) => {
  const { world, record } = order;
  // Called for its refusals only; the tour itself isn't needed.
  findTourOnTheRoad(order);
  const known = world.lieferungen.get(record.lieferung_id);
  if (!known) refuse(`Die Lieferung ${record.lieferung_id} ist unbekannt.`);
  // A copy takes the place of the old record, so an entity that was handed out in an earlier
  // change keeps its state.
  const entity = {
    ...known,
    lieferung_ist_beim_kunden_angekommen: true,
    rest_container: record.rest_container,
  };
  world.lieferungen.set(entity.lieferung_id, entity);
  return [{ entity_type: LogistikEntityTypes.LIEFERUNG, reason: 'LieferungKundeFertigEvent', entity }];
};

/**
 * Takes the same course as `finishDelivery`, but on the pick-ups and with their own flag.
 */
export const finishPickUp: Command<AbholungKundeFertigRequest> = (order) => {
  const { world, record } = order;
  findTourOnTheRoad(order);
  const known = world.abholungen.get(record.abholung_id);
  if (!known) refuse(`Die Abholung ${record.abholung_id} ist unbekannt.`);
  const entity = { ...known, abholung_ist_kunde_fertig: true, rest_container: record.rest_container };
  world.abholungen.set(entity.abholung_id, entity);
  return [{ entity_type: LogistikEntityTypes.ABHOLUNG, reason: 'AbholungKundeFertigEvent', entity }];
};

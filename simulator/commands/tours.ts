/*
 * Takes a tour from loading to arrival. Until the start, `findWaitingTour` lets loading, driver
 * and vehicle be settled in any order; `obstacle` then decides whether a person may start.
 * `tourCommands` asks the same function, so the reported right to start agrees with what `start`
 * accepts. Start and arrival also rewrite the container cycles of the tour, and each saved record
 * is returned as a change.
 */
import type {
  Tour,
  TourCommands,
  TourFahrerRequest,
  TourFahrzeugRequest,
  TourStandortRequest,
  TourTransportlisteRequest,
} from '../../src/contract/records';
import type { Person } from '../identity/people';
import { fahrzeuge } from '../world/places';
import { cyclesOfTour, isOnBoard, mark } from '../world/world';
import { type Change, type Command, type Order, findTour, refuse, saveCycle, saveTour } from './order';

function findWaitingTour(order: Order<{ tour_id: string }>): Tour {
  const tour = findTour(order);
  return tour.ist_gestartet ? refuse(`Die Tour ${tour.bezeichnung} ist schon gestartet.`) : tour;
}

/** Why this person can't start the tour, or null. */
function obstacle(tour: Tour, { zugriff }: Person): string | null {
  // The first reason that applies is the one reported: a tour with neither vehicle nor driver is
  // refused for the vehicle.
  if (tour.ist_gestartet) return `Die Tour ${tour.bezeichnung} ist schon gestartet.`;
  if (!tour.ist_eingeladen) return `Die Tour ${tour.bezeichnung} ist noch nicht fertig eingeladen.`;
  if (!tour.fahrzeug_kennzeichen) return `Die Tour ${tour.bezeichnung} hat kein Fahrzeug.`;
  if (!tour.fahrer_id) return `Die Tour ${tour.bezeichnung} hat keinen Fahrer.`;
  // Reached only when a driver is assigned, so a person without a `mitarbeiter_id` can't match a
  // tour without a driver.
  if (tour.fahrer_id !== zugriff.mitarbeiter_id) return `Die Tour ${tour.bezeichnung} fährt jemand anderes.`;
  return null;
}

export function tourCommands(tour: Tour, who: Person): TourCommands {
  const { zugriff } = who;
  const waiting = !tour.ist_gestartet;
  // Planning is bound to the site where the tour starts: a logistics employee of `HL` is no
  // planner for a tour that starts in `HH`.
  const planner = !!zugriff.ist_logistik_mitarbeiter && zugriff.standort_id === tour.start_standort_id;
  // Before the start, a logistics employee in `HH` who is no driver may assign a vehicle to a tour
  // starting there, but not a driver. Once the tour has started, the rights tied to `waiting` are
  // gone for everybody.
  return {
    tour_id: tour.tour_id,
    benutzer_kann_fahrzeug_zuordnen: waiting && (planner || !!zugriff.ist_fahrer),
    benutzer_kann_fahrer_zuordnen: waiting && !!zugriff.ist_fahrer,
    benutzer_kann_starten: !obstacle(tour, who),
    benutzer_kann_ankommen:
      tour.ist_gestartet && !tour.ist_angekommen && tour.fahrer_id === zugriff.mitarbeiter_id,
    benutzer_kann_zeit: waiting && planner,
    benutzer_kann_lieferungen_entfernen: waiting && planner,
    benutzer_kann_lieferungen_zuordnen: waiting && planner,
    benutzer_kann_transportliste_erneut_drucken: tour.ist_eingeladen,
    benutzer_kann_absagen: planner || tour.ist_angekommen,
    benutzer_kann_bemerkung: true,
    modified_on_utc: tour.modified_on_utc,
  };
}

/**
 * `findWaitingTour` runs while the new tour is being put together, so its refusal comes before
 * anything is saved.
 */
export const finishLoading: Command<TourTransportlisteRequest> = (order) => [
  saveTour(order, { ...findWaitingTour(order), ist_eingeladen: true }, 'TourEinladenFertigEvent'),
];

export const assignDriver: Command<TourFahrerRequest> = (order) => {
  const { world, record } = order;
  const tour = findWaitingTour(order);
  if (!world.fahrer.has(record.fahrer_id ?? '')) refuse(`Der Fahrer ${record.fahrer_id} ist unbekannt.`);
  return [saveTour(order, { ...tour, fahrer_id: record.fahrer_id }, 'TourFahrerZugeordnetEvent')];
};

export const assignVehicle: Command<TourFahrzeugRequest> = (order) => {
  const tour = findWaitingTour(order);
  // The request names the vehicle by its id, but the tour keeps the `kennzeichen`, which
  // `obstacle` looks for at the start.
  const found = fahrzeuge.find((one) => one.fahrzeug_id === order.record.fahrzeug_id);
  if (!found) refuse(`Das Fahrzeug ${order.record.fahrzeug_id} ist unbekannt.`);
  return [
    saveTour(order, { ...tour, fahrzeug_kennzeichen: found.kennzeichen }, 'TourFahrzeugZugeordnetEvent'),
  ];
};

export const start: Command<TourStandortRequest> = (order) => {
  const { world, record, who, at } = order;
  const tour = findTour(order);
  // Must be settled before the loop, which saves cycle after cycle: a refusal in the middle would
  // leave the world half changed.
  const reason = obstacle(tour, who);
  if (reason) refuse(reason);
  const changes: Change[] = [];
  const loaded: string[] = [];
  for (const cycle of cyclesOfTour(world, tour.tour_id)) {
    if (isOnBoard(cycle, tour)) {
      loaded.push(cycle.container_nummer);
      // Replaces whatever the cycle held in this field instead of adding to it.
      const tour_gestartet = mark(null, tour.tour_id, at);
      changes.push(saveCycle(order, { ...cycle, tour_gestartet }, 'ContainerTourGestartetEvent'));
    } else {
      // What stayed behind leaves the tour, or the driver would look for it at the customers.
      const tour_id_liste = cycle.tour_id_liste.filter((id) => id !== tour.tour_id);
      // When T1 starts, a cycle left behind with the tours T1 and T2 keeps only T2, and its link
      // to the delivery is cleared.
      changes.push(
        saveCycle(order, { ...cycle, tour_id_liste, lieferung_id: null }, 'ContainerTourEntferntEvent'),
      );
    }
  }
  // The list of containers is replaced by what was found on board: of three cycles with one left
  // behind, two numbers remain.
  const started: Tour = {
    ...tour,
    ist_gestartet: true,
    gestartet_zeitpunkt_utc: at,
    gestartet_werk_id: record.werk_id,
    container_nummern: loaded,
  };
  // The tour is saved last but reported first. `isOnBoard` has judged the cycles by the tour as it
  // was before the start.
  return [saveTour(order, started, 'TourGestartetEvent'), ...changes];
};

export const arrive: Command<TourStandortRequest> = (order) => {
  const { world, record, at } = order;
  const tour = findTour(order);
  if (!tour.ist_gestartet) refuse(`Die Tour ${tour.bezeichnung} ist noch nicht gestartet.`);
  if (tour.ist_angekommen) refuse(`Die Tour ${tour.bezeichnung} ist schon angekommen.`);
  if (record.standort_id !== tour.ziel_standort_id)
    refuse(`Die Tour ${tour.bezeichnung} endet nicht am Standort ${record.standort_id}.`);
  const tour_angekommen = mark(null, tour.tour_id, at);
  const arrived: Tour = { ...tour, ist_angekommen: true, angekommen_zeitpunkt_utc: at };
  // The cycles get the arrival mark without a look at `isOnBoard`, so having been unloaded on the
  // way doesn't exclude them here.
  return [
    saveTour(order, arrived, 'TourAngekommenEvent'),
    ...cyclesOfTour(world, tour.tour_id).map((cycle) =>
      saveCycle(order, { ...cycle, tour_angekommen }, 'ContainerTourAngekommenEvent'),
    ),
  ];
};

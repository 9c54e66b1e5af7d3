/*
 * Answers the container scan queries from the simulated world and its fixed lists of customers,
 * places and vehicles. The table at the end maps each query's name to a function that gets the
 * world, the one id of the request and the person asking; the helpers above it assemble the larger
 * answers. A single record that does not exist is answered with undefined, which is left to the
 * caller to turn into a response.
 */
import type { QueryAnswers, containerscanQueries } from '../../src/contract/operations';
import type { ContainerZyklus, ContainerZyklusScanDataSet, TourFahrzeug } from '../../src/contract/records';
import { tourCommands } from '../commands/tours';
import type { Person } from '../identity/people';
import { findKunde } from '../world/customers';
import { fahrzeuge, lagerplaetze, standorte } from '../world/places';
import { type World, cyclesOf, cyclesOfTour, isOnBoard } from '../world/world';

type Name = keyof typeof containerscanQueries;
/**
 * Names listed in QueryAnswers are checked against their exact type; for the others any object
 * will do.
 */
type Answer<Key> = Key extends keyof QueryAnswers ? QueryAnswers[Key] : object;
/** Undefined: no such record. */
type Query<Key> = (world: World, id: string, who: Person) => Answer<Key> | undefined;

/**
 * A site's next tours: those that start there, and those on their way to it until they are unloaded. A started
 * tour stays on the list of its start site while it is on the road, for a driver whose phone was replaced.
 */
function nextTours(world: World, standortId: string): TourFahrzeug[] {
  // A tour from A to B is listed at A before its start, at A and B while on the road, and only at
  // B once it has arrived, until it is unloaded.
  return [...world.touren.values()]
    .filter((one) =>
      one.ist_angekommen
        ? one.ziel_standort_id === standortId && !one.ist_ausgeladen
        : one.start_standort_id === standortId || (one.ist_gestartet && one.ziel_standort_id === standortId),
    )
    .sort((a, b) => a.abfahrt_zeit_utc!.localeCompare(b.abfahrt_zeit_utc!))
    .map((one) => ({
      tour_id: one.tour_id,
      tour_bezeichnung: one.bezeichnung,
      tour_fahrzeug_id:
        fahrzeuge.find((known) => known.kennzeichen === one.fahrzeug_kennzeichen)?.fahrzeug_id ?? null,
      tour_fahrzeug_kennzeichen: one.fahrzeug_kennzeichen ?? null,
      tour_fahrer_vorname: world.fahrer.get(one.fahrer_id ?? '') ?? null,
      tour_ist_rueckfahrt: one.ist_rueckfahrt,
      ist_gestartet: one.ist_gestartet,
      ist_angekommen: one.ist_angekommen,
      tour_ist_ausgeladen: one.ist_ausgeladen,
    }));
}

/**
 * Gathers what belongs to one tour: its cycles, the deliveries and pickups that name it in
 * tour_ids, and the customers and orders reached through these.
 */
function dataSet(world: World, tourId: string): ContainerZyklusScanDataSet {
  const zyklen = cyclesOfTour(world, tourId);
  const ofTour = (one: { tour_ids: string[] }) => one.tour_ids.includes(tourId);
  const lieferungen = [...world.lieferungen.values()].filter(ofTour);
  const abholungen = [...world.abholungen.values()].filter(ofTour);
  // A customer often occurs in a cycle and in a delivery as well; the set lets each one through
  // once.
  const ids = new Set([
    ...zyklen.map((one) => one.kunde_id),
    ...lieferungen.map((one) => one.lieferung_kunde_id),
    ...abholungen.map((one) => one.abholung_kunde_id),
  ]);
  // An id without a known customer, such as the null of a cycle that has none, yields an empty
  // list and so disappears.
  const kunden = [...ids].flatMap((id) => findKunde(id) ?? []);
  return {
    zyklen,
    lieferungen,
    abholungen,
    kunden: kunden.map((one) => one.kunde),
    lieferadressen: kunden.flatMap((one) => one.adressen),
    lieferauftraege: world.lieferauftraege.filter((one) =>
      lieferungen.some((lieferung) => lieferung.lieferung_id === one.lieferung_id),
    ),
  };
}

/**
 * Returns a copy with the delivery and pickup filled in, so the cycle kept in the world does not
 * change. A missing id or record gives null.
 */
const withPapers = (world: World, cycle: ContainerZyklus): ContainerZyklus => ({
  ...cycle,
  lieferung: world.lieferungen.get(cycle.lieferung_id ?? '') ?? null,
  abholung: world.abholungen.get(cycle.abholung_id ?? '') ?? null,
});

/**
 * The mapped type demands an entry for every name in containerscanQueries, so a query added to the
 * contract does not compile until it is answered here.
 */
export const containerscan: { [Key in Name]: Query<Key> } = {
  GetAbholung: (world, id) => world.abholungen.get(id),
  GetLieferung: (world, id) => world.lieferungen.get(id),
  GetKunde: (_, id) => findKunde(id)?.kunde,
  // Copies the list, not the records in it; these are still the shared ones.
  GetFahrzeuge: () => [...fahrzeuge],
  GetStandorte: () => [...standorte],
  // Makes up the label from the id: a place with the id 7 would be called "Platz 7".
  GetStandortLagerplaetze: (_, id) =>
    lagerplaetze
      .filter((one) => one.standort_id === id)
      .map((one) => ({
        lagerplatz_id: one.lagerplatz_id!,
        lagerplatz_bezeichnung: `Platz ${one.lagerplatz_id}`,
      })),
  GetTour: (world, id) => world.touren.get(id),
  // What is allowed depends on the person as well as on the tour, so who is passed on.
  GetTourCommands: (world, id, who) => {
    const tour = world.touren.get(id);
    return tour && tourCommands(tour, who);
  },
  // Asks for the tour first, so that an unknown id gives undefined and not a data set without a
  // tour.
  GetTourDataSet: (world, id) => (world.touren.has(id) ? dataSet(world, id) : undefined),
  // Counts cycles, so empties carried along are not included: with five cycles, three of them on
  // board, the answer says 5 and 3.
  GetTourScanInfos: (world, id) => {
    const tour = world.touren.get(id);
    const zyklen = cyclesOfTour(world, id);
    return (
      tour && {
        tour_id: id,
        anzahl_container: zyklen.length,
        anzahl_auf_dem_fahrzeug: zyklen.filter((one) => isOnBoard(one, tour)).length,
        modified_on_utc: tour.modified_on_utc,
      }
    );
  },
  GetTourFahrzeugNaechste: nextTours,
  // Here the id is a container's number, and the answer is a list of its cycles with their papers;
  // GetZyklus below returns the bare record.
  GetContainerZyklen: (world, nummer) => cyclesOf(world, nummer).map((one) => withPapers(world, one)),
  GetZyklus: (world, id) => world.zyklen.get(id),
};

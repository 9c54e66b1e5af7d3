import type { Switches } from '../../simulator/switches/client';
import { lagerplaetze } from '../../simulator/world/places';
import type { Chance } from './chance';
import type { Ledger } from './ledger';
import { type Tour, customers, room } from './plan';

/** Others load and unload on the driver's tour while it stands at a ramp. What he means to scan himself they leave alone. */
export async function help(switches: Switches, tour: Tour, chance: Chance, ledger: Ledger): Promise<void> {
  const { touren, zyklen } = await switches.world();
  const { ist_gestartet, ist_angekommen, ist_ausgeladen } = touren.find(
    ({ tour_id }) => tour_id === tour.id,
  )!;
  if (ist_gestartet !== ist_angekommen || ist_ausgeladen) return;
  const place = ist_angekommen ? tour.to : tour.from;
  const { standort_id, werk_id, lagerplatz_id } = lagerplaetze.find((one) => one.lagerplatz_id === place)!;
  const ends = (map: object | null | undefined) =>
    Object.keys(map ?? {}).some((key) => key.endsWith(`/${tour.id}`));
  const own = tour.load.map(({ number }) => number);
  const onTour = zyklen.filter(
    ({ tour_id_liste, container_nummer, gewogen, kunde_id }) =>
      tour_id_liste.includes(tour.id) &&
      gewogen &&
      !own.includes(container_nummer) &&
      // Whoever has no laundry to be picked up can't be finished: the driver would stay with him all day.
      (tour.id !== 'T200' || customers.includes(kunde_id!)),
  );
  const isOnBoard = (one: (typeof zyklen)[number]) => ends(one.eingeladen) && !ends(one.ausgeladen);
  const loaded = onTour.filter(isOnBoard);
  // The last one off the vehicle would end the tour under the driver's hands.
  const toUnload = chance.shuffled(loaded).slice(0, Math.max(0, loaded.length - 3));
  const toLoad = ist_angekommen ? [] : chance.shuffled(onTour.filter((one) => !isOnBoard(one))).slice(0, 2);
  for (const one of [...toUnload.slice(0, 2), ...toLoad]) {
    const { container_nummer, container_zyklus_id } = one;
    const direction = isOnBoard(one) ? 'ausladen' : 'einladen';
    ledger.note(`colleague: ${direction} ${container_nummer}`);
    await switches.commandAs('hilfsfahrer', `container/${room(place)}/${direction}`, {
      ...{ container_nummer, container_zyklus_id, tour_id: tour.id, fahrzeug_id: tour.vehicle },
      ...{ standort_id, werk_id, lagerplatz_id },
    });
  }
}

import type { ContainerZyklusScan } from '../../src/contract/records';
import type { Chance } from './chance';

/** A number to type, the answer to the question that follows, and the command that all this calls for. */
export interface Scan {
  number: string;
  answer?: string;
  command?: string;
}

export interface Tour {
  id: string;
  name: string;
  vehicle: string;
  plate: string;
  /** The storage places where it is loaded and unloaded. */
  from: string;
  to: string;
  load: Scan[];
  /** What lies on the vehicle without being in the tour. */
  stray: Scan[];
}

const shuttle = { vehicle: 'F101', plate: 'HH-WX 101' };
const van = { vehicle: 'F102', plate: 'HH-WX 102' };
const swapped = [shuttle, van];
const there = { ...shuttle, id: 'T100', name: 'Shuttle Lübeck', from: 'W10-A1', to: 'L21-01' };
const back = { ...shuttle, id: 'T101', name: 'Shuttle Hamburg', from: 'L21-01', to: 'W10-A1' };
const delivery = {
  ...{ ...van, id: 'T200', name: 'Auslieferung Hamburg Mitte', from: 'W10-A1', to: 'W10-A1' },
};
/** Those of the delivery tour with whom a day is long enough, and who have laundry to be picked up. */
export const customers = ['K1001', 'K1002', 'K1003', 'K1004', 'K1005', 'K1011', 'K1012'];

/** Where a container is moved, as the commands call it. */
export const room = (place: string) => (place.startsWith('L') ? 'lager' : 'werk');

function scan(
  { container_nummer: number, eingeladen, gewogen }: ContainerZyklusScan,
  tour: typeof there,
): Scan {
  // Only a delivery tour takes them unweighed.
  if (!gewogen && tour !== delivery) return { number, answer: 'OK' };
  if (!eingeladen) return { number, command: `container/${room(tour.from)}/einladen ${number}` };
  return { number, answer: 'Ausladen', command: `container/${room(tour.from)}/ausladen ${number}` };
}

const unplanned = (answer: string, command: string, ...numbers: string[]): Scan[] =>
  numbers.map((number) => ({ number, answer, command: `container/${command} ${number}` }));

/** The office gives each of these tours the other vehicle. */
export function swapVehicles(tours: Tour[]): void {
  for (const tour of tours)
    Object.assign(
      tour,
      swapped.find(({ vehicle }) => vehicle !== tour.vehicle),
    );
}

/** Today's tours in their order, the return trip after its outward trip. */
export function planDay(zyklen: ContainerZyklusScan[], chance: Chance): Tour[] {
  const stops = chance.shuffled(customers).slice(0, 3);
  const planned = (tour: typeof there) =>
    zyklen
      .filter(({ tour_id_liste }) => tour_id_liste.includes(tour.id))
      .filter(({ kunde_id }) => tour !== delivery || stops.includes(kunde_id!))
      .map((zyklus) => scan(zyklus, tour));
  const empties = (...numbers: string[]) => unplanned('Leercontainer', 'werk/einladen', ...numbers);
  const extra = [...empties('800001', '800003'), ...unplanned('Sauber einladen', 'werk/einladen', '900001')];
  const stray = unplanned('Sauber ausladen', 'lager/ausladen', '900002');
  const some = (scans: Scan[], count: number) => chance.shuffled(scans).slice(0, count);
  const shuttles = [
    { ...there, load: some([...some(planned(there), 6), ...extra], 7), stray },
    { ...back, load: some(planned(back), 3), stray: [] },
  ];
  const round = { ...delivery, load: [...some(planned(delivery), 6), ...empties('800002')], stray: [] };
  return chance.below(2) ? [...shuttles, round] : [round, ...shuttles];
}

/** The containers with dirty laundry that stand at each customer. */
export function dirtyLaundry(zyklen: ContainerZyklusScan[]): Map<string, string[]> {
  const lastWeek = zyklen.filter(({ tour_id_liste }) => tour_id_liste.includes('T090'));
  return new Map(
    customers.map((kunde) => [
      kunde,
      lastWeek.filter(({ kunde_id }) => kunde_id === kunde).map((one) => one.container_nummer),
    ]),
  );
}

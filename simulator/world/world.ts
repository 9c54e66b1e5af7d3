import type {
  AbholungInfo,
  ContainerZyklusScan,
  Lieferauftrag,
  LieferungInfo,
  StatusMap,
  Tour,
} from '../../src/contract/records';

export interface Abholung extends AbholungInfo {
  tour_ids: string[];
  rest_container?: number;
}

export interface Lieferung extends LieferungInfo {
  tour_ids: string[];
  rest_container?: number;
}

/** What changes during the day. Sites, fleet and customers stay as they are. */
export interface World {
  touren: Map<string, Tour>;
  lieferungen: Map<string, Lieferung>;
  abholungen: Map<string, Abholung>;
  lieferauftraege: Lieferauftrag[];
  /** By cycle id, in the order in which they began: a container's last one is its current one. */
  zyklen: Map<string, ContainerZyklusScan>;
  /** Every container that exists, and the customer at whom it stood in the morning. */
  container: Map<string, string | null>;
  /** First names by employee id. */
  fahrer: Map<string, string>;
}

export const has = (map: StatusMap | null | undefined, key: string): boolean => map?.[key]?.hat_wert === true;

export function mark(map: StatusMap | null | undefined, key: string, zeitpunkt_utc: string): StatusMap {
  return { ...map, [key]: { hat_wert: true, zeitpunkt_utc } };
}

export function unmark(map: StatusMap | null | undefined, key: string): StatusMap {
  return Object.fromEntries(Object.entries(map ?? {}).filter(([known]) => known !== key));
}

export const cyclesOf = (world: World, nummer: string): ContainerZyklusScan[] =>
  [...world.zyklen.values()].filter((one) => one.container_nummer === nummer);

export const currentCycle = (world: World, nummer: string) => cyclesOf(world, nummer).at(-1);

/** The tour's cycles; of a container delivered clean and picked up dirty only the later one. */
export function cyclesOfTour(world: World, tourId: string): ContainerZyklusScan[] {
  const current = new Map<string, ContainerZyklusScan>();
  for (const one of world.zyklen.values())
    if (one.tour_id_liste.includes(tourId)) current.set(one.container_nummer, one);
  return [...current.values()];
}

/** Loaded at the start or at a customer of this tour and not yet taken off anywhere. */
export function isOnBoard(one: ContainerZyklusScan, tour: Tour): boolean {
  const anywhere = (map?: StatusMap | null) =>
    Object.keys(map ?? {}).some((key) => key.endsWith(`/${tour.tour_id}`) && has(map, key));
  return anywhere(one.eingeladen) && !anywhere(one.ausgeladen);
}

let created = 0;

/** In the form of the back end's ids; those of the morning follow from the container's number. */
export const cycleId = (nummer: string, run = 0): string =>
  `00000000-0000-4000-${(0x8000 + run).toString(16)}-000000${nummer}`;

export const newCycleId = (nummer: string): string => cycleId(nummer, (created = (created % 0xfff) + 1));

export function newCycle(
  nummer: string,
  id: string,
  fields: Partial<ContainerZyklusScan> & { modified_on_utc: string },
): ContainerZyklusScan {
  return {
    id: `vexo.cont.zykl.scan-${id}`,
    entity_type: 'vexo.cont.zykl.scan',
    container_zyklus_id: id,
    container_nummer: nummer,
    tour_id_liste: [],
    container_ist_saubere_waesche: false,
    container_ist_schmutz_waesche: false,
    container_ist_leer_container: false,
    container_ist_leasing_waesche: false,
    container_ist_neue_waesche: false,
    ist_lieferschein: false,
    ist_tour_prio: false,
    ...fields,
  };
}

import { LogistikEntityTypes } from '../../src/contract/notifications';
import type { ContainerZyklusScan, Tour } from '../../src/contract/records';
import type { Person } from '../identity/people';
import type { World } from '../world/world';

/** A read model that a command changed, as the hub reports it. */
export interface Change {
  entity_type: string;
  /** Event name without its prefix. */
  reason: string;
  entity: object;
}

/** What one command works on. `at` is the time of the scan, which may lie hours before the command's arrival. */
export interface Order<Record> {
  world: World;
  record: Record;
  who: Person;
  at: string;
}

export type Command<Record> = (order: Order<Record>) => Change[];

/** The command can't be: answered with 400 and the reason; the world stays as it is. */
export class Refusal extends Error {}

export function refuse(reason: string): never {
  throw new Refusal(reason);
}

export const findTour = ({ world, record }: Order<{ tour_id?: string | null }>): Tour =>
  world.touren.get(record.tour_id ?? '') ?? refuse(`Die Tour ${record.tour_id} ist unbekannt.`);

export function saveTour({ world, at }: Order<unknown>, tour: Tour, reason: string): Change {
  const saved = { ...tour, modified_on_utc: at };
  world.touren.set(tour.tour_id, saved);
  return { entity_type: LogistikEntityTypes.TOUR, reason, entity: saved };
}

export function saveCycle({ world, at }: Order<unknown>, cycle: ContainerZyklusScan, reason: string): Change {
  const saved = { ...cycle, modified_on_utc: at };
  world.zyklen.set(cycle.container_zyklus_id, saved);
  return { entity_type: LogistikEntityTypes.CONTAINER_ZYKLUS_SCAN, reason, entity: saved };
}

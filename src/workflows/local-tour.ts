import type { Action } from '@ngrx/store';
import type {
  AbholungInfo,
  ContainerScanRequest,
  ContainerZyklusScan,
  Tour,
  TourCommands,
} from '../contract/records';
import {
  AddZyklen,
  RemoveZyklen,
  UpdateAbholungen,
  UpdateTour,
  UpdateTourCommands,
  UpdateZyklen,
} from '../state/entities';
import {
  getAbholungen,
  getLogistikZugriff,
  getTourCommands,
  getZyklen,
  getZyklenAll,
} from '../state/selectors';
import { jsonText } from '../state/storage-mirror';
import { theTour } from './command-records';

/**
 * The loaded tour's records while commands are carried out on them. Only what changes is copied, and it reaches the
 * store in one go: the screen has to answer a scan within a frame, also on a tour of hundreds of containers.
 */
export class LocalTour {
  tour: Tour;
  commands: TourCommands | null;
  readonly userId: string | null;
  private readonly zyklen = new Map<string, ContainerZyklusScan | null>();
  private readonly abholungen = new Map<string, AbholungInfo>();

  constructor(private readonly state: object) {
    this.tour = theTour(state);
    this.commands = getTourCommands(state);
    this.userId = getLogistikZugriff(state)?.system_benutzer_id ?? null;
  }

  zyklus(nummer: string): ContainerZyklusScan | null {
    const changed = this.zyklen.get(nummer);
    return changed === undefined ? (getZyklen(this.state)[nummer] ?? null) : changed;
  }

  allZyklen(): ContainerZyklusScan[] {
    const held = getZyklenAll(this.state).map((zyklus) => zyklus.container_nummer);
    return [...new Set([...held, ...this.zyklen.keys()])]
      .map((nummer) => this.zyklus(nummer))
      .filter((zyklus) => zyklus !== null);
  }

  keep(zyklus: ContainerZyklusScan): void {
    this.zyklen.set(zyklus.container_nummer, zyklus);
  }

  remove(nummer: string): void {
    this.zyklen.set(nummer, null);
  }

  abholung(id: string): AbholungInfo | null {
    return this.abholungen.get(id) ?? getAbholungen(this.state)[id] ?? null;
  }

  keepAbholung(abholung: AbholungInfo): void {
    this.abholungen.set(abholung.abholung_id, abholung);
  }

  /** The pages show each user's last scan as the tour records it. */
  keepLastScan({ container_nummer }: ContainerScanRequest): void {
    if (!this.userId) return;
    const letzte_scans = { ...this.tour.letzte_scans, [this.userId]: container_nummer! };
    this.tour = { ...this.tour, letzte_scans };
  }

  /** What the store has to take over; of the containers only the given one, if any. */
  changes(nummer?: string): Action[] {
    const actions: Action[] = [];
    const { tour, commands } = this;
    // Carried out again, a loading and its undoing leave a new record that says the same.
    const differs = (one: object, other: object) => jsonText(one) !== jsonText(other);
    if (differs(tour, theTour(this.state))) actions.push(UpdateTour({ payload: { tour } }));

    const held = getZyklen(this.state);
    const meant = [...this.zyklen].filter(([id]) => !nummer || id === nummer);
    const kept = meant.flatMap(([, zyklus]) => zyklus ?? []);
    const added = kept.filter((zyklus) => !held[zyklus.container_nummer]);
    const changed = kept.filter((zyklus) => {
      const before = held[zyklus.container_nummer];
      return before && differs(zyklus, before);
    });
    const removed = meant.flatMap(([id, zyklus]) => (held[id] && !zyklus ? id : []));
    if (added.length) actions.push(AddZyklen({ payload: { zyklen: added } }));
    if (removed.length) actions.push(RemoveZyklen({ payload: { ids: removed } }));
    if (changed.length) {
      const zyklen = changed.map((zyklus) => ({ id: zyklus.container_nummer, changes: zyklus }));
      actions.push(UpdateZyklen({ payload: { zyklen } }));
    }

    if (commands && commands !== getTourCommands(this.state)) {
      actions.push(UpdateTourCommands({ payload: { tourCommands: commands } }));
    }
    if (this.abholungen.size) {
      const abholungen = Array.from(this.abholungen, ([id, changes]) => ({ id, changes }));
      actions.push(UpdateAbholungen({ payload: { abholungen } }));
    }
    return actions;
  }
}

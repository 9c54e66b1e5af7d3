import { Injectable } from '@angular/core';
import { afterPaint } from '../device/after-paint';
import { DurableRecords } from '../device/durable-records';
import type { GlobalAppState } from './app-state';
import type { EntityListState } from './entity-slice';
import { parsed } from './readable';
import { type DurableCopy, jsonText, readEntry } from './storage-mirror';

/** A value that is written alone, under its place in the state: "api/zyklen/entities/100001". */
interface Part {
  readonly id: string;
  readonly text: string;
}

type Fields = Record<string, unknown>;

/** A scan changes one container of hundreds. The other lists change as a whole, and only with an answer. */
const isDivided = (place: string) => /^api(\/\w+|\/zyklen\/entities)?$/.test(place);

function assembled(parts: readonly Part[]): GlobalAppState | null {
  const state = { api: { zyklen: { entities: {} } } };
  for (const { id, text } of parts) {
    const places = id.split('/');
    const last = places.pop()!;
    const parent = places.reduce<Fields>((at, place) => (at[place] ??= {}) as Fields, state);
    parent[last] = parsed(text, id);
  }
  const { api, daten } = state as Partial<GlobalAppState>;
  // Two windows may have written parts of two tours, or the database has disappeared and got only the latest changes.
  const { ids, entities } = api!.zyklen as Partial<EntityListState<unknown>>;
  const isWhole =
    ids?.length === Object.keys(entities!).length && ids.every((id) => Object.hasOwn(entities!, id));
  return daten && isWhole ? { api: api!, daten } : null;
}

/** Lies beside "daten" in local storage. */
interface Mark {
  /** What that entry said when this app wrote it. */
  readonly daten: string | null;
  /** The journal holds at least as much from this turn on. */
  readonly turn: number;
}

const markName = 'daten/stand';

/**
 * What the driver works with, on disk a moment after the frame that shows it. The copy in local storage arrives there
 * seconds late: a driver whose battery ends would start again without his tour.
 */
@Injectable({ providedIn: 'root' })
export class AppStateJournal implements DurableCopy<GlobalAppState> {
  private readonly records = new DurableRecords<Part>('appState');
  private written: GlobalAppState | null = null;
  private isNewest = false;
  private latest: GlobalAppState | null = null;
  private turn = 0;
  private waiting = false;

  async load(): Promise<void> {
    try {
      const parts = await this.records.read();
      this.turn = Number(parts.find(({ id }) => id === 'turn')?.text ?? 0);
      this.written = assembled(parts);
      if (!this.written) for (const { id } of parts) this.records.forget(id);
    } catch (error) {
      console.error('AppStateJournal:: it could not be read; local storage counts alone.', error);
    }
    this.compare();
  }

  read(slice: keyof GlobalAppState): unknown {
    return this.written && this.isNewest ? this.written[slice] : readEntry(slice);
  }

  keep(state: GlobalAppState): void {
    this.latest = state;
    if (this.waiting) return;
    this.waiting = true;
    afterPaint(() => this.write());
  }

  noteMirrored(): void {
    this.write();
    this.mark(this.turn);
  }

  /**
   * Local storage is newer where the journal couldn't write, and where somebody else wrote: the administration's reset, or
   * an app that was taken back to an earlier update for a while and knows nothing of the journal.
   */
  private compare(): void {
    const { daten = null, turn = 0 } = (readEntry(markName) ?? {}) as Partial<Mark>;
    this.isNewest = localStorage.getItem('daten') === daten && this.turn >= turn;
    if (this.isNewest) return;
    // Up to its next turn: the journal then holds what local storage does, and soon more.
    this.turn = Math.max(this.turn, turn);
    this.mark(this.turn + 1);
  }

  private mark(turn: number): void {
    const mark: Mark = { daten: localStorage.getItem('daten'), turn };
    try {
      localStorage.setItem(markName, JSON.stringify(mark));
    } catch {
      // The old mark tells that the entries aren't the newest.
    }
  }

  private write(): void {
    this.waiting = false;
    const { latest, written } = this;
    if (!latest || latest === written) return;
    this.writeChanges('daten', latest.daten, written?.daten);
    this.writeChanges('api', latest.api, written?.api);
    this.records.write({ id: 'turn', text: `${++this.turn}` });
    this.written = latest;
  }

  private writeChanges(place: string, now: unknown, before: unknown): void {
    if (now === before) return;
    if (isDivided(place)) {
      const [fields, others] = [now ?? {}, before ?? {}] as Fields[];
      for (const name of new Set([...Object.keys(fields), ...Object.keys(others)])) {
        this.writeChanges(`${place}/${name}`, fields[name], others[name]);
      }
    } else if (now === undefined) this.records.forget(place);
    else this.records.write({ id: place, text: jsonText(now, place.endsWith('/entities') ? 1 : 0) });
  }
}

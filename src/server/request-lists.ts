import { Injectable, inject } from '@angular/core';
import { type Action, Store } from '@ngrx/store';
import { CommandJournal, type JournalRecord } from '../device/command-journal';
import { type ListName, listSelectors } from '../state/fenro-manager';
import * as actions from '../state/fenro-manager-actions';
import { type Request, byKey, traceOf } from '../state/fenro-manager-requests';
import { parsed } from '../state/readable';
import { jsonText } from '../state/storage-mirror';

const day = 24 * 60 * 60 * 1000;
const names = Object.keys(listSelectors) as ListName[];
const commandLists: readonly ListName[] = ['commandStack', 'commandQueue', 'commandFailed'];

const updates: Record<ListName, (list: readonly Request[]) => Action> = {
  queryStack: (list) => actions.QueryStackUpdateAction({ queryStack: byKey(list) }),
  queryQueue: (list) => actions.QueryQueueUpdateAction({ queryQueue: byKey(list) }),
  queryFailed: (queryFailed) => actions.QueryFailedUpdateAction({ queryFailed }),
  commandStack: (list) => actions.CommandStackUpdateAction({ commandStack: byKey(list) }),
  commandQueue: (commandQueue) => actions.CommandQueueUpdateAction({ commandQueue }),
  commandFailed: (commandFailed) => actions.CommandFailedUpdateAction({ commandFailed }),
};

/**
 * The six lists as they stand now; the store's slice follows one update action later. Every change of a command
 * goes from here to the journal too, so that memory and disk can't tell different stories.
 */
@Injectable({ providedIn: 'root' })
export class RequestLists {
  private readonly journal = inject(CommandJournal);
  private readonly store = inject<Store<object>>(Store);
  private readonly lists = {} as Record<ListName, readonly Request[]>;
  private readonly leftOver = new WeakSet<Request>();
  private first = Date.now();
  private last = this.first;

  constructor() {
    for (const name of names) {
      // An entry without its action can never be sent, and would hold up the others from the front.
      this.lists[name] = this.store
        .selectSignal(listSelectors[name])()
        .filter((request) => request?.action);
    }
    this.markLeftOver('queryStack');
    this.markLeftOver('commandStack');
  }

  get(name: ListName): readonly Request[] {
    return this.lists[name];
  }

  find(name: ListName, key: string): Request | undefined {
    return this.lists[name].find((request) => request.key === key);
  }

  /** What the last run left on a stack is not in flight: no answer will ever come for it. */
  isLeftOver(request: Request): boolean {
    return this.leftOver.has(request);
  }

  /** The action that brings the store's copy of a list up to date. */
  update(name: ListName): Action {
    return updates[name](this.lists[name]);
  }

  append(name: ListName, request: Request): void {
    this.lists[name] = [...this.lists[name], request];
    // Another window may have been at work since this one's last command.
    this.last = Math.max(this.last + 1, Date.now());
    this.note(name, request, this.last);
  }

  prepend(name: ListName, request: Request): void {
    this.lists[name] = [request, ...this.lists[name]];
    this.note(name, request, --this.first);
  }

  /** Whoever only moves a command appends it elsewhere in the same turn, and its mark is never written. */
  remove(name: ListName, request: Request | undefined): void {
    if (!request || !this.lists[name].includes(request)) return;
    this.lists[name] = this.lists[name].filter((entry) => entry !== request);
    this.note(name, request);
  }

  clear(): void {
    for (const name of names) {
      for (const request of this.lists[name]) this.note(name, request);
      this.lists[name] = [];
    }
  }

  /**
   * Brings back what the last run or another window left, before anything is sent. The journal's word counts; the store's copy,
   * read from local storage, may be seconds old and only adds commands that the journal has never heard of.
   */
  async restore(): Promise<void> {
    try {
      this.merge(await this.journal.read());
    } catch (error) {
      console.error('RequestLists:: the journal could not be read; the stored lists count alone.', error);
    }
    this.markLeftOver('commandStack');
    for (const name of commandLists) this.store.dispatch(this.update(name));
  }

  /** Another window works the commands from now on, as the journal holds them. */
  leave(): void {
    for (const name of commandLists) {
      this.lists[name] = [];
      this.store.dispatch(this.update(name));
    }
  }

  private merge(records: readonly JournalRecord[]): void {
    const waiting = records
      .filter((record) => 'list' in record)
      .sort((a, b) => a.place - b.place)
      .map(({ id, list, place, text }) => ({ list, place, request: parsed(text, id) as Request | null }))
      .filter((record) => !!record.request?.action);
    this.first = Math.min(this.first, waiting[0]?.place ?? this.first);
    this.last = Math.max(this.last, waiting.at(-1)?.place ?? this.last);

    const stored = commandLists.flatMap((name) => this.lists[name].map((request) => ({ name, request })));
    for (const name of commandLists) {
      this.lists[name] = waiting.filter(({ list }) => list === name).map(({ request }) => request!);
    }
    const known = new Set<string | undefined>(records.map(({ id }) => id));
    for (const { name, request } of stored) {
      if (known.has(traceOf(request.action))) continue;
      const occupied = name === 'commandStack' && this.lists.commandStack.length > 0;
      this.append(occupied ? 'commandQueue' : name, request);
    }

    // As long as the stored text names a settled command, its mark keeps it from coming back.
    const named = new Set(stored.map(({ request }) => traceOf(request.action)));
    for (const record of records) {
      const old = 'settledAt' in record && record.settledAt < Date.now() - day;
      if (old && !named.has(record.id)) this.journal.forget(record.id);
    }
  }

  private markLeftOver(name: ListName): void {
    for (const request of this.lists[name]) this.leftOver.add(request);
  }

  /** A command without a place needs nothing more. */
  private note(list: ListName, request: Request, place?: number): void {
    const id = traceOf(request.action);
    if (!id || !commandLists.includes(list)) return;
    this.journal.write(
      place === undefined ? { id, settledAt: Date.now() } : { id, list, place, text: jsonText(request) },
    );
  }
}

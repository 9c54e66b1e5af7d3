import { Injectable, inject } from '@angular/core';
import { type Action, Store } from '@ngrx/store';
import { BehaviorSubject, NEVER, type Observable, Subject, filter, merge } from 'rxjs';
import { askAgain } from '../device/app-files';
import { isOutdated } from '../state/asked-for';
import { getSyncActive } from '../state/fenro-manager';
import * as actions from '../state/fenro-manager-actions';
import {
  type Request,
  type RequestAction,
  type RequestError,
  RequestMethod,
  RequestType,
  traceOf,
} from '../state/fenro-manager-requests';
import { UuidService } from '../state/uuid';
import { CommandTurn } from './command-turn';
import { RequestLists } from './request-lists';
import { reactionTo } from './request-reactions';

const retryDelay = 3000;
/** A tour that the back end no longer has may come back, but hardly within seconds. */
const longestDelay = 60_000;
const commandDelay = 100;

/** Statuses with which the back end refuses a request for good. Everything else is tried again for ever. */
const failedHttpStatusCodes: readonly (number | undefined)[] = [400];

const statusOf = (error: RequestError | null) => (typeof error === 'object' ? error?.status : undefined);

type Entry = Parameters<typeof actions.CommandQueueAddAction>[0];

const lines = {
  [RequestMethod.QUERY]: {
    stack: 'queryStack',
    remove: actions.QueryStackRemoveAction,
    fail: actions.QueryFailedAddAction,
    next: actions.QueryQueueNextAction,
  },
  [RequestMethod.COMMAND]: {
    stack: 'commandStack',
    remove: actions.CommandStackRemoveAction,
    fail: actions.CommandFailedAddAction,
    next: actions.CommandQueueNextAction,
  },
} as const;

/**
 * The gate that every call of a store binding passes. Commands reach the back end one at a time and in the
 * driver's order; identical queries go out once.
 *
 * Its decisions rest on `RequestLists`, not on the store's slice: two commands dispatched together are decided
 * before the store has heard of either.
 */
@Injectable({ providedIn: 'root' })
export class FenroManagerService {
  private readonly store = inject<Store<object>>(Store);
  private readonly uuid = inject(UuidService);
  private readonly lists = inject(RequestLists);
  private readonly turn = inject(CommandTurn);
  private readonly state = this.store.selectSignal((state) => state);
  private readonly syncActive = this.store.selectSignal(getSyncActive);
  private readonly enabled$ = new BehaviorSubject(true);
  private readonly settled$ = new Subject<RequestAction>();
  /** Actions whose change has been made before the store offers them. */
  private readonly ahead = new WeakSet<Action>();
  private bindingsRegistered = false;

  /** The commands that wait, in the order in which they go out. */
  get commandQueue(): readonly Request[] {
    return this.lists.get('commandQueue');
  }

  /** The action to send now, or false: then it waits and is dispatched again when its turn has come. */
  callRequest<Sent extends RequestAction>(
    key: string,
    action: Sent,
    method: RequestMethod,
    requestType: RequestType,
  ): Sent | false {
    const known = action.fenroManager;
    if (known && !known.useCache) return action;
    // A command from the queue has left its list: unrecorded, it would be lost with the next failure.
    if (!this.enabled$.value && !known?.traceId) return action;

    const date = new Date().toISOString();
    const stamp = known?.traceId
      ? { ...known, lastRequest: date }
      : {
          ...known,
          traceId: this.uuid.generateUUID(),
          firstRequest: date,
          lastRequest: date,
          failedRequests: 0,
          useCache: true,
        };
    const stamped = { ...action, fenroManager: stamp };
    const entry = { key, action: stamped, method, requestType, date };
    const goesOut =
      method === RequestMethod.QUERY ? this.admitQuery(entry) : this.admitCommand(entry, !known?.traceId);
    return goesOut && stamped;
  }

  /**
   * Emits when a command has got its verdict by another call than this one, which was given up and still hangs, or gets
   * it from another window. It would reach the back end after the commands behind it: a container would be loaded that
   * is unloaded by then.
   */
  settledElsewhere$(sent: RequestAction): Observable<unknown> {
    const trace = traceOf(sent);
    // One that was never recorded nobody else has.
    if (!trace) return NEVER;
    const settled$ = this.settled$.pipe(filter((other) => traceOf(other) === trace && other !== sent));
    return merge(settled$, this.turn.handedOver$);
  }

  /** Takes the outcome of a call. An answer settles only the request that it answers. */
  checkRequest(
    key: string,
    action: RequestAction,
    method: RequestMethod,
    type: RequestType,
    error: RequestError | null = null,
  ): void {
    const line = lines[method];
    if (type === RequestType.Erfolgreich) {
      this.settled$.next(action);
      const entry = this.lists.find(line.stack, key);
      if (entry && traceOf(entry.action) === traceOf(action)) this.applyAhead(line.remove({ key }));
      this.store.dispatch(line.next());
    } else if (type === RequestType.Fehler) {
      const isMissing = method === RequestMethod.QUERY && statusOf(error) === 404;
      const delay = isMissing ? retryDelay * 2 ** (action.fenroManager?.failedRequests ?? 0) : retryDelay;
      setTimeout(() => this.handleFailure(key, action, method, error), Math.min(delay, longestDelay));
    }
  }

  /** The driver wants his data now: what is in flight goes back to its queue, and both queues are worked again. */
  clearQueries(): void {
    this.store.dispatch(actions.QueryStackCleanUpAction());
    this.store.dispatch(actions.CommandStackCleanUpAction());
    this.checkQueue();
    void askAgain();
  }

  checkQueue(): void {
    this.store.dispatch(actions.QueryQueueNextAction());
    this.store.dispatch(actions.CommandQueueNextAction());
  }

  enableService(): void {
    this.enabled$.next(true);
  }

  disableService(): void {
    this.enabled$.next(false);
  }

  isEnabled$(): Observable<boolean> {
    return this.enabled$.asObservable();
  }

  /**
   * From now on a request that leaves its list reaches the binding that sends it. What the last run has left goes out at once: the
   * driver may not scan again today.
   */
  openQueues(): void {
    this.bindingsRegistered = true;
    this.checkQueue();
  }

  /** What the request manager does when the store offers it an action; the answer is dispatched in order. */
  react(action: Action): readonly Action[] {
    const isCommandNext = action.type === actions.CommandQueueNextAction.type;
    if (isCommandNext || action.type === actions.QueryQueueNextAction.type) {
      if (!this.bindingsRegistered) return [];
      if (isCommandNext) setTimeout(() => this.nextCommand(), commandDelay);
      else if (this.syncActive()) return this.nextQuery();
      return [];
    }
    const reaction = reactionTo(action);
    // What another window has on its way would go out once more.
    const isOthers = action.type === actions.CommandStackCleanUpAction.type && !this.turn.isOurs;
    if (!reaction || isOthers) return [];
    if (!this.ahead.has(action)) reaction.change?.(this.lists, action as never);
    const updates = (reaction.touched ?? []).map((name) => this.lists.update(name));
    return [...updates, ...(reaction.then?.(this.lists, action as never) ?? [])];
  }

  private admitQuery(entry: Entry): boolean {
    const inFlight = this.lists.find('queryStack', entry.key);
    if (inFlight && !this.lists.isLeftOver(inFlight)) {
      if (!this.lists.find('queryQueue', entry.key)) this.applyAhead(actions.QueryQueueAddAction(entry));
      return false;
    }
    if (inFlight) this.applyAhead(actions.QueryStackRemoveAction({ key: entry.key }));
    this.applyAhead(actions.QueryStackAddAction(entry));
    return true;
  }

  private admitCommand(entry: Entry, isNew: boolean): boolean {
    if (isNew) this.turn.handOver();
    if (!this.turn.isOurs) {
      this.applyAhead(actions.CommandQueueAddAction(entry));
      this.turn.ask();
      return false;
    }
    this.returnLeftOverCommand();
    const isFree = this.lists.get('commandStack').length === 0;
    // A new command must not overtake those that wait, also in the moment when none is in flight.
    if (isFree && !(isNew && this.commandQueue.length > 0)) {
      this.applyAhead(actions.CommandStackAddAction(entry));
      if (!this.turn.isWanted) return true;
      // Tried again from the other window, it still goes before those behind it.
      this.applyAhead(actions.CommandStackCleanUpAction());
      this.turn.handOver();
      return false;
    }
    this.applyAhead(actions.CommandQueueAddAction(entry));
    if (isFree) this.store.dispatch(actions.CommandQueueNextAction());
    return false;
  }

  private nextQuery(): readonly Action[] {
    for (const request of this.lists.get('queryStack')) {
      if (this.lists.isLeftOver(request)) this.lists.remove('queryStack', request);
    }
    const [first] = this.lists.get('queryQueue');
    this.lists.remove('queryQueue', first);
    const updates = [this.lists.update('queryQueue'), this.lists.update('queryStack')];
    return first ? [...updates, first.action] : updates;
  }

  /**
   * Takes nothing while a command is in flight: the one taken would have to join the queue again, at its end, and
   * an unloading would reach the back end before its loading.
   */
  private nextCommand(): void {
    if (!this.turn.isOurs) return;
    this.returnLeftOverCommand();
    if (this.lists.get('commandStack').length > 0 || this.turn.handOver()) return;
    const [first] = this.commandQueue;
    this.lists.remove('commandQueue', first);
    this.store.dispatch(this.lists.update('commandQueue'));
    if (first) this.store.dispatch(first.action);
  }

  private returnLeftOverCommand(): void {
    if (this.lists.get('commandStack').some((request) => this.lists.isLeftOver(request))) {
      this.applyAhead(actions.CommandStackCleanUpAction());
    }
  }

  private handleFailure(
    key: string,
    action: RequestAction,
    method: RequestMethod,
    error: RequestError | null,
  ): void {
    const line = lines[method];
    const entry = this.lists.find(line.stack, key);
    const sent = action.fenroManager;
    // Sent again meanwhile, or off the stack: the newer call's outcome counts.
    if (!entry || !sent || traceOf(entry.action) !== sent.traceId) return;
    if (entry.action.fenroManager?.lastRequest !== sent.lastRequest) return;

    this.applyAhead(line.remove({ key }));
    const errorStatus = statusOf(error);
    const failedRequests = (sent.failedRequests ?? 0) + 1;
    const failed = {
      ...action,
      fenroManager: { ...sent, failedRequests, errorStatus, error: error ?? undefined },
    };
    if (failedHttpStatusCodes.includes(errorStatus)) {
      this.settled$.next(action);
      const { type: requestType, date } = entry;
      this.applyAhead(line.fail({ key, action: failed, method, requestType, date, error }));
      this.store.dispatch(line.next());
    } else if (isOutdated(this.state(), action)) {
      this.store.dispatch(line.next());
    } else {
      this.store.dispatch(failed);
    }
  }

  /** For the next decision the change counts at once; the store hears of it in its turn. */
  private applyAhead(action: Action): void {
    reactionTo(action)?.change?.(this.lists, action as never);
    this.ahead.add(action);
    this.store.dispatch(action);
  }
}

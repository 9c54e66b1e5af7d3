import { Injectable, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { BehaviorSubject, type Observable } from 'rxjs';
import { getCommandQueue } from '../state/fenro-manager';
import {
  CommandQueueNextAction,
  CommandStackCleanUpAction,
  QueryQueueNextAction,
  QueryStackCleanUpAction,
} from '../state/fenro-manager-actions';
import type { Request } from '../state/fenro-manager-requests';

/** The gate that every call of a store binding passes. */
@Injectable({ providedIn: 'root' })
export class FenroManagerService {
  private readonly store = inject<Store<object>>(Store);
  private readonly enabled$ = new BehaviorSubject(true);

  commandQueue: readonly Request[] = [];

  constructor() {
    this.store.select(getCommandQueue).subscribe((queue) => (this.commandQueue = queue));
  }

  /** What is in flight goes back to its queue, and both queues are worked again. */
  clearQueries(): void {
    this.store.dispatch(QueryStackCleanUpAction());
    this.store.dispatch(CommandStackCleanUpAction());
    this.checkQueue();
  }

  checkQueue(): void {
    this.store.dispatch(QueryQueueNextAction());
    this.store.dispatch(CommandQueueNextAction());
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
}

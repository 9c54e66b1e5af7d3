import { Injectable, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { Subject } from 'rxjs';
import { CommandJournal } from '../device/command-journal';
import { Shell } from '../device/shell';
import { CommandQueueNextAction } from '../state/fenro-manager-actions';
import { RequestLists } from './request-lists';

const name = 'fenroManager';

/**
 * Of several windows one works the commands, or the back end would get each of them twice: the one that the driver used
 * last. It begins as after a restart, with what the journal holds, so a window that is closed or crashes leaves nothing
 * behind.
 *
 * The phone's shell has one window, and old web views know no locks: there it is always this one's turn.
 */
@Injectable({ providedIn: 'root' })
export class CommandTurn {
  private readonly journal = inject(CommandJournal);
  private readonly lists = inject(RequestLists);
  private readonly store = inject<Store<object>>(Store);
  private readonly locks = inject(Shell).inside ? undefined : navigator.locks;
  private readonly windows = this.locks && new BroadcastChannel(name);
  private end?: () => void;

  isOurs = !this.locks;
  /** Another window has asked for it. */
  isWanted = false;
  /** Emits when it goes to another window. */
  readonly handedOver$ = new Subject<void>();

  /** Brings back the commands of the last run, unless another window is at work on them. */
  begin(): Promise<void> {
    const { locks, windows } = this;
    if (!locks || !windows) return this.lists.restore();
    windows.onmessage = () => {
      this.isWanted = true;
      this.handOver();
    };
    addEventListener('focus', () => this.ask());
    return new Promise<void>((started, failed) => {
      const request = locks.request(name, { ifAvailable: true }, async (lock) => {
        if (lock) await this.lists.restore();
        started();
        if (lock) return this.hold();
        this.follow();
        this.ask();
      });
      request.catch(failed);
    });
  }

  ask(): void {
    if (this.isOurs) return;
    this.isWanted = false;
    this.windows?.postMessage(null);
  }

  /** To be called whenever no command is on its way. True: the waiting ones go out from the window that has asked. */
  handOver(): boolean {
    const isFree = this.lists.get('commandStack').every((request) => this.lists.isLeftOver(request));
    if (!this.isWanted || !this.isOurs || !isFree) return false;
    this.isWanted = this.isOurs = false;
    this.handedOver$.next();
    void this.leave();
    return true;
  }

  private async leave(): Promise<void> {
    await this.journal.writing;
    if (this.journal.failing()) {
      // The other window would not find them.
      this.isOurs = true;
      this.store.dispatch(CommandQueueNextAction());
    } else {
      this.lists.leave();
      this.follow();
      this.end?.();
    }
  }

  /** Waits for the turn, which also comes when the other window is closed or crashes. */
  private follow(): void {
    void this.locks?.request(name, async () => {
      await this.lists.restore();
      const ended = this.hold();
      this.store.dispatch(CommandQueueNextAction());
      return ended;
    });
  }

  private hold(): Promise<void> {
    this.isOurs = true;
    return new Promise((end) => (this.end = end));
  }
}

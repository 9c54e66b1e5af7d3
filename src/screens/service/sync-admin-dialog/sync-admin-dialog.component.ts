/*
 * Shows the request manager's lists and lets the user send from the command queue, switch the
 * syncing on or off and act on single entries. Each list is joined with the signal of its requests
 * and its own action creators, so all six can be drawn alike. Every button ends in a dispatch, and
 * what changes comes back through the selectors.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { IonItem } from '@ionic/angular/ion-item';
import { type Action, Store } from '@ngrx/store';
import { getSyncActive, listSelectors } from '../../../state/fenro-manager';
import * as actions from '../../../state/fenro-manager-actions';
import type { Request } from '../../../state/fenro-manager-requests';
import { ActionButtonComponent } from '../../elements/blocks/action-button.component';
import { BadgeComponent } from '../../elements/blocks/badge.component';
import { DialogPage } from '../../elements/dialog/dialog-page';
import { SyncFrameComponent } from '../sync-dialog/sync-frame.component';
import { SyncAdminEntryComponent } from './sync-admin-entry.component';

/**
 * The second name is the key into both listSelectors and listActions. The order matters beyond the
 * display: commandQueue below takes the list at index 1.
 */
const lists = [
  ['COMMAND STACK', 'commandStack'],
  ['COMMAND QUEUE', 'commandQueue'],
  ['COMMAND FAILED', 'commandFailed'],
  ['QUERY STACK', 'queryStack'],
  ['QUERY QUEUE', 'queryQueue'],
  ['QUERY FAILED', 'queryFailed'],
] as const;

type Button = (entry: { request: Request; index: number }) => Action;

/** The request manager's six lists in full, for the one who looks for a fault on a driver's phone. */
@Component({
  selector: 'app-sync-admin-dialog',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [ActionButtonComponent, BadgeComponent, IonItem, SyncAdminEntryComponent, SyncFrameComponent],
  hostDirectives: [DialogPage],
  templateUrl: './sync-admin-dialog.component.html',
})
export class SyncAdminDialogComponent {
  private readonly store = inject<Store<object>>(Store);

  /**
   * Needs the store, so it must stay below that field: initializers run from top to bottom. The
   * bare name on the right is the constant above, not this field.
   */
  protected readonly lists = lists.map(([name, list]) => ({
    name,
    requests: this.store.selectSignal(listSelectors[list]),
    ...actions.listActions[list],
  }));
  protected readonly commandQueue = this.lists[1].requests;
  protected readonly syncActive = this.store.selectSignal(getSyncActive);

  protected datenSenden(): void {
    this.store.dispatch(actions.CommandQueueNextAction());
  }

  /**
   * Goes by the state at the moment of the press: active syncing is stopped, otherwise it is
   * started.
   */
  protected switchSync(): void {
    this.store.dispatch(this.syncActive() ? actions.StopSyncAction() : actions.StartSyncAction());
  }

  /**
   * The index has to be the entry's place in the same list that the button belongs to.
   */
  protected press(button: Button, request: Request, index: number): void {
    this.store.dispatch(button({ request, index }));
  }
}

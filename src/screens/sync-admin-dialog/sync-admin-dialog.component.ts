/*
 * Builds one record for each request list: a heading, a live signal of its requests and two
 * functions that dispatch the send or the delete action for an entry. The store holds all the
 * data; this component reads it through signals and answers only with actions. Besides acting on
 * single entries it can ask for the next queued command and switch syncing on or off.
 */
import { Component, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonItem } from '@ionic/angular/ion-item';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { type Action, Store } from '@ngrx/store';
import { type ListName, getSyncActive, listSelectors } from '../../state/fenro-manager';
import * as actions from '../../state/fenro-manager-actions';
import type { Request } from '../../state/fenro-manager-requests';
import { ActionButtonComponent } from '../elements/blocks/action-button.component';
import { BadgeComponent } from '../elements/blocks/badge.component';
import { DialogPage } from '../elements/dialog/dialog-page';
import { CloseButtonComponent } from '../elements/header/close-button.component';
import { SyncHeaderComponent } from '../sync-dialog/sync-header.component';
import { SyncAdminEntryComponent } from './sync-admin-entry.component';

/**
 * The send and delete action creators take the same argument, which lets list handle both alike.
 * The index goes into the action together with the request.
 */
type Button = (entry: { request: Request; index: number }) => Action;

/** The request manager's six lists in full, for the one who looks for a fault on a driver's phone. */
@Component({
  selector: 'app-sync-admin-dialog',
  imports: [
    ActionButtonComponent,
    BadgeComponent,
    CloseButtonComponent,
    IonContent,
    IonFooter,
    IonHeader,
    IonItem,
    IonToolbar,
    SyncAdminEntryComponent,
    SyncHeaderComponent,
  ],
  hostDirectives: [DialogPage],
  templateUrl: './sync-admin-dialog.component.html',
  // The close button hangs over the page's edge.
  styles: 'ion-content { --padding-top: 24px; }',
})
export class SyncAdminDialogComponent {
  private readonly store = inject<Store<object>>(Store);

  /**
   * The initialiser calls list, which reads this.store at once, so store has to be declared above
   * this field.
   */
  protected readonly lists = [
    this.list(
      'COMMAND STACK',
      'commandStack',
      actions.SendCommandStackRequestAction,
      actions.DeleteCommandStackRequestAction,
    ),
    this.list(
      'COMMAND QUEUE',
      'commandQueue',
      actions.SendCommandQueueRequestAction,
      actions.DeleteCommandQueueRequestAction,
    ),
    this.list(
      'COMMAND FAILED',
      'commandFailed',
      actions.SendCommandFailedRequestAction,
      actions.DeleteCommandFailedRequestAction,
    ),
    this.list(
      'QUERY STACK',
      'queryStack',
      actions.SendQueryStackRequestAction,
      actions.DeleteQueryStackRequestAction,
    ),
    this.list(
      'QUERY QUEUE',
      'queryQueue',
      actions.SendQueryQueueRequestAction,
      actions.DeleteQueryQueueRequestAction,
    ),
    this.list(
      'QUERY FAILED',
      'queryFailed',
      actions.SendQueryFailedRequestAction,
      actions.DeleteQueryFailedRequestAction,
    ),
  ];
  /**
   * Index 1 is COMMAND QUEUE. Whoever reorders the lists must change this index too, or the signal
   * follows another list.
   */
  protected readonly commandQueue = this.lists[1].requests;
  protected readonly syncActive = this.store.selectSignal(getSyncActive);

  /**
   * Unlike the button of the same name in SyncDialogComponent, this one leaves the command stack
   * as it is and only asks for the next command.
   */
  protected datenSenden(): void {
    this.store.dispatch(actions.CommandQueueNextAction());
  }

  /**
   * The flag is read at the moment of the press and not flipped here: true dispatches the stop,
   * false the start, and syncActive changes once the store does.
   */
  protected switchSync(): void {
    this.store.dispatch(this.syncActive() ? actions.StopSyncAction() : actions.StartSyncAction());
  }

  private list(name: string, list: ListName, send: Button, remove: Button) {
    // Fixes the action creator now and takes the entry later. For the first list, send(request, 2)
    // dispatches SendCommandStackRequestAction with that request and index 2.
    const press = (button: Button) => (request: Request, index: number) =>
      this.store.dispatch(button({ request, index }));
    return {
      name,
      requests: this.store.selectSignal(listSelectors[list]),
      send: press(send),
      remove: press(remove),
    };
  }
}

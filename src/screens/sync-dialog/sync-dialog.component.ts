import { Component, computed, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonItem } from '@ionic/angular/ion-item';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { Store } from '@ngrx/store';
import { getCommandQueue, getCommandStackState } from '../../state/fenro-manager';
import { CommandQueueNextAction, CommandStackCleanUpAction } from '../../state/fenro-manager-actions';
import { ActionButtonComponent } from '../elements/blocks/action-button.component';
import { DialogPage } from '../elements/dialog/dialog-page';
import { CloseButtonComponent } from '../elements/header/close-button.component';
import { SyncEntryComponent } from './sync-entry.component';
import { SyncHeaderComponent } from './sync-header.component';

/** What the back end has not received yet. */
@Component({
  selector: 'app-sync-dialog',
  imports: [
    ActionButtonComponent,
    CloseButtonComponent,
    IonContent,
    IonFooter,
    IonHeader,
    IonItem,
    IonToolbar,
    SyncEntryComponent,
    SyncHeaderComponent,
  ],
  hostDirectives: [DialogPage],
  templateUrl: './sync-dialog.component.html',
  // The close button hangs over the page's edge.
  styles: 'ion-content { --padding-top: 24px; }',
})
export class SyncDialogComponent {
  private readonly store = inject<Store<object>>(Store);
  protected readonly commandStack = this.store.selectSignal(getCommandStackState);
  protected readonly commandQueue = this.store.selectSignal(getCommandQueue);
  protected readonly isEmpty = computed(() => !this.commandStack().length && !this.commandQueue().length);

  /** The command in flight may hang: it goes back to the front and is the first to be sent again. */
  protected datenSenden(): void {
    this.store.dispatch(CommandStackCleanUpAction());
    this.store.dispatch(CommandQueueNextAction());
  }
}

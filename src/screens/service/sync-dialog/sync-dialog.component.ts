/*
 * Shows the commands that still stand on the stack or in the queue and can set their sending going
 * again. Both lists are read from the store as signals, so the view follows them; sending is asked
 * for by actions and changes nothing in here directly.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { IonItem } from '@ionic/angular/ion-item';
import { Store } from '@ngrx/store';
import { getCommandQueue, getCommandStackState } from '../../../state/fenro-manager';
import { CommandQueueNextAction, CommandStackCleanUpAction } from '../../../state/fenro-manager-actions';
import { ActionButtonComponent } from '../../elements/blocks/action-button.component';
import { DialogPage } from '../../elements/dialog/dialog-page';
import { SyncEntryComponent } from './sync-entry.component';
import { SyncFrameComponent } from './sync-frame.component';

/** What the back end has not received yet. */
@Component({
  selector: 'app-sync-dialog',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [ActionButtonComponent, IonItem, SyncEntryComponent, SyncFrameComponent],
  hostDirectives: [DialogPage],
  templateUrl: './sync-dialog.component.html',
})
export class SyncDialogComponent {
  private readonly store = inject<Store<object>>(Store);
  protected readonly commandStack = this.store.selectSignal(getCommandStackState);
  protected readonly commandQueue = this.store.selectSignal(getCommandQueue);
  /**
   * Both have to be empty: with an empty queue and one command on the stack this is still false.
   */
  protected readonly isEmpty = computed(() => !this.commandStack().length && !this.commandQueue().length);

  /** The command in flight may hang: it goes back to the front and is the first to be sent again. */
  protected datenSenden(): void {
    // The clean-up has to come first. The other way round, the queue would be asked for its next
    // command while the hanging one still stood on the stack.
    this.store.dispatch(CommandStackCleanUpAction());
    this.store.dispatch(CommandQueueNextAction());
  }
}

/*
 * Shows a notice about the container scanned last, with its number in the texts and a cancel
 * button that dispatches no action of its own.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { getLastContainerScanNumber } from '../../../state/selectors';
import { DialogFrameComponent } from '../../elements/dialog/dialog-frame.component';
import { DialogPage } from '../../elements/dialog/dialog-page';
import { type DialogView, dialogTexts } from '../../elements/dialog/dialog-view';

@Component({
  selector: 'app-command-daten-nicht-valide-page',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [DialogFrameComponent],
  hostDirectives: [DialogPage],
  template: `<app-dialog-frame [view]="view()" />`,
})
export class CommandDatenNichtValidePageComponent {
  /**
   * A signal, so the texts follow when the store gets another number while the dialog is open.
   */
  private readonly container = inject<Store<object>>(Store).selectSignal(getLastContainerScanNumber);

  /**
   * Properties after the spread win over those of the same name from dialogTexts, so the spread
   * has to stay first.
   */
  protected readonly view = computed<DialogView>(() => ({
    ...dialogTexts('CommandDatenNichtValide', { container: this.container() }),
    icon: 'container_leer.svg',
    refresh: null,
    buttons: [{ text: 'Dialog_CommandDatenNichtValide_Btn_Abbrechen' }, null],
  }));
}

/*
 * Shows a notice that names the selected customer and has a single button without an action. The
 * name comes from the store as a signal, so the texts follow the selection.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { getKundenSelected } from '../../../state/selectors';
import { DialogFrameComponent } from '../../elements/dialog/dialog-frame.component';
import { DialogPage } from '../../elements/dialog/dialog-page';
import { type DialogView, dialogTexts } from '../../elements/dialog/dialog-view';

@Component({
  selector: 'app-keine-abholung-fuer-kunde-in-tour-page',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [DialogFrameComponent],
  hostDirectives: [DialogPage],
  template: `<app-dialog-frame [view]="view()" />`,
})
export class KeineAbholungFuerKundeInTourPageComponent {
  private readonly kunde = inject<Store<object>>(Store).selectSignal(getKundenSelected);

  /**
   * Without a selected customer the name is undefined, and the view is still built with its icon
   * and button.
   */
  protected readonly view = computed<DialogView>(() => ({
    ...dialogTexts('KeineAbholungFuerKundeInTour', { kunde: this.kunde()?.kunde_bezeichnung }),
    icon: 'container_sauber.svg',
    buttons: [{ text: 'Dialog_KeineAbholungFuerKundeInTour_Btn_Ok' }],
  }));
}

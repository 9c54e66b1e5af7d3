/*
 * Builds a dialog from two values in the store, the count of containers on the vehicle and a flag
 * for a running search. The count chooses the texts and the buttons, the flag feeds the spinner
 * alone. As both are signals, the dialog follows the store while it is open.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { ShuttleSauberTourAusladenFertigAction } from '../../../state/actions';
import { getContainerAufFahrzeug, getRuecktourGesucht } from '../../../state/selectors';
import { DialogFrameComponent } from '../../elements/dialog/dialog-frame.component';
import { DialogPage } from '../../elements/dialog/dialog-page';
import type { DialogButton, DialogView } from '../../elements/dialog/dialog-view';

const zurueck: DialogButton = { text: 'Dialog_AllesAusgeladen_Btn_Zurueck' };
/**
 * Offered only when the count is 0, as it carries the action that ends the unloading.
 */
const fertig: DialogButton = {
  text: 'Dialog_AllesAusgeladen_Btn_Fertig',
  actions: [ShuttleSauberTourAusladenFertigAction()],
  back: 'never',
};

/**
 * Ends the unloading. Opened from one customer's page it may find that another's container is still on the vehicle.
 */
@Component({
  selector: 'app-alles-ausgeladen-page',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [DialogFrameComponent],
  hostDirectives: [DialogPage],
  template: `<app-dialog-frame [view]="view()" />`,
})
export class AllesAusgeladenPageComponent {
  private readonly store = inject<Store<object>>(Store);
  private readonly onVehicle = this.store.selectSignal(getContainerAufFahrzeug);
  private readonly searching = this.store.selectSignal(getRuecktourGesucht);

  protected readonly view = computed<DialogView>(() => {
    // Strictly zero: a count that is missing is treated like one that is left over.
    const done = this.onVehicle() === 0;
    // Completes the keys of headline and label, so the two change together. A count of 3 gives
    // `Dialog_AllesAusgeladen_HL_NochNichtAlleContainerAusgeladen` and the back button alone.
    const topic = done ? 'AlleContainerAusgeladen' : 'NochNichtAlleContainerAusgeladen';
    return {
      headerIcon: 'ios-checkmark-circle',
      titles: ['Dialog_AllesAusgeladen_Titel', 'Dialog_AllesAusgeladen_Titel2'],
      icon: 'lkw_raus.svg',
      spinner: this.searching(),
      headline: `Dialog_AllesAusgeladen_HL_${topic}`,
      label: `Dialog_AllesAusgeladen_Lbl_${topic}`,
      buttons: done ? [zurueck, fertig] : [zurueck],
    };
  });
}

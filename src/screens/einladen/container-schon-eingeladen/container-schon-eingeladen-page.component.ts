/*
 * Asks what to do with a container that is already loaded: confirming dispatches the action that
 * unloads it again, cancelling dispatches nothing. The values of the scanned container fill the
 * texts, and the scan record in the store decides which of two labels is shown.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { ShuttleSauberEinladenContainerWiederAusladenAction } from '../../../state/actions';
import { getLastContainerScan } from '../../../state/selectors';
import { DialogFrameComponent } from '../../elements/dialog/dialog-frame.component';
import { DialogPage } from '../../elements/dialog/dialog-page';
import { type DialogView, dialogTexts } from '../../elements/dialog/dialog-view';
import { scannedContainer } from '../../elements/tour/scanned-container';

@Component({
  selector: 'app-container-schon-eingeladen-page',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [DialogFrameComponent],
  hostDirectives: [DialogPage],
  template: `<app-dialog-frame [view]="view()" />`,
})
export class ContainerSchonEingeladenPageComponent {
  private readonly container = scannedContainer();
  /**
   * Only its presence matters: without a record the label for an unknown container is used.
   */
  private readonly zyklus = inject<Store<object>>(Store).selectSignal(getLastContainerScan);

  protected readonly view = computed<DialogView>(() => {
    const values = this.container();
    // Kept in a variable, because its label is needed once more in the choice below.
    const texts = dialogTexts('ContainerSchonEingeladen', values);
    // An empty container that the tour has loaded is known by its number alone.
    const unknown = 'Dialog_ContainerSchonEingeladen_Lbl_ContainerSchonEingeladenUnbekannterContainer';
    // The label has to follow the spread to replace the standard one. Its replacement is a pair of
    // key and values, so it gets the same values as the other texts.
    return {
      ...texts,
      label: this.zyklus() ? texts.label : [unknown, values],
      icon: 'container_sauber.svg',
      buttons: [
        {
          text: 'Dialog_ContainerSchonEingeladen_Btn_Ok',
          actions: [ShuttleSauberEinladenContainerWiederAusladenAction()],
        },
        { text: 'Dialog_ContainerSchonEingeladen_Btn_Abbrechen' },
      ],
    };
  });
}

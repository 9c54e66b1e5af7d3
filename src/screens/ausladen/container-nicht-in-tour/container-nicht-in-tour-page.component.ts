/*
 * Asks what to do with a scanned container that is not in the tour. The number of the last scan
 * goes into the texts, and the state of the look-up goes to `lookedUp`, which supplies the panels.
 * Agreeing and declining thus sit in different places: the unloading action is handed to the
 * panels, while the button for no carries an action of its own.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import {
  LastContainerScanContainerNichtInTourAction,
  ShuttleSauberAusladenTourUnbekanntenContainerAusladenAction,
} from '../../../state/actions';
import { getLastContainerScanNumber } from '../../../state/selectors';
import { DialogFrameComponent } from '../../elements/dialog/dialog-frame.component';
import { DialogPage } from '../../elements/dialog/dialog-page';
import { type DialogView, dialogTexts } from '../../elements/dialog/dialog-view';
import { getLookUp, lookedUp } from '../../elements/tour/looked-up';

@Component({
  selector: 'app-container-nicht-in-tour-page',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [DialogFrameComponent],
  hostDirectives: [DialogPage],
  template: `<app-dialog-frame [view]="view()" />`,
})
export class ContainerNichtInTourPageComponent {
  private readonly store = inject<Store<object>>(Store);
  private readonly containerNummer = this.store.selectSignal(getLastContainerScanNumber);
  private readonly lookUp = this.store.selectSignal(getLookUp);

  /**
   * Computed anew when the number or the look-up changes, so a result that arrives later shows in
   * the open dialog. The texts are spread first, so the fields written below them win over any of
   * the same name.
   */
  protected readonly view = computed<DialogView>(() => ({
    ...dialogTexts('ContainerNichtInTour', { containerNummer: this.containerNummer() }),
    icon: 'container_sauber.svg',
    panels: lookedUp(this.lookUp(), {
      label: 'Dialog_ContainerNichtInTour_Lbl_ContainerAusladenSauber',
      button: 'Dialog_ContainerNichtInTour_Btn_ContainerSauberAusladen',
      action: ShuttleSauberAusladenTourUnbekanntenContainerAusladenAction(),
    }),
    buttons: [
      {
        text: 'Dialog_ContainerNichtInTour_Btn_Nein',
        actions: [LastContainerScanContainerNichtInTourAction()],
      },
      null,
    ],
  }));
}

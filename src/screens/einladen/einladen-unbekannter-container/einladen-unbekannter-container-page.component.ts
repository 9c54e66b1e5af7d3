/*
 * Shows the ways to load a container that is not known to the tour, depending on what a look-up of
 * it has found. Two offers are prepared as constants, one for clean laundry and one for an empty
 * container, and lookedUp makes the panels from them and the state of the look-up. Because the
 * state is a signal, the panels change with it while the dialog is open.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import {
  LastContainerScanContainerClearAction,
  ShuttleSauberEinladenLeercontainerAction,
  ShuttleSauberEinladenTourUnbekanntenContainerEinladenAction,
} from '../../../state/actions';
import { getLastContainerScanNumber } from '../../../state/selectors';
import { DialogFrameComponent } from '../../elements/dialog/dialog-frame.component';
import { DialogPage } from '../../elements/dialog/dialog-page';
import { type DialogView, dialogTexts } from '../../elements/dialog/dialog-view';
import { getLookUp, lookedUp } from '../../elements/tour/looked-up';

/**
 * Label, button and action belong together and are passed on as one. The action is created once
 * and holds no data of the container.
 */
const clean = {
  label: 'Dialog_EinladenUnbekannterContainer_Lbl_ContainerEinladenSauber',
  button: 'Dialog_EinladenUnbekannterContainer_Btn_ContainerSauberEinladen',
  action: ShuttleSauberEinladenTourUnbekanntenContainerEinladenAction(),
};
/**
 * Has the same property names as clean, so a mix-up of the two is easy to miss where they are
 * handed over.
 */
const empty = {
  label: 'Dialog_EinladenUnbekannterContainer_Lbl_EinladenUnbekannterContainerLeercontainer',
  button: 'Dialog_EinladenUnbekannterContainer_Btn_ContainerIstLeercontainer',
  action: ShuttleSauberEinladenLeercontainerAction(),
};

@Component({
  selector: 'app-einladen-unbekannter-container-page',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [DialogFrameComponent],
  hostDirectives: [DialogPage],
  template: `<app-dialog-frame [view]="view()" />`,
})
export class EinladenUnbekannterContainerPageComponent {
  private readonly store = inject<Store<object>>(Store);
  private readonly container = this.store.selectSignal(getLastContainerScanNumber);
  private readonly lookUp = this.store.selectSignal(getLookUp);

  /**
   * The order of the arguments of lookedUp matters: the offer for clean laundry comes before the
   * one for an empty container. Cancelling dispatches the action that clears the scanned
   * container.
   */
  protected readonly view = computed<DialogView>(() => ({
    ...dialogTexts('EinladenUnbekannterContainer', { container: this.container() }),
    titles: ['Dialog_UnbekannterContainer_Titel', 'Dialog_UnbekannterContainer_Titel2'],
    icon: 'container_leer.svg',
    panels: lookedUp(this.lookUp(), clean, empty),
    buttons: [
      {
        text: 'Dialog_EinladenUnbekannterContainer_Btn_Abbrechen',
        actions: [LastContainerScanContainerClearAction()],
      },
      null,
    ],
  }));
}

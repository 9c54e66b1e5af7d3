/*
 * Shows what can be done with the container scanned last, judged by its laundry cycles: load it as
 * empty, load it as clean laundry, have it weighed first, or nothing. The function offer turns the
 * cycles into at most one panel. The component feeds it from a store signal, so the panel appears
 * as soon as the answer is in the store. Cancelling dispatches the action that clears the scan.
 */
import { Component, computed, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import type { ContainerZyklus } from '../../contract/records';
import {
  LastContainerScanContainerClearAction,
  ShuttleSauberEinladenLeercontainerAction,
  ShuttleSauberEinladenTourUnbekanntenContainerEinladenAction,
} from '../../state/actions';
import { getLastContainerScanNumber, getLastContainerScanZyklen } from '../../state/selectors';
import { DialogFrameComponent } from '../elements/dialog/dialog-frame.component';
import { DialogPage } from '../elements/dialog/dialog-page';
import { type DialogPanel, type DialogView, dialogTexts } from '../elements/dialog/dialog-view';

/**
 * The action is created without data, so one constant can serve for whichever container was
 * scanned.
 */
const asEmpty: DialogPanel = {
  label: 'Dialog_EinladenUnbekannterContainer_Lbl_EinladenUnbekannterContainerLeercontainer',
  buttons: [
    {
      text: 'Dialog_EinladenUnbekannterContainer_Btn_ContainerIstLeercontainer',
      actions: [ShuttleSauberEinladenLeercontainerAction()],
      back: 'before',
    },
  ],
};
/**
 * Has no button of its own, which leaves cancelling as the only button of the view.
 */
const weighFirst: DialogPanel = {
  label: 'Dialog_EinladenUnbekannterContainer_HL_ContainerMussErstGewogenWerden',
  keyLines: [],
};
/**
 * A function, because the text names the customer of the cycle; an unknown customer is passed on
 * as undefined.
 */
const asClean = (kunde: string | undefined): DialogPanel => ({
  label: ['Dialog_EinladenUnbekannterContainer_Lbl_ContainerEinladenSauber', { kunde }],
  keyLines: [],
  buttons: [
    {
      text: 'Dialog_EinladenUnbekannterContainer_Btn_ContainerSauberEinladen',
      actions: [ShuttleSauberEinladenTourUnbekanntenContainerEinladenAction()],
      back: 'before',
    },
  ],
});

/** What can be done with a container by what the back end knows of it; null while it hasn't answered. */
function offer(zyklen: readonly ContainerZyklus[] | null): DialogPanel[] {
  // An empty list is an answer: no cycle is known, so the container may be an empty one. For null
  // the optional chaining gives undefined, which fails this test and ends at the next one without
  // a panel.
  if (zyklen?.length === 0) return [asEmpty];
  // Of two cycles nobody can tell which one stands here.
  if (zyklen?.length !== 1) return [];
  const [{ container_ist_saubere_waesche, expediert, gewogen, kunde }] = zyklen;
  // Tested before the weighing, so clean laundry that is neither dispatched nor weighed gets no
  // panel, rather than the hint to weigh it.
  if (!container_ist_saubere_waesche || !expediert) return [];
  // Only the presence of gewogen counts here, not what it holds.
  return [gewogen ? asClean(kunde?.kunde_bezeichnung) : weighFirst];
}

@Component({
  selector: 'app-einladen-unbekannter-container-page',
  imports: [DialogFrameComponent],
  hostDirectives: [DialogPage],
  template: `<app-dialog-frame [view]="view()" />`,
})
export class EinladenUnbekannterContainerPageComponent {
  private readonly store = inject<Store<object>>(Store);
  private readonly container = this.store.selectSignal(getLastContainerScanNumber);
  private readonly zyklen = this.store.selectSignal(getLastContainerScanZyklen);

  /**
   * The titles stand after the spread, so they replace any that dialogTexts brings along.
   */
  protected readonly view = computed<DialogView>(() => ({
    ...dialogTexts('EinladenUnbekannterContainer', { container: this.container() }),
    titles: ['Dialog_UnbekannterContainer_Titel', 'Dialog_UnbekannterContainer_Titel2'],
    icon: 'container_leer.svg',
    panels: offer(this.zyklen()),
    buttons: [
      {
        text: 'Dialog_EinladenUnbekannterContainer_Btn_Abbrechen',
        actions: [LastContainerScanContainerClearAction()],
      },
      null,
    ],
  }));
}

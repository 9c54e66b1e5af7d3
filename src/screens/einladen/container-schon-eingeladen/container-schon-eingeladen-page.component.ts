import { Component, computed, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { ShuttleSauberEinladenContainerWiederAusladenAction } from '../../../state/actions';
import { getLastContainerScan, getLastContainerScanNumber } from '../../../state/selectors';
import { DialogFrameComponent } from '../../elements/dialog/dialog-frame.component';
import { DialogPage } from '../../elements/dialog/dialog-page';
import { type DialogView, dialogTexts } from '../../elements/dialog/dialog-view';

@Component({
  selector: 'app-container-schon-eingeladen-page',
  imports: [DialogFrameComponent],
  hostDirectives: [DialogPage],
  template: `<app-dialog-frame [view]="view()" />`,
})
export class ContainerSchonEingeladenPageComponent {
  private readonly store = inject<Store<object>>(Store);
  private readonly zyklus = this.store.selectSignal(getLastContainerScan);
  private readonly containerNummer = this.store.selectSignal(getLastContainerScanNumber);

  protected readonly view = computed<DialogView>(() => {
    const values = {
      containerNummer: this.containerNummer(),
      kunde: this.zyklus()?.kunde?.kunde_bezeichnung,
    };
    const texts = dialogTexts('ContainerSchonEingeladen', values);
    // An empty container that the tour has loaded is known by its number alone.
    const unknown = 'Dialog_ContainerSchonEingeladen_Lbl_ContainerSchonEingeladenUnbekannterContainer';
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

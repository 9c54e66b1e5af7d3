import { Component, computed, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { LastContainerScanContainerClearAction } from '../../../state/actions';
import { getLastContainerScanNumber, getLastContainerScanZyklen } from '../../../state/selectors';
import { DialogFrameComponent } from '../../elements/dialog/dialog-frame.component';
import { DialogPage } from '../../elements/dialog/dialog-page';
import { type DialogView, dialogTexts } from '../../elements/dialog/dialog-view';
import { offer } from './offer';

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

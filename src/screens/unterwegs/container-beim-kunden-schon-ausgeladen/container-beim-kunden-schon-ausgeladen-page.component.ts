/*
 * Puts a question about the scanned container to the driver, with one button for yes and one for
 * no. The yes button carries the action, the no button has nothing but its text. The container is
 * a signal, so the view is computed anew when it changes.
 */
import { ChangeDetectionStrategy, Component, computed } from '@angular/core';
import { LastContainerScanContainerBeimKundenSchonAusgeladenAction } from '../../../state/actions';
import { DialogFrameComponent } from '../../elements/dialog/dialog-frame.component';
import { DialogPage } from '../../elements/dialog/dialog-page';
import { type DialogView, dialogTexts } from '../../elements/dialog/dialog-view';
import { scannedContainer } from '../../elements/tour/scanned-container';

@Component({
  selector: 'app-container-beim-kunden-schon-ausgeladen-page',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [DialogFrameComponent],
  hostDirectives: [DialogPage],
  template: `<app-dialog-frame [view]="view()" />`,
})
export class ContainerBeimKundenSchonAusgeladenPageComponent {
  private readonly container = scannedContainer();

  /**
   * Icon and buttons stand after the spread and so win over fields of the same name in the texts.
   */
  protected readonly view = computed<DialogView>(() => ({
    ...dialogTexts('ContainerSchonAusgeladen', this.container()),
    icon: 'container_sauber.svg',
    buttons: [
      {
        text: 'Dialog_ContainerSchonAusgeladen_Btn_Ja',
        actions: [LastContainerScanContainerBeimKundenSchonAusgeladenAction()],
      },
      { text: 'Dialog_ContainerSchonAusgeladen_Btn_Nein' },
    ],
  }));
}

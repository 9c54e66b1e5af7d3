/*
 * Shows a dialog about dirty laundry that involves two customers: the one the scanned container
 * belongs to and the one selected at the moment. Both are signals and meet in the computed view,
 * which fills the texts with them. The single button carries the action.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { LastContainerScanContainerSchmutzwaescheBeimKundenWiederAusladenAction } from '../../../state/actions';
import { getKundenSelected } from '../../../state/selectors';
import { DialogFrameComponent } from '../../elements/dialog/dialog-frame.component';
import { DialogPage } from '../../elements/dialog/dialog-page';
import { type DialogView, dialogTexts } from '../../elements/dialog/dialog-view';
import { scannedContainer } from '../../elements/tour/scanned-container';

@Component({
  selector: 'app-schmutzwaesche-beim-kunden-wieder-ausladen-page',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [DialogFrameComponent],
  hostDirectives: [DialogPage],
  template: `<app-dialog-frame [view]="view()" />`,
})
export class SchmutzwaescheBeimKundenWiederAusladenPageComponent {
  private readonly container = scannedContainer();
  /**
   * The customer selected in the store, who need not be the one named by the container.
   */
  private readonly here = inject<Store<object>>(Store).selectSignal(getKundenSelected);

  protected readonly view = computed<DialogView>(() => {
    // The container's `kunde` is passed on as `containerKundeBezeichnung`, the selected customer's
    // name as `kundeBezeichnung`. Keep the two apart, or the text names the wrong customer for the
    // container.
    const { containerNummer, kunde } = this.container();
    return {
      ...dialogTexts('SchmutzwaescheBeimKundenWiederAusladen', {
        containerNummer,
        containerKundeBezeichnung: kunde,
        kundeBezeichnung: this.here()?.kunde_bezeichnung,
      }),
      icon: 'container_schmutz.svg',
      buttons: [
        {
          text: 'Dialog_SchmutzwaescheBeimKundenWiederAusladen_Btn_Ja',
          actions: [LastContainerScanContainerSchmutzwaescheBeimKundenWiederAusladenAction()],
        },
      ],
    };
  });
}

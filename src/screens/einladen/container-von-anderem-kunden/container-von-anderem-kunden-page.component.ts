/*
 * Shows that the container scanned last belongs to another customer and lets the driver confirm
 * it. Confirming dispatches a single action without data, so whatever handles it has to know the
 * container from elsewhere than this dialog.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { LastContainerScanContainerGehoertZuAnderemKundenAction } from '../../../state/actions';
import { getLastContainerScanNumber } from '../../../state/selectors';
import { DialogFrameComponent } from '../../elements/dialog/dialog-frame.component';
import { DialogPage } from '../../elements/dialog/dialog-page';
import { type DialogView, dialogTexts } from '../../elements/dialog/dialog-view';

@Component({
  selector: 'app-container-von-anderem-kunden-page',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [DialogFrameComponent],
  hostDirectives: [DialogPage],
  template: `<app-dialog-frame [view]="view()" />`,
})
export class ContainerVonAnderemKundenPageComponent {
  /**
   * The property name counts, as it is handed to dialogTexts together with the value: here it is
   * containerNummer, where other dialogs pass container.
   */
  private readonly containerNummer = inject<Store<object>>(Store).selectSignal(getLastContainerScanNumber);

  /**
   * The only button listed is the confirmation; the view adds no button to cancel.
   */
  protected readonly view = computed<DialogView>(() => ({
    ...dialogTexts('ContainerVonAnderemKunden', { containerNummer: this.containerNummer() }),
    icon: 'container_sauber.svg',
    buttons: [
      {
        text: 'Dialog_ContainerVonAnderemKunden_Btn_Ja',
        actions: [LastContainerScanContainerGehoertZuAnderemKundenAction()],
      },
    ],
  }));
}

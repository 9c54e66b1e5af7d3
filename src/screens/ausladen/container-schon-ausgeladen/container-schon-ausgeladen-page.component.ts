/*
 * Tells the driver that the scanned container has been unloaded already and offers to load it
 * again. The dialog is computed from the last scan in the store; yes carries the action for
 * loading, no carries none.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { ShuttleSauberAusladenContainerWiederEinladenAction } from '../../../state/actions';
import { getLastContainerScan } from '../../../state/selectors';
import { DialogFrameComponent } from '../../elements/dialog/dialog-frame.component';
import { DialogPage } from '../../elements/dialog/dialog-page';
import { type DialogView, dialogTexts } from '../../elements/dialog/dialog-view';

@Component({
  selector: 'app-container-schon-ausgeladen-page',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [DialogFrameComponent],
  hostDirectives: [DialogPage],
  template: `<app-dialog-frame [view]="view()" />`,
})
export class ContainerSchonAusgeladenPageComponent {
  /**
   * May be empty, and its customer may be missing. The optional chaining below then passes
   * undefined to the texts instead of throwing, so the dialog can be built in either case.
   */
  private readonly zyklus = inject<Store<object>>(Store).selectSignal(getLastContainerScan);

  protected readonly view = computed<DialogView>(() => ({
    ...dialogTexts('ContainerSchonAusgeladen', {
      containerNummer: this.zyklus()?.container_nummer,
      kunde: this.zyklus()?.kunde?.kunde_bezeichnung,
    }),
    icon: 'container_sauber.svg',
    buttons: [
      {
        text: 'Dialog_ContainerSchonAusgeladen_Btn_Ja',
        actions: [ShuttleSauberAusladenContainerWiederEinladenAction()],
      },
      { text: 'Dialog_ContainerSchonAusgeladen_Btn_Nein' },
    ],
  }));
}

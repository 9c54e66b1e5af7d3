/*
 * Ends the loading of a tour and asks whether a transport list is to be printed. The signal
 * transportlisteDrucken ties the parts together: entering the page presets it, the toggle writes
 * it, and the view reads it for its icon and texts and for the payload of the final action. The
 * containers still to be scanned only change the wording; the button to finish is there in either
 * case.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { Store } from '@ngrx/store';
import { ShuttleSauberTourEinladenFertigAction } from '../../../state/actions';
import { getTour, getZuScannendeContainer } from '../../../state/selectors';
import { DialogFrameComponent } from '../../elements/dialog/dialog-frame.component';
import { DialogPage } from '../../elements/dialog/dialog-page';
import type { DialogView } from '../../elements/dialog/dialog-view';
import { TextComponent } from '../../elements/text/text.component';

@Component({
  selector: 'app-alles-eingeladen-page',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [DialogFrameComponent, IonToggle, IonToolbar, TextComponent],
  hostDirectives: [DialogPage],
  host: { '(ionViewWillEnter)': 'entered()' },
  template: `<app-dialog-frame [view]="view()">
    <ion-toolbar footer class="TESK-Toolbar-Fuer-Aktionen">
      <ion-toggle
        mode="ios"
        justify="space-between"
        [checked]="transportlisteDrucken()"
        (ionChange)="transportlisteDrucken.set($event.detail.checked)"
      >
        <!-- A toggle that is empty when first drawn never shows its label, and texts come later. -->
        &ngsp;<app-text key="Dialog_AllesEingeladen_Lbl_TransportlisteDrucken" />
      </ion-toggle>
    </ion-toolbar>
  </app-dialog-frame>`,
  styles: `
    ion-toolbar {
      --padding-start: 16px;
      --padding-end: 16px;
    }
    ion-toggle {
      width: 100%;
      height: var(--touch);
    }
  `,
})
export class AllesEingeladenPageComponent {
  private readonly store = inject<Store<object>>(Store);
  private readonly tour = this.store.selectSignal(getTour);
  private readonly zuScannendeContainer = this.store.selectSignal(getZuScannendeContainer);

  /**
   * On by default, and kept by the page instance until the toggle or entered() changes it.
   */
  protected readonly transportlisteDrucken = signal(true);

  protected readonly view = computed<DialogView>(() => {
    // Read inside the computed, so each turn of the toggle builds a new view, and the action of
    // the finish button carries the current choice.
    const drucken = this.transportlisteDrucken();
    const fertig = drucken ? 'AlleContainerEingeladenMitListe' : 'AlleContainerEingeladen';
    // Only a list that is known to be empty counts as finished. With [] and the toggle on, the
    // topic is 'AlleContainerEingeladenMitListe'; with one container left, or while the list is
    // null, it is 'NochNichtAlleContainerEingeladen' whatever the toggle says.
    const topic = this.zuScannendeContainer()?.length === 0 ? fertig : 'NochNichtAlleContainerEingeladen';
    // The topic ends both the headline key and the label key, so a new topic needs two texts.
    return {
      headerIcon: 'checkmark-circle',
      titles: ['Dialog_AllesEingeladen_Titel', 'Dialog_AllesEingeladen_Titel2'],
      icon: drucken ? 'drucken.svg' : 'lkw_rein.svg',
      headline: `Dialog_AllesEingeladen_HL_${topic}`,
      label: `Dialog_AllesEingeladen_Lbl_${topic}`,
      fadesIn: true,
      buttons: [
        { text: 'Dialog_AllesEingeladen_Btn_Zurueck' },
        {
          text: 'Dialog_AllesEingeladen_Btn_Fertig',
          actions: [ShuttleSauberTourEinladenFertigAction({ payload: drucken })],
          back: 'never',
        },
      ],
    };
  });

  /**
   * Reads the tour once at entry, so a later change of the tour in the store can't overwrite what
   * the driver has chosen. It only switches off: for another kind of tour, or when none is there
   * yet, the toggle keeps its value.
   */
  protected entered(): void {
    // A delivery tour prints a list only when the driver asks for one.
    if (this.tour()?.ist_auslieferungs_tour) this.transportlisteDrucken.set(false);
  }
}

import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { Store } from '@ngrx/store';
import { BenutzerHatKeineBerechtigungFuerTourAction } from '../../../state/actions';
import { getLogistikZugriff, getTour, getTourFahrzeug, getTourIsHeld } from '../../../state/selectors';
import { ActionButtonComponent } from '../blocks/action-button.component';
import { PanelComponent, type PanelView } from '../blocks/panel.component';
import { PictureComponent } from '../blocks/picture.component';
import { ScannerBandComponent } from '../scan/scanner-band.component';
import { TextComponent } from '../text/text.component';
import { RuecktourLadenComponent } from './ruecktour-laden.component';
import { tourNotice } from './tour-notice';

const stillLoading: PanelView = { spinner: true, label: 'Dialog_TourStarten_Lbl_StandWirdGeladen' };

/** Covers a page whose tour can't be worked on, and leads on. The page decides when. */
@Component({
  selector: 'app-tour-overlay',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    ActionButtonComponent,
    IonHeader,
    IonToolbar,
    PanelComponent,
    PictureComponent,
    RuecktourLadenComponent,
    ScannerBandComponent,
    TextComponent,
  ],
  templateUrl: './tour-overlay.component.html',
  styleUrl: './tour-overlay.component.css',
  host: { class: 'TESK-Overlay' },
})
export class TourOverlayComponent {
  private readonly store = inject<Store<object>>(Store);
  private readonly tour = this.store.selectSignal(getTour);
  private readonly held = this.store.selectSignal(getTourIsHeld);
  private readonly zugriff = this.store.selectSignal(getLogistikZugriff);
  private readonly chosen = this.store.selectSignal(getTourFahrzeug);

  /** The chosen tour until the phone knows it, and what the driver may do with it: on a slow line for a while. */
  protected readonly loading = computed(() => (this.held() && this.zugriff() ? null : this.chosen()));
  protected readonly notice = computed(() => (this.loading() ? stillLoading : tourNotice(this.tour())));
  /** The tour whose return trip can be loaded. */
  protected readonly unloaded = computed(() => {
    const tour = this.tour();
    return tour?.ist_ausgeladen && (tour.rueckfahrt_id ?? null) !== null ? tour : null;
  });

  protected home(): void {
    this.store.dispatch(BenutzerHatKeineBerechtigungFuerTourAction());
  }
}

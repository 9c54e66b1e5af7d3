/*
 * Ties the home screen to the store and to the scanner. Two values, the works and the tour with
 * its vehicle, decide what is asked for next and whether the screen is ready. Scans arrive through
 * the ScanPage directive and go out as actions; their results come back through the selectors, so
 * the page changes no state by itself.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { Store } from '@ngrx/store';
import { QrCodeTypes } from '../../../contract/codes';
import { afterPaint } from '../../../device/after-paint';
import { ZugriffeLadenAction, getMitarbeiterShortName } from '../../../session/zugriff';
import {
  AppDatenRefreshAction,
  AppInitAction,
  ContainerScanUiAction,
  HomeQrCodeScanUiAction,
} from '../../../state/actions';
import { getTourFahrzeug, getWerk } from '../../../state/selectors';
import { PictureComponent } from '../../elements/blocks/picture.component';
import { RefresherComponent } from '../../elements/blocks/refresher.component';
import { MenuButtonComponent } from '../../elements/header/menu-button.component';
import { ScanFooterComponent } from '../../elements/scan/scan-footer.component';
import { ScanPage } from '../../elements/scan/scan-page';
import { ScannerBandComponent } from '../../elements/scan/scanner-band.component';
import { TextKeyComponent } from '../../elements/text/text-key.component';
import { TextComponent } from '../../elements/text/text.component';
import { ChoiceBarsComponent } from './choice-bars.component';
import { HomePageTestComponent } from './home-page-test.component';
import { HomeSimulatorComponent } from './home-simulator.component';
import { TourPhaseComponent } from './tour-phase.component';

/** Where the driver's day begins: works, tour with its vehicle, and then the tour's present phase. */
@Component({
  selector: 'app-home-page',
  changeDetection: ChangeDetectionStrategy.OnPush,
  hostDirectives: [ScanPage],
  imports: [
    ChoiceBarsComponent,
    HomeSimulatorComponent,
    IonContent,
    IonHeader,
    IonToolbar,
    MenuButtonComponent,
    PictureComponent,
    RefresherComponent,
    ScanFooterComponent,
    ScannerBandComponent,
    TextComponent,
    TextKeyComponent,
    TourPhaseComponent,
  ],
  templateUrl: './home-page.component.html',
  styleUrl: './home-page.component.css',
  host: { '(ionViewWillEnter)': 'entering()' },
})
export class HomePageComponent {
  private readonly store = inject<Store<object>>(Store);
  private readonly werk = this.store.selectSignal(getWerk);
  private readonly tourFahrzeug = this.store.selectSignal(getTourFahrzeug);

  readonly testComponentType = HomePageTestComponent;

  protected readonly mitarbeiter = this.store.selectSignal(getMitarbeiterShortName);
  protected readonly reload = [ZugriffeLadenAction(), AppDatenRefreshAction()];
  /** What has to be scanned next; null when both choices are made, or when a tour waits for its works. */
  protected readonly prompt = computed(() => {
    // The tour is tested before the works, so a tour without a works gives null and not the prompt
    // for a storage place. With neither of them the storage place is asked for, and once the works
    // is known, the vehicle.
    if (this.tourFahrzeug()) return null;
    return this.werk() ? 'Hauptseite_Lbl_FahrzeugScannenInfo' : 'Hauptseite_Lbl_LagerplatzScannenInfo';
  });
  /**
   * Not the same as an empty prompt: a tour that waits for its works has no prompt, yet is not
   * ready either.
   */
  protected readonly ready = computed(() => !!this.werk() && !!this.tourFahrzeug());

  constructor() {
    // ScanPage is a host directive of this component, so inject finds the instance on the same
    // element. The call stands in the constructor because inject needs an injection context, which
    // a later event handler lacks.
    inject(ScanPage).serve({
      awaited: [QrCodeTypes.LAGERPLATZ, QrCodeTypes.FAHRZEUG],
      // Barcodes and QR codes go out as different actions. Neither handler looks into the payload
      // or compares it with the awaited kinds.
      onBarcode: (payload) => this.store.dispatch(ContainerScanUiAction({ payload })),
      onQrCode: (payload) => this.store.dispatch(HomeQrCodeScanUiAction({ payload })),
    });
  }

  /** What the driver sees doesn't wait for all that this sets off: at the start it would delay the first tap. */
  protected entering(): void {
    // This runs whenever the page comes into view again, not just when it is built.
    afterPaint(() => this.store.dispatch(AppInitAction()));
  }
}

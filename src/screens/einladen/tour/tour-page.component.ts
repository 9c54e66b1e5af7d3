import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { Store } from '@ngrx/store';
import { EMPTY, type Subscription, interval, switchMap } from 'rxjs';
import { ZugriffeLadenAction } from '../../../session/zugriff';
import {
  BenutzerHatKeineBerechtigungFuerTourAction,
  ContainerScanUiAction,
  GetSaubereWaescheRefreshAction,
  GetSaubereWaescheUiAction,
  QrCodeScanUiAction,
  TourPageResetAction,
  WerkTourKundeSetzenUiAction,
} from '../../../state/actions';
import { getLogistikZugriff } from '../../../state/selectors';
import { RefresherComponent } from '../../elements/blocks/refresher.component';
import { MenuButtonComponent } from '../../elements/header/menu-button.component';
import { ManualEntryComponent } from '../../elements/scan/manual-entry.component';
import { ScanFooterComponent } from '../../elements/scan/scan-footer.component';
import { ScanPage } from '../../elements/scan/scan-page';
import { ScannerBandComponent } from '../../elements/scan/scanner-band.component';
import { LastScanLineComponent } from '../../elements/tour/last-scan-line.component';
import { ruecktourLaden } from '../../elements/tour/ruecktour-laden';
import { ToScanListComponent } from '../../elements/tour/to-scan-list.component';
import { TourOverlayComponent } from '../../elements/tour/tour-overlay.component';
import { KundenListeComponent } from '../tour-lists/kunden-liste.component';
import { LeercontainerPanelComponent } from '../tour-lists/leercontainer-panel.component';
import { TourActionsComponent } from '../tour-actions/tour-actions.component';
import { getScannerRests, getTourCovered } from './covered';
import { TourSimulatorComponent } from './tour-simulator.component';
import { TourTitleComponent } from './tour-title.component';

/** Where a tour is loaded and unloaded. What it shows in each phase follows from the store alone. */
@Component({
  selector: 'app-tour-page',
  changeDetection: ChangeDetectionStrategy.OnPush,
  hostDirectives: [ScanPage],
  imports: [
    IonContent,
    IonHeader,
    IonToolbar,
    KundenListeComponent,
    LastScanLineComponent,
    LeercontainerPanelComponent,
    ManualEntryComponent,
    MenuButtonComponent,
    RefresherComponent,
    ScanFooterComponent,
    ScannerBandComponent,
    ToScanListComponent,
    TourActionsComponent,
    TourOverlayComponent,
    TourSimulatorComponent,
    TourTitleComponent,
  ],
  templateUrl: './tour-page.component.html',
  host: {
    '(ionViewWillEnter)': 'willEnter()',
    '(ionViewDidEnter)': 'didEnter()',
    '(ionViewWillLeave)': 'willLeave()',
  },
})
export class TourPageComponent {
  private readonly store = inject<Store<object>>(Store);
  private readonly scan = inject(ScanPage);
  private watch?: Subscription;

  protected readonly covered = this.store.selectSignal(getTourCovered);
  protected readonly showSearch = signal(false);
  protected readonly showContainerList = signal(false);
  protected readonly reload = [GetSaubereWaescheRefreshAction()];
  protected readonly ruecktourLaden = ruecktourLaden();

  constructor() {
    this.scan.serve({
      onBarcode: (payload) => this.store.dispatch(ContainerScanUiAction({ payload })),
      onQrCode: (payload) => this.store.dispatch(QrCodeScanUiAction({ payload })),
    });
  }

  protected willEnter(): void {
    this.store.dispatch(TourPageResetAction());
    this.store.dispatch(WerkTourKundeSetzenUiAction({ werk_id: null, tour_id: null, kunde_id: null }));
    this.store.dispatch(GetSaubereWaescheUiAction());
  }

  /** The scanner has just been started. It mustn't scan for a tour that the driver can't see. */
  protected didEnter(): void {
    this.watch = this.store.select(getScannerRests).subscribe(({ rests }) => {
      if (rests) this.scan.scanStop();
    });
    // A question for the rights that got lost is not repeated: after a start in a cellar the page would stay covered.
    const overdue = this.store
      .select(getLogistikZugriff)
      .pipe(switchMap((zugriff) => (zugriff ? EMPTY : interval(5000))));
    this.watch.add(overdue.subscribe(() => this.store.dispatch(ZugriffeLadenAction())));
  }

  protected willLeave(): void {
    this.watch?.unsubscribe();
  }

  protected home(): void {
    this.store.dispatch(BenutzerHatKeineBerechtigungFuerTourAction());
  }
}

/*
 * Looks up the cycles of a container by its number and shows them. A scan dispatches the lookup,
 * and the store answers through selectors for the cycles and for the loading, loaded and failed
 * states, which the page reads as signals. The number is kept in the store too, and from it the
 * page builds the action that repeats the lookup. Entering the view repeats a lookup whose number
 * is still there; leaving it dispatches the clearing.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { Store } from '@ngrx/store';
import { ContainerInfoClearUiAction, ContainerInfoUiAction } from '../../../state/actions';
import { getCurrentLanguage } from '../../../state/lang';
import {
  getContainerInfoContainerNummer,
  getContainerZyklenAll,
  getContainerZyklenFehler,
  getContainerZyklenGeladen,
  getContainerZyklenLaden,
} from '../../../state/selectors';
import { ActionButtonComponent } from '../../elements/blocks/action-button.component';
import { RefresherComponent } from '../../elements/blocks/refresher.component';
import { MenuButtonComponent } from '../../elements/header/menu-button.component';
import { ManualEntryComponent } from '../../elements/scan/manual-entry.component';
import { ScanFooterComponent } from '../../elements/scan/scan-footer.component';
import { ScanPage } from '../../elements/scan/scan-page';
import { ScannerBandComponent } from '../../elements/scan/scanner-band.component';
import { TextKeyComponent } from '../../elements/text/text-key.component';
import { TextComponent } from '../../elements/text/text.component';
import { ContainerZyklusCardComponent } from './container-zyklus-card.component';

/** Whose container is this? Scanned or typed, it shows all its cycles. */
@Component({
  selector: 'app-container-info-page',
  changeDetection: ChangeDetectionStrategy.OnPush,
  hostDirectives: [ScanPage],
  imports: [
    ActionButtonComponent,
    ContainerZyklusCardComponent,
    IonContent,
    IonHeader,
    IonSpinner,
    IonToolbar,
    ManualEntryComponent,
    MenuButtonComponent,
    RefresherComponent,
    ScanFooterComponent,
    ScannerBandComponent,
    TextComponent,
    TextKeyComponent,
  ],
  templateUrl: './container-info-page.component.html',
  styleUrl: './container-info-page.component.css',
  host: { '(ionViewWillEnter)': 'entering()', '(ionViewWillLeave)': 'leaving()' },
})
export class ContainerInfoPageComponent {
  protected readonly store = inject<Store<object>>(Store);
  protected readonly language = this.store.selectSignal(getCurrentLanguage);
  private readonly number = this.store.selectSignal(getContainerInfoContainerNummer);
  /**
   * The lookup for the number in the store, ready to be dispatched again: '100001' gives the
   * action with that containerNummer, an empty or missing number gives null. The same action
   * object is kept until the number changes.
   */
  protected readonly lookUp = computed(() => {
    const containerNummer = this.number();
    return containerNummer ? ContainerInfoUiAction({ containerNummer }) : null;
  });
  protected readonly zyklen = this.store.selectSignal(getContainerZyklenAll);
  protected readonly loading = this.store.selectSignal(getContainerZyklenLaden);
  protected readonly loaded = this.store.selectSignal(getContainerZyklenGeladen);
  protected readonly failed = this.store.selectSignal(getContainerZyklenFehler);

  constructor() {
    // Host directives are created before their component, so ScanPage can already be injected
    // here.
    inject(ScanPage).serve({
      onBarcode: (containerNummer) => this.store.dispatch(ContainerInfoUiAction({ containerNummer })),
      // A QR code starts no lookup on this page; only barcodes are taken as container numbers.
      onQrCode: () => undefined,
    });
  }

  /** Only a restart leaves a number behind, and nobody waits any more for the answer that was on its way. */
  protected entering(): void {
    // Read once per entering, outside any effect: a number that changes later does not dispatch a
    // second time, since a scan has already dispatched its own lookup.
    const lookUp = this.lookUp();
    if (lookUp) this.store.dispatch(lookUp);
  }

  /**
   * Tied to Ionic's view event and not to the component's destruction, because Ionic can keep a
   * page alive in its stack after the user has moved on.
   */
  protected leaving(): void {
    this.store.dispatch(ContainerInfoClearUiAction());
  }
}

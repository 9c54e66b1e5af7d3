/*
 * Shows what has been scanned at one customer and prepares the store for him whenever the page is
 * entered. willEnter selects the customer named in the route and then resets the page's state.
 * From there data flows one way: selectors feed signals, and stopCounters and stopHistories turn
 * these into the header's counters and the scan lists. The component holds no state of its own.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { Store } from '@ngrx/store';
import { BeimKundenPageResetAction } from '../../../state/actions';
import { SelectKunde } from '../../../state/entities';
import {
  getKundeAnzahlLeercontainerAusgeladen,
  getKundenSelected,
  getLieferauftraegeAnzahlLeercontainer,
  getScanHistoryBeimKundenAusgeladen,
  getScanHistoryBeimKundenEingeladen,
  getScanHistoryBeimKundenStatusKopf,
  getTour,
} from '../../../state/selectors';
import { LeercontainerCountComponent } from '../../elements/blocks/leercontainer-count.component';
import { ListDividerComponent } from '../../elements/blocks/list-divider.component';
import { ScanHistoryComponent } from '../../elements/blocks/scan-history.component';
import { BackButtonComponent } from '../../elements/header/back-button.component';
import { HeaderCountersComponent } from '../../elements/header/header-counters.component';
import { KundeTitleComponent } from '../../elements/header/kunde-title.component';
import { PAGE_COVER, untilHeld } from '../../elements/tour/covered-page';
import { TourFrameComponent } from '../../elements/tour/tour-frame.component';
import { TourScanPage } from '../../elements/tour/tour-scan-page';
import { stopCounters, stopHistories } from './stop-view';

/** A stop on the road: clean laundry and empty containers come off, dirty laundry is taken along. */
@Component({
  selector: 'app-beim-kunden-page',
  changeDetection: ChangeDetectionStrategy.OnPush,
  hostDirectives: [TourScanPage],
  providers: [{ provide: PAGE_COVER, useValue: untilHeld }],
  imports: [
    BackButtonComponent,
    HeaderCountersComponent,
    IonToolbar,
    KundeTitleComponent,
    LeercontainerCountComponent,
    ListDividerComponent,
    ScanHistoryComponent,
    TourFrameComponent,
  ],
  templateUrl: './beim-kunden-page.component.html',
  styleUrl: './beim-kunden-page.component.css',
  host: { '(ionViewWillEnter)': 'willEnter()' },
})
export class BeimKundenPageComponent {
  private readonly store = inject<Store<object>>(Store);
  private readonly route = inject(ActivatedRoute);
  private readonly tour = this.store.selectSignal(getTour);
  /**
   * This signal, the tour and the two lists below serve only as input for counters and histories,
   * so they stay private.
   */
  private readonly kopf = this.store.selectSignal(getScanHistoryBeimKundenStatusKopf);
  private readonly ausgeladen = this.store.selectSignal(getScanHistoryBeimKundenAusgeladen);
  private readonly eingeladen = this.store.selectSignal(getScanHistoryBeimKundenEingeladen);

  protected readonly kunde = this.store.selectSignal(getKundenSelected);
  protected readonly ordered = this.store.selectSignal(getLieferauftraegeAnzahlLeercontainer);
  protected readonly unloadedEmpties = this.store.selectSignal(getKundeAnzahlLeercontainerAusgeladen);
  /**
   * Neither the tour nor the unloaded list goes in here, so a change to those alone recomputes the
   * histories but not the counters.
   */
  protected readonly counters = computed(() => stopCounters(this.kopf(), this.eingeladen()));
  protected readonly histories = computed(() =>
    stopHistories(this.tour(), this.kopf(), this.ausgeladen(), this.eingeladen()),
  );

  /**
   * Bound to ionViewWillEnter and not done in the constructor: Ionic may keep the page in its
   * stack, and coming back to it then creates no new instance.
   */
  protected willEnter(): void {
    // The snapshot is read at each entry, so the customer is the one in the route at that time.
    // Angular delivers path parameters as strings, and the id is passed on unconverted.
    this.store.dispatch(SelectKunde({ payload: { kundeId: this.route.snapshot.params['kunde_id'] } }));
    // Comes second on purpose: the store handles actions in the order of dispatch, so the reset
    // already finds the new customer selected.
    this.store.dispatch(BeimKundenPageResetAction());
  }
}

/*
 * Shows one customer of a tour with its counters and scans. The component doesn't hold the
 * customer itself: entering writes the ids from the route into the store, and the signals for
 * tour, rows and history bring back what the template draws. Leaving sets the ids to null. The
 * choice in the store is thus shared state that lasts from entry to leaving.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { Store } from '@ngrx/store';
import {
  GetSaubereWaescheUiAction,
  KundePageResetAction,
  WerkTourKundeSetzenUiAction,
} from '../../../state/actions';
import {
  getContainerZyklusScanGroupedSelector,
  getKundeCovered,
  getScanHistory,
  getTour,
} from '../../../state/selectors';
import { ScanHistoryComponent } from '../../elements/blocks/scan-history.component';
import { BackButtonComponent } from '../../elements/header/back-button.component';
import { HeaderCountersComponent } from '../../elements/header/header-counters.component';
import { KundeTitleComponent } from '../../elements/header/kunde-title.component';
import { PAGE_COVER } from '../../elements/tour/covered-page';
import { TourFrameComponent } from '../../elements/tour/tour-frame.component';
import { TourScanPage } from '../../elements/tour/tour-scan-page';
import { LagerplatzComponent } from '../tour/lagerplatz.component';
import { headerCounters } from '../tour-lists/header-boxes';
import { scannedView } from './scanned';

/** One customer of the tour alone. Another's container is refused here: who loads one by one can't mix them up. */
@Component({
  selector: 'app-kunde-page',
  changeDetection: ChangeDetectionStrategy.OnPush,
  hostDirectives: [TourScanPage],
  providers: [{ provide: PAGE_COVER, useValue: getKundeCovered }],
  imports: [
    BackButtonComponent,
    HeaderCountersComponent,
    IonToolbar,
    KundeTitleComponent,
    LagerplatzComponent,
    ScanHistoryComponent,
    TourFrameComponent,
  ],
  templateUrl: './kunde-page.component.html',
  host: { '(ionViewWillEnter)': 'willEnter()', '(ionViewWillLeave)': 'willLeave()' },
})
export class KundePageComponent {
  private readonly store = inject<Store<object>>(Store);
  private readonly route = inject(ActivatedRoute);
  private readonly tour = this.store.selectSignal(getTour);
  private readonly rows = this.store.selectSignal(getContainerZyklusScanGroupedSelector);
  private readonly history = this.store.selectSignal(getScanHistory);

  /**
   * The first row stands for the customer. It is undefined while there are no rows, and
   * headerCounters is called with that too.
   */
  protected readonly row = computed(() => this.rows().at(0));
  protected readonly counters = computed(() => headerCounters(this.tour(), this.row()));
  /**
   * Computed anew when either the tour or the history changes.
   */
  protected readonly scanned = computed(() => scannedView(this.tour(), this.history()));

  /**
   * Bound to Ionic's hook and not done in the constructor, because a page kept in the stack is
   * entered again without being built again, and by then willLeave has cleared the customer.
   */
  protected willEnter(): void {
    const { werk_id, tour_id, kunde_id } = this.route.snapshot.params;
    this.store.dispatch(KundePageResetAction());
    this.store.dispatch(WerkTourKundeSetzenUiAction({ werk_id, tour_id, kunde_id }));
    // Comes last, so that whatever handles the request can find the new customer in the store;
    // asked earlier, it could still meet the previous choice.
    this.store.dispatch(GetSaubereWaescheUiAction());
  }

  /** The pages behind this one show the whole tour. */
  protected willLeave(): void {
    // Clears all three ids at once, as the counterpart of willEnter; a tour without its customer,
    // or the reverse, would be half a choice.
    this.store.dispatch(WerkTourKundeSetzenUiAction({ werk_id: null, tour_id: null, kunde_id: null }));
  }
}

/*
 * Lets the driver report the arrival of a tour by scanning the code of a storage place. The
 * selector getNeedsNoCode goes in through PAGE_COVER and is read back as the covered signal;
 * together with the queue count it decides whether a code is awaited. That one decision drives
 * both the scan simulator and the view built by tourAnkommenView. A scanned place reaches the
 * callback in the constructor, which dispatches the arrival, and once the store's tour says
 * ist_angekommen the same dialog offers the way to unloading.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { Store, createSelector } from '@ngrx/store';
import { type LagerplatzScan, QrCodeTypes } from '../../../contract/codes';
import { FenroManagerService } from '../../../server/fenro-manager.service';
import { ShuttleSauberEinladenTourAngekommenAction } from '../../../state/actions';
import { getCommandQueueCount } from '../../../state/fenro-manager';
import { getTour, getTourCommands, getTourLoading } from '../../../state/selectors';
import { DialogFrameComponent } from '../../elements/dialog/dialog-frame.component';
import { CodeScanDialog } from '../../elements/scan/code-scan-dialog';
import { lagerplatzSamples } from '../../elements/scan/lagerplatz-samples';
import { ScanSimulatorComponent } from '../../elements/scan/scan-simulator.component';
import { CoveredPage, PAGE_COVER, untilHeld } from '../../elements/tour/covered-page';
import { tourAnkommenView } from './tour-ankommen-view';

/** Nobody could judge the code yet, or the arrival has been reported. */
const getNeedsNoCode = createSelector(
  untilHeld,
  getTourCommands,
  getTour,
  (isOnItsWay, commands, tour) => isOnItsWay || !commands || !!tour?.ist_angekommen,
);

@Component({
  selector: 'app-tour-ankommen-page',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [DialogFrameComponent, ScanSimulatorComponent],
  hostDirectives: [CodeScanDialog, CoveredPage],
  providers: [{ provide: PAGE_COVER, useValue: getNeedsNoCode }],
  template: `<app-dialog-frame [view]="view()">
    @if (awaitsCode()) {
      <app-scan-simulator [samples]="samples" />
    }
  </app-dialog-frame>`,
})
export class TourAnkommenPageComponent {
  private readonly codes = inject(CodeScanDialog);
  private readonly manager = inject(FenroManagerService);
  private readonly store = inject<Store<object>>(Store);
  private readonly tour = this.store.selectSignal(getTour);
  private readonly tourLoading = this.store.selectSignal(getTourLoading);
  /**
   * A count, used as a condition here and as a number in the view: 2 waiting commands close the
   * scan and appear as 2 in the sync panel.
   */
  private readonly waiting = this.store.selectSignal(getCommandQueueCount);
  private readonly needsNoCode = inject(CoveredPage).covered;

  protected readonly samples = lagerplatzSamples;
  /** An arrival behind commands that wait would end a tour which the back end doesn't know as it is. */
  protected readonly awaitsCode = computed(() => !this.waiting() && !this.needsNoCode());
  protected readonly view = computed(() =>
    tourAnkommenView({
      tour: this.tour(),
      tourLoading: this.tourLoading(),
      waiting: this.waiting(),
      awaitsCode: this.awaitsCode(),
      error: this.codes.error(),
      // Wrapped in a function so that clearQueries keeps its this when the view's button runs it.
      sync: () => this.manager.clearQueries(),
    }),
  );

  constructor() {
    // The start condition is a function, so it reads the signals when it is called and not when
    // the page is built. It asks for less than awaitsCode: a tour that is still on its way does
    // not count against it.
    this.codes.expect<LagerplatzScan>(
      QrCodeTypes.LAGERPLATZ,
      (payload) => this.store.dispatch(ShuttleSauberEinladenTourAngekommenAction({ payload })),
      { autoStartScanner: () => !this.waiting() && !this.tour()?.ist_angekommen },
    );
  }
}

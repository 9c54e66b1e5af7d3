import { Directive, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { EMPTY, type Subscription, interval, switchMap } from 'rxjs';
import { ZugriffeLadenAction } from '../../../session/zugriff';
import { getLogistikZugriff, getScannerRests, getTourCovered } from '../../../state/selectors';
import { ScanPage } from '../scan/scan-page';

/** Covers a `TourScanPage` while the driver can't work on the tour there. Its scanner rests meanwhile. */
@Directive({ host: { '(ionViewDidEnter)': 'didEnter()', '(ionViewWillLeave)': 'willLeave()' } })
export class CoveredPage {
  private readonly scan = inject(ScanPage);
  private readonly store = inject<Store<object>>(Store);
  private watch?: Subscription;

  readonly covered = this.store.selectSignal(getTourCovered);

  /**
   * The scanner has just been started. It mustn't scan for a tour that the driver can't see, and goes on by itself once
   * he sees it again: he wouldn't know why the camera is off. One that he has stopped himself stays off.
   */
  protected didEnter(): void {
    let interrupted = false;
    this.watch = this.store.select(getScannerRests).subscribe(({ rests }) => {
      if (rests) {
        interrupted ||= this.scan.scanning();
        this.scan.scanStop();
      } else if (rests === false && interrupted) {
        interrupted = false;
        this.scan.scanStart();
      }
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
}

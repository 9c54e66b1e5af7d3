import { Directive, InjectionToken, inject } from '@angular/core';
import { Store, createSelector } from '@ngrx/store';
import { EMPTY, type Subscription, interval, switchMap } from 'rxjs';
import { ZugriffeLadenAction } from '../../../session/zugriff';
import { getLogistikZugriff, getTourCovered, getTourIsHeld } from '../../../state/selectors';
import { ScanPage } from '../scan/scan-page';

type Cover = (state: object) => boolean;

/** What covers a page of the tour. A page that is there for the road provides `untilHeld` in its place. */
export const PAGE_COVER = new InjectionToken<Cover>('PAGE_COVER', { factory: () => getTourCovered });
export const untilHeld: Cover = createSelector(getTourIsHeld, (held) => !held);

/**
 * Covers a `TourScanPage` while the driver can't work on the tour there. Its scanner rests meanwhile, and so does that of a
 * dialog: what is read before its tour has come would be lost.
 */
@Directive({ host: { '(ionViewDidEnter)': 'didEnter()', '(ionViewWillLeave)': 'watch?.unsubscribe()' } })
export class CoveredPage {
  private readonly cover = inject(PAGE_COVER);
  private readonly scan = inject(ScanPage);
  private readonly store = inject<Store<object>>(Store);
  protected watch?: Subscription;

  readonly covered = this.store.selectSignal(this.cover);

  /**
   * The scanner has just been started. It mustn't scan for a tour that the driver can't see, and goes on by itself once
   * he sees it again: he wouldn't know why the camera is off. One that he has stopped himself stays off.
   */
  protected didEnter(): void {
    let interrupted = false;
    this.watch = this.store.select(this.cover).subscribe((covered) => {
      if (covered) {
        interrupted = this.scan.scanning();
        this.scan.scanStop();
      } else if (interrupted) this.scan.scanStart();
    });
    // A question for the rights that got lost is not repeated: after a start in a cellar the page would stay covered.
    const overdue = this.store
      .select(getLogistikZugriff)
      .pipe(switchMap((zugriff) => (zugriff ? EMPTY : interval(5000))));
    this.watch.add(overdue.subscribe(() => this.store.dispatch(ZugriffeLadenAction())));
  }
}

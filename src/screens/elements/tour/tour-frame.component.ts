/*
 * Holds the state of the frame around a tour page: whether the page is covered, and whether the
 * search and the container list are shown. The first comes from the page's CoveredPage, the other
 * two live here, so they start hidden with each new frame and are lost with it.
 */
import { ChangeDetectionStrategy, Component, inject, input, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { GetSaubereWaescheRefreshAction } from '../../../state/actions';
import { RefresherComponent } from '../blocks/refresher.component';
import { ManualEntryComponent } from '../scan/manual-entry.component';
import { ScanFooterComponent } from '../scan/scan-footer.component';
import { ScannerBandComponent } from '../scan/scanner-band.component';
import { CoveredPage } from './covered-page';
import { LastScanLineComponent, type ScanSpinner } from './last-scan-line.component';
import { ToScanListComponent } from './to-scan-list.component';
import { TourActionsComponent } from './tour-actions.component';
import { TourOverlayComponent } from './tour-overlay.component';

/**
 * What a `TourScanPage` shows around its own content. Between the tags stand the title bar as an `ion-toolbar`, with
 * the attribute `header` what stays below the last scan, and the lists.
 */
@Component({
  selector: 'app-tour-frame',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    IonContent,
    IonHeader,
    LastScanLineComponent,
    ManualEntryComponent,
    RefresherComponent,
    ScanFooterComponent,
    ScannerBandComponent,
    ToScanListComponent,
    TourActionsComponent,
    TourOverlayComponent,
  ],
  templateUrl: './tour-frame.component.html',
  styles: ':host { display: contents; }',
})
export class TourFrameComponent {
  readonly spinner = input.required<ScanSpinner>();

  /**
   * A page with TourScanPage brings this directive along, and the frame in its template finds it
   * through the element injector. Without it above the frame, creating the component fails.
   */
  protected readonly covered = inject(CoveredPage).covered;
  protected readonly showSearch = signal(false);
  protected readonly showContainerList = signal(false);
  /**
   * One array for the life of the frame, so a binding to it sees the same reference at each change
   * detection.
   */
  protected readonly reload = [GetSaubereWaescheRefreshAction()];
}

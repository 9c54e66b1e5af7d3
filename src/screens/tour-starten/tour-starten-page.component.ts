/*
 * Starts a tour once the vehicle's code has been scanned. The constructor registers what a
 * FAHRZEUGCOCKPIT code leads to, namely an action with the vehicle's id and plate, and entered
 * switches the scanner as the tour and the access data change. The dialog's view is computed from
 * the same records together with the loading flag and the latest code error.
 */
import { Component, computed, inject } from '@angular/core';
import { Store, createSelector } from '@ngrx/store';
import { takeUntil } from 'rxjs';
import { type FahrzeugCockpitScan, QrCodeTypes } from '../../contract/codes';
import { ShuttleSauberEinladenTourStartenAction } from '../../state/actions';
import { getLogistikZugriff, getTour, getTourCommands, getTourLoading } from '../../state/selectors';
import { DialogFrameComponent } from '../elements/dialog/dialog-frame.component';
import { DialogPage } from '../elements/dialog/dialog-page';
import { CodeScanDialog } from '../elements/scan/code-scan-dialog';
import { ScanPage } from '../elements/scan/scan-page';
import { ScanSimulatorComponent } from '../elements/scan/scan-simulator.component';
import { samplesFor } from './samples';
import { isDriver, tourStartenView } from './tour-starten-view';

/**
 * createSelector returns the same object until one of the three inputs changes, so the signals
 * built on it are not recomputed needlessly.
 */
const getRecords = createSelector(
  getTour,
  getTourCommands,
  getLogistikZugriff,
  (tour, tourCommands, zugriff) => ({ tour, tourCommands, zugriff }),
);

@Component({
  selector: 'app-tour-starten-page',
  imports: [DialogFrameComponent, ScanSimulatorComponent],
  hostDirectives: [CodeScanDialog],
  host: { '(ionViewWillEnter)': 'entered()' },
  template: `<app-dialog-frame [view]="view()">
    @if (records().tourCommands?.benutzer_kann_starten) {
      <app-scan-simulator [samples]="samples()" />
    }
  </app-dialog-frame>`,
})
export class TourStartenPageComponent {
  private readonly store = inject<Store<object>>(Store);
  private readonly dialog = inject(DialogPage);
  private readonly scan = inject(ScanPage);
  private readonly codes = inject(CodeScanDialog);
  private readonly tourLoading = this.store.selectSignal(getTourLoading);

  protected readonly records = this.store.selectSignal(getRecords);
  protected readonly samples = computed(() => samplesFor(this.records().tour));
  protected readonly view = computed(() =>
    tourStartenView({ ...this.records(), tourLoading: this.tourLoading(), error: this.codes.error() }),
  );

  /**
   * The scanner's start is left to entered, which knows the access data; here only the handler for
   * the code is registered.
   */
  constructor() {
    this.codes.expect<FahrzeugCockpitScan>(
      QrCodeTypes.FAHRZEUGCOCKPIT,
      ({ fahrzeug_id: fahrzeugId, kennzeichen }) =>
        this.store.dispatch(ShuttleSauberEinladenTourStartenAction({ fahrzeugId, kennzeichen })),
      { autoStartScanner: false },
    );
  }

  /** Only whoever drives the tour gets the camera, and only until it has started. */
  protected entered(): void {
    // select emits the current state on subscribing, so the scanner is set right on entering. Each
    // entry subscribes anew, and left$ ends the subscription.
    this.store
      .select(createSelector(getTour, getLogistikZugriff, (tour, zugriff) => ({ tour, zugriff })))
      .pipe(takeUntil(this.dialog.left$))
      .subscribe(({ tour, zugriff }) => {
        // Without a tour the scanner stays as it is.
        if (!tour) return;
        // Missing access data does not block the scan: the driver check applies only when zugriff
        // is there.
        const mayDrive = !zugriff || isDriver({ tour, zugriff });
        if (mayDrive && !tour.ist_gestartet) this.scan.scanStart();
        else this.scan.scanStop();
      });
  }
}

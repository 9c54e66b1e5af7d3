/*
 * Shows the dialog in which the driver starts the tour by scanning the code of a vehicle.
 * Selectors over tour, access and commands decide when the camera runs and when the tour is
 * requested again. The constructor registers the expected code and turns a scan into the start
 * action; entering the page then subscribes to both decisions until left$ ends them.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { Store, createSelector } from '@ngrx/store';
import { EMPTY, interval, switchMap, takeUntil } from 'rxjs';
import { type FahrzeugCockpitScan, QrCodeTypes } from '../../../contract/codes';
import { GetTourUiAction, ShuttleSauberEinladenTourStartenAction } from '../../../state/actions';
import { getCommandsAhead } from '../../../state/accepted-commands';
import { getCommandQueueCount, getCommandStackCount } from '../../../state/fenro-manager';
import { getLogistikZugriff, getTour, getTourCommands, getTourLoading } from '../../../state/selectors';
import { DialogFrameComponent } from '../../elements/dialog/dialog-frame.component';
import { DialogPage } from '../../elements/dialog/dialog-page';
import { CodeScanDialog } from '../../elements/scan/code-scan-dialog';
import { ScanPage } from '../../elements/scan/scan-page';
import { ScanSimulatorComponent } from '../../elements/scan/scan-simulator.component';
import { samplesFor } from './samples';
import { isDriver, tourStartenView } from './tour-starten-view';

/**
 * A selector keeps its last result, so this object stays the same until the tour or zugriff
 * changes.
 */
const getDriver = createSelector(getTour, getLogistikZugriff, (tour, zugriff) => ({ tour, zugriff }));
/**
 * The two conditions below build on these records and are never true together: one needs
 * benutzer_kann_starten, the other its absence. A missing zugriff does not hold back the camera.
 */
const getRecords = createSelector(getDriver, getTourCommands, (driver, tourCommands) => ({
  ...driver,
  tourCommands,
}));
/** Every command has arrived, and the driver still may not start. */
const isOverdue = createSelector(
  getRecords,
  getCommandQueueCount,
  getCommandStackCount,
  ({ tour, tourCommands, zugriff }, waiting, sent) =>
    !!tour &&
    !tour.ist_gestartet &&
    !tourCommands?.benutzer_kann_starten &&
    isDriver({ tour, zugriff }) &&
    waiting + sent === 0,
);

/** Only whoever drives the tour gets the camera, and only while a code starts it. */
const getAwaitsCode = createSelector(
  getRecords,
  ({ tour, tourCommands, zugriff }) =>
    !!tour &&
    !tour.ist_gestartet &&
    !!tourCommands?.benutzer_kann_starten &&
    (!zugriff || isDriver({ tour, zugriff })),
);

@Component({
  selector: 'app-tour-starten-page',
  changeDetection: ChangeDetectionStrategy.OnPush,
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

  private readonly underway = this.store.selectSignal(getCommandsAhead);

  protected readonly records = this.store.selectSignal(getRecords);
  protected readonly samples = computed(() => samplesFor(this.records().tour));
  protected readonly view = computed(() =>
    tourStartenView({
      ...this.records(),
      tourLoading: this.tourLoading(),
      underway: this.underway(),
      error: this.codes.error(),
    }),
  );

  constructor() {
    // Registered in the constructor and so before the page can be entered. The handler only
    // dispatches; the view follows when the store's records change. autoStartScanner gets as a
    // signal the same condition that entered() follows as a stream.
    this.codes.expect<FahrzeugCockpitScan>(
      QrCodeTypes.FAHRZEUGCOCKPIT,
      ({ fahrzeug_id: fahrzeugId, kennzeichen }) =>
        this.store.dispatch(ShuttleSauberEinladenTourStartenAction({ fahrzeugId, kennzeichen })),
      { autoStartScanner: this.store.selectSignal(getAwaitsCode) },
    );
  }

  /**
   * Ionic calls this on each entry, also when it kept the page alive. The second subscription asks
   * after 5 and 10 seconds if the tour is overdue for 12 without a break, and not at once. As
   * select passes on only changes, other updates of the store do not restart the interval, and
   * takeUntil stands last so that it ends the inner interval too.
   */
  protected entered(): void {
    const { left$ } = this.dialog;
    // The current value comes at once, so the camera is set right on entry even if nothing changes
    // afterwards.
    this.store
      .select(getAwaitsCode)
      .pipe(takeUntil(left$))
      .subscribe((awaitsCode) => (awaitsCode ? this.scan.scanStart() : this.scan.scanStop()));
    // The message that the tour is ready gets lost where the line comes and goes, and the driver would wait for ever.
    this.store
      .select(isOverdue)
      .pipe(
        switchMap((overdue) => (overdue ? interval(5000) : EMPTY)),
        takeUntil(left$),
      )
      .subscribe(() => this.store.dispatch(GetTourUiAction()));
  }
}

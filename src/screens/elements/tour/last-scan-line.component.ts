/*
 * Shows the container scanned last, with a spinner while the tour doesn't hold it yet and a colour
 * for the result of its command. Four selectors feed lastScan, which picks the scan made on this
 * phone or the one recorded in the tour. The spinner and the colour are derived separately, so a
 * scan can have its colour while it still spins.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { Store } from '@ngrx/store';
import {
  getLastContainerScanCommandFailed,
  getLastContainerScanCommandSucceeded,
  getLastContainerScanCustomer,
  getLastContainerScanNumber,
  getLastScan,
  getLastScanCustomer,
  getTour,
} from '../../../state/selectors';
import { TextComponent } from '../text/text.component';
import { lastScan } from './last-scan';

/** For which scans a spinner tells what became of the command, until the tour holds them. */
export type ScanSpinner = 'never' | 'leercontainer' | 'always';

/** The driver's last scan. Its height never changes, so that nothing below it jumps while scanning. */
@Component({
  selector: 'app-last-scan-line',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [IonSpinner, TextComponent],
  templateUrl: './last-scan-line.component.html',
  styleUrl: './last-scan-line.component.css',
})
export class LastScanLineComponent {
  readonly spinner = input.required<ScanSpinner>();

  private readonly store = inject<Store<object>>(Store);
  private readonly made = this.store.selectSignal(getLastContainerScanNumber);
  private readonly madeCustomer = this.store.selectSignal(getLastContainerScanCustomer);
  private readonly recorded = this.store.selectSignal(getLastScan);
  private readonly recordedCustomer = this.store.selectSignal(getLastScanCustomer);
  private readonly tour = this.store.selectSignal(getTour);
  private readonly succeeded = this.store.selectSignal(getLastContainerScanCommandSucceeded);
  private readonly failed = this.store.selectSignal(getLastContainerScanCommandFailed);

  /**
   * Number and customer are handed over in pairs, so that a new number is never shown with the
   * customer of the recorded one.
   */
  protected readonly scan = computed(() =>
    lastScan(this.made(), this.madeCustomer(), this.recorded(), this.recordedCustomer()),
  );

  protected readonly spins = computed(() => {
    const scan = this.scan();
    if (!scan?.pending || this.spinner() === 'never') return false;
    const tour = this.tour();
    // With 'leercontainer' a pending 900001 spins only if leer_container_nummern holds it. Before
    // the tour is there nobody can tell, so it spins; a tour without that list counts as not
    // holding it.
    return this.spinner() === 'always' || !tour || !!tour.leer_container_nummern?.includes(scan.number);
  });

  /**
   * Success is asked first and wins if both are set. With neither there is no class, so the line
   * keeps its plain colour.
   */
  protected readonly outcome = computed(() =>
    this.succeeded() ? 'TESK-Gruen-FG' : this.failed() ? 'TESK-Rot-FG' : '',
  );
}

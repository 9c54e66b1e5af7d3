/*
 * Offers buttons that stand in for scanning: one sample code for a works, four for storage places,
 * and one that empties the current place. The samples are built once, when the module loads, and
 * handed to the scan simulator; emptying bypasses it and goes straight to the store.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { Store } from '@ngrx/store';
import { QrCodeTypes } from '../../../contract/codes';
import { sampleLagerplaetze, sampleWerke } from '../../../contract/sample-codes';
import { GlobalLagerplatzSetzenUiAction } from '../../../state/actions';
import { type Sample, ScanSimulatorComponent } from '../../elements/scan/scan-simulator.component';

const werk = sampleWerke[0];

/** Two places of one works and two of another site's warehouse: the change between them is refused. */
const places = ['W10-A1', 'W10-A2', 'L21-01', 'L21-02'].map((id) =>
  sampleLagerplaetze.find((place) => place.lagerplatz_id === id)!,
);

/**
 * The data of each code is JSON text, not an object. Each id listed in places has to exist in
 * sampleLagerplaetze: the captions read its fields at once, so an unknown id would throw while the
 * module loads.
 */
const samples: readonly Sample[] = [
  {
    caption: `SCAN WERK: ${werk.werk_id} (${werk.standort_id})`,
    code: { type: QrCodeTypes.WERK, data: JSON.stringify(werk) },
  },
  ...places.map((place) => ({
    caption: `SCAN LAGERPLATZ: ${place.standort_id} ${place.werk_id} ${place.lagerplatz_id} LAGER (richtiger QR)`,
    code: { type: QrCodeTypes.LAGERPLATZ, data: JSON.stringify(place) },
  })),
];

@Component({
  selector: 'app-tour-simulator',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [IonButton, ScanSimulatorComponent],
  template: `<app-scan-simulator [samples]="samples">
    <ion-button last fill="outline" shape="round" (click)="leeren()">SCAN LAGERPLATZ: leeren</ion-button>
  </app-scan-simulator>`,
})
export class TourSimulatorComponent {
  private readonly store = inject<Store<object>>(Store);

  protected readonly samples = samples;

  /**
   * A payload of null stands for no storage place; no sample code is involved.
   */
  protected leeren(): void {
    this.store.dispatch(GlobalLagerplatzSetzenUiAction({ payload: null }));
  }
}

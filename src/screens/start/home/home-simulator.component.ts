/*
 * Offers ready-made scans with captions, and a button that leads to the list of tours. The samples
 * are put together once, when the component is created, and handed to the scan simulator. Those
 * for QR codes carry a type and their content as JSON text, while the container's code is passed
 * on as it is.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { QrCodeTypes } from '../../../contract/codes';
import {
  sampleContainer,
  sampleFahrzeuge,
  sampleLagerplaetze,
  sampleWerke,
} from '../../../contract/sample-codes';
import { Navigation } from '../../../state/navigation';
import { BlockButtonComponent } from '../../elements/blocks/block-button.component';
import { type Sample, ScanSimulatorComponent } from '../../elements/scan/scan-simulator.component';
import { FahrzeugTextComponent } from './fahrzeug-text.component';

/** Test mode: scans without a camera, and the list of tours without a vehicle's code. */
@Component({
  selector: 'app-home-simulator',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [BlockButtonComponent, FahrzeugTextComponent, ScanSimulatorComponent],
  template: `<app-scan-simulator [samples]="samples">
    <app-block-button icon="lkw.svg" (pressed)="fahrzeugFestlegen()"><app-fahrzeug-text /></app-block-button>
  </app-scan-simulator>`,
})
export class HomeSimulatorComponent {
  private readonly navigation = inject(Navigation);

  /**
   * The order is works, up to three storage places, vehicles, and the container at the end.
   */
  protected readonly samples: readonly Sample[] = [
    ...sampleWerke.map((werk) => ({
      caption: `SCAN WERK: ${werk.werk_id} (${werk.standort_id})`,
      code: { type: QrCodeTypes.WERK, data: JSON.stringify(werk) },
    })),
    ...sampleLagerplaetze.slice(0, 3).map((place) => {
      // These serve the caption alone. Missing ids are filtered out, so a place without a
      // bereich_id shows three ids and no gap; the code below still carries the complete place.
      const ids = [place.standort_id, place.werk_id, place.lagerplatz_id, place.bereich_id];
      const kind = place.werk_ist_lager ? 'Lager' : 'Werk';
      return {
        caption: `SCAN LAGERPLATZ: ${ids.filter(Boolean).join(' ')} ${kind} (richtiger QR)`,
        code: { type: QrCodeTypes.LAGERPLATZ, data: JSON.stringify(place) },
      };
    }),
    ...sampleFahrzeuge.map(({ fahrzeug_id, kennzeichen }) => ({
      caption: `SCAN FAHRZEUG | id: ${fahrzeug_id}, KZ: ${kennzeichen}`,
      // A printed code carries the plate alone.
      code: { type: QrCodeTypes.FAHRZEUG, data: JSON.stringify({ kennzeichen }) },
    })),
    { caption: `SCAN CONTAINER | Nummer ${sampleContainer}`, code: sampleContainer },
  ];

  protected fahrzeugFestlegen(): void {
    // A tour chosen there comes back through the store and changes the text on the button.
    void this.navigation.open('home/dialoge/fahrzeug');
  }
}

/*
 * Builds the codes that the scan simulator offers for a tour: two captioned as wrong, then
 * vehicles to match its kind.
 */
import { QrCodeTypes } from '../../../contract/codes';
import type { Tour } from '../../../contract/records';
import {
  type SampleFahrzeug,
  sampleContainer,
  sampleFahrzeuge,
  sampleLagerplaetze,
} from '../../../contract/sample-codes';
import type { Sample } from '../../elements/scan/scan-simulator.component';

const [{ werk_id, lagerplatz_id }] = sampleLagerplaetze;

const wrong: readonly Sample[] = [
  {
    caption: `SCAN WERK: ${werk_id} (falscher QR)`,
    code: { type: QrCodeTypes.LAGERPLATZ, data: JSON.stringify({ lagerplatz_id }) },
  },
  { caption: `SCAN WERK: ${werk_id} (falscher Barcode)`, code: sampleContainer },
];

const cockpit = (fahrzeug: SampleFahrzeug): Sample => ({
  caption: `SCAN FAHRZEUG | id: ${fahrzeug.fahrzeug_id} KZ: ${fahrzeug.kennzeichen}`,
  code: { type: QrCodeTypes.FAHRZEUGCOCKPIT, data: JSON.stringify(fahrzeug) },
});

/**
 * Positions matter: the first and third vehicle go to shuttles, the second to deliveries, so
 * reordering the source changes the offer.
 */
const [first, second, third] = sampleFahrzeuge.map(cockpit);

export function samplesFor(tour: Tour | null): Sample[] {
  // Without a tour only the wrong ones remain; both kinds together give first, third, second.
  return [
    ...wrong,
    ...(tour?.ist_shuttle_tour ? [first, third] : []),
    ...(tour?.ist_auslieferungs_tour ? [second] : []),
  ];
}

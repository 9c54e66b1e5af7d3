/*
 * Builds the made-up scans that a dialog waiting for a storage place offers in the simulator. Each
 * code carries its record as JSON text, the form in which the dialog parses a scanned one.
 */
import { QrCodeTypes } from '../../../contract/codes';
import { sampleContainer, sampleFahrzeuge, sampleLagerplaetze } from '../../../contract/sample-codes';
import type { Sample } from './scan-simulator.component';

/**
 * The id has to be among the sample places, or loading this module throws. Ids that are empty are
 * left out of the caption, not of the code.
 */
const place = (id: string, trip: string): Sample => {
  const lagerplatz = sampleLagerplaetze.find((one) => one.lagerplatz_id === id)!;
  const { standort_id, werk_id, bereich_id, werk_ist_lager } = lagerplatz;
  const ids = [standort_id, werk_id, bereich_id, id, werk_ist_lager ? 'LAGER' : 'WERK'];
  return {
    caption: `SCAN LAGERPLATZ: ${ids.filter(Boolean).join(' | ')} (richtiger QR ${trip})`,
    code: { type: QrCodeTypes.LAGERPLATZ, data: JSON.stringify(lagerplatz) },
  };
};

/**
 * The list needs at least one vehicle, as its fields are read while the module loads.
 */
const [fahrzeug] = sampleFahrzeuge;

/** For the dialogs that wait for a storage place: two right codes and two wrong ones. */
export const lagerplatzSamples: readonly Sample[] = [
  place('L21-01', 'Hinfahrt'),
  place('W10-A1', 'Rückfahrt'),
  { caption: `SCAN BARCODE: ${sampleContainer} (Barcode)`, code: sampleContainer },
  {
    caption: `SCAN FAHRZEUG | id: ${fahrzeug.fahrzeug_id} KZ: ${fahrzeug.kennzeichen} (falscher QR)`,
    code: { type: QrCodeTypes.FAHRZEUGCOCKPIT, data: JSON.stringify(fahrzeug) },
  },
];

/*
 * Prepares sample codes for the scan simulator from the shared sample records: two storage places,
 * a container and a vehicle.
 */
import { QrCodeTypes } from '../../../contract/codes';
import { sampleContainer, sampleFahrzeuge, sampleLagerplaetze } from '../../../contract/sample-codes';
import type { Sample } from '../../elements/scan/scan-simulator.component';

const place = (id: string, trip: string): Sample => {
  // The id has to exist among the samples; otherwise the destructuring below throws as soon as
  // this module is loaded.
  const lagerplatz = sampleLagerplaetze.find((one) => one.lagerplatz_id === id)!;
  const { standort_id, werk_id } = lagerplatz;
  return {
    caption: `SCAN LAGERPLATZ: ${standort_id} ${werk_id} ${id} (${trip}, richtiger QR)`,
    code: { type: QrCodeTypes.LAGERPLATZ, data: JSON.stringify(lagerplatz) },
  };
};

const [fahrzeug] = sampleFahrzeuge;

/**
 * The container's code is passed as it is, while places and vehicles are wrapped with a type and
 * their record as JSON.
 */
export const samples: readonly Sample[] = [
  place('L12-01', 'Hinfahrt'),
  place('W20-A1', 'Rückfahrt'),
  { caption: `SCAN CONTAINER: ${sampleContainer}`, code: sampleContainer },
  {
    caption: `SCAN FAHRZEUG | id: ${fahrzeug.fahrzeug_id} KZ: ${fahrzeug.kennzeichen} (falscher QR)`,
    code: { type: QrCodeTypes.FAHRZEUGCOCKPIT, data: JSON.stringify(fahrzeug) },
  },
];

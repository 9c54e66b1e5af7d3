import {
  type FahrzeugScan,
  type LagerplatzScan,
  type QrCode,
  QrCodeTypes,
  parseQrData,
} from '../contract/codes';
import {
  GlobalLagerplatzSetzenUiAction,
  GlobalTourFahrzeugSetzenUiAction,
  GlobalWerkSetzenUiAction,
  HomeQrCodeFahrzeugSetzenUiAction,
  HomeQrCodeScanUiAction,
  QrCodeScanUiAction,
} from '../state/actions';
import { getFahrzeugeArray, getLagerplatz, getTour, getTourFahrzeugNaechste } from '../state/selectors';
import { reaction } from './reaction';
import { type Step, open, scanStop, tell } from './steps';

function chooseVehicle(state: object, code: QrCode): Step[] {
  const fahrzeug = parseQrData<FahrzeugScan>(code);
  const { kennzeichen } = fahrzeug;
  const rows = getTourFahrzeugNaechste(state).filter(
    // A tour without a vehicle has no plate, and neither has a faulty code.
    ({ tour_fahrzeug_kennzeichen: plate }) => plate && plate === kennzeichen,
  );
  if (rows.length === 1) {
    return [
      scanStop,
      open('saubere-waesche/tour'),
      // A vehicle remembered from an earlier scan would be assigned to the tour chosen here.
      HomeQrCodeFahrzeugSetzenUiAction({ payload: null }),
      GlobalTourFahrzeugSetzenUiAction({ payload: rows[0] }),
    ];
  }
  if (rows.length) {
    return [
      open('home/dialoge/fahrzeug'),
      tell('Fahrzeug mehrfach gefunden. Bitte Tour wählen!'),
      GlobalLagerplatzSetzenUiAction({ payload: null }),
      HomeQrCodeFahrzeugSetzenUiAction({ payload: fahrzeug }),
    ];
  }
  const fleet = getFahrzeugeArray(state);
  const known = Object.hasOwn(fleet, kennzeichen) && fleet[kennzeichen];
  if (!known) return [scanStop, tell('Fahrzeug im System nicht vorhanden')];
  return [
    scanStop,
    open('home/dialoge/fahrzeug'),
    tell('Fahrzeug wurde nicht gefunden!'),
    HomeQrCodeFahrzeugSetzenUiAction({ payload: { ...fahrzeug, fahrzeug_id: known.fahrzeug_id } }),
  ];
}

export function scanAtHome(state: object, { payload: code }: { payload: QrCode }): Step[] {
  switch (code.type) {
    case QrCodeTypes.FAHRZEUG:
      return chooseVehicle(state, code);
    case QrCodeTypes.LAGERPLATZ: {
      const lagerplatz = parseQrData<LagerplatzScan>(code);
      return [GlobalLagerplatzSetzenUiAction({ payload: lagerplatz }), setWerk(lagerplatz)];
    }
    default:
      return [tell('Bitte ein Lagerplatz oder Fahrzeug scannen.')];
  }
}

const setWerk = ({ standort_id, werk_id }: LagerplatzScan) =>
  GlobalWerkSetzenUiAction({ standortId: standort_id, werkId: werk_id });

/** On the pages of a tour the driver tells where he stands, which on the road is nowhere. */
export function scanOnTour(state: object, { payload: code }: { payload: QrCode }): Step[] {
  const tour = getTour(state);
  const onTheRoad = tour?.ist_gestartet && !tour.ist_angekommen;
  if (!tour || onTheRoad || code.type !== QrCodeTypes.LAGERPLATZ) return [];
  const lagerplatz = parseQrData<LagerplatzScan>(code);
  const held = getLagerplatz(state);
  if (held && held.werk_id !== lagerplatz.werk_id) {
    return [tell(`Der Lagerplatz gehört nicht zum Werk ${held.werk_id}`)];
  }
  return [setWerk(lagerplatz), GlobalLagerplatzSetzenUiAction({ payload: lagerplatz })];
}

const name = 'ScanQrCodeEffects';

export const scanQrCodeReactions = {
  homeQrScanUiAction$: reaction(name, [HomeQrCodeScanUiAction], scanAtHome),
  qrCodeScanUiAction$: reaction(name, [QrCodeScanUiAction], scanOnTour),
};

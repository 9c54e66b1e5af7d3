import {
  type FahrzeugScan,
  type LagerplatzScan,
  type QrCode,
  QrCodeTypes,
  parseQrData,
} from '../contract/codes';
import {
  GlobalLagerplatzSetzenUiAction,
  GlobalWerkSetzenUiAction,
  HomeQrCodeScanUiAction,
  QrCodeScanUiAction,
  TourSuchenAction,
} from '../state/actions';
import { getLagerplatz, getTourStandortId, getTourStatus, getWerk } from '../state/selectors';
import { reaction } from './reaction';
import { type Step, fehler, tell, tellHomeText } from './steps';

export function scanAtHome(state: object, { payload: code }: { payload: QrCode }): Step[] {
  switch (code.type) {
    case QrCodeTypes.FAHRZEUG:
      if (!getWerk(state)) return [fehler, tellHomeText('Hauptseite_Lbl_LagerplatzScannenInfo')];
      return [TourSuchenAction({ payload: { fahrzeug: parseQrData<FahrzeugScan>(code) } })];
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

/**
 * On the pages of a tour the driver tells where he stands, which on the road is nowhere. A place where the tour has no work
 * to do would drop it.
 */
export function scanOnTour(state: object, { payload: code }: { payload: QrCode }): Step[] {
  const standortId = getTourStandortId(state);
  if (!standortId || getTourStatus(state) === 'UNTERWEGS' || code.type !== QrCodeTypes.LAGERPLATZ) return [];
  const lagerplatz = parseQrData<LagerplatzScan>(code);
  const held = getLagerplatz(state);
  const werkId = held?.standort_id === standortId ? held.werk_id : null;
  if (lagerplatz.standort_id !== standortId || (werkId && werkId !== lagerplatz.werk_id)) {
    return [tell(`Der Lagerplatz gehört nicht zum Werk ${werkId ?? standortId}`)];
  }
  return [setWerk(lagerplatz), GlobalLagerplatzSetzenUiAction({ payload: lagerplatz })];
}

const name = 'ScanQrCodeEffects';

export const scanQrCodeReactions = {
  homeQrScanUiAction$: reaction(name, [HomeQrCodeScanUiAction], scanAtHome),
  qrCodeScanUiAction$: reaction(name, [QrCodeScanUiAction], scanOnTour),
};

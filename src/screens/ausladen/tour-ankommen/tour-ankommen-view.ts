/*
 * Turns the state of an arrival into the view of its dialog, as a plain function that reads no
 * store. Whether the tour has arrived, whether a code is awaited and how many commands wait decide
 * on panels, spinner and buttons. A sync panel comes in front of whichever other panel applies.
 */
import type { Tour } from '../../../contract/records';
import type { DialogPanel, DialogView } from '../../elements/dialog/dialog-view';
import type { CodeScanDialog } from '../../elements/scan/code-scan-dialog';

export interface TourArrival {
  tour: Tour | null;
  tourLoading: boolean;
  /** How many commands wait on the phone. */
  waiting: number;
  awaitsCode: boolean;
  /**
   * Follows the type of the directive's error, so a new kind of error gets here without a change
   * to this interface.
   */
  error: ReturnType<CodeScanDialog['error']>;
  sync: () => void;
}

const beginUnloading: DialogPanel = {
  icon: 'qr_ok.svg',
  headline: 'Dialog_TourAnkommen_HL_AusladenBeginnen',
  label: 'Dialog_TourAnkommen_Lbl_AusladenBeginnen',
};

/**
 * The error becomes the end of a text key, so each kind of error needs a text of that name.
 */
const scanPlace = (error: TourArrival['error']): DialogPanel => ({
  icon: 'qr.svg',
  headline: 'Dialog_TourAnkommen_HL_LagerScannen',
  label: 'Dialog_TourAnkommen_Lbl_LagerScannen',
  errors: error ? [`Dialog_TourAnkommen_Lbl_${error}`] : [],
});

const syncFirst = (anzahl: number): DialogPanel => ({
  icon: 'sync',
  headline: 'Dialog_TourAnkommen_HL_DatenSyncronisieren',
  label: ['Dialog_TourAnkommen_Lbl_DatenSyncronisieren', { anzahl }],
});

/** What the dialog tells whoever reports an arrival. Once that is done, the way on is open, whatever still waits. */
export function tourAnkommenView(arrival: TourArrival): DialogView {
  const { tour, tourLoading, waiting, awaitsCode, error, sync } = arrival;
  const arrived = !!tour?.ist_angekommen;
  // With no arrival, no code awaited and nothing waiting, only loading is left. With 2 commands
  // waiting this is false, and the spinner then depends on tourLoading alone.
  const isOnItsWay = !arrived && !awaitsCode && !waiting;
  const zurueck = { text: 'Dialog_TourAnkommen_Btn_Zurueck' };
  const ausladen = { text: 'Dialog_TourAnkommen_Btn_Ausladen', to: 'saubere-waesche/tour' };
  const abgleichStarten = { text: 'Dialog_TourAnkommen_Btn_AbgleichStarten', run: sync };
  // Null keeps its slot, so both button lists below have two entries.
  const syncs = waiting > 0 ? abgleichStarten : null;
  // The scan button asks for more than the scan panel: the tour must also be marked as loaded.
  return {
    headerIcon: 'zielflagge.svg',
    titles: ['Dialog_TourAnkommen_Titel', 'Dialog_TourAnkommen_Titel2'],
    ...((tourLoading || isOnItsWay) && { spinner: true, label: 'Dialog_TourAnkommen_Lbl_StandWirdGeladen' }),
    panels: [
      ...(waiting ? [syncFirst(waiting)] : []),
      ...(arrived ? [beginUnloading] : awaitsCode ? [scanPlace(error)] : []),
    ],
    scanButton: awaitsCode && !!tour?.ist_eingeladen,
    buttons: arrived ? [syncs, ausladen] : [zurueck, syncs],
  };
}

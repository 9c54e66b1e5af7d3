import type { Action, ActionCreator } from '@ngrx/store';
import type { Tour, TourCommands, Zugriff } from '../../../contract/records';
import { NeueTourWaehlenUiAction, ShuttleSauberEinladenTourUebernehmenAction } from '../../../state/actions';
import {
  GetTourAction,
  GetTourCommandsAction,
  GetTourDataSetAction,
  PostTourEinladenFertigAction,
  PostTourFahrerZuordnenAction,
} from '../../../state/binding-actions';
import type { DialogButton, DialogPanel, DialogView } from '../../elements/dialog/dialog-view';
import type { CodeScanDialog } from '../../elements/scan/code-scan-dialog';

export interface TourStart {
  tour: Tour | null;
  tourCommands: TourCommands | null;
  zugriff: Zugriff | null;
  tourLoading: boolean;
  /** Commands that the back end or its last answer doesn't know yet. */
  underway: readonly Action[];
  error: ReturnType<CodeScanDialog['error']>;
}

/** As long as both records are missing, nobody is taken for a stranger. */
export function isDriver({ tour, zugriff }: Pick<TourStart, 'tour' | 'zugriff'>): boolean {
  return (tour?.fahrer_id ?? null) === (zugriff?.mitarbeiter_id ?? null);
}

/** The back end has refused the end of loading, or nobody has told it. */
const notLoaded: DialogPanel = {
  icon: 'tour.svg',
  headline: 'Dialog_TourStarten_HL_Achtung',
  buttons: [{ text: 'Label_tour_fertig_eingeladen', to: 'saubere-waesche/dialoge/alles-eingeladen' }],
};

const started: DialogPanel = {
  icon: 'qr_ok.svg',
  headline: 'Dialog_TourStarten_Lbl_TourGestartet',
  label: 'Dialog_TourStarten_Lbl_TourGestartet2',
};

const scanCockpit = (error: TourStart['error']): DialogPanel => ({
  icon: 'qr.svg',
  headline: 'Dialog_TourStarten_HL_CockpitScannen',
  label: 'Dialog_TourStarten_Lbl_CockpitScannen',
  errors: error ? [`Dialog_TourStarten_Lbl_${error}`] : [],
});

const refusals = [
  'Dialog_TourStarten_Lbl_BenutzerDarfTourNichtStartenKeinFahrer',
  'Dialog_TourStarten_Lbl_BenutzerDarfTourNichtStartenNichtFahrerDerTour',
];

const isUnderway = ({ underway }: TourStart, command: ActionCreator) =>
  underway.some(({ type }) => type === command.type);

const isBeingTakenOver = (start: TourStart) =>
  !isDriver(start) && isUnderway(start, PostTourFahrerZuordnenAction);

function notAllowed(start: TourStart): DialogPanel {
  const { tourCommands, zugriff } = start;
  const newTour: DialogButton = {
    text: 'Dialog_TourStarten_Btn_NeueTourAuswaehlen',
    actions: [NeueTourWaehlenUiAction()],
    to: 'home',
  };
  const takeOver: DialogButton = {
    text: 'Dialog_TourStarten_Btn_TourUebernehmen',
    actions: [ShuttleSauberEinladenTourUebernehmenAction()],
    back: 'never',
  };
  const mayTakeOver = zugriff?.ist_fahrer && tourCommands?.benutzer_kann_fahrer_zuordnen;
  // With only the lower one gone, the upper one would come to lie under the finger, and a second tap drop the tour.
  const buttons = mayTakeOver ? [newTour, takeOver] : [newTour];
  return {
    icon: 'no_berechtigung.svg',
    headline: 'Dialog_TourStarten_HL_Achtung',
    label: refusals[zugriff?.ist_fahrer ? 1 : 0],
    keyLines: refusals,
    buttons: isBeingTakenOver(start) ? [] : buttons,
  };
}

function panel(start: TourStart): DialogPanel | null {
  const { tour, tourCommands, tourLoading } = start;
  if (tour?.ist_gestartet) return isDriver(start) && tour.ist_eingeladen ? started : null;
  if (!isDriver(start)) return notAllowed(start);
  if (tourCommands?.benutzer_kann_starten) return scanCockpit(start.error);
  const isFinishing = tourLoading || isUnderway(start, PostTourEinladenFertigAction);
  return tour && !tour.ist_eingeladen && !isFinishing ? notLoaded : null;
}

/** What the dialog tells whoever is about to start the tour. */
export function tourStartenView(start: TourStart): DialogView {
  const { tour, tourCommands } = start;
  const shown = panel(start);
  // Nobody may start before the back end knows that loading is finished. Without a line that takes a while.
  const waiting = start.tourLoading || isBeingTakenOver(start) || (!shown && !!tour && !tour.ist_eingeladen);
  const way: DialogView['buttons'] = tour?.ist_gestartet
    ? [null, { text: 'Dialog_TourStarten_Btn_Weiter', to: 'saubere-waesche/dialoge/tour-gestartet' }]
    : [{ text: 'Dialog_TourStarten_Btn_Zurueck', to: 'saubere-waesche/tour' }, null];
  const ids = { tourId: tour?.tour_id ?? '' };
  return {
    headerIcon: 'tour.svg',
    titles: ['Dialog_TourStarten_Titel', 'Dialog_TourStarten_Titel2'],
    closeButton: true,
    ...(waiting && { spinner: true, label: 'Dialog_TourStarten_Lbl_StandWirdGeladen' }),
    panels: shown ? [shown] : [],
    refresh: ids.tourId ? [GetTourCommandsAction(ids), GetTourAction(ids), GetTourDataSetAction(ids)] : null,
    scanButton: !!tourCommands?.benutzer_kann_starten && !!tour?.ist_eingeladen && !tour.ist_gestartet,
    buttons: isDriver(start) && tour?.ist_eingeladen ? way : [null, null],
  };
}

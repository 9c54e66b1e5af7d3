import { createAction, props } from '@ngrx/store';

import type { FahrzeugScan, LagerplatzScan } from '../../contract/codes';
import type { TourFahrzeug } from '../../contract/records';

/**
 * What the driver asked for and only the next tours of his site can tell: the tour of a scanned vehicle, or a return trip.
 * Whoever chooses a tour ends the search: its late outcome would take his choice away.
 */
export interface TourSuche {
  fahrzeug?: FahrzeugScan;
  /** The tour that the vehicle's code has opened by a list that may be out of date. */
  tourId?: string;
  rueckfahrtId?: string;
}

export const GlobalWerkSetzenUiAction = createAction(
  '[AppState] WerkId und StandortId für Nutzer global setzen',
  props<{ standortId: string; werkId: string }>(),
);
export const GlobalLagerplatzSetzenUiAction = createAction(
  '[AppState] Lagerplatz für Nutzer global setzen',
  props<{ payload: LagerplatzScan | null }>(),
);
export const GlobalTourFahrzeugSetzenUiAction = createAction(
  '[AppState] TourFahrzeug für Nutzer global setzen',
  props<{ payload: TourFahrzeug | null }>(),
);
export const HomeQrCodeFahrzeugSetzenUiAction = createAction(
  '[Home] QrCodeFahrzeug setzen um es der danach ausgewählten Tour zuzuweisen',
  props<{ payload: FahrzeugScan | null }>(),
);
/** Null: the search is over. */
export const TourSuchenAction = createAction(
  '[AppState] Tour unter den nächsten Touren suchen',
  props<{ payload: TourSuche | null }>(),
);
export const TourSucheUngeduldigAction = createAction(
  '[AppState] Tour suchen, ohne länger auf die nächsten Touren zu warten',
);
export const NeueTourWaehlenUiAction = createAction(
  '[SaubereWaescheState] Neue Tour auswahlen und die aktuelle Tour entfernen',
);
/** The chosen tour has a vehicle that no list knows of yet. */
export const TourFahrzeugNachtragenAction = createAction(
  '[AppState] Zugeordnetes Fahrzeug bei der gewählten Tour nachtragen',
  props<{ fahrzeugId: string; kennzeichen: string | null }>(),
);
export const RuecktourLadenAction = createAction(
  '[SaubereWaescheState] Rücktour laden',
  (tourId: string, optPayload: object | null = null) => ({ tourId, optPayload }),
);
export const BenutzerHatKeineBerechtigungFuerTourAction = createAction(
  '[SaubereWaescheState] Der aktuelle Benutzer hat keine Berechtigungen (mehr) für die Tour.',
);
export const WerkTourKundeSetzenUiAction = createAction(
  '[SaubereWaescheState] WerkId, TourId und KundeId setzen',
  props<{ werk_id: string | null; tour_id: string | null; kunde_id: string | null }>(),
);
export const ZyklusSortierungSetzenAction = createAction(
  '[SaubereWaescheState] Sortierung der Container Zyklen setzen asc oder desc',
  props<{ payload: 'asc' | 'desc' }>(),
);
export const ContainerInfoUiAction = createAction(
  '[ContainerInfo] Infos über den Container laden',
  props<{ containerNummer: string }>(),
);
export const ContainerInfoClearUiAction = createAction('[ContainerInfo] Infos über den Container entfernen');

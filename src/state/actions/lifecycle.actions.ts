import { createAction, props } from '@ngrx/store';

export const AppResetAction = createAction('[AppState] Reset App');
export const AppInitAction = createAction('[AppState] Initialize App');
export const AppDatenRefreshAction = createAction('[AppState] App Daten refresh');
export const TourPageResetAction = createAction('[AppState] Initialize TourPage');
export const KundePageResetAction = createAction('[AppState] Initialize KundePage');
export const BeimKundenPageResetAction = createAction('[AppState] Initialize BeimKundenPage');
export const GetContainerScanStandorteUiAction = createAction('[AppState] Lädt die Standorte');
export const GetContainerScanStandortTourFahrzeugNaechsteUiAction = createAction(
  '[AppState] ContainerScanStandortTourFahrzeugNächste laden',
);
export const GetSaubereWaescheUiAction = createAction(
  '[SaubereWaescheState] Alle Daten für die saubere Wäsche laden.',
);
export const GetSaubereWaescheRefreshAction = createAction(
  '[SaubereWaescheState] Alle Daten für die saubere Wäsche über refresh laden.',
);
export const GetTourUiAction = createAction('[Tour laden] GET_TOUR_UI_ACTION');
export const GetContainerZyklusScanUiAction = createAction(
  '[SaubereWaescheState] ContainerZyklusScans laden',
);
export const KeineFahrzeugGesetztAction = createAction('[SaubereWaescheState] Kein Fahrzeug gesetzt');
export const KeineBenutzerBerechtigungenAction = createAction(
  '[SaubereWaescheState] Benutzer hat nicht die notwendigen Berechtigungen',
);
export const BenutzerHatBerechtigungenAction = createAction(
  '[SaubereWaescheState] Benutzer hat die notwendigen Berechtigungen',
);
export const GlobalStateEffectErrorAction = createAction(
  '[AppState] GlobalState Fehler in einem Effect',
  props<{ payload: unknown; page: string }>(),
);

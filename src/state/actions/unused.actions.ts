import { createAction, props } from '@ngrx/store';

// Nothing sends or answers these actions. They stay, as the vocabulary was given to this app as a whole. Whoever begins to
// use one moves it to its own kind.

export const AuthLoginHasExpiredAction = createAction(
  '[Auth] Login ist abgelaufen',
  props<{ error: string | null }>(),
);
export const GlobalStateResetAction = createAction('[AppState] GlobalState reset');
export const KeineTourGesetztAction = createAction('[SaubereWaescheState] Keine Tour ausgewählt');
export const IgnoreWSAction = createAction(
  '[SaubereWaescheState] WS Action ignoriert',
  props<{ payload: unknown }>(),
);
export const WSContainerZyklusScanInsertAction = createAction(
  '[SaubereWaescheState] WS:: WA Zyklus insert',
  props<{ payload: unknown }>(),
);
export const WSContainerZyklusScanUpdateAction = createAction(
  '[SaubereWaescheState] WS:: WA Zyklus update',
  props<{ payload: unknown }>(),
);
export const ContainerScanAusladenUiAction = createAction(
  '[SaubereWaescheState] Container Scan Ausladen durchgeführt',
  props<{ payload: unknown }>(),
);
export const ContainerAlreadyUploadedAction = createAction(
  '[SaubereWaescheState] Der gescannte Container ist bereits eingeladen. Soll dieser wieder ausgeladen werden?',
  props<{ containerScan: unknown; containerZyklusScan: unknown }>(),
);
export const ContainerAlreadyUnloadedAction = createAction(
  '[SaubereWaescheState] Der gescannte Container ist bereits ausgeladen. Soll dieser wieder eingeladen werden?',
  props<{
    containerScanRequest: unknown;
    containerKundeLieferungRequest: unknown;
    containerZyklusScan: unknown;
  }>(),
);
export const ContainerScanForOtherCustomerAction = createAction(
  '[SaubereWaescheState] Der gescannte Container gehoert zu einem anderen Kunden',
  props<{
    containerScanRequest: unknown;
    containerKundeLieferungRequest: unknown;
    containerZyklusScan: unknown;
  }>(),
);
export const ContainerScanNotFoundAction = createAction(
  '[SaubereWaescheState] Der gescannte Container wurde weder in ausgewaehlten Tour nicht gefunden',
  props<{ payload: unknown }>(),
);
export const TourNochNichtAngekommenAction = createAction(
  '[SaubereWaescheState] Tour ist gestartet aber noch nicht angekommen',
);
export const ContainerDoppletGescanntOkAction = createAction(
  '[SaubereWaescheState] Rückmeldung Routing Variante - JA',
  props<{ containerNummer: unknown }>(),
);
export const PostContainerAusladenUiAction = createAction(
  '[SaubereWaescheState] Container ausladen',
  props<{ payload: unknown }>(),
);
export const WerkAuswaehlenUndTourAnkommenAction = createAction(
  '[SaubereWaescheState] Werk auswählen und Tour ankommen senden',
  props<{ tour: unknown; werke: unknown }>(),
);
export const ShuttleSauberUnterwegsContainerBeimKundenWiederEinladenAction = createAction(
  '[ShuttleSauberUnterwegs] Container beim Kunden schon ausgeladen und soll wieder eingeladen werden (z.B. saubere Wäsche)',
);
export const ShuttleSauberUnterwegsContainerBeimKundenWiederAusladenAction = createAction(
  '[ShuttleSauberUnterwegs] Container beim Kunden schon ausgeladen und soll wieder ausladen werden (z.B. Schmutzwäsche Container)',
);
export const ShuttleSauberUnterwegsBeimKundenFertigAusgeladenAction = createAction(
  '[ShuttleSauberUnterwegs] Alles beim Kunden ausgeladen',
);
export const ClearQueryRequestsAction = createAction(
  '[FenroClientManager] Clear all query requests from Store',
);
/** Leaves the menu as it is. */
export const BoundedContextZugriffSetzenAction = createAction(
  '[Navi] Bounded Context Zugriff setzen',
  props<{ boundedContect: string; zugriff: unknown }>(),
);

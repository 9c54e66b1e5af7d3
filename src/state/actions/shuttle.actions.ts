import { createAction, props } from '@ngrx/store';

import type { LagerplatzScan } from '../../contract/codes';
import type { Kunde } from '../../contract/records';

export const ShuttleSauberEinladenContainerScanAction = createAction(
  '[ShuttleSauberEinladen] Shuttle sauber einladen ',
);
export const ShuttleSauberEinladenContainerWiederAusladenAction = createAction(
  '[ShuttleSauberEinladen] Container schon eingeladen und soll wieder ausgeladen werden',
);
export const ShuttleSauberEinladenContainerScanNotFoundAction = createAction(
  '[ShuttleSauberEinladen] Im Lager oder Werk - Container nicht in Liste',
);
export const ShuttleSauberEinladenTourUnbekanntenContainerEinladenAction = createAction(
  '[ShuttleSauberEinladen] Nicht eingeplanterContainer am Tour-Start einladen (ohne Änderung der Verwendung)',
);
export const ShuttleSauberEinladenLeercontainerAction = createAction(
  '[ShuttleSauberEinladen] Container als Leercontainer einladen',
);
export const ShuttleSauberEinladenAllesEingeladenAction = createAction(
  '[ShuttleSauberEinladen] Alles eingeladen',
);
export const ShuttleSauberTourEinladenFertigAction = createAction(
  '[ShuttleSauberEinladen] Tour einladen fertig (ggf. Transportliste drucken)',
  props<{ payload: boolean }>(),
);
export const ShuttleSauberEinladenTourUebernehmenAction = createAction(
  '[ShuttleSauberEinladen] Tour übernehmen und aktuellen Benutzer der Tour zuordnen',
);
export const ShuttleSauberEinladenTourStartenAction = createAction(
  '[ShuttleSauberEinladen] Tour starten mit Fahrzeug (fahrzeugId)',
  props<{ fahrzeugId: string; kennzeichen: string }>(),
);
export const ShuttleSauberEinladenTourMitAnderemFahrzeugStartenAction = createAction(
  '[ShuttleSauberEinladen] Tour mit anderem Fahrzeug starten (fahrzeugId)',
  props<{ fahrzeugId: string }>(),
);
export const ShuttleSauberEinladenTourAnkommenAction = createAction('[ShuttleSauberEinladen] Tour ankommen');
export const ShuttleSauberEinladenTourAngekommenAction = createAction(
  '[ShuttleSauberEinladen] Tour angekommen',
  props<{ payload: LagerplatzScan }>(),
);
export const ShuttleSauberUnterwegsBeimKundenAngekommenAction = createAction(
  '[ShuttleSauberUnterwegs] Beim Kunden angekommen',
  props<{ kunde: Kunde }>(),
);
export const ShuttleSauberUnterwegsBeimKundenFertigAction = createAction(
  '[ShuttleSauberUnterwegs] Beim Kunden fertig',
  (restContainer = 0) => ({ restContainer }),
);
export const ShuttleSauberUnterwegsBeimKundenFertigGemeldetAction = createAction(
  '[ShuttleSauberUnterwegs] Beim Kunden fertig gemeldet',
);
export const ShuttleSauberUnterwegsContainerScanAction = createAction(
  '[ShuttleSauberUnterwegs] Beim Kunden - Container in Liste',
);
export const ShuttleSauberUnterwegsContainerScanNotFoundAction = createAction(
  '[ShuttleSauberUnterwegs] Beim Kunden - Container nicht in Liste',
);
export const ShuttleSauberUnterwegsSonderfahrtKundenhinzufuegenAction = createAction(
  '[ShuttleSauberUnterwegs] Sonderfahrt der Tour hinzufügen',
  props<{ kundenId: string }>(),
);
export const ShuttleSauberAusladenContainerScanAction = createAction(
  '[ShuttleSauberAusladen] Shuttle sauber ausladen ',
);
export const ShuttleSauberAusladenContainerWiederEinladenAction = createAction(
  '[ShuttleSauberAusladen] Container schon ausgeladen und soll wieder eingeladen werden',
);
export const ShuttleSauberAusladenAllesAusgeladenAction = createAction(
  '[ShuttleSauberAusladen] Alles ausgeladen',
);
export const ShuttleSauberTourAusladenFertigAction = createAction(
  '[ShuttleSauberAusladen] Tour ausladen fertig',
);
export const ShuttleSauberAusladenContainerScanNotFoundAction = createAction(
  '[ShuttleSauberAusladen] Im Lager oder Werk - Container nicht in Liste',
);
export const ShuttleSauberAusladenTourUnbekanntenContainerAusladenAction = createAction(
  '[ShuttleSauberAusladen] Nicht eingeladenen Container am Tour-Ziel ausladen (ohne Änderung der Verwendung)',
);

// The keys are part of the routes to the storage-place dialog. Build them from here, never from a class or
// function name: production builds rename those, and the scan would then be lost after the dialog.
export const replayableActions = {
  ShuttleSauberEinladenContainerScanAction,
  ShuttleSauberAusladenContainerScanAction,
  ShuttleSauberEinladenTourUnbekanntenContainerEinladenAction,
  ShuttleSauberEinladenLeercontainerAction,
  ShuttleSauberEinladenContainerWiederAusladenAction,
  ShuttleSauberTourEinladenFertigAction,
} as const;

export type ReplayableActionName = keyof typeof replayableActions;

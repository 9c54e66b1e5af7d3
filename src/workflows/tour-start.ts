/*
 * Decides what follows when a driver starts a tour, takes it over, gives it another vehicle or
 * arrives at its end. Each decision reads the state, checks the right it needs and returns a list
 * of steps: a command for the back end, a page, a refusal or nothing. The reactions at the end tie
 * each decision to the UI action that asks for it. The decisions themselves dispatch nothing, so
 * they can be called with a plain state.
 */
import type { LagerplatzScan } from '../contract/codes';
import {
  GlobalLagerplatzSetzenUiAction,
  GlobalWerkSetzenUiAction,
  ShuttleSauberEinladenTourAngekommenAction,
  ShuttleSauberEinladenTourAnkommenAction,
  ShuttleSauberEinladenTourMitAnderemFahrzeugStartenAction,
  ShuttleSauberEinladenTourStartenAction,
  ShuttleSauberEinladenTourUebernehmenAction,
  WerkTourKundeSetzenUiAction,
} from '../state/actions';
import {
  PostTourAnkommenAction,
  PostTourFahrerZuordnenAction,
  PostTourFahrzeugZuordnenAction,
  PostTourStartenAction,
} from '../state/binding-actions';
import { getLogistikZugriff, getTourCommands } from '../state/selectors';
import { now, theTour, theWerk } from './command-records';
import { reaction } from './reaction';
import { type Step, dialog, fehler, go, needed, refuse } from './steps';

/**
 * `needed` throws when the record is absent, so a right that is not loaded yet is never mistaken
 * for one that is denied.
 */
const commands = (state: object) => needed(getTourCommands(state), "The tour's commands");
const zugriff = (state: object) => needed(getLogistikZugriff(state), 'The access record');

/** The screens offer only what the driver may do: his rights have changed since. */
function notAllowed(what: string): void {
  console.warn(`BENUTZER DARF TOUR NICHT ${what} (SOWEIT SOLLTE DER BENUTZER NIE GEKOMMEN SEIN)`);
}

/** Any vehicle's code starts the tour: the plate of a lorry differs from that of its trailer. */
export function startTour(state: object): Step[] {
  const { tour_id, ist_gestartet } = theTour(state);
  if (!commands(state).benutzer_kann_starten) {
    notAllowed('STARTEN');
    // Opened for a tour that stands still, that page would let the driver leave without having started.
    return ist_gestartet ? [go('saubere-waesche/dialoge/tour-gestartet')] : [fehler];
  }
  // The start is posted for the site and plant chosen in the state, not for anything that was
  // scanned.
  const { werkId: werk_id, standortId: standort_id } = theWerk(state);
  return [
    PostTourStartenAction({ tourStandortRequest: { tour_id, werk_id, standort_id, timestamp_utc: now() } }),
  ];
}

/**
 * The new driver is the signed-in user himself: his `mitarbeiter_id` from the access record is
 * sent as `fahrer_id`, M2 for example. That record is read only once the right is established.
 */
export function takeOverTour(state: object): Step[] {
  const { tour_id } = theTour(state);
  if (!commands(state).benutzer_kann_fahrer_zuordnen) {
    notAllowed('ÜBERNEHMEN tourCommands.benutzer_kann_fahrer_zuordnen');
    return [fehler];
  }
  const { mitarbeiter_id: fahrer_id } = zugriff(state);
  return [PostTourFahrerZuordnenAction({ tourFahrerRequest: { fahrer_id, tour_id, timestamp_utc: now() } })];
}

/**
 * The order of the three tests decides the outcome. A started tour yields nothing even without the
 * right, and an empty vehicle id yields nothing only for a driver who has it; without the right he
 * gets `fehler`.
 */
export function assignVehicle(state: object, { fahrzeugId: fahrzeug_id }: { fahrzeugId: string }): Step[] {
  const { tour_id, ist_gestartet } = theTour(state);
  // The wrong-vehicle dialog may just have started the tour; that is no refusal.
  if (ist_gestartet) return [];
  if (!commands(state).benutzer_kann_starten) {
    notAllowed('STARTEN');
    return [fehler];
  }
  if (!fahrzeug_id) return [];
  return [
    PostTourFahrzeugZuordnenAction({ tourFahrzeugRequest: { fahrzeug_id, tour_id, timestamp_utc: now() } }),
  ];
}

/** A storage place was scanned where the tour ends; it is where unloading begins. */
export function arrive(state: object, { payload }: { payload: LagerplatzScan }): Step[] {
  const { tour_id, ziel_standort_id } = theTour(state);
  // Being a driver is enough here, unlike in the other decisions. The access record is read only
  // when the right is missing, so with the right it need not be loaded.
  if (!commands(state).benutzer_kann_ankommen && !zugriff(state).ist_fahrer) {
    notAllowed('ANKOMMEN');
    return [fehler];
  }
  const { lagerplatz_id, bereich_id, standort_id, werk_id, werk_ist_lager } = payload;
  // Only the site must match; any plant there will do. For a tour that ends at S2, a place at S1
  // in plant W9 is refused with S1 and W9, the scanned values, and a place at S2 in W9 is
  // accepted.
  if (standort_id !== ziel_standort_id) return refuse('falsches-zielwerk', standort_id, werk_id);
  // Picked field by field, so anything else the scan carries reaches neither the command nor the
  // state.
  const lagerplatz = { lagerplatz_id, bereich_id, standort_id, werk_id, werk_ist_lager };
  // The scanned place becomes the current one along with the command, and the last step clears the
  // selected plant, tour and customer. `theTour` has to be read before that.
  return [
    PostTourAnkommenAction({
      tourStandortRequest: { tour_id, werk_id, standort_id, timestamp_utc: now() },
      optPayload: lagerplatz,
    }),
    GlobalWerkSetzenUiAction({ standortId: standort_id, werkId: werk_id }),
    GlobalLagerplatzSetzenUiAction({ payload: lagerplatz }),
    WerkTourKundeSetzenUiAction({ werk_id: null, tour_id: null, kunde_id: null }),
  ];
}

const name = 'ShuttleSauberEinladenEffects';

/**
 * Arrival takes two actions: the first only opens the dialog, the second brings the scanned place
 * to `arrive`.
 */
export const tourStartReactions = {
  tourStarten$: reaction(name, [ShuttleSauberEinladenTourStartenAction], startTour),
  tourUebernehmen: reaction(name, [ShuttleSauberEinladenTourUebernehmenAction], takeOverTour),
  tourMitAnderemFahrzeugStarten$: reaction(
    name,
    [ShuttleSauberEinladenTourMitAnderemFahrzeugStartenAction],
    assignVehicle,
  ),
  tourAnkommen$: reaction(name, [ShuttleSauberEinladenTourAnkommenAction], () => [dialog('tour-ankommen')]),
  tourAngekommen$: reaction(name, [ShuttleSauberEinladenTourAngekommenAction], arrive),
};

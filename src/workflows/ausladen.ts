import type { ContainerScanRequest } from '../contract/records';
import {
  LastContainerScanContainerClearAction,
  RuecktourLadenAction,
  ShuttleSauberAusladenAllesAusgeladenAction,
  ShuttleSauberAusladenContainerScanAction,
  ShuttleSauberAusladenContainerScanNotFoundAction,
  ShuttleSauberAusladenContainerWiederEinladenAction,
  ShuttleSauberAusladenTourUnbekanntenContainerAusladenAction,
  ShuttleSauberTourAusladenFertigAction,
} from '../state/actions';
import { containerIstAusgeladenAmZielStandort } from '../state/container-status';
import { NotifyScanAction } from '../state/notify';
import { getBelongsToPage, getContainerAufFahrzeug, getLagerplatz } from '../state/selectors';
import { containerScanRequest, lookedUpZyklus, theNumber, theTour, theZyklus } from './command-records';
import { lookUp } from './container-info';
import { reaction } from './reaction';
import { askForLagerplatz, moved, refuseOtherKunde } from './standort-commands';
import { type Step, debug, dialog, fehler, open, refuse } from './steps';

const unload = (record: ContainerScanRequest, action: string) =>
  ({ direction: 'Ausladen', record, callFrom: `AusladenEffects :: ${action}` }) as const;

/** Without a storage place nothing can be sent. Where no dialog tells him, the driver has to feel it. */
const noLagerplatz: Step[] = [fehler];

/** A container of the tour's data. */
export function unloadPlanned(state: object): Step[] {
  const name = 'ShuttleSauberAusladenContainerScanAction';
  const zyklus = theZyklus(state);
  const trace = debug(`SHUTTLE_SAUBER_AUSLADEN_CONTAINER_SCAN_ACTION CNr. ${zyklus.container_nummer}`);
  if (containerIstAusgeladenAmZielStandort(zyklus, theTour(state))) {
    return [...trace, ...debug('AUSLADEN - Schon draußen!'), ...refuse('container-schon-ausgeladen')];
  }
  if (!getBelongsToPage(state)(zyklus)) return [...trace, ...refuseOtherKunde()];
  if (!getLagerplatz(state)?.lagerplatz_id) return [...trace, askForLagerplatz(name)];
  return [...trace, ...moved(state, unload(containerScanRequest(state, 'plannedUnload'), name))];
}

/** A number outside the tour's data: an empty container that the tour carries, or none of its business. */
export function unloadUnknown(state: object): Step[] {
  const name = 'ShuttleSauberAusladenContainerScanNotFoundAction';
  const trace = debug('Ausladen!', NotifyScanAction);
  const number = theNumber(state);
  if (!theTour(state).leer_container_nummern.includes(number)) {
    return [...trace, ...refuse('container-nicht-in-tour'), ...lookUp(state, number)];
  }
  if (!getLagerplatz(state)) return [...trace, ...noLagerplatz];
  const movement = unload(containerScanRequest(state, 'emptyUnload'), name);
  return [...trace, ...moved(state, { ...movement, container: 'leercontainer' })];
}

/** The driver unloads a container that isn't in the tour, with its use unchanged. */
export function unloadUnplanned(state: object): Step[] {
  const name = 'ShuttleSauberAusladenTourUnbekanntenContainerAusladenAction';
  const trace = debug('Unbekannten Container ausladen!', NotifyScanAction);
  if (!lookedUpZyklus(state)) return [...trace, fehler];
  const steps = getLagerplatz(state)
    ? moved(state, unload(containerScanRequest(state, 'unplannedUnload'), name))
    : noLagerplatz;
  // The page is opened first: it would wipe a refusal's dialog off the screen.
  return [...trace, open('saubere-waesche/tour'), ...steps, LastContainerScanContainerClearAction()];
}

/** An unloaded container goes back onto the vehicle. */
export function loadAgain(state: object): Step[] {
  const name = 'ShuttleSauberAusladenContainerWiederEinladenAction';
  if (!getLagerplatz(state)) return noLagerplatz;
  return moved(state, { ...unload(containerScanRequest(state, 'loadAgain'), name), direction: 'Einladen' });
}

export function askWhetherUnloaded(state: object): Step[] {
  const allUnloaded = getContainerAufFahrzeug(state) === 0;
  return [dialog(allUnloaded ? 'alles-ausgeladen' : 'noch-nicht-alle-container-ausgeladen')];
}

export function finishUnloading(state: object): Step[] {
  const { ist_hinfahrt, rueckfahrt_id } = theTour(state);
  // The return trip has to be chosen, not only loaded: the next commands would carry the outward trip's vehicle, and the
  // tour page would load that trip again.
  return [ist_hinfahrt && rueckfahrt_id ? RuecktourLadenAction(rueckfahrt_id) : open('home')];
}

const name = 'ShuttleSauberAusladenEffects';

export const ausladenReactions = {
  containerScanAction$: reaction(name, [ShuttleSauberAusladenContainerScanAction], unloadPlanned),
  ausladenContainerScanNotFound$: reaction(
    name,
    [ShuttleSauberAusladenContainerScanNotFoundAction],
    unloadUnknown,
  ),
  TourUnbekanntenContainerAusladenAction$: reaction(
    name,
    [ShuttleSauberAusladenTourUnbekanntenContainerAusladenAction],
    unloadUnplanned,
  ),
  containerWiederEinladenAction$: reaction(
    name,
    [ShuttleSauberAusladenContainerWiederEinladenAction],
    loadAgain,
  ),
  allesAusgeladenAction$: reaction(name, [ShuttleSauberAusladenAllesAusgeladenAction], askWhetherUnloaded),
  tourAusladenFertigAction$: reaction(name, [ShuttleSauberTourAusladenFertigAction], finishUnloading),
};

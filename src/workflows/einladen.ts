/*
 * Decides what happens when a container is scanned while a tour is being loaded, and when loading
 * ends. Each decision reads the state and returns a list of steps: a refusal, a question for the
 * storage place, or a command built from a request record and passed through moved. The checks run
 * before the record is built, because building it throws when a needed part of the state is
 * missing. A scan outside the tour's data first starts a lookup, and loading such a container
 * unplanned depends on that answer. The table at the end ties the decisions to their actions.
 */
import type { ContainerScanRequest } from '../contract/records';
import {
  LastContainerScanContainerClearAction,
  ShuttleSauberEinladenAllesEingeladenAction,
  ShuttleSauberEinladenContainerScanAction,
  ShuttleSauberEinladenContainerScanNotFoundAction,
  ShuttleSauberEinladenContainerWiederAusladenAction,
  ShuttleSauberEinladenLeercontainerAction,
  ShuttleSauberEinladenTourUnbekanntenContainerEinladenAction,
  ShuttleSauberTourEinladenFertigAction,
} from '../state/actions';
import { PostTourEinladenFertigAction } from '../state/binding-actions';
import { containerIstEingeladenAmStartStandort, containerIstGewogen } from '../state/container-status';
import {
  getBelongsToPage,
  getLagerplatz,
  getLastContainerScan,
  getLastContainerScanNumber,
} from '../state/selectors';
import { containerScanRequest, lookedUpZyklus, now, theNumber, theTour, theZyklus } from './command-records';
import { lookUp } from './container-info';
import { lastCommandReactions } from './last-command';
import { reaction } from './reaction';
import { askForLagerplatz, moved, refuseOtherKunde } from './standort-commands';
import { type Step, debug, dialog, event, fehler, refuse, tell } from './steps';
import { tourStartReactions } from './tour-start';

/** Loading asks only whether the place is a warehouse; a works picked from the list tells as much as a code. */
const knowsPlace = (state: object) => typeof getLagerplatz(state)?.werk_ist_lager === 'boolean';

/**
 * The action's name goes into callFrom, so a command can be traced back to the decision that sent
 * it.
 */
const load = (record: ContainerScanRequest, action: string) =>
  ({ direction: 'Einladen', record, callFrom: `EinladenEffects :: ${action}` }) as const;

/** A container of the tour's data. */
export function loadPlanned(state: object): Step[] {
  const name = 'ShuttleSauberEinladenContainerScanAction';
  const zyklus = theZyklus(state);
  const tour = theTour(state);
  const lagerplatz = getLagerplatz(state);
  const trace = debug(`SHUTTLE_SAUBER_EINLADEN_CONTAINER_SCAN_ACTION CNr. ${zyklus.container_nummer}`);

  // Without a storage place this is null, so the weighing check is skipped and a container not yet
  // loaded gets as far as the question for the place.
  const atWerk = lagerplatz && !lagerplatz.werk_ist_lager;
  // Comes before the check for loaded containers: at a works, one that is loaded but not weighed
  // is sent to the scales first.
  if (tour.ist_shuttle_tour && atWerk && !containerIstGewogen(zyklus, tour)) {
    return [...trace, ...refuse('container-muss-erst-gewogen-werden')];
  }
  if (containerIstEingeladenAmStartStandort(zyklus, tour)) {
    // Its dialog offers to unload the container again, and that needs a real storage place.
    const next = lagerplatz?.lagerplatz_id ? dialog('container-schon-eingeladen') : askForLagerplatz(name);
    return [...trace, ...debug('EINLADEN - Schon drin!'), fehler, next];
  }
  // Asked before the place, so the driver doesn't have to scan a place for a container that is
  // refused anyway.
  if (!getBelongsToPage(state)(zyklus)) return [...trace, ...refuseOtherKunde()];
  if (!knowsPlace(state)) return [...trace, askForLagerplatz(name)];
  return [...trace, ...moved(state, load(containerScanRequest(state, 'plannedLoad'), name))];
}

/** A number outside the tour's data. */
export function loadUnknown(state: object): Step[] {
  const trace = debug('EINLADEN - Schon drin!');
  const number = theNumber(state);
  // The tour's empty containers count as loaded, since they are listed by number alone and have no
  // cycle in the tour's data to check.
  if (theTour(state).leer_container_nummern.includes(number)) {
    return [...trace, ...refuse('container-schon-eingeladen')];
  }
  // The lookup starts along with the dialog; its answer supplies the cycle that loadUnplanned
  // needs if the driver takes the container.
  return [...trace, ...refuse('einladen-unbekannter-container'), ...lookUp(state, number)];
}

/** The driver takes a container along that isn't planned for the tour, with its use unchanged. */
export function loadUnplanned(state: object): Step[] {
  const name = 'ShuttleSauberEinladenTourUnbekanntenContainerEinladenAction';
  const trace = debug('Unbekannten Container einladen!');
  // There is no single cycle while the lookup is unanswered, or when it found none or several.
  // Building the record would then throw.
  if (!lookedUpZyklus(state)) return [...trace, fehler];
  if (!knowsPlace(state)) return [...trace, askForLagerplatz(name)];

  const record = containerScanRequest(state, 'unplannedLoad');
  const message = 'Einladen nicht möglich. Tour besitzt kein Fahrzeug.';
  // Added only if the record has no vehicle; moved refuses such a record by itself, and these
  // steps record the case and tell the driver the reason.
  const noVehicle = [
    event('UnbekanntenContainerEinladenAction', { type: name, message, item: JSON.stringify(record) }),
    tell(message),
  ];
  // The last scan is cleared at the end whether the command was sent or refused.
  return [
    ...trace,
    ...moved(state, load(record, name)),
    ...(record.fahrzeug_id == null ? noVehicle : []),
    LastContainerScanContainerClearAction(),
  ];
}

/** The driver says that the scanned container is empty. */
export function loadEmpty(state: object): Step[] {
  const name = 'ShuttleSauberEinladenLeercontainerAction';
  const number = getLastContainerScanNumber(state);
  const trace = debug(`SHUTTLE_SAUBER_EINLADEN_LEERCONTAINER_ACTION CNr. ${number}`);
  if (!knowsPlace(state)) return [...trace, askForLagerplatz(name)];
  const movement = load(containerScanRequest(state, 'emptyLoad'), name);
  // Handed to moved instead of being appended, so a refused command leaves the scan in place.
  const then = [LastContainerScanContainerClearAction()];
  return [...trace, ...moved(state, { ...movement, container: 'leercontainer', then })];
}

/** A loaded container is to come off the vehicle again where it was loaded. */
export function unloadAgain(state: object): Step[] {
  const name = 'ShuttleSauberEinladenContainerWiederAusladenAction';
  if (!knowsPlace(state)) return [askForLagerplatz(name)];
  const planned = getLastContainerScan(state);
  // A container without a cycle can come off only if its number is among the tour's empty ones.
  if (!planned && !theTour(state).leer_container_nummern.includes(theNumber(state))) return [fehler];
  // With a cycle the record names container, cycle and customer; without one it holds the number
  // and marks the container as empty. Both name the tour's start site.
  const record = containerScanRequest(state, planned ? 'plannedUnloadAgain' : 'emptyUnloadAgain');
  // The direction must follow the spread, because load has already set it to Einladen.
  return moved(state, { ...load(record, name), direction: 'Ausladen' });
}

/**
 * The payload says whether the transport list is to be printed.
 */
export function finishLoading(
  state: object,
  { payload: transportliste_drucken }: { payload: boolean },
): Step[] {
  const lagerplatz = getLagerplatz(state);
  // knowsPlace already covers a missing place, but the compiler can't conclude that from its
  // result, so the explicit test is what allows the destructuring below.
  if (!lagerplatz || !knowsPlace(state)) return [askForLagerplatz('ShuttleSauberTourEinladenFertigAction')];
  const { standort_id, werk_id } = lagerplatz;
  const { tour_id } = theTour(state);
  return [
    dialog('tour-starten'),
    PostTourEinladenFertigAction({
      tourTransportlisteRequest: {
        tour_id,
        transportliste_drucken,
        timestamp_utc: now(),
        standort_id,
        werk_id,
      },
    }),
  ];
}

/**
 * Names the whole group for reaction; inside the functions above, a local name with the action's
 * name hides it.
 */
const name = 'ShuttleSauberEinladenEffects';

/**
 * Two groups from other modules are spread in. If a key occurs twice the later entry replaces the
 * earlier one without notice, so keys must stay distinct across all three.
 */
export const einladenReactions = {
  containerScanAction$: reaction(name, [ShuttleSauberEinladenContainerScanAction], loadPlanned),
  einladenContainerScanNotFound$: reaction(
    name,
    [ShuttleSauberEinladenContainerScanNotFoundAction],
    loadUnknown,
  ),
  TourUnbekanntenContainerEinladenAction$: reaction(
    name,
    [ShuttleSauberEinladenTourUnbekanntenContainerEinladenAction],
    loadUnplanned,
  ),
  einladenLeercontainerAction$: reaction(name, [ShuttleSauberEinladenLeercontainerAction], loadEmpty),
  ...lastCommandReactions,
  containerWiederAusladenAction$: reaction(
    name,
    [ShuttleSauberEinladenContainerWiederAusladenAction],
    unloadAgain,
  ),
  allesEingeladenAction$: reaction(name, [ShuttleSauberEinladenAllesEingeladenAction], () => [
    dialog('alles-eingeladen'),
  ]),
  tourEinladenFertigAction$: reaction(name, [ShuttleSauberTourEinladenFertigAction], finishLoading),
  ...tourStartReactions,
};

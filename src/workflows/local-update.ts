import type { ContainerScanRequest } from '../contract/records';
import {
  LastContainerScanContainerCustomerAction,
  LastContainerScanContainerRueckmeldungErfolgreichAction,
} from '../state/actions';
import * as binding from '../state/binding-actions';
import { ClearSelectKunde } from '../state/entities';
import { listSelectors } from '../state/fenro-manager';
import { getKundenSelectedId, getLogistikZugriff, getTour } from '../state/selectors';
import { containerCommands } from './container-commands';
import { type LocalCommand, type Outcome, carryOut, isRepeat } from './local-commands';
import { LocalTour } from './local-tour';
import { reaction } from './reaction';
import { type Step, erfolgreich, fehler } from './steps';

const requestOf = (action: LocalCommand) =>
  action.containerScanRequest ?? action.tourStandortRequest ?? action.abholungKundeFertigRequest;

/** A command may have waited until the driver was on his next tour, which is none of its business. */
function isOfTour(state: object, action: LocalCommand): boolean {
  const tourId = getTour(state)?.tour_id;
  return !!tourId && requestOf(action)?.tour_id === tourId;
}

const userId = (state: object) => getLogistikZugriff(state)?.system_benutzer_id;

const clearLastScan = () => [
  LastContainerScanContainerCustomerAction({ payload: null }),
  LastContainerScanContainerRueckmeldungErfolgreichAction(),
];

function scanAnswered(state: object, local: LocalTour, request: ContainerScanRequest): Step[] {
  const { container_nummer, timestamp_utc } = request;
  const user = userId(state);
  const letzte_scans = { ...local.tour.letzte_scans, ...(user && { [user]: container_nummer! }) };
  local.tour = { ...local.tour, letzte_scans, modified_on_utc: timestamp_utc };
  return [erfolgreich, ...local.changes(), ...clearLastScan()];
}

/** The command is on its way all the same; the phone can't tell what becomes of it. */
function scanUnforeseen(action: LocalCommand, outcome: Outcome): Step[] {
  const { ist_leercontainer, container_nummer } = action.containerScanRequest!;
  if (outcome === 'again' && ist_leercontainer) {
    console.warn('Kein sauberer Container und kein Leercontainer?? Was soll es dann sein?');
    return [];
  }
  if (action.type === binding.PostContainerBeimKundenEinladenAction.type) {
    console.warn('WIEDER EINLADEN EINES SAUBERE WÄSCHE CONTAINERS BEIM KUNDEN MUSS NOCH ERGÄNZT WERDEN!!');
    return [fehler];
  }
  if (action.type === binding.PostContainerBeimKundenAusladenAction.type) {
    console.warn('WIEDER AUSLADEN EINES SCHMUTZWÄSCHE CONTAINERS BEIM KUNDEN MUSS NOCH ERGÄNZT WERDEN!!');
    return [fehler];
  }
  throw new Error(`The container ${container_nummer} is not among the tour's cycles.`);
}

/**
 * Answers a command on the phone's own records, long before the back end does. Only its first pass is the driver's
 * act: the request manager hands a waiting command out again and again, while he is on to other containers.
 */
export function updateLocally(state: object, action: LocalCommand): Step[] {
  if (isRepeat(action)) return restore(state, [action]);
  if (!isOfTour(state, action)) return [];
  const local = new LocalTour(state);
  const outcome = carryOut(local, action, userId(state));
  const { containerScanRequest, abholungKundeFertigRequest } = action;
  if (containerScanRequest) {
    return outcome === 'done'
      ? scanAnswered(state, local, containerScanRequest)
      : scanUnforeseen(action, outcome);
  }
  if (!abholungKundeFertigRequest) return local.changes();
  if (outcome === 'missing') throw new Error("The pick-up is not among the tour's.");
  const isSelected = getKundenSelectedId(state) === abholungKundeFertigRequest.kunde_id;
  return [...local.changes(), ...(isSelected ? [ClearSelectKunde()] : []), ...clearLastScan()];
}

/**
 * What the waiting commands change, in the order in which the back end will carry them out. `isNewData`: the tour's
 * cycles have just been loaded, and have yet to leave and to arrive with it.
 */
function restore(state: object, first: LocalCommand[], isNewData = false): Step[] {
  const waiting = [...listSelectors.commandStack(state), ...listSelectors.commandQueue(state)];
  const commands = [...first, ...waiting.map((request) => request.action as LocalCommand)];
  const own = commands.filter((command) => isOfTour(state, command));
  if (!own.length) return [];
  const local = new LocalTour(state);
  const types = new Set(own.map((command) => command.type));
  if (isNewData && types.has(binding.PostTourStartenAction.type)) {
    local.tour = { ...local.tour, ist_gestartet: false };
  }
  if (isNewData && types.has(binding.PostTourAnkommenAction.type)) {
    local.tour = { ...local.tour, ist_angekommen: false };
  }
  for (const command of own) carryOut(local, command, userId(state));
  return local.changes();
}

/**
 * An answer knows nothing yet of the commands that wait. Left as it comes, it would take loaded containers off the
 * vehicle and the vehicle off the road, and the next scan would be judged by that.
 */
export function completeAnswer(state: object, { type }: { type: string }): Step[] {
  return restore(state, [], type === binding.GetTourDataSetErfolgreichAction.type);
}

const name = 'ApiLogikEffects';

export const localUpdateReactions = {
  commands$: reaction(
    name,
    [
      ...containerCommands,
      binding.PostTourStartenAction,
      binding.PostTourAnkommenAction,
      binding.PostAbholungKundeFertigAction,
    ],
    updateLocally,
  ),
  answers$: reaction(
    name,
    [
      binding.GetTourErfolgreichAction,
      binding.GetTourCommandsErfolgreichAction,
      binding.GetTourDataSetErfolgreichAction,
      binding.GetZyklusErfolgreichAction,
    ],
    completeAnswer,
  ),
};

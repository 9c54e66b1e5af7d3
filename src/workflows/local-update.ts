import type { Action, ActionCreator } from '@ngrx/store';
import type {
  ContainerScanRequest,
  ContainerZyklusScan,
  ContainerZyklusScanDataSet,
} from '../contract/records';
import {
  AppInitAction,
  LastContainerScanContainerCustomerAction,
  LastContainerScanContainerRueckmeldungErfolgreichAction,
} from '../state/actions';
import {
  type TourAnswer,
  getAcceptedMeanwhile,
  getNewerAnswers,
  getWaitingCommands,
} from '../state/accepted-commands';
import { isOutdated } from '../state/asked-for';
import * as binding from '../state/binding-actions';
import {
  AddZyklen,
  ClearSelectKunde,
  RemoveZyklen,
  UpdateAbholungen,
  UpdateTour,
  UpdateTourCommands,
  UpdateZyklen,
} from '../state/entities';
import { getKundenSelectedId, getTour, getTourFahrzeug } from '../state/selectors';
import { jsonText } from '../state/storage-mirror';
import { containerCommands } from './container-commands';
import { type LocalCommand, type Outcome, carryOut } from './local-commands';
import { LocalTour } from './local-tour';
import { reaction } from './reaction';
import { type Step, erfolgreich, fehler, later } from './steps';
import { TourInPauseNeuLadenAction } from './tour-reload';

const requestOf = (action: LocalCommand) =>
  action.containerScanRequest ?? action.tourStandortRequest ?? action.abholungKundeFertigRequest;

/** A command may have waited until the driver was on his next tour, which is none of its business. */
function isOfTour(state: object, action: LocalCommand): boolean {
  const tourId = getTour(state)?.tour_id;
  return !!tourId && requestOf(action)?.tour_id === tourId;
}

const clearLastScan = () => [
  LastContainerScanContainerCustomerAction({ payload: null }),
  LastContainerScanContainerRueckmeldungErfolgreichAction(),
];

function scanAnswered(local: LocalTour, request: ContainerScanRequest): Step[] {
  local.keepLastScan(request);
  local.tour = { ...local.tour, modified_on_utc: request.timestamp_utc };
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
  if (action.fenroManager?.traceId) return restore(state, action);
  if (!isOfTour(state, action)) return [];
  const local = new LocalTour(state);
  const outcome = carryOut(local, action, false);
  const { containerScanRequest, abholungKundeFertigRequest } = action;
  if (containerScanRequest) {
    return outcome === 'done' ? scanAnswered(local, containerScanRequest) : scanUnforeseen(action, outcome);
  }
  if (!abholungKundeFertigRequest) return local.changes();
  if (outcome === 'missing') throw new Error("The pick-up is not among the tour's.");
  const isSelected = getKundenSelectedId(state) === abholungKundeFertigRequest.kunde_id;
  return [...local.changes(), ...(isSelected ? [ClearSelectKunde()] : []), ...clearLastScan()];
}

/** The given commands, and those that wait behind them, in the order in which the back end carries them out. */
function repeat(state: object, first: readonly LocalCommand[], answer?: Answer): LocalTour | null {
  const commands = [...first, ...(getWaitingCommands(state) as readonly LocalCommand[])];
  const own = commands.filter((command) => isOfTour(state, command));
  if (!own.length) return null;
  const local = new LocalTour(state);
  // The store takes only what a single cycle carries. Where it has no word of a scan, the phone's own stamp would speak for it.
  const zyklus = answer?.containerZyklusScan;
  if (zyklus && local.zyklus(zyklus.container_nummer)?.container_zyklus_id === zyklus.container_zyklus_id)
    local.keep(zyklus);
  const has = ({ type }: { type: string }) => own.some((command) => command.type === type);
  const isNewData = answer && (answer.containerZyklusScan || answer.containerZyklusScanDataSet);
  // Cycles that have just been loaded have yet to leave and to arrive with the tour.
  if (isNewData && has(binding.PostTourStartenAction)) local.tour = { ...local.tour, ist_gestartet: false };
  if (isNewData && has(binding.PostTourAnkommenAction)) local.tour = { ...local.tour, ist_angekommen: false };
  for (const command of own) {
    carryOut(local, command, true);
    // Sent again, a command may be older than the last scan; an answer is older than all of them.
    if (answer && command.containerScanRequest) local.keepLastScan(command.containerScanRequest);
  }
  return local;
}

const restore = (state: object, ...first: LocalCommand[]) => repeat(state, first)?.changes() ?? [];

/**
 * A command is on disk a moment before what it changes. After a battery that ended in between, the driver's next scan would
 * be judged as if the one before had never been.
 */
export const catchUp = (state: object) => restore(state);

interface Answer extends TourAnswer {
  containerZyklusScan?: ContainerZyklusScan | null;
  containerZyklusScanDataSet?: ContainerZyklusScanDataSet | null;
}

const ofCycles = [AddZyklen, RemoveZyklen, UpdateZyklen, UpdateAbholungen];

/** The same question, once its answer can't lack the accepted commands any more. */
const askAgain = (query: (ids: never) => Action) => (answer: Answer, wait: number) =>
  later(wait, query(answer as never));

/** What each answer brings of the records' changes, and how what it may lack is asked for. */
const answers: Record<
  string,
  { brings: readonly ActionCreator[]; again: (answer: Answer, wait: number) => Step }
> = {
  [binding.GetTourErfolgreichAction.type]: {
    brings: [UpdateTour],
    again: askAgain(binding.GetTourAction),
  },
  [binding.GetTourCommandsErfolgreichAction.type]: {
    brings: [UpdateTourCommands],
    again: askAgain(binding.GetTourCommandsAction),
  },
  [binding.GetTourDataSetErfolgreichAction.type]: {
    brings: ofCycles,
    again: () => TourInPauseNeuLadenAction(),
  },
  [binding.GetZyklusErfolgreichAction.type]: { brings: ofCycles, again: askAgain(binding.GetZyklusAction) },
};

/** Of a command that the phone can't carry out itself, no comparison tells whether the answer knows it. */
function mayLack({ containerZyklusScan }: Answer, command: LocalCommand, agrees: boolean): boolean {
  const isAbout =
    !containerZyklusScan ||
    command.containerScanRequest?.container_nummer === containerZyklusScan.container_nummer;
  return isAbout && !(agrees && requestOf(command));
}

/**
 * On a slow line a whole tour takes longer than a single container, and would undo what the phone has learnt of it
 * meanwhile.
 */
function overtaken(state: object, answer: Answer): Action[] {
  const newer = getNewerAnswers(state);
  const cycles = answer.containerZyklusScanDataSet
    ? newer
    : newer.some(({ type }) => type === binding.GetTourDataSetErfolgreichAction.type)
      ? [answer]
      : [];
  return cycles.flatMap(({ containerZyklusId }) =>
    containerZyklusId ? binding.GetZyklusAction({ containerZyklusId }) : [],
  );
}

/**
 * An answer knows nothing of the commands that wait, nor perhaps of those accepted just before or while it was on its
 * way: a page asks for the tour just when its first scan goes out. Left as it comes, it would take loaded containers off
 * the vehicle, and the vehicle off the road or back onto it, and the next scan would be judged by that.
 *
 * It may also be right, as somebody else has been at work since. So where it doesn't agree it is asked for once more.
 */
export function completeAnswer(state: object, answer: Answer): Step[] {
  // The driver has gone on to another tour: with his commands there any answer about the former one would agree.
  if (isOutdated(state, answer)) return [];
  const tourId = getTourFahrzeug(state)?.tour_id;
  const accepted = getAcceptedMeanwhile(state).filter((command) => binding.tourOfCommand(command) === tourId);
  const { brings, again } = answers[answer.type];
  const local = repeat(state, accepted, answer);
  const zyklus = answer.containerZyklusScan;
  const changes = local?.changes(zyklus?.container_nummer) ?? [];
  const isBrought = ({ type }: Action) => brings.some((creator) => creator.type === type);
  const missing = changes.filter(isBrought);
  // The containers may have come before their tour, without which nothing can be carried out on them.
  const earlier = answer.type === binding.GetTourErfolgreichAction.type ? restore(state) : [];
  const agrees = zyklus
    ? jsonText(local?.zyklus(zyklus.container_nummer)) === jsonText(zyklus)
    : !!local && !missing.length;
  const lacking = accepted.filter((command) => mayLack(answer, command, agrees));
  const wait = Math.ceil(Math.max(...lacking.map(({ until }) => until)) - performance.now());
  return [
    ...missing,
    ...earlier.filter((change) => !isBrought(change)),
    ...(lacking.length ? [again(answer, wait)] : []),
    ...overtaken(state, answer),
  ];
}

const name = 'ApiLogikEffects';

export const localUpdateReactions = {
  start$: reaction(name, [AppInitAction], catchUp),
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

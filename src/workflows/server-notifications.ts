import {
  type AbholungEntity,
  type CommandFailedNotification,
  type CommandSucceededNotification,
  type ContainerZyklusScanEntity,
  type LieferauftragEntity,
  type LieferungEntity,
  LogistikEntityTypes,
  type ReadModelUpdatedNotification,
  type TourEntity,
  containerZyklusEvents,
  tourContainerEvents,
} from '../contract/notifications';
import { operations } from '../contract/operations';
import type { Tour } from '../contract/records';
import { ZugriffeLadenAction } from '../session/zugriff';
import { wasAccepted } from '../state/accepted-commands';
import * as app from '../state/actions';
import {
  GetTourAction,
  GetTourDataSetAction,
  GetTourScanInfosAction,
  GetZyklusAction,
  bindingActions,
} from '../state/binding-actions';
import { getCommandQueueCount, getCommandStackCount } from '../state/fenro-manager';
import { CommandStackAddAction } from '../state/fenro-manager-actions';
import type { RequestAction, RequestError } from '../state/fenro-manager-requests';
import { WebsocketVerbundenAction } from '../state/hub';
import * as hub from '../state/hub-notifications';
import {
  getKunden,
  getKundenLoaded,
  getLastContainerScanContainerZyklusId,
  getLogistikZugriff,
  getTour,
  getTourFahrzeug,
  getTourLoading,
  getZyklen,
  getlastContainerScanTraceIdentifier,
} from '../state/selectors';
import { reaction } from './reaction';
import { type Step, fehler } from './steps';
import { TourInPauseNeuLadenAction, TourNeuLadenAction, nextTours, wholeTour } from './tour-reload';

interface Change {
  payload: ReadModelUpdatedNotification;
  timestamp_utc: string;
}

const types = LogistikEntityTypes;
const typeOf = ({ payload }: Change) => payload.entity_type.toUpperCase();
const entityOf = <Entity>({ payload }: Change): Entity => JSON.parse(payload.entity);

/** Whether a container has been loaded or unloaded on a tour. */
const isTourScan = ({ payload }: Change) => tourContainerEvents.includes(payload.reason);

/** While commands wait, the phone's own records are ahead of the back end's. */
const isBehind = (state: object) => getCommandQueueCount(state) > 0;

/** Whether the phone has a record in the state that a notification is about. The two sides write times differently. */
const isCurrent = (held: { modified_on_utc: string }, { timestamp_utc }: Change) =>
  Date.parse(held.modified_on_utc) === Date.parse(timestamp_utc);

/** The back end's read model shows the last scan, or any change of the tour's containers. */
export function confirmScan(state: object, change: Change): Step[] {
  const isScan =
    typeOf(change) === types.CONTAINER_ZYKLUS_SCAN && containerZyklusEvents.includes(change.payload.reason);
  if (isBehind(state) || !isScan) return [];
  const { container_zyklus_id, container_nummer } = entityOf<ContainerZyklusScanEntity>(change);
  const scanned = getLastContainerScanContainerZyklusId(state);
  const isMeant =
    scanned === container_zyklus_id ||
    (!scanned && !!getlastContainerScanTraceIdentifier(state)) ||
    Object.hasOwn(getZyklen(state), container_nummer);
  return isMeant ? [app.LastContainerScanReadModelUpdateAction()] : [];
}

function zyklusChanged(state: object, change: Change): Step[] {
  const { container_zyklus_id, container_nummer, tour_id_liste } =
    entityOf<ContainerZyklusScanEntity>(change);
  const tourId = getTourFahrzeug(state)?.tour_id;
  const held = getZyklen(state)[container_nummer];
  const isOfTour = !!tourId && !!tour_id_liste?.includes(tourId);
  if (!isOfTour && (!held || isCurrent(held, change))) return [];
  return [GetZyklusAction({ containerZyklusId: container_zyklus_id })];
}

/** Null while it is on its way: what comes may be older than the news, and would undo what the phone knows. */
const sureTour = (state: object) => (getTourLoading(state) ? null : getTour(state));

/**
 * Whether the tour's record says what a scan has changed. Empty containers are no more than numbers of the tour: nothing else
 * tells that somebody has moved one. A container loaded opens an unloaded tour again.
 */
function knowsScan(tour: Tour, change: Change): boolean {
  const { leer_container_nummern: held, ist_ausgeladen } = tour;
  const { leer_container_nummern: numbers = held } = entityOf<TourEntity>(change);
  const isOpened = ist_ausgeladen && change.payload.reason === tourContainerEvents[0];
  return !isOpened && numbers.length === held.length && numbers.every((nummer) => held.includes(nummer));
}

function tourChanged(state: object, change: Change): Step[] {
  const tourId = getTourFahrzeug(state)?.tour_id;
  const isScan = isTourScan(change);
  const tour_id = entityOf<TourEntity | null>(change)?.tour_id;
  if (!tour_id) return [];
  if (!tourId || tour_id !== tourId) return isScan ? [] : nextTours(state, tour_id);
  // Arrived here, it may belong to the list without standing in it yet.
  if (!isScan) return [app.GetTourUiAction(), ...nextTours(state)];
  const tour = sureTour(state);
  return [
    ...(tour && isCurrent(tour, change) ? [] : [GetTourScanInfosAction({ tourId })]),
    ...(tour && knowsScan(tour, change) ? [] : [GetTourAction({ tourId })]),
  ];
}

function stopChanged(state: object, change: Change): Step[] {
  const tourId = getTourFahrzeug(state)?.tour_id;
  return tourId && entityOf<AbholungEntity | LieferungEntity>(change).tour_ids?.includes(tourId)
    ? wholeTour()
    : [];
}

function orderChanged(state: object, change: Change): Step[] {
  const tourId = getTourFahrzeug(state)?.tour_id;
  const isOfTour =
    !getKundenLoaded(state) ||
    Object.hasOwn(getKunden(state), entityOf<LieferauftragEntity>(change).kunde_id);
  return tourId && isOfTour ? [GetTourDataSetAction({ tourId })] : [];
}

/** The driver's own scans come back as notifications, and the phone's records have them already. */
function isScanKnown(state: object, change: Change): boolean {
  if (typeOf(change) === types.TOUR) {
    const tour = sureTour(state);
    return !!tour && isTourScan(change) && knowsScan(tour, change);
  }
  if (typeOf(change) !== types.CONTAINER_ZYKLUS_SCAN) return false;
  const held = getZyklen(state)[entityOf<ContainerZyklusScanEntity>(change).container_nummer];
  return !!held && isCurrent(held, change);
}

/** Only what a notification is about is loaded again. */
function changed(state: object, change: Change): Step[] {
  switch (typeOf(change)) {
    case types.CONTAINER_ZYKLUS_SCAN:
      return zyklusChanged(state, change);
    case types.TOUR:
      return tourChanged(state, change);
    case types.ABHOLUNG:
    case types.LIEFERUNG:
      return stopChanged(state, change);
    default:
      return [];
  }
}

export function readModelChanged(state: object, change: Change): Step[] {
  if (typeOf(change) === types.LIEFERAUFTRAG) return orderChanged(state, change);
  if (!isBehind(state)) return changed(state, change);
  if (isScanKnown(state, change) || !changed(state, change).length) return [];
  return [isTourScan(change) ? TourInPauseNeuLadenAction() : TourNeuLadenAction()];
}

function isOfLastScan(state: object, { trace_identifier }: { trace_identifier: string }): boolean {
  return !!trace_identifier && trace_identifier === getlastContainerScanTraceIdentifier(state);
}

export function commandSucceeded(
  state: object,
  { payload }: { payload: CommandSucceededNotification },
): Step[] {
  if (payload.command_type === 'TourFahrzeugZuordnenCommand') {
    return [app.GetContainerScanStandortTourFahrzeugNaechsteUiAction()];
  }
  if (isBehind(state) || !isOfLastScan(state, payload)) return [];
  return [app.LastContainerScanCommandSucceededAction()];
}

export function commandFailed(
  state: object,
  { payload, userId }: { payload: CommandFailedNotification; userId?: string | null },
): Step[] {
  const isLast = isOfLastScan(state, payload);
  const isOwn = !!userId && userId === getLogistikZugriff(state)?.system_benutzer_id;
  // On a slow line the failure is reported before the answer that would tell whose command it was.
  const mayBeOurs = isOwn && (getCommandStackCount(state) > 0 || !payload.trace_identifier);
  // Of two quick scans the first may fail when the second has long been accepted.
  if (!isLast && !mayBeOurs && !wasAccepted(state, payload.trace_identifier)) return [];
  // With further scans waiting, the page would show the failure beside the newest of them.
  const isShown = isLast && !isBehind(state);
  return [fehler, ...(isShown ? [app.LastContainerScanCommandFailedAction()] : []), TourNeuLadenAction()];
}

/**
 * Sent again, a command may have been carried out the first time. What somebody else has done since was reported before the phone
 * knew that, and passed for older than the command.
 */
export function commandSent(_: object, { action }: { action: RequestAction }): Step[] {
  return action.fenroManager?.failedRequests ? [TourInPauseNeuLadenAction()] : [];
}

const commands = operations.filter((row) => row.registered && row.record);
const recordNames = new Map(commands.map((row) => [bindingActions(row).failure.type, row.record!]));

/** Any other failure is only the line's: the command is sent again. */
export function commandRefused(state: object, action: { type: string; payload: RequestError }): Step[] {
  const { payload } = action;
  const record = (action as Record<string, unknown>)[recordNames.get(action.type)!] as TourEntity | null;
  const isRefused = typeof payload === 'object' && payload.status === 400;
  const tourId = getTour(state)?.tour_id;
  return isRefused && tourId && record?.tour_id === tourId ? [fehler, TourNeuLadenAction()] : [];
}

export const appStateWsReactions = {
  zugriff$: reaction('AppStateWSEffects', [hub.ZugriffUpdatedAction], (state, { systemBenutzerId }) => {
    const own = getLogistikZugriff(state)?.system_benutzer_id;
    return own && own === systemBenutzerId ? [ZugriffeLadenAction()] : [];
  }),
};

const name = 'TourWSEffects';

export const tourWsReactions = {
  containerScanUpdated$: reaction(name, [hub.ReadModelUpdatedAction], confirmScan),
  // What somebody has loaded or unloaded meanwhile was reported to nobody.
  verbunden$: reaction(name, [WebsocketVerbundenAction], (state) => [
    TourNeuLadenAction(),
    ...nextTours(state),
  ]),
  readModel$: reaction(name, [hub.ReadModelAction], readModelChanged),
  commandSucceeded$: reaction(name, [hub.CommandSucceededAction], commandSucceeded),
  commandFailed$: reaction(name, [hub.CommandFailedAction], commandFailed),
  commandRefused$: reaction(
    name,
    commands.map((row) => bindingActions(row).failure),
    commandRefused,
  ),
  commandSent$: reaction(name, [CommandStackAddAction], commandSent),
};

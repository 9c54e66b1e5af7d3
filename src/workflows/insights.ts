/*
 * Sends a 'ContainerScan' event to the telemetry as the last scan moves on: when a container
 * command is sent or accepted, when the hub names its outcome and when the read model changes.
 * Nothing is kept here: the container's number and both ids are read from the state at that
 * moment, so an id not stored yet goes out as null. Commands are reported unchecked, whereas hub
 * notifications must first fit the ids in the state.
 */
import {
  type ContainerZyklusScanEntity,
  LogistikEntityTypes,
  type ReadModelUpdatedNotification,
  containerScanEvents,
} from '../contract/notifications';
import type { Telemetry } from '../device/telemetry';
import {
  CommandFailedAction,
  CommandSucceededAction,
  ReadModelUpdatedAction,
} from '../state/hub-notifications';
import {
  getLastContainerScanContainerZyklusId,
  getLastContainerScanNumber,
  getlastContainerScanTraceIdentifier,
} from '../state/selectors';
import { containerCommands, containerCommandsAccepted } from './container-commands';
import { observer } from './reaction';

/** One milestone of the last scan on its way from the phone to the back end. */
function reportScan(telemetry: Telemetry, state: object, type: string): void {
  telemetry.event('ContainerScan', {
    type,
    container_nummer: getLastContainerScanNumber(state),
    container_zyklus_id: getLastContainerScanContainerZyklusId(state),
    trace_identifier: getlastContainerScanTraceIdentifier(state),
  });
}

function isOfLastScan(state: object, { entity_type, reason, entity }: ReadModelUpdatedNotification): boolean {
  const isScan = entity_type.toUpperCase() === LogistikEntityTypes.CONTAINER_ZYKLUS_SCAN;
  if (!isScan || !containerScanEvents.includes(reason)) return false;
  // Parsed only after type and reason fit, since other notifications may carry another entity.
  // Malformed JSON throws.
  const { container_zyklus_id } = JSON.parse(entity) as ContainerZyklusScanEntity;
  const scanned = getLastContainerScanContainerZyklusId(state);
  // With Z1 stored, a notification for Z2 is dropped. With no cycle id stored, any scan
  // notification counts once a command's trace is known.
  return scanned ? scanned === container_zyklus_id : !!getlastContainerScanTraceIdentifier(state);
}

type Outcome = ReturnType<typeof CommandSucceededAction | typeof CommandFailedAction>;

function reportOutcome(telemetry: Telemetry, state: object, { type, payload }: Outcome): void {
  const trace = getlastContainerScanTraceIdentifier(state);
  // Without the first check, a missing trace on both sides would pass as a match.
  if (!trace || trace !== payload.trace_identifier) return;
  const succeeded = type === CommandSucceededAction.type;
  reportScan(telemetry, state, succeeded ? 'CommandSucceededAction' : 'CommandFailedAction');
}

export const insightsReactions = {
  // Whoever evaluates the events finds a sent and an accepted command under this name too, and tells them from the
  // hub's confirmation by the ids that are there.
  containerScan$: observer([...containerCommands, ...containerCommandsAccepted], (telemetry, state) =>
    reportScan(telemetry, state, 'CommandSucceededAction'),
  ),
  containerScanOutcome$: observer([CommandSucceededAction, CommandFailedAction], reportOutcome),
  containerScanUpdated$: observer([ReadModelUpdatedAction], (telemetry, state, { payload }) => {
    if (isOfLastScan(state, payload)) reportScan(telemetry, state, 'ReadModelUpdate');
  }),
};

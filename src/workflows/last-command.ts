import type { ContainerScanRequest } from '../contract/records';
import {
  LastContainerScanContainerZyklusIdAction,
  LastContainerScanTraceIdentifierAction,
} from '../state/actions';
import type { RequestAction } from '../state/fenro-manager-requests';
import { containerCommands, containerCommandsAccepted } from './container-commands';
import { reaction } from './reaction';
import { type Step, needed } from './steps';

type ContainerCommand = RequestAction & { containerScanRequest?: ContainerScanRequest | null };

export function keepZyklusId(
  _: object,
  { containerScanRequest, fenroManager }: Omit<ContainerCommand, 'type'>,
): Step[] {
  // A command that is sent again belongs to an earlier scan than the one on the screen.
  if (fenroManager?.traceId) return [];
  const payload = containerScanRequest?.container_zyklus_id ?? null;
  return [LastContainerScanContainerZyklusIdAction({ payload })];
}

const name = 'ShuttleSauberEinladenEffects';

/** Keep for the last scan what the back end's notifications will name: its cycle and its command's identifier. */
export const lastCommandReactions = {
  containerScanZyklusId$: reaction(name, containerCommands, keepZyklusId),
  containerScanRequestId$: reaction(name, containerCommandsAccepted, (_, { messageResponse }) => {
    const { TraceIdentifier } = needed(messageResponse.properties, 'The properties of the answer');
    return [LastContainerScanTraceIdentifierAction({ payload: TraceIdentifier ?? null })];
  }),
};

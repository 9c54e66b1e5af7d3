import { type Action, createSelector } from '@ngrx/store';
import type { ContainerScanRequest } from '../contract/records';
import { getCommandsAhead } from './accepted-commands';
import { getLastContainerScanNumber } from './selectors';

type Command = Action & { containerScanRequest?: ContainerScanRequest };

/** Whether no command about the container scanned last is on its way. */
export const getScanWasInVain = createSelector(
  getLastContainerScanNumber,
  getCommandsAhead,
  (number, commands) =>
    !!number &&
    !commands.some((command: Command) => command.containerScanRequest?.container_nummer === number),
);

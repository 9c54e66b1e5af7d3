import { type Action, createSelector } from '@ngrx/store';
import type { ContainerScanRequest } from '../contract/records';
import { getWaitingCommands } from './accepted-commands';
import { getLastContainerScanNumber } from './selectors';

type Command = Action & { containerScanRequest?: ContainerScanRequest };

/** Whether no command about the container scanned last waits. */
export const getScanWasInVain = createSelector(
  getLastContainerScanNumber,
  getWaitingCommands,
  (number, commands) =>
    !!number &&
    !commands.some((command: Command) => command.containerScanRequest?.container_nummer === number),
);

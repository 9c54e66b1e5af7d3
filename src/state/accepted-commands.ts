import { type Action, type ActionCreator, createSelector } from '@ngrx/store';
import { operation, operations } from '../contract/operations';
import type { MessageResponse } from '../contract/records';
import { bindingTypes, tourOfCommand } from './binding-actions';
import { listSelectors } from './fenro-manager';
import { CommandFailedAction } from './hub-notifications';

/**
 * All times here are of the phone's running clock. Its date may be an hour off, and be put right in the middle of a tour:
 * compared with the times of the back end's records, it would take loaded containers off the vehicle.
 */
export interface Accepted extends Action {
  messageResponse?: MessageResponse;
  /** Answers that were asked for before may not know of the command yet. */
  until: number;
}

/** An answer about the chosen tour. `asked` is when its question went out. */
export type TourAnswer = Action & { containerZyklusId?: string; asked?: number };

/** Not stored: no query outlives the app. */
interface AcceptedCommands {
  /** As request actions, in the order in which the back end accepted them. */
  readonly commands: readonly Accepted[];
  /** The latest one last, without what they said. */
  readonly answers: readonly Required<TourAnswer>[];
  /** Traces of failed commands. On a slow line a failure is reported before the answer to its command. */
  readonly failed: readonly string[];
}

export const acceptedCommandsFeature = 'AcceptedCommands';

const answerTypes = ['GetTour', 'GetTourCommands', 'GetTourDataSet', 'GetZyklus'].map(
  (name) => bindingTypes(operation('containerscan', name)).success,
);
const commandTypes = new Map(
  operations
    .filter((row) => row.record && row.registered)
    .map((row) => [bindingTypes(row).success, bindingTypes(row).request]),
);

/** The back end answers from records that follow what it has accepted, mostly within a second or two. */
export const lag = 5000;

/** A failure may come without a trace, and then it is none of a command without one. */
const isTraced = ({ messageResponse }: Accepted, trace: string) =>
  !!trace && messageResponse?.properties?.TraceIdentifier === trace;

/** No answer will ever show it. */
const undone = (command: Accepted): Accepted => ({ ...command, until: 0 });

/** A driver makes a thousand scans a day. Whatever the back end still says of them is about the latest. */
const kept = 200;

export function acceptedCommandsReducer(
  state: AcceptedCommands = { commands: [], answers: [], failed: [] },
  action: Action,
): AcceptedCommands {
  const { commands, answers, failed } = state;
  const type = commandTypes.get(action.type);
  if (type) {
    const command = { ...action, type, until: performance.now() + lag };
    const hasFailed = failed.some((trace) => isTraced(command, trace));
    return { ...state, commands: [...commands, hasFailed ? undone(command) : command].slice(-kept) };
  }
  if (action.type === CommandFailedAction.type) {
    const { trace_identifier } = (action as ReturnType<typeof CommandFailedAction>).payload;
    return {
      ...state,
      commands: commands.map((command) => (isTraced(command, trace_identifier) ? undone(command) : command)),
      failed: [...failed, trace_identifier].slice(-kept),
    };
  }
  if (!answerTypes.includes(action.type)) return state;
  const { containerZyklusId = '', asked = 0 } = action as TourAnswer;
  return { ...state, answers: [...answers, { type: action.type, containerZyklusId, asked }].slice(-kept) };
}

const accepted = (state: object) => (state as { AcceptedCommands?: AcceptedCommands }).AcceptedCommands;

/** The commands that no longer wait and that the answer just taken may lack. */
export const getAcceptedMeanwhile = createSelector(accepted, (taken): readonly Accepted[] => {
  const asked = taken?.answers.at(-1)?.asked ?? 0;
  return taken?.commands.filter(({ until }) => until > asked) ?? [];
});

/** What the phone has learnt before from answers that were asked for later than the one just taken. */
export const getNewerAnswers = createSelector(accepted, (taken) => {
  const answers = taken?.answers ?? [];
  return answers.filter(({ asked }) => asked > answers.at(-1)!.asked);
});

/** The commands that the back end hasn't accepted yet, in the order in which they go out. */
export const getWaitingCommands = createSelector(
  listSelectors.commandStack,
  listSelectors.commandQueue,
  (stack, queue): readonly Action[] => [...stack, ...queue].map(({ action }) => action),
);

/** All commands that the answer just taken may lack, in the order in which the back end carries them out. */
export const getCommandsAhead = createSelector(
  getAcceptedMeanwhile,
  getWaitingCommands,
  (meanwhile, waiting): readonly Action[] => [...meanwhile, ...waiting],
);

/** The time from which on an answer that is asked for knows of all commands; `Infinity` while one of them waits. */
export const getAllKnownFrom = createSelector(accepted, getWaitingCommands, (taken, waiting) =>
  waiting.length ? Infinity : Math.max(0, ...(taken?.commands.map(({ until }) => until) ?? [])),
);

/** Whether the driver has given this command for the tour, be it that it waits. */
export function wasGiven(state: object, { type }: ActionCreator & Action, tourId: string): boolean {
  const given = accepted(state)?.commands.filter(({ until }) => until) ?? [];
  return [...given, ...getWaitingCommands(state)].some(
    (command) => command.type === type && tourOfCommand(command) === tourId,
  );
}

/** Whether the back end has traced a command of this phone under the identifier. */
export function wasAccepted(state: object, trace: string): boolean {
  return !!accepted(state)?.commands.some((command) => isTraced(command, trace));
}

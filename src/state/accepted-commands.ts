import { type Action, createAction, createSelector, props } from '@ngrx/store';
import { operation, operations } from '../contract/operations';
import type { MessageResponse } from '../contract/records';
import { bindingTypes } from './binding-actions';
import { listSelectors } from './fenro-manager';
import { QueryStackAddAction } from './fenro-manager-actions';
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
type Query = Action & { tourId?: string; containerZyklusId?: string };

/** Not stored: no query outlives the app. */
interface AcceptedCommands {
  /** As request actions, in the order in which the back end accepted them. */
  readonly commands: readonly Accepted[];
  /**
   * When each call that is on its way went out. Listed by query, as answers about different tours overtake each other.
   */
  readonly calls: Readonly<Partial<Record<string, readonly number[]>>>;
  /** When the latest answer was asked for. */
  readonly asked: number;
  /** Earlier answers that were asked for later than a call that is still on its way. */
  readonly newer: readonly { answer: Query; asked: number }[];
}

export const acceptedCommandsFeature = 'AcceptedCommands';

const requests = new Map<string, string>();
const outcomes = new Map<string, string>();
for (const name of ['GetTour', 'GetTourCommands', 'GetTourDataSet', 'GetZyklus']) {
  const { request, success, failure } = bindingTypes(operation('containerscan', name));
  requests.set(request, name);
  outcomes.set(success, name).set(failure, name);
}
const commandTypes = new Map(
  operations
    .filter((row) => row.record && row.registered)
    .map((row) => [bindingTypes(row).success, bindingTypes(row).request]),
);

/** The back end answers from records that follow what it has accepted, mostly within a second or two. */
export const lag = 5000;

const isTraced = ({ messageResponse }: Accepted, trace: string) =>
  messageResponse?.properties?.TraceIdentifier === trace;

/** A driver makes a thousand scans a day. Whatever the back end still says of them is about the latest. */
const kept = 200;

/** The latest answer agrees with these commands: those that are asked for later know of them too. */
export const CommandsSettledAction = createAction(
  '[AcceptedCommands] Commands settled',
  props<{ commands: readonly Accepted[] }>(),
);

export function acceptedCommandsReducer(
  state: AcceptedCommands = { commands: [], calls: {}, asked: 0, newer: [] },
  action: Action,
): AcceptedCommands {
  const { commands, calls, asked } = state;
  const type = commandTypes.get(action.type);
  if (type) {
    const command = { ...action, type, until: performance.now() + lag };
    return { ...state, commands: [...commands, command].slice(-kept) };
  }
  const end = (isMeant: (command: Accepted) => boolean, until: number) => ({
    ...state,
    commands: commands.map((command) => (isMeant(command) ? { ...command, until } : command)),
  });
  if (action.type === CommandsSettledAction.type) {
    const settled = (action as ReturnType<typeof CommandsSettledAction>).commands;
    return end((command) => settled.includes(command), asked);
  }
  if (action.type === CommandFailedAction.type) {
    const { trace_identifier } = (action as ReturnType<typeof CommandFailedAction>).payload;
    return end((command) => isTraced(command, trace_identifier), 0);
  }

  // The request action itself doesn't tell: asked for again while its call is on its way, a query goes out later.
  const isSent = action.type === QueryStackAddAction.type;
  const call: Query = isSent ? (action as ReturnType<typeof QueryStackAddAction>).action : action;
  const name = (isSent ? requests : outcomes).get(call.type);
  if (!name) return state;
  const query = `${name} ${call.tourId ?? call.containerZyklusId}`;
  const underway = calls[query] ?? [];
  const now = performance.now();
  if (isSent) return { ...state, calls: { ...calls, [query]: [...underway, now] } };
  const [first = now, ...others] = underway;
  const left = { ...calls, [query]: others };
  if (!others.length) delete left[query];
  const oldest = Math.min(first, ...Object.values(left).flatMap((times) => times ?? []));
  const newer = [...state.newer, { answer: call, asked: first }].filter((taken) => taken.asked > oldest);
  return { ...state, asked: first, calls: left, newer };
}

const accepted = (state: object) => (state as { AcceptedCommands?: AcceptedCommands }).AcceptedCommands;

/** The commands that no longer wait and that the answer just taken may lack. */
export const getAcceptedMeanwhile = createSelector(
  accepted,
  (taken): readonly Accepted[] => taken?.commands.filter(({ until }) => until > taken.asked) ?? [],
);

/** What the phone has learnt before from answers that were asked for later than the one just taken. */
export const getNewerAnswers = createSelector(accepted, (taken): readonly Query[] =>
  (taken?.newer ?? []).filter(({ asked }) => asked > taken!.asked).map(({ answer }) => answer),
);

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

/** Whether no answer has agreed with one of the commands yet, nor has the back end reported it as failed. */
export function isUnsettled(state: object, commands: readonly Accepted[]): boolean {
  return !!accepted(state)?.commands.some((command) => commands.includes(command));
}

/** Whether the back end has traced a command of this phone under the identifier. */
export function wasAccepted(state: object, trace: string): boolean {
  return !!accepted(state)?.commands.some((command) => isTraced(command, trace));
}

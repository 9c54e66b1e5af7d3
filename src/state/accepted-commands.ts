import { type Action, createSelector } from '@ngrx/store';
import { operation, operations } from '../contract/operations';
import type { MessageResponse } from '../contract/records';
import { bindingTypes } from './binding-actions';
import { listSelectors } from './fenro-manager';
import { CommandStackAddAction, QueryStackAddAction } from './fenro-manager-actions';
import { CommandFailedAction } from './hub-notifications';

/** The back end may report a command as failed that it had accepted. */
type Accepted = Action & { messageResponse?: MessageResponse; sentAt?: string | null; failed?: boolean };
type Query = Action & { tourId?: string; containerZyklusId?: string };

/** Not stored: no query outlives the app. */
interface AcceptedCommands {
  /** As request actions, in the order in which the back end accepted them. */
  readonly commands: readonly Accepted[];
  /** When the command in flight went out. */
  readonly sentAt?: string | null;
  /**
   * How many commands had been accepted when each call that is on its way went out. Listed by query, as answers about
   * different tours overtake each other.
   */
  readonly calls: Readonly<Partial<Record<string, readonly number[]>>>;
  /** How many of the commands the latest answer must know of. */
  readonly known: number;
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

/** The back end answers from records that follow what it has accepted, mostly within a second. */
const lag = 60_000;

const isTraced = ({ messageResponse }: Accepted, trace: string) =>
  messageResponse?.properties?.TraceIdentifier === trace;

/** A driver makes a thousand scans a day. Whatever the back end still says of them is about the latest. */
const kept = 200;

function withCommand(
  { commands, calls, known, ...state }: AcceptedCommands,
  command: Accepted,
): AcceptedCommands {
  const dropped = Math.max(0, commands.length + 1 - kept);
  const counted = (count: number) => Math.max(0, count - dropped);
  const underway = Object.entries(calls).map(([query, counts]) => [query, counts!.map(counted)]);
  return {
    ...state,
    commands: [...commands, command].slice(dropped),
    calls: dropped ? Object.fromEntries(underway) : calls,
    known: counted(known),
  };
}

export function acceptedCommandsReducer(
  state: AcceptedCommands = { commands: [], calls: {}, known: 0 },
  action: Action,
): AcceptedCommands {
  const { commands, calls } = state;
  const type = commandTypes.get(action.type);
  if (type) return withCommand(state, { ...action, type, sentAt: state.sentAt });
  if (action.type === CommandStackAddAction.type) {
    return { ...state, sentAt: (action as ReturnType<typeof CommandStackAddAction>).date };
  }
  if (action.type === CommandFailedAction.type) {
    const { trace_identifier } = (action as ReturnType<typeof CommandFailedAction>).payload;
    const failed = (command: Accepted) =>
      isTraced(command, trace_identifier) ? { ...command, failed: true } : command;
    return { ...state, commands: commands.map(failed) };
  }

  // The request action itself doesn't tell: asked for again while its call is on its way, a query goes out later.
  const isSent = action.type === QueryStackAddAction.type;
  const call: Query = isSent ? (action as ReturnType<typeof QueryStackAddAction>).action : action;
  const name = (isSent ? requests : outcomes).get(call.type);
  if (!name) return state;
  const query = `${name} ${call.tourId ?? call.containerZyklusId}`;
  const underway = calls[query] ?? [];
  if (isSent) return { ...state, calls: { ...calls, [query]: [...underway, commands.length] } };
  const [known = commands.length, ...others] = underway;
  const left = { ...calls, [query]: others };
  if (!others.length) delete left[query];
  return { ...state, known, calls: left };
}

const accepted = (state: object) => (state as { AcceptedCommands?: AcceptedCommands }).AcceptedCommands;

/**
 * The commands that no longer wait and that the answer just taken may lack: they were accepted while it was on its way
 * or, as `isLater` tells by the answer's own records, just before. One that failed is lacking for good.
 */
export function acceptedMeanwhile(
  state: object,
  isLater: (command: Action) => boolean = () => false,
): readonly Action[] {
  const { commands = [], known = 0 } = accepted(state) ?? {};
  const since = Date.now() - lag;
  return commands.filter(
    (command, index) =>
      !command.failed && (index >= known || (Date.parse(command.sentAt ?? '') > since && isLater(command))),
  );
}

/** All commands that the answer just taken may lack, in the order in which the back end carries them out. */
export const getCommandsAhead = createSelector(
  accepted,
  listSelectors.commandStack,
  listSelectors.commandQueue,
  (taken, stack, queue): readonly Action[] => [
    ...(taken?.commands.slice(taken.known) ?? []),
    ...[...stack, ...queue].map(({ action }) => action),
  ],
);

/** Whether the back end has traced a command of this phone under the identifier. */
export function wasAccepted(state: object, trace: string): boolean {
  return !!accepted(state)?.commands.some((command) => isTraced(command, trace));
}

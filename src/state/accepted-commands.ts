import type { Action } from '@ngrx/store';
import { operation, operations } from '../contract/operations';
import type { MessageResponse } from '../contract/records';
import { bindingTypes } from './binding-actions';

type Accepted = Action & { messageResponse?: MessageResponse };

/** For each answer the commands accepted since it was asked for. Not stored: no query outlives the app. */
type AcceptedCommands = Readonly<Partial<Record<string, readonly Accepted[]>>>;

export const acceptedCommandsFeature = 'AcceptedCommands';

const answers = new Map(
  ['GetTour', 'GetTourCommands', 'GetTourDataSet'].map((name) => {
    const { request, success } = bindingTypes(operation('containerscan', name));
    return [request, success];
  }),
);
const commands = new Map(
  operations
    .filter((row) => row.record && row.registered)
    .map((row) => [bindingTypes(row).success, bindingTypes(row).request]),
);

export function acceptedCommandsReducer(state: AcceptedCommands = {}, action: Action): AcceptedCommands {
  const answer = answers.get(action.type);
  if (answer) return { ...state, [answer]: [] };
  const type = commands.get(action.type);
  if (!type) return state;
  const command = { ...action, type };
  return Object.fromEntries(Object.entries(state).map(([name, accepted]) => [name, [...accepted!, command]]));
}

const lists = (state: object) => (state as { AcceptedCommands?: AcceptedCommands }).AcceptedCommands ?? {};

/** What an answer may not know of, although it no longer waits: the two were on their way at the same time. */
export function acceptedSince(state: object, answerType: string): readonly Action[] {
  return lists(state)[answerType] ?? [];
}

/** Whether the back end has traced a command of this phone under the identifier. */
export function wasAccepted(state: object, trace: string): boolean {
  return Object.values(lists(state)).some((accepted) =>
    accepted?.some(({ messageResponse }) => messageResponse?.properties?.TraceIdentifier === trace),
  );
}

import type { Action } from '@ngrx/store';
import { operation, operations } from '../contract/operations';
import { bindingTypes } from './binding-actions';

/** For each answer the commands that the back end accepted after it was asked for. Not stored: no query outlives the app. */
type AcceptedCommands = Readonly<Partial<Record<string, readonly Action[]>>>;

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

/** What an answer may not know of, although it no longer waits: the two were on their way at the same time. */
export function acceptedSince(state: object, answerType: string): readonly Action[] {
  return (state as { AcceptedCommands?: AcceptedCommands }).AcceptedCommands?.[answerType] ?? [];
}

import type { Action, ActionReducer } from '@ngrx/store';
import { bindingTypes } from './binding-actions';
import { operation } from '../contract/operations';

/** What each group of queries was last asked for. Not stored: after a restart any answer is welcome. */
type AskedFor = Partial<Record<'tourId' | 'standortId' | 'containerNummer', string>>;

// One remembered tour serves all queries of a tour: their answers belong together.
const queries = {
  tourId: ['GetTour', 'GetTourCommands', 'GetTourScanInfos', 'GetTourDataSet'],
  standortId: ['GetTourFahrzeugNaechste'],
  containerNummer: ['GetContainerZyklen'],
} as const;

const groups = new Map(
  Object.entries(queries).flatMap(([group, names]) =>
    names.flatMap((name) => {
      const { request, success, failure } = bindingTypes(operation('containerscan', name));
      return [request, success, failure].map(
        (type) => [type, { group: group as keyof AskedFor, isRequest: type === request }] as const,
      );
    }),
  ),
);

/**
 * Only the answer that was asked for counts. A late one would put the previous tour, or another container's cycle
 * and customer, into the driver's next command. A repeat by the request manager asks for nothing new.
 */
export function onlyAskedFor<State extends object>(reducer: ActionReducer<State>): ActionReducer<State> {
  type Remembering = State & { askedFor?: AskedFor };
  return (state: Remembering | undefined, action: Action) => {
    let askedFor = state?.askedFor;
    const query = groups.get(action.type);
    if (query) {
      const { [query.group]: id, fenroManager } = action as Action & AskedFor & { fenroManager: unknown };
      if (query.isRequest && !fenroManager) {
        if (askedFor?.[query.group] !== id) askedFor = { ...askedFor, [query.group]: id };
      } else if (state && askedFor?.[query.group] !== undefined && askedFor[query.group] !== id) {
        return state;
      }
    }
    const next = reducer(state, action);
    return next === state && askedFor === state?.askedFor ? state : { ...next, askedFor };
  };
}

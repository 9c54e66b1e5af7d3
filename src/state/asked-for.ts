import type { Action, ActionReducer } from '@ngrx/store';
import { operation } from '../contract/operations';
import { GetZyklusErfolgreichAction, bindingTypes } from './binding-actions';
import type { GlobalAppState } from './global-app-state';

/** What each group of queries was last asked for. Not stored: after a restart any answer is welcome. */
interface AskedFor {
  tourId?: string;
  standortId?: string;
  containerNummer?: string;
}

// One remembered tour serves all queries of a tour: their answers belong together.
const queries: Record<keyof AskedFor, string[]> = {
  tourId: ['GetTour', 'GetTourCommands', 'GetTourScanInfos', 'GetTourDataSet'],
  standortId: ['GetTourFahrzeugNaechste'],
  containerNummer: ['GetContainerZyklen'],
};

const requests = new Map<string, keyof AskedFor>();
const answers = new Map<string, keyof AskedFor>();
for (const group of Object.keys(queries) as (keyof AskedFor)[]) {
  for (const name of queries[group]) {
    const types = bindingTypes(operation('containerscan', name));
    requests.set(types.request, group);
    answers.set(types.success, group).set(types.failure, group);
  }
}

type QueryAction = Action & AskedFor & { fenroManager?: unknown };

/** A repeat by the request manager asks for nothing new. */
function remember(askedFor: AskedFor, action: QueryAction): AskedFor {
  const group = action.fenroManager ? undefined : requests.get(action.type);
  return group && askedFor[group] !== action[group] ? { ...askedFor, [group]: action[group] } : askedFor;
}

function isForAnother(askedFor: AskedFor, action: QueryAction, state: GlobalAppState): boolean {
  const group = requests.get(action.type) ?? answers.get(action.type);
  if (group) return askedFor[group] !== undefined && askedFor[group] !== action[group];
  if (action.type !== GetZyklusErfolgreichAction.type) return false;
  // A single cycle is asked for by its own id. It may belong to the tour that the driver has left meanwhile.
  const { containerZyklusScan: zyklus } = action as ReturnType<typeof GetZyklusErfolgreichAction>;
  const known = !askedFor.tourId || !zyklus?.tour_id_liste || zyklus.tour_id_liste.includes(askedFor.tourId);
  return !known && !state.api.zyklen.entities[zyklus.container_nummer];
}

/**
 * Only the answer that was asked for counts. A late one would put the previous tour, or another container's cycle
 * and customer, into the driver's next command.
 */
export function onlyAskedFor(reducer: ActionReducer<GlobalAppState>): ActionReducer<GlobalAppState> {
  type Remembering = GlobalAppState & { askedFor?: AskedFor };
  return (state: Remembering | undefined, action: Action): Remembering => {
    const before = state?.askedFor ?? {};
    const askedFor = remember(before, action);
    if (state && isForAnother(askedFor, action, state)) return state;
    const next = reducer(state, action);
    return next === state && askedFor === before ? state : { ...next, askedFor };
  };
}

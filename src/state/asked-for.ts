import type { Action, ActionReducer } from '@ngrx/store';
import { operation } from '../contract/operations';
import type { GlobalAppState } from './app-state';
import {
  GetContainerZyklenAction,
  GetKundenErfolgreichAction,
  GetZyklusErfolgreichAction,
  bindingTypes,
} from './binding-actions';
import { ClearContainerZyklen, ClearTourFahrzeuge, RemoveZyklen } from './entities';

/** Not stored: after a restart any answer is welcome. */
interface AskedFor {
  /** The container that was looked up last; null once nobody looks at it any more. */
  containerNummer?: string | null;
  /** The day on which the master customers were loaded. */
  kundenVom?: string;
}
type State = GlobalAppState & { askedFor?: AskedFor };

/**
 * What a query has to be about for its answer to count; undefined: any will do. About tour and site the driver's choices tell,
 * as they outlive the app: queries about a vehicle scanned by mistake may wait in a cellar until the next start.
 */
const wanted = {
  tourId: ({ daten }: State) => daten.tourFahrzeug?.tour_id ?? null,
  standortId: ({ daten }: State) => daten.werk?.standortId,
  containerNummer: ({ askedFor }: State) => askedFor?.containerNummer,
};
type Subject = keyof typeof wanted;

const subjects = new Map(
  Object.entries({
    GetTour: 'tourId',
    GetTourCommands: 'tourId',
    GetTourScanInfos: 'tourId',
    GetTourDataSet: 'tourId',
    GetTourFahrzeugNaechste: 'standortId',
    GetContainerZyklen: 'containerNummer',
  } satisfies Record<string, Subject>).flatMap(([name, subject]) =>
    Object.values(bindingTypes(operation('containerscan', name))).map((type) => [type, subject] as const),
  ),
);

type QueryAction = Action & Partial<Record<Subject, string>> & { fenroManager?: unknown };

function isForAnother(state: State, action: QueryAction): boolean {
  const subject = subjects.get(action.type);
  const value = subject && wanted[subject](state);
  return value !== undefined && value !== action[subject!];
}

const today = () => new Date().toDateString();

function remember(before: AskedFor, action: QueryAction): AskedFor {
  if (action.type === ClearContainerZyklen.type) return { ...before, containerNummer: null };
  if (action.type === GetKundenErfolgreichAction.type) return { ...before, kundenVom: today() };
  // A repeat by the request manager asks for nothing new.
  if (action.type !== GetContainerZyklenAction.type || action.fenroManager) return before;
  return { ...before, containerNummer: action.containerNummer };
}

/** A single cycle is asked for by its own id: it may not, or no longer, belong to the loaded tour. */
function strayZyklus(state: State, action: Action) {
  if (action.type !== GetZyklusErfolgreichAction.type) return null;
  const { containerZyklusScan: zyklus } = action as ReturnType<typeof GetZyklusErfolgreichAction>;
  return zyklus?.tour_id_liste?.includes(wanted.tourId(state) ?? '') === false ? zyklus : null;
}

const held = (state: object) => (state as { GlobalAppState?: State }).GlobalAppState;

/** Whether nobody waits for the query's answer any more, as the driver has gone on to another tour. */
export function isOutdated(state: object, query: QueryAction): boolean {
  const app = held(state);
  return !!app && isForAnother(app, query);
}

/** The customers of the firm change every few days, and the app may run for weeks. */
export const hasKundenOfToday = (state: object) => held(state)?.askedFor?.kundenVom === today();

/**
 * Only the answer that was asked for counts. A late one would put the previous tour, or another container's cycle
 * and customer, into the driver's next command.
 */
export function onlyAskedFor(reducer: ActionReducer<GlobalAppState>): ActionReducer<GlobalAppState> {
  return (state: State | undefined, action: Action): State => {
    const before = state?.askedFor ?? {};
    const askedFor = remember(before, action);
    const app = state && { ...state, askedFor };
    if (app && isForAnother(app, action)) return state;
    const stray = app && strayZyklus(app, action);
    // Filled anew for another tour, the container still counts with what it held on this one.
    if (
      stray &&
      app.api.zyklen.entities[stray.container_nummer]?.container_zyklus_id !== stray.container_zyklus_id
    )
      return state;
    // Taken off the tour by somebody else, it must not be looked for any more.
    const answered = reducer(
      state,
      stray ? RemoveZyklen({ payload: { ids: [stray.container_nummer] } }) : action,
    );
    // By another site's list a vehicle's code would open the tour that the vehicle has there.
    const werk = state?.daten.werk;
    const isElsewhere = !!werk && answered.daten.werk?.standortId !== werk.standortId;
    const next = isElsewhere ? reducer(answered, ClearTourFahrzeuge()) : answered;
    return next === state && askedFor === before ? state : { ...next, askedFor };
  };
}

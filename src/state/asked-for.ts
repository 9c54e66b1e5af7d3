import type { Action, ActionReducer } from '@ngrx/store';
import { operation } from '../contract/operations';
import type { GlobalAppState } from './app-state';
import { GetKundenErfolgreichAction, GetZyklusErfolgreichAction, bindingTypes } from './binding-actions';
import { ClearContainerZyklen, ClearTourFahrzeuge, RemoveZyklen } from './entities';

/** What each group of queries was last asked for. Not stored: after a restart any answer is welcome. */
interface Remembered {
  /** Null once nobody looks at a container any more. */
  containerNummer?: string | null;
  /** The day on which the master customers were loaded. */
  kundenVom?: string;
}

/**
 * For the queries about tour and site the driver's choices tell, as they outlive the app: queries about a vehicle scanned by
 * mistake may wait in a cellar until the next start.
 */
interface AskedFor extends Remembered {
  tourId: string | null;
  standortId?: string;
}

type Group = Exclude<keyof AskedFor, 'kundenVom'>;

const queries: Record<Group, string[]> = {
  tourId: ['GetTour', 'GetTourCommands', 'GetTourScanInfos', 'GetTourDataSet'],
  standortId: ['GetTourFahrzeugNaechste'],
  containerNummer: ['GetContainerZyklen'],
};

const requests = new Map<string, Group>();
const answers = new Map<string, Group>();
for (const group of Object.keys(queries) as Group[]) {
  for (const name of queries[group]) {
    const types = bindingTypes(operation('containerscan', name));
    requests.set(types.request, group);
    answers.set(types.success, group).set(types.failure, group);
  }
}

type QueryAction = Action & Partial<AskedFor> & { fenroManager?: unknown };

const today = () => new Date().toDateString();

/** A repeat by the request manager asks for nothing new. */
function remember(before: Remembered, action: QueryAction): Remembered {
  if (action.type === ClearContainerZyklen.type) return { ...before, containerNummer: null };
  if (action.type === GetKundenErfolgreichAction.type) return { ...before, kundenVom: today() };
  const group = action.fenroManager ? undefined : requests.get(action.type);
  if (group !== 'containerNummer' || before[group] === action[group]) return before;
  return { ...before, [group]: action[group] };
}

/** A single cycle is asked for by its own id: it may not, or no longer, belong to the loaded tour. */
function strayZyklus({ tourId }: AskedFor, action: Action) {
  if (action.type !== GetZyklusErfolgreichAction.type) return null;
  const { containerZyklusScan: zyklus } = action as ReturnType<typeof GetZyklusErfolgreichAction>;
  return zyklus?.tour_id_liste?.includes(tourId ?? '') === false ? zyklus : null;
}

function isForAnother(askedFor: AskedFor, action: QueryAction): boolean {
  const group = requests.get(action.type) ?? answers.get(action.type);
  return !!group && askedFor[group] !== undefined && askedFor[group] !== action[group];
}

type Remembering = GlobalAppState & { askedFor?: Remembered };

const withChoices = (remembered: Remembered, { daten }: GlobalAppState): AskedFor => ({
  ...remembered,
  tourId: daten.tourFahrzeug?.tour_id ?? null,
  standortId: daten.werk?.standortId,
});

/** Whether nobody waits for the query's answer any more, as the driver has gone on to another tour. */
export function isOutdated(state: object, query: QueryAction): boolean {
  const { GlobalAppState: app } = state as { GlobalAppState?: Remembering };
  return !!app && isForAnother(withChoices(app.askedFor ?? {}, app), query);
}

/** The customers of the firm change every few days, and the app may run for weeks. */
export function hasKundenOfToday(state: object): boolean {
  return (state as { GlobalAppState?: Remembering }).GlobalAppState?.askedFor?.kundenVom === today();
}

/**
 * Only the answer that was asked for counts. A late one would put the previous tour, or another container's cycle
 * and customer, into the driver's next command.
 */
export function onlyAskedFor(reducer: ActionReducer<GlobalAppState>): ActionReducer<GlobalAppState> {
  return (state: Remembering | undefined, action: Action): Remembering => {
    const before = state?.askedFor ?? {};
    const remembered = remember(before, action);
    const askedFor = state && withChoices(remembered, state);
    if (askedFor && isForAnother(askedFor, action)) return state;
    const stray = askedFor && strayZyklus(askedFor, action);
    const held = stray && state?.api.zyklen.entities[stray.container_nummer];
    // Filled anew for another tour, the container still counts with what it held on this one.
    if (state && stray && held?.container_zyklus_id !== stray.container_zyklus_id) return state;
    // Taken off the tour by somebody else, it must not be looked for any more.
    const answered = reducer(
      state,
      stray ? RemoveZyklen({ payload: { ids: [stray.container_nummer] } }) : action,
    );
    // By another site's list a vehicle's code would open the tour that the vehicle has there.
    const werk = state?.daten.werk;
    const isElsewhere = !!werk && answered.daten.werk?.standortId !== werk.standortId;
    const next = isElsewhere ? reducer(answered, ClearTourFahrzeuge()) : answered;
    return next === state && remembered === before ? state : { ...next, askedFor: remembered };
  };
}

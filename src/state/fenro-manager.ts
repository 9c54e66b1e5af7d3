/*
 * Keeps the request manager's lists and its sync switch as an NgRx feature, and derives what
 * readers need from them. The reducer knows no list logic: an Update action replaces one list
 * whole. Reading goes from the feature to its state, then through `entries`, which turns a
 * dictionary or an array into a plain array; the lookups, copies and counts build on that.
 */
import { createReducer, createSelector, on } from '@ngrx/store';
import {
  ClearRequestsAction,
  CommandFailedUpdateAction,
  CommandQueueUpdateAction,
  CommandStackUpdateAction,
  QueryFailedUpdateAction,
  QueryQueueUpdateAction,
  QueryStackUpdateAction,
  StartSyncAction,
  StopSyncAction,
} from './fenro-manager-actions';
import { Dictionary, type Request, type StoredDictionary, byKey } from './fenro-manager-requests';

/** Everything on its way to the back end. The stored text under "fenroManager" has this form and field order. */
export interface FenroManagerState {
  /** In flight, at most one per key. */
  queryStack: StoredDictionary<Request>;
  /** Waiting, at most one per key. */
  queryQueue: StoredDictionary<Request>;
  /** Refused by the back end. */
  queryFailed: readonly Request[];
  commandStack: StoredDictionary<Request>;
  commandQueue: readonly Request[];
  commandFailed: readonly Request[];
  /** Whether waiting queries are handed out again. Commands don't ask it. */
  syncActive: boolean;
}

/**
 * Clearing returns this very object, dictionaries included. Code that called `add` on one of them
 * in place would find its entry here again after the next clear, so they have to stay empty.
 */
export const initialFenroManagerState: FenroManagerState = {
  queryStack: new Dictionary<Request>(),
  queryQueue: new Dictionary<Request>(),
  queryFailed: [],
  commandStack: new Dictionary<Request>(),
  commandQueue: [],
  commandFailed: [],
  syncActive: true,
};

export const fenroManagerReducer = createReducer(
  initialFenroManagerState,
  on(QueryStackUpdateAction, (state, { queryStack }) => ({ ...state, queryStack })),
  on(QueryQueueUpdateAction, (state, { queryQueue }) => ({ ...state, queryQueue })),
  on(QueryFailedUpdateAction, (state, { queryFailed }) => ({ ...state, queryFailed })),
  on(CommandStackUpdateAction, (state, { commandStack }) => ({ ...state, commandStack })),
  on(CommandQueueUpdateAction, (state, { commandQueue }) => ({ ...state, commandQueue })),
  on(CommandFailedUpdateAction, (state, { commandFailed }) => ({ ...state, commandFailed })),
  on(ClearRequestsAction, () => initialFenroManagerState),
  on(StartSyncAction, (state) => ({ ...state, syncActive: true })),
  on(StopSyncAction, (state) => ({ ...state, syncActive: false })),
);

export interface TeskFenroManagerState {
  fenroManager: FenroManagerState;
}

/**
 * Has to match the property that `getModuleState` reads; changed in one place alone, the selectors
 * would find no feature.
 */
export const TeskFenroManagerFeature = 'TeskFenroManager';
export const reducers = { fenroManager: fenroManagerReducer };

/**
 * The cast checks nothing. Until the feature is registered this yields undefined, and
 * `getFenroManagerState` throws on it.
 */
export const getModuleState = (state: object) =>
  (state as { TeskFenroManager: TeskFenroManagerState }).TeskFenroManager;
export const getFenroManagerState = createSelector(getModuleState, (feature) => feature.fenroManager);
export const getSyncActive = createSelector(getFenroManagerState, (state) => state.syncActive);

export type ListName = Exclude<keyof FenroManagerState, 'syncActive'>;

/** The entries of any of the six lists, in order. A list missing from an old stored text counts as empty. */
function entries(name: ListName) {
  // The inner selector picks the list, so the outer one runs again just when that list is
  // replaced: Stop Sync makes a new state, yet readers keep the same array. `{ _values: [a, b] }`
  // gives `[a, b]`, an array gives itself, and a missing list gives one memoized empty array.
  return createSelector(
    createSelector(getFenroManagerState, (state): FenroManagerState[ListName] | undefined => state[name]),
    (list): readonly Request[] => (list && '_values' in list ? list._values : list) ?? [],
  );
}

/**
 * `satisfies` makes the compiler demand a selector here for any list added to the state.
 */
export const listSelectors = {
  queryStack: entries('queryStack'),
  queryQueue: entries('queryQueue'),
  queryFailed: entries('queryFailed'),
  commandStack: entries('commandStack'),
  commandQueue: entries('commandQueue'),
  commandFailed: entries('commandFailed'),
} satisfies Record<ListName, unknown>;

export const getQueryStackState = listSelectors.queryStack;
export const getQueryQueueState = listSelectors.queryQueue;
export const getQueryFailedState = listSelectors.queryFailed;
export const getCommandStackState = listSelectors.commandStack;
export const getCommandFailedState = listSelectors.commandFailed;

/**
 * Builds a real `Dictionary`, because a list read back from stored text has no methods. Keys come
 * from the requests themselves; for keys a, b, a the first a and b remain. Readers share the
 * result until the list changes.
 */
export const getQueryStack = createSelector(getQueryStackState, byKey);
export const getQueryQueue = createSelector(getQueryQueueState, byKey);
export const getQueryFailed = getQueryFailedState;
export const getCommandStack = createSelector(getCommandStackState, byKey);
/**
 * The copy can be sorted or extended without touching the state's array, but its entries are still
 * the state's own objects.
 */
export const getCommandQueue = createSelector(listSelectors.commandQueue, (queue) => [...queue]);
export const getCommandFailed = createSelector(getCommandFailedState, (failed) => [...failed]);

/**
 * Counts entries, not keys: two waiting commands with one key make 2.
 */
const count = (list: readonly Request[]) => list.length;
export const getQueryStackCount = createSelector(getQueryStackState, count);
export const getQueryQueueCount = createSelector(getQueryQueueState, count);
export const getQueryFailedCount = createSelector(getQueryFailedState, count);
export const getCommandStackCount = createSelector(getCommandStackState, count);
export const getCommandQueueCount = createSelector(listSelectors.commandQueue, count);
export const getCommandFailedCount = createSelector(getCommandFailedState, count);

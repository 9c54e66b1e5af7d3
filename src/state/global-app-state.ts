import { InjectionToken, inject } from '@angular/core';
import { type ActionReducer, type ActionReducerMap, combineReducers, provideState } from '@ngrx/store';
import { operations } from '../contract/operations';
import { type GlobalAppState, globalFeatureName } from './app-state';
import { AppStateJournal } from './app-state-journal';
import { onlyAskedFor } from './asked-for';
import { bindingTypes } from './binding-actions';
import { datenReducer } from './daten';
import { entitiesReducer } from './entities';
import { mirrored } from './storage-mirror';

export const reducers: ActionReducerMap<GlobalAppState> = { api: entitiesReducer, daten: datenReducer };

const failures = new Map(
  operations.map((row) => {
    const { success, failure } = bindingTypes(row);
    return [success, failure];
  }),
);

/** An answer that a slice can't take counts as a failed one. Thrown here, it would end the store and with it the app. */
function unharmed(reducer: ActionReducer<GlobalAppState>): ActionReducer<GlobalAppState> {
  return (state, action) => {
    const type = failures.get(action.type);
    if (!type) return reducer(state, action);
    try {
      return reducer(state, action);
    } catch (error) {
      console.error(`GlobalAppState:: the answer "${action.type}" can't be read.`, error);
      return reducer(state, { ...action, type });
    }
  };
}

export const appStateReducer = unharmed(onlyAskedFor(combineReducers(reducers)));

/**
 * What the last run was waiting for nobody brings any more: a page would say for ever that it is being loaded, and
 * would never ask for it. An id without its record would stop the pages that list it.
 */
function asLeft(state: GlobalAppState): GlobalAppState {
  const api: Record<string, object> = {};
  for (const [name, slice] of Object.entries(state.api)) {
    const ids = 'ids' in slice && { ids: slice.ids.filter((id: string) => slice.entities[id]) };
    api[name] = { ...slice, ...ids, ...(slice.loading && { loading: false }) };
  }
  return { ...state, api: api as never };
}

/**
 * One reducer for the whole run of the app. Built anew by each screen module that registers the feature, the
 * mirror would lay the stored copy, which lags a frame behind, over the driver's last scan.
 */
const featureReducer = new InjectionToken<ActionReducer<GlobalAppState>>(globalFeatureName, {
  providedIn: 'root',
  factory: () => {
    const reducer = mirrored<GlobalAppState>(['api', 'daten'], inject(AppStateJournal))(appStateReducer);
    return (state, action) => (state ? reducer(state, action) : asLeft(reducer(state, action)));
  },
});

export function provideGlobalAppState() {
  return provideState(globalFeatureName, featureReducer);
}

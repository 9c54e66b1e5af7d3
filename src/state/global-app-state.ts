import { InjectionToken, inject } from '@angular/core';
import { type ActionReducer, type ActionReducerMap, combineReducers, provideState } from '@ngrx/store';
import { type GlobalAppState, globalFeatureName } from './app-state';
import { AppStateJournal } from './app-state-journal';
import { onlyAskedFor } from './asked-for';
import { datenReducer } from './daten';
import { entitiesReducer } from './entities';
import { mirrored } from './storage-mirror';

export const reducers: ActionReducerMap<GlobalAppState> = { api: entitiesReducer, daten: datenReducer };

export const appStateReducer = onlyAskedFor(combineReducers(reducers));

/**
 * What the last run was waiting for nobody brings any more: a page would say for ever that it is being loaded, and
 * would never ask for it.
 */
function withoutWaiting(state: GlobalAppState): GlobalAppState {
  const slices = Object.entries(state.api).map(([name, slice]) => [
    name,
    slice.loading ? { ...slice, loading: false } : slice,
  ]);
  return { ...state, api: Object.fromEntries(slices) };
}

/**
 * One reducer for the whole run of the app. Built anew by each screen module that registers the feature, the
 * mirror would lay the stored copy, which lags a frame behind, over the driver's last scan.
 */
const featureReducer = new InjectionToken<ActionReducer<GlobalAppState>>(globalFeatureName, {
  providedIn: 'root',
  factory: () => {
    const reducer = mirrored<GlobalAppState>(['api', 'daten'], inject(AppStateJournal))(appStateReducer);
    return (state, action) => (state ? reducer(state, action) : withoutWaiting(reducer(state, action)));
  },
});

export function provideGlobalAppState() {
  return provideState(globalFeatureName, featureReducer);
}

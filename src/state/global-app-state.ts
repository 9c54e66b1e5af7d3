import { InjectionToken } from '@angular/core';
import { type ActionReducer, type ActionReducerMap, combineReducers, provideState } from '@ngrx/store';
import { type GlobalAppState, globalFeatureName } from './app-state';
import { onlyAskedFor } from './asked-for';
import { datenReducer } from './daten';
import { entitiesReducer } from './entities';
import { mirrored } from './storage-mirror';

export const reducers: ActionReducerMap<GlobalAppState> = { api: entitiesReducer, daten: datenReducer };

export const appStateReducer = onlyAskedFor(combineReducers(reducers));

/**
 * One reducer for the whole run of the app. Built anew by each screen module that registers the feature, the
 * mirror would lay the stored copy, which lags a frame behind, over the driver's last scan.
 */
const featureReducer = new InjectionToken<ActionReducer<GlobalAppState>>(globalFeatureName, {
  providedIn: 'root',
  factory: () => mirrored<GlobalAppState>('api', 'daten')(appStateReducer),
});

export function provideGlobalAppState() {
  return provideState(globalFeatureName, featureReducer);
}

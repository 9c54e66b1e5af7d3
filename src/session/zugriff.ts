import { createAction, createReducer, createSelector, on, props } from '@ngrx/store';
import type { Zugriff } from '../contract/records';
import { AuthLogoutAction, AuthRefreshFehlgeschlagenAction, getAuthState } from './auth';

export const ZugriffeLadenAction = createAction('[Zugriff] Zugriffe laden');
export const ZugriffGeladenAction = createAction(
  '[Zugriff] Zugriff geladen',
  props<{ key: string; zugriff: boolean }>(),
);
export const ZugriffItemGeladenAction = createAction(
  '[Zugriff] Zugriff Item geladen',
  props<{ key: string; item: Zugriff }>(),
);

export interface ZugriffState {
  /** The signed-in user's access record. */
  logistik: Zugriff | null;
}

export const initialZugriffState: ZugriffState = { logistik: null };

export const zugriffReducer = createReducer(
  initialZugriffState,
  on(ZugriffItemGeladenAction, (state, { key, item }) =>
    key === 'LOGISTIK' ? { ...state, logistik: item } : state,
  ),
  // The next driver on this phone would act with the former one's rights and in the former one's name.
  on(AuthLogoutAction, AuthRefreshFehlgeschlagenAction, () => initialZugriffState),
);

/** Registered at the root under this name: `provideState(storeZugriffFeature, zugriffReducer)`. */
export const storeZugriffFeature = 'Zugriff';

export const getZugriffState = (state: object) => (state as { Zugriff: ZugriffState }).Zugriff;
export const getLogistik = createSelector(getZugriffState, (state) => state.logistik);
export const getUser = createSelector(getAuthState, (auth) => auth.userInfo);

export const getMitarbeiter = createSelector(getLogistik, getUser, (record, user) =>
  record?.mitarbeiter_vorname && record.mitarbeiter_nachname
    ? `${record.mitarbeiter_vorname} ${record.mitarbeiter_nachname}`
    : (user?.displayName ?? ''),
);
export const getMitarbeiterShortName = createSelector(
  getLogistik,
  getUser,
  (record, user) => record?.mitarbeiter_vorname || user?.displayName || '',
);

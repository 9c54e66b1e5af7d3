/*
 * Holds the sign-in state in the store, with the actions that change it and the selectors that
 * read it. A login or logout action marks the process as begun, and a later success or failure
 * action settles it. The reducer lays the same reset values over the state in each of these steps
 * and then overrides what differs, so an earlier error can't linger. The user's details come with
 * actions of their own.
 */
import { combineReducers, createAction, createReducer, createSelector, on, props } from '@ngrx/store';

/** The signed-in user as the screens show it; stored as JSON in this order. */
export interface UserInfo {
  displayName: string;
  email: string;
  firstName: string;
  lastName: string;
  nickName: string;
  picture: string;
}

export interface AuthState {
  isLoggedIn: boolean;
  /** A sign-in or a sign-out is under way. */
  loginInProcess: boolean;
  noRightsToAccess: boolean;
  /** The identity provider's code for the last failed sign-in. */
  error: string | null;
  /**
   * Can still be null while `isLoggedIn` is true, as a successful sign-in doesn't fill it. A
   * logout empties it at once; a failed renewal leaves it.
   */
  userInfo: UserInfo | null;
  systemBenutzerId: string | null;
}

export const initialAuthState: AuthState = {
  isLoggedIn: false,
  loginInProcess: false,
  noRightsToAccess: false,
  error: null,
  userInfo: null,
  systemBenutzerId: null,
};

/**
 * `AuthLoginAction()` and `AuthLoginAction({})` both carry `returnUrl: null`. The reducer doesn't
 * store it.
 */
export const AuthLoginAction = createAction(
  '[Auth] Login ausführen',
  ({ returnUrl = null }: { returnUrl?: string | null } = {}) => ({ returnUrl }),
);
export const AuthLoginErfolgreichAction = createAction('[Auth] Login erfolgreich');
export const AuthLoginFehlgeschlagenAction = createAction(
  '[Auth] Login fehlgeschlagen',
  props<{ error: string | null }>(),
);
export const AuthLogoutAction = createAction('[Auth] Logout');
export const AuthLogoutErfolgreichAction = createAction('[Auth] Logout erfolgreich');
export const AuthRefreshFehlgeschlagenAction = createAction(
  '[Auth] Login refresh fehlgeschlagen',
  props<{ error: string | null }>(),
);
export const AuthUserInfoGeladenAction = createAction(
  '[Auth] UserInfo geladen',
  props<{ userInfo: UserInfo }>(),
);
export const AuthSystemBenutzerIdSetzenAction = createAction(
  '[Auth] SystemBenutzerId setzen',
  props<{ systemBenutzerId: string }>(),
);

/**
 * Has to be spread after `state` and before a case's own values: placed last, it would turn the
 * `isLoggedIn: true` of a successful sign-in back to false.
 */
const signedOut = { isLoggedIn: false, loginInProcess: false, error: null };

export const authReducer = createReducer<AuthState>(
  initialAuthState,
  on(AuthLoginAction, (state) => ({ ...state, ...signedOut, loginInProcess: true })),
  on(AuthLoginFehlgeschlagenAction, AuthRefreshFehlgeschlagenAction, (state, { error }) => ({
    ...state,
    ...signedOut,
    error,
  })),
  on(AuthLoginErfolgreichAction, (state) => ({ ...state, ...signedOut, isLoggedIn: true })),
  on(AuthLogoutAction, (state) => ({ ...state, ...signedOut, loginInProcess: true, userInfo: null })),
  on(AuthLogoutErfolgreichAction, (state) => ({ ...state, ...signedOut })),
  on(AuthUserInfoGeladenAction, (state, { userInfo }) => ({ ...state, userInfo })),
  on(AuthSystemBenutzerIdSetzenAction, (state, { systemBenutzerId }) => ({ ...state, systemBenutzerId })),
);

/** Registered at the root under this name: `provideState(StoreAuthFeature, authFeatureReducer)`. */
export const StoreAuthFeature = 'Auth';
/**
 * Nests the slice once more, so the state lies at `Auth.auth`.
 */
export const authFeatureReducer = combineReducers({ auth: authReducer });

/**
 * The path repeats `StoreAuthFeature` and the key above by hand; change them together. Throws
 * while the feature isn't registered.
 */
export const getAuthState = (state: object) => (state as { Auth: { auth: AuthState } }).Auth.auth;
export const getIsLoggedIn = createSelector(getAuthState, (auth) => auth.isLoggedIn);
export const getLoginInProcess = createSelector(getAuthState, (auth) => auth.loginInProcess);
export const getAuthError = createSelector(getAuthState, (auth) => auth.error);
export const getNoRightsToAccess = createSelector(getAuthState, (auth) => auth.noRightsToAccess);
export const getUserInfo = createSelector(getAuthState, (auth) => auth.userInfo);
export const getSystemBenutzerId = createSelector(getAuthState, (auth) => auth.systemBenutzerId);

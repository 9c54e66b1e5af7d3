/*
 * Decides which entries of the side menu are visible. The reducer keeps the full definition beside
 * the flags and access keys, and derives the menu anew whenever a flag or key action arrives.
 * Setting the definition doesn't filter, so at least one such action has to follow it. The
 * selectors hand out the stored result and filter nothing themselves.
 */
import { createAction, createReducer, createSelector, on, props } from '@ngrx/store';

/** One entry of the side menu. */
export interface NaviMenuItem {
  /** Describes the entry to us; not shown. */
  title: string;
  /** Markup of one icon element. */
  icon: string;
  routerLink: string;
  translationKey: string;
  /**
   * An entry that sets both this and `hideWhenLoggedIn` is never shown.
   */
  showOnlyWhenLoggedIn: boolean;
  dev: boolean;
  hideWhenLoggedIn: boolean;
  mustAdmin: boolean;
  active: boolean;
  /** Access key that the entry needs, or null. */
  key: string | null;
}

export interface NaviState {
  menuDefinition: readonly NaviMenuItem[];
  /** The entries that pass the filter. */
  menu: readonly NaviMenuItem[] | null;
  isUserAdmin: boolean;
  isUserLoggedIn: boolean;
  isDevEnv: boolean;
  /**
   * Holds no key twice; the reducer adds one only when it is missing.
   */
  bcAccessKeys: readonly string[];
}

/**
 * `menu` stays null until the first action of this slice. A flag that comes before the definition
 * turns it into an empty list.
 */
export const initialNaviState: NaviState = {
  menuDefinition: [],
  menu: null,
  isUserAdmin: false,
  isUserLoggedIn: false,
  isDevEnv: false,
  bcAccessKeys: [],
};

/** Empties the visible menu; the next flag or access key fills it. */
export const NavigationSetzenAction = createAction(
  '[Navi] Navigation setzen',
  props<{ menuDefinitions: readonly NaviMenuItem[] }>(),
);
export const UserAdminSetzenAction = createAction(
  '[Navi] IsUser Admin setzen',
  props<{ isUserAdmin: boolean }>(),
);
export const UserLoggedInSetzenAction = createAction(
  '[Navi] IsUser LoggedIn setzen',
  props<{ isUserLoggedIn: boolean }>(),
);
export const EnvironmentDevSetzenAction = createAction(
  '[Navi] Environment Dev setzen',
  props<{ isDevEnv: boolean }>(),
);
export const ZugriffSetzenAction = createAction(
  '[Navi] Zugriff auf Navigationspunkte aktivieren/deaktiveren per Key',
  props<{ key: string; value: boolean }>(),
);

/**
 * Expects the new flag or keys to be in `state` already, as it looks at nothing else. All
 * conditions must hold together: an entry with `dev` and `mustAdmin` needs both flags.
 */
function filtered(state: NaviState): NaviState {
  const menu = state.menuDefinition.filter(
    (entry) =>
      entry.active &&
      (!entry.showOnlyWhenLoggedIn || state.isUserLoggedIn) &&
      (!entry.hideWhenLoggedIn || !state.isUserLoggedIn) &&
      (!entry.dev || state.isDevEnv) &&
      (!entry.mustAdmin || state.isUserAdmin) &&
      (entry.key === null || state.bcAccessKeys.includes(entry.key)),
  );
  return { ...state, menu };
}

export const naviReducer = createReducer(
  initialNaviState,
  on(NavigationSetzenAction, (state, { menuDefinitions }) => ({
    ...state,
    menuDefinition: menuDefinitions,
    menu: [],
  })),
  on(UserAdminSetzenAction, (state, { isUserAdmin }) => filtered({ ...state, isUserAdmin })),
  on(UserLoggedInSetzenAction, (state, { isUserLoggedIn }) => filtered({ ...state, isUserLoggedIn })),
  on(EnvironmentDevSetzenAction, (state, { isDevEnv }) => filtered({ ...state, isDevEnv })),
  on(ZugriffSetzenAction, (state, { key, value }) => {
    const others = state.bcAccessKeys.filter((held) => held !== key);
    const held = others.length < state.bcAccessKeys.length;
    // The array stays the same object when nothing changes. With ['A'] held, granting 'A' keeps
    // it, granting 'B' gives ['A', 'B'], and withdrawing 'A' gives [].
    const bcAccessKeys = value === held ? state.bcAccessKeys : value ? [...others, key] : others;
    return filtered({ ...state, bcAccessKeys });
  }),
);

export const getNaviState = (state: object) => (state as { Tesk: { navi: NaviState } }).Tesk.navi;
export const getNaviMenu = createSelector(getNaviState, ({ menu }) => menu);
export const getIsDevEnv = createSelector(getNaviState, ({ isDevEnv }) => isDevEnv);

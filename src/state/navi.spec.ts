/*
 * Runs menu entries through the real reducer and compares the titles left visible. One definition
 * serves all tests: `after` sets it on the initial state and applies further actions in order, so
 * the cases differ only by their actions.
 */
import { describe, expect, it } from 'vitest';
import {
  EnvironmentDevSetzenAction,
  type NaviMenuItem,
  NavigationSetzenAction,
  UserLoggedInSetzenAction,
  ZugriffSetzenAction,
  initialNaviState,
  naviReducer,
} from './navi';

/**
 * The defaults pass every condition of the filter, so an override alone decides whether an entry
 * is shown.
 */
const entry = (title: string, filter: Partial<NaviMenuItem> = {}): NaviMenuItem => ({
  title,
  icon: '',
  routerLink: '/',
  translationKey: title,
  showOnlyWhenLoggedIn: false,
  dev: false,
  hideWhenLoggedIn: false,
  mustAdmin: false,
  active: true,
  key: null,
  ...filter,
});

const menuDefinitions = [
  entry('always'),
  entry('member', { showOnlyWhenLoggedIn: true }),
  entry('guest', { hideWhenLoggedIn: true }),
  entry('developer', { dev: true }),
  entry('administrator', { mustAdmin: true }),
  entry('retired', { active: false }),
  entry('logistics', { key: 'LOGISTIK' }),
];

const after = (...actions: Parameters<typeof naviReducer>[1][]) =>
  actions.reduce(naviReducer, naviReducer(initialNaviState, NavigationSetzenAction({ menuDefinitions })));
const titles = (state: typeof initialNaviState) => state.menu?.map(({ title }) => title);

describe('the side menu', () => {
  it('is empty until the first flag after its definition', () => {
    expect(titles(after())).toEqual([]);
  });

  // The rows start signed out and without dev flag or keys. That is why "guest" shows in all of
  // them but the one that signs in.
  it.each([
    [UserLoggedInSetzenAction({ isUserLoggedIn: false }), ['always', 'guest']],
    [UserLoggedInSetzenAction({ isUserLoggedIn: true }), ['always', 'member']],
    [EnvironmentDevSetzenAction({ isDevEnv: true }), ['always', 'guest', 'developer']],
    [ZugriffSetzenAction({ key: 'LOGISTIK', value: true }), ['always', 'guest', 'logistics']],
  ])('shows what fits after %o', (action, shown) => {
    expect(titles(after(action))).toEqual(shown);
  });

  it('holds an access key once and lets it go', () => {
    // Granted twice below: the second time the key is already held, and no copy may be added.
    const grant = ZugriffSetzenAction({ key: 'LOGISTIK', value: true });
    const granted = after(grant, grant);
    expect(granted.bcAccessKeys).toEqual(['LOGISTIK']);
    const revoked = naviReducer(granted, ZugriffSetzenAction({ key: 'LOGISTIK', value: false }));
    expect(titles(revoked)).toEqual(['always', 'guest']);
  });
});

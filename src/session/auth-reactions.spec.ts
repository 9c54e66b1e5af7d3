// @vitest-environment jsdom
import 'fake-indexeddb/auto';
import { TestBed } from '@angular/core/testing';
import { Store } from '@ngrx/store';
import { IDBFactory } from 'fake-indexeddb';
import { beforeEach, expect, it, vi } from 'vitest';
import { Shell } from '../device/shell';
import { initAuth } from './auth-reactions';
import { TokenService } from './token.service';

const minute = 60 * 1000;
const signedIn = { type: '[Auth] Login erfolgreich' };
const userInfo = { displayName: 'Jonas Berger' };
const known = { type: '[Auth] UserInfo geladen', userInfo };

beforeEach(() => {
  globalThis.indexedDB = new IDBFactory();
  localStorage.clear();
});

function store(entries: Record<string, unknown>): void {
  for (const [name, value] of Object.entries(entries)) {
    const stored = typeof value === 'number' ? Date.now() + value : value;
    localStorage.setItem(`vexo/vexo/Authentication::${name}`, JSON.stringify(stored));
  }
}

/** What a start tells the store. */
async function start(inside = false, loaded = Promise.resolve()): Promise<unknown[]> {
  const dispatch = vi.fn();
  TestBed.resetTestingModule().configureTestingModule({
    providers: [
      { provide: Store, useValue: { dispatch } },
      { provide: Shell, useValue: { inside } },
    ],
  });
  await TestBed.runInInjectionContext(() => initAuth(loaded));
  return dispatch.mock.calls.flat();
}

const expired = { AccessToken: 'a', TokenExpiresAt: -1 };

it.each([
  ['nothing', {}, [], []],
  ['a token with a minute left', { AccessToken: 'a', TokenExpiresAt: minute }, [signedIn], [signedIn]],
  ['an expired token', { ...expired, UserInfo: JSON.stringify(userInfo) }, [known], [signedIn, known]],
  ['what a refused renewal leaves', { IdToken: 'i' }, [], [signedIn]],
  [
    'a broken profile',
    { AccessToken: 'a', TokenExpiresAt: minute, UserInfo: '{"displ' },
    [signedIn],
    [signedIn],
  ],
])('starts with %s in the storage', async (_, entries, inBrowser, inShell) => {
  vi.spyOn(console, 'error').mockReturnValue();
  store(entries);
  expect(await start()).toEqual(inBrowser);
  expect(await start(true)).toEqual(inShell);
});

it('believes the disk where local storage has missed the last seconds before a sudden end', async () => {
  await start();
  const zugriff = { ist_fahrer: true };
  const tokens = TestBed.inject(TokenService);
  tokens.setLoadedToken({ access_token: 'new', expires_in: 3600 });
  tokens.keep({ zugriff });
  await tokens.saved;
  const former = { AccessToken: 'old', TokenExpiresAt: minute, RefreshToken: 'used up', NavRoute: '/home' };
  store(former);
  expect(await start()).toEqual([signedIn]);
  expect(TestBed.inject(TokenService)).toMatchObject({
    accessToken: 'new',
    refreshToken: null,
    navRoute: '/home',
    zugriff,
  });

  const held = TestBed.inject(TokenService);
  held.setLoadedToken(null);
  await held.saved;
  store(former);
  expect(await start(true)).toEqual([]);
  expect(TestBed.inject(TokenService)).toMatchObject({ signedOut: true, zugriff: null });
  expect(Object.keys(localStorage)).toEqual(['vexo/vexo/Authentication::NavRoute']);
});

it('opens no page before everything is loaded', async () => {
  store({ AccessToken: 'a', TokenExpiresAt: minute });
  let early: unknown[] = [];
  const loaded = new Promise((end) => setTimeout(end, 100)).then(() => {
    early = vi.mocked(TestBed.inject(Store).dispatch).mock.calls.slice();
  });
  expect(await start(false, loaded)).toEqual([signedIn]);
  expect(early).toEqual([]);
});

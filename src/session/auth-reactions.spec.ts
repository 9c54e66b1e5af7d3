// @vitest-environment jsdom
import { TestBed } from '@angular/core/testing';
import { Store } from '@ngrx/store';
import { expect, it, vi } from 'vitest';
import { initAuth } from './auth-reactions';

const minute = 60 * 1000;
const signedIn = { type: '[Auth] Login erfolgreich' };
const userInfo = { displayName: 'Jonas Berger' };
const known = { type: '[Auth] UserInfo geladen', userInfo };

it.each([
  ['nothing', {}, []],
  ['a token with a minute left', { AccessToken: 'a', TokenExpiresAt: minute }, [signedIn]],
  ['an expired token', { AccessToken: 'a', TokenExpiresAt: -1, UserInfo: JSON.stringify(userInfo) }, [known]],
  ['a broken profile', { AccessToken: 'a', TokenExpiresAt: minute, UserInfo: '{"displ' }, [signedIn]],
])('starts with %s in the storage', async (_, entries: Record<string, unknown>, expected) => {
  vi.spyOn(console, 'error').mockReturnValue();
  localStorage.clear();
  for (const [name, value] of Object.entries(entries)) {
    const stored = typeof value === 'number' ? Date.now() + value : value;
    localStorage.setItem(`vexo/vexo/Authentication::${name}`, JSON.stringify(stored));
  }
  const dispatch = vi.fn();
  TestBed.configureTestingModule({ providers: [{ provide: Store, useValue: { dispatch } }] });
  await TestBed.runInInjectionContext(initAuth);
  expect(dispatch.mock.calls.flat()).toEqual(expected);
});

// @vitest-environment jsdom
import 'fake-indexeddb/auto';
import { provideHttpClient } from '@angular/common/http';
import { provideHttpClientTesting } from '@angular/common/http/testing';
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Store } from '@ngrx/store';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { Navigation } from '../state/navigation';
import { AuthService } from './auth.service';
import { IdentityClient, type Profile, type SignInResult, answerOf } from './identity-client';
import { TokenService } from './token.service';

const settled = () => new Promise((resolve) => setTimeout(resolve));
const result = { accessToken: 'token', expiresIn: 3600, idToken: 'id' };

/** Answers of the identity provider that come when the test says so. */
function later<Value>() {
  let resolve!: (value: Value) => void;
  let reject!: (failure: unknown) => void;
  const promise = new Promise<Value>((onValue, onFailure) => ([resolve, reject] = [onValue, onFailure]));
  return { promise, resolve, reject };
}

describe('AuthService', () => {
  const dispatch = vi.fn();
  const open = vi.fn();
  const signedIn = signal(false);
  let answer: ReturnType<typeof later<SignInResult>>;
  let profile: ReturnType<typeof later<Profile>>;
  let auth: AuthService;
  let tokens: TokenService;

  beforeEach(() => {
    localStorage.clear();
    dispatch.mockClear();
    open.mockClear();
    signedIn.set(false);
    answer = later();
    profile = later();
    const client = { readAnswer: () => answer.promise, profile: () => profile.promise };
    TestBed.configureTestingModule({
      providers: [
        provideHttpClient(),
        provideHttpClientTesting(),
        { provide: Store, useValue: { dispatch, selectSignal: () => signedIn } },
        { provide: IdentityClient, useValue: client },
        { provide: Navigation, useValue: { open } },
      ],
    });
    auth = TestBed.inject(AuthService);
    tokens = TestBed.inject(TokenService);
    Object.assign(globalThis, { signInAnswer: 'access_token=token&state=s' });
    auth.handleAuthentication();
  });
  afterEach(() => void vi.useRealTimers());

  it('signs in before it knows who it is, and then keeps the profile', async () => {
    answer.resolve(result);
    await auth.answered;
    expect(tokens.accessToken).toBe('token');
    expect(dispatch.mock.calls).toEqual([[{ type: '[Auth] Login erfolgreich' }]]);

    profile.resolve({ user_id: 'auth0|1', username: 'jb', name: 'Jonas Berger', nickname: 'Joni' });
    await settled();
    const userInfo = { displayName: 'Jonas Berger', nickName: 'Joni' };
    expect(dispatch.mock.calls[1][0]).toMatchObject({ type: '[Auth] UserInfo geladen', userInfo });
    expect(JSON.parse(tokens.userInfo!)).toEqual(userInfo);
  });

  it.each(['answer', 'profile'])('leaves nothing of the %s that arrives after a sign-out', async (late) => {
    if (late === 'profile') answer.resolve(result);
    await settled();
    tokens.setLoadedToken(null);
    tokens.keep({ idToken: null });
    answer.resolve(result);
    profile.resolve({ user_id: 'auth0|1', name: 'Jonas Berger' });
    await settled();
    expect(localStorage.length).toBe(0);
    expect(dispatch).toHaveBeenCalledTimes(late === 'profile' ? 1 : 0);
  });

  it('lets whoever is at work go on when signing in again fails', async () => {
    vi.spyOn(console, 'error').mockReturnValue();
    signedIn.set(true);
    expect(auth.lapsed()).toBe(true);
    answer.reject({ error: null });
    await auth.answered;
    expect(dispatch).not.toHaveBeenCalled();
  });

  it.each([
    ['keeps his rights until the new ones come', 'jonas', '[Zugriff] Zugriffe laden'],
    ["gets none of the former driver's", 'ewa', '[Auth] Login refresh fehlgeschlagen'],
  ])('whoever signs in at work %s', async (_, sub, first) => {
    const idTokenOf = (name: string) => `head.${btoa(JSON.stringify({ sub: name }))}.signature`;
    const zugriff = { ist_fahrer: true };
    signedIn.set(true);
    tokens.keep({ idToken: idTokenOf('jonas'), zugriff });
    answer.resolve({ ...result, idToken: idTokenOf(sub) });
    await auth.answered;
    expect(dispatch.mock.calls.flat().map(({ type }) => type)).toEqual([first, '[Auth] Login erfolgreich']);
    expect(tokens.zugriff).toEqual(sub === 'jonas' ? zugriff : null);
  });

  it.each([
    ['on the login page', false, [['anmelden', null]], ['[Auth] Login fehlgeschlagen']],
    ['while he works on', true, [], []],
  ])('lets nobody wait without a word, nor longer than a minute, %s', async (_, atWork, opened, told) => {
    vi.useFakeTimers();
    vi.spyOn(console, 'error').mockReturnValue();
    signedIn.set(atWork);
    Object.assign(globalThis, { signInAnswer: 'access_token=token&state=s' });
    auth.handleAuthentication();
    await vi.advanceTimersByTimeAsync(59_999);
    expect(open.mock.calls).toEqual(opened);
    expect(auth.signingIn()).toBe(true);
    expect(dispatch).not.toHaveBeenCalled();
    await vi.advanceTimersByTimeAsync(1);
    expect(dispatch.mock.calls.flat().map(({ type }) => type)).toEqual(told);
  });

  it("reports the provider's refusal by its code", async () => {
    vi.spyOn(console, 'error').mockReturnValue();
    // The client names the code differently where it has asked by request, and adds that request.
    const refusal = { code: 'invalid_grant', original: { response: { req: { code_verifier: 'secret' } } } };
    answerOf((callback) => callback(refusal, {})).catch(answer.reject);
    await auth.answered;
    expect(dispatch.mock.calls).toEqual([[{ type: '[Auth] Login fehlgeschlagen', error: 'invalid_grant' }]]);
    expect(JSON.stringify(vi.mocked(console.error).mock.calls)).not.toContain('secret');
  });
});

// @vitest-environment jsdom
import 'fake-indexeddb/auto';
import {
  HttpClient,
  type HttpErrorResponse,
  provideHttpClient,
  withInterceptors,
} from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { NetworkService } from '../device/network';
import { authInterceptor } from './auth.interceptor';
import { AuthService } from './auth.service';
import { type TokenResponse, TokenService } from './token.service';

/** A renewal that ends when the test says so. */
interface Renewal {
  succeed(token?: string): void;
  fail(error?: string): void;
}

function setUp(secondsLeft: number | null) {
  const renewals: Renewal[] = [];
  const refreshToken = () =>
    new Promise<TokenResponse>((resolve, reject) =>
      renewals.push({
        succeed: (token = 'new') => resolve({ access_token: token, expires_in: 3600 }),
        fail: (error = 'timeout') => reject({ error }),
      }),
    );
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(withInterceptors([authInterceptor])),
      provideHttpClientTesting(),
      { provide: AuthService, useValue: { refreshToken } },
      { provide: NetworkService, useValue: { getCurrentNetworkStatus: () => 0 } },
    ],
  });
  const http = TestBed.inject(HttpTestingController);
  const client = TestBed.inject(HttpClient);
  const tokens = TestBed.inject(TokenService);
  if (secondsLeft !== null) tokens.setLoadedToken({ access_token: 'old', expires_in: secondsLeft });

  const outcomes: Record<string, unknown> = {};
  const get = (name: string, headers = {}) =>
    client.get(name.includes('/') ? name : `https://backend.test/${name}`, { headers }).subscribe({
      next: (answer) => (outcomes[name] = answer),
      error: (failure) => (outcomes[name] = failure),
    });
  /** What has gone out since the last look: "address: token". */
  const sent = async () => {
    await vi.advanceTimersByTimeAsync(0);
    return http
      .match(() => true)
      .map((call) => {
        call.flush('answer');
        return `${call.request.url.split('/').pop()}: ${call.request.headers.get('Authorization')}`;
      });
  };
  return { get, sent, http, outcomes, renewals, tokens };
}

describe('authInterceptor', () => {
  beforeEach(() => void vi.useFakeTimers({ now: new Date(2024, 2, 7, 9, 5, 3) }));
  afterEach(() => void vi.useRealTimers());

  it('puts the token and the no-cache headers on a request to the back end', () => {
    const { get, http } = setUp(180);
    get('tour');
    const { headers } = http.expectOne('https://backend.test/tour').request;
    expect(Object.fromEntries(headers.keys().map((name) => [name, headers.get(name)]))).toEqual({
      Authorization: 'Bearer old',
      'Cache-Control': 'no-cache, no-store',
      Pragma: 'no-cache',
      Expires: '0',
      Date: '2024-03-07 09:5:3.53',
    });
  });

  it('sends configuration, texts and local files as they are, and nothing else without a token', async () => {
    const { get, sent, outcomes } = setUp(null);
    get('assets/config/app.json', { Authorization: 'x-disable-token' });
    get('./assets/i18n/de.json');
    get('/vexo/api/tour');
    get('assets/config/other.json');
    get('tour');
    expect(await sent()).toEqual(['app.json: x-disable-token', 'de.json: null', 'tour: null']);
    expect(outcomes).toMatchObject({ 'assets/config/other.json': 'NOTOKEN', tour: 'NOTOKEN' });
  });

  it('renews an expiring token once, and others go out with it meanwhile', async () => {
    const { get, sent, renewals } = setUp(60);
    get('first');
    get('second');
    expect(await sent()).toEqual(['second: Bearer old']);
    renewals[0].succeed();
    expect(await sent()).toEqual(['first: Bearer new']);
    expect(renewals).toHaveLength(1);
  });

  it('lets everybody wait for the renewal of an expired token, also when the first has given up', async () => {
    const { get, sent, renewals } = setUp(-1);
    get('first').unsubscribe();
    get('second');
    get('third');
    expect(await sent()).toEqual([]);
    renewals[0].succeed();
    expect(await sent()).toEqual(['second: Bearer new', 'third: Bearer new']);
    expect(renewals).toHaveLength(1);
  });

  it('fails all that wait when the renewal fails, and starts another for the next', async () => {
    const { get, sent, renewals, outcomes } = setUp(-1);
    get('first');
    get('second');
    renewals[0].fail();
    expect(await sent()).toEqual([]);
    expect(outcomes).toEqual({ first: 'NOTOKEN', second: 'NOTOKEN' });
    get('third');
    renewals[1].succeed();
    expect(await sent()).toEqual(['third: Bearer new']);
  });

  it('asks the provider no more once it has refused for good', async () => {
    const { get, sent, renewals, outcomes, tokens } = setUp(-1);
    tokens.keep({ refreshToken: 'used up' });
    get('first');
    get('second');
    renewals[0].fail('invalid_grant');
    await vi.advanceTimersByTimeAsync(0);
    get('third');
    expect(await sent()).toEqual([]);
    expect(outcomes).toEqual({ first: 'NOTOKEN', second: 'NOTOKEN', third: 'NOTOKEN' });
    expect(renewals).toHaveLength(1);
    // Held, it would count as a sign-in at the next start.
    expect(tokens.refreshToken).toBeNull();
  });

  it('renews a token that the back end refuses, and the next one only after an accepted request', async () => {
    const { get, sent, http, renewals, outcomes } = setUp(3600);
    const refuse = async (...names: string[]) => {
      for (const name of names) get(name);
      await vi.advanceTimersByTimeAsync(0);
      for (const call of http.match(() => true)) call.flush('', { status: 401, statusText: 'Unauthorized' });
      for (const name of names) expect(outcomes[name]).toMatchObject({ status: 401 });
    };
    await refuse('first', 'second');
    get('third');
    get('fourth');
    expect(await sent()).toEqual([]);
    renewals[0].succeed();
    expect(renewals).toHaveLength(1);
    await refuse('fifth');
    await refuse('sixth');
    expect(renewals).toHaveLength(1);
    get('seventh');
    expect(await sent()).toEqual(['seventh: Bearer new']);
    await refuse('eighth');
    get('ninth');
    expect(renewals).toHaveLength(2);
  });

  it('gives up a renewal that stays silent for a minute, but takes its token if it comes after all', async () => {
    const { get, sent, renewals, outcomes } = setUp(-1);
    get('first');
    await vi.advanceTimersByTimeAsync(60_000);
    expect(outcomes).toEqual({ first: 'NOTOKEN' });
    get('second');
    expect(renewals).toHaveLength(2);
    renewals[0].succeed('late');
    await vi.advanceTimersByTimeAsync(0);
    // The provider has replaced the refresh token by then. That says nothing about the one that came late.
    renewals[1].fail('invalid_grant');
    await vi.advanceTimersByTimeAsync(0);
    get('third');
    expect(await sent()).toEqual(['third: Bearer late']);
  });

  it("hands on the back end's refusal after a renewal, which has ended before", async () => {
    const { get, http, renewals, outcomes, tokens } = setUp(-1);
    get('first');
    renewals[0].succeed();
    await vi.advanceTimersByTimeAsync(0);
    const refused = http.expectOne('https://backend.test/first');
    // The first request is still on its way when the new token runs out in its turn.
    tokens.keep({ expiresAt: 1 });
    get('second');
    expect(renewals).toHaveLength(2);
    refused.flush('unknown container', { status: 400, statusText: 'Bad Request' });
    expect((outcomes['first'] as HttpErrorResponse).status).toBe(400);
  });

  it.each([
    ['a sign-out', null],
    ['another sign-in', { access_token: 'next user', expires_in: 3600 }],
  ])('drops a renewal that arrives after %s', async (_, signIn) => {
    const { get, sent, renewals, outcomes, tokens } = setUp(60);
    get('first');
    tokens.setLoadedToken(signIn);
    renewals[0].succeed();
    expect(await sent()).toEqual([]);
    expect(outcomes).toEqual({ first: 'NOTOKEN' });
    expect(tokens.accessToken).toBe(signIn?.access_token ?? null);
    expect(localStorage.getItem('vexo/vexo/Authentication::AccessToken')).toBe(
      signIn && JSON.stringify(signIn.access_token),
    );
  });
});

// @vitest-environment jsdom
import 'fake-indexeddb/auto';
import { TestBed } from '@angular/core/testing';
import { Browser } from '@capacitor/browser';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import type { Auth0Config } from './auth0-config';
import { DeviceSignIn } from './device-sign-in';
import { TokenService } from './token.service';

// `close` must return a promise, because `readAnswer` calls `catch` on it.
vi.mock('@capacitor/browser', () => ({ Browser: { open: vi.fn(), close: async () => undefined } }));
vi.mock('auth0-js', () => ({
  Authentication: class {
    buildAuthorizeUrl = (options: Record<string, string>) =>
      `https://tenant.test/?${new URLSearchParams(options)}`;
    /**
     * Answers at once and returns no request, so the signal passed in must not be aborted after
     * this call.
     */
    oauthToken = ({ code }: { code: string }, answer: (error: null, result: object) => void) =>
      answer(null, { accessToken: `for ${code}` });
  },
}));

const config = { domain: 'tenant.test', packageIdentifier: 'app', scope: 'openid' } as Auth0Config;
let device: DeviceSignIn;
let begun: URLSearchParams;
/**
 * Reads the state back from the opened address, since it is random at each sign-in.
 */
const begin = async () => {
  await device.authorize(config, {});
  begun = new URL(vi.mocked(Browser.open).mock.lastCall![0].url).searchParams;
};
const answer = (state = begun.get('state')!) => {
  const address = `app://callback?${new URLSearchParams({ code: 'c', state })}`;
  return device.readAnswer(config, address, new AbortController().signal);
};

// Only the date is faked; timers stay real, so that asynchronous work still goes on.
beforeEach(async () => {
  vi.useFakeTimers({ toFake: ['Date'] });
  device = TestBed.inject(DeviceSignIn);
  await begin();
});
afterEach(() => void vi.useRealTimers());

it('takes the answer to its own sign-in, once', async () => {
  // Any app can open the phone's address.
  expect(await answer('forged')).toBeNull();
  // The forged state was turned down before the begun sign-in was cleared, so the true answer
  // still counts.
  expect(await answer()).toEqual({ accessToken: 'for c' });
  expect(await answer()).toBeNull();
});

// Eleven minutes are 660,000 ms, over the limit of 600,000. The late answer uses up the begun
// sign-in too, hence the second `begin` ahead of the sign-out.
it('takes none that comes after ten minutes, or after a sign-out', async () => {
  vi.setSystemTime(Date.now() + 11 * 60_000);
  await expect(answer()).rejects.toEqual({ error: 'timeout' });
  await begin();
  TestBed.inject(TokenService).setLoadedToken(null);
  expect(await answer()).toBeNull();
});

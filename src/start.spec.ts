// @vitest-environment jsdom
import { beforeEach, expect, it, vi } from 'vitest';
import { takeSignInAnswer } from './device/start-page';

beforeEach(() => vi.resetModules());

it.each([
  ['/#access_token=a.b&expires_in=10&state=s%2B', '/', 'access_token=a.b&state=s%2B&expires_in=10'],
  [
    '/home?returnUrl=%2Fx#error=login_required&state=s',
    '/home?returnUrl=%2Fx',
    'error=login_required&state=s',
  ],
  ['/?code=c&state=s&tour=1', '/?tour=1', 'code=c&state=s'],
  ['/home?state=open#part', '/home?state=open#part', null],
])('takes the sign-in answer out of %s', async (address, left, answer) => {
  history.replaceState(null, '', address);
  // @ts-expect-error A plain script has no types.
  await import('./start.js');
  expect(location.href).toBe(location.origin + left);
  expect((window as unknown as { initialHref: string }).initialHref).toBe(location.href);
  expect(takeSignInAnswer()).toBe(answer);
  expect(takeSignInAnswer()).toBeNull();
});

import type { Page } from '@playwright/test';

/** Minutes that a phone's clock may be off. They lie further apart than a day lasts, so that each time tells its clock. */
export const clocks = [-60, -30, 0, 0, 0, 30, 60];

/** Puts the phone's clock so many minutes wrong; to be called before the app loads. */
export async function setClock(page: Page, minutes: number): Promise<void> {
  await page.addInitScript((first) => {
    const { now } = Date;
    const clock = { minutes: first };
    const shown = () => now() + clock.minutes * 60_000;
    window.Date = new Proxy(Date, {
      construct: (target, given, made) => Reflect.construct(target, given.length ? given : [shown()], made),
      get: (target, name) => (name === 'now' ? shown : Reflect.get(target, name)),
    });
    Object.assign(window, { testClock: clock });
  }, minutes);
}

/** The phone notices that its clock was wrong. */
export async function correctClock(page: Page): Promise<void> {
  await page.evaluate(() =>
    Object.assign((window as never as { testClock: object }).testClock, { minutes: 0 }),
  );
}

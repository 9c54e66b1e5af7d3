import type { Page } from '@playwright/test';
import type { ContainerScanRequest } from '../src/contract/records';
import { chooseTour } from './driver';
import { type Switches, chooseAtProvider, expect, holdCode, shownPage, test } from './fixtures';
import { Phone } from './phone';
import { putRecordingShell } from './recording-shell';
import { SystemBrowser } from './system-browser';

/** The next start, and the present run from now on, take place a day later: every access token has run out. */
async function sleepOver(page: Page): Promise<void> {
  const passDay = () => {
    const now = Date.now;
    Date.now = () => now() + 86_400_000;
  };
  await page.addInitScript(passDay);
  await page.evaluate(passDay);
}

const scan = async (page: Page, number: string) => {
  await holdCode(page, number);
  await expect(shownPage(page).locator('app-last-scan-line')).toContainText(number);
  await holdCode(page, null);
};

const loaded = async (switches: Switches) =>
  (await switches.commands())
    .filter(({ applied }) => applied)
    .map(({ body }) => (body as ContainerScanRequest).container_nummer);

const askedAgain = (page: Page) => page.getByRole('button', { name: 'Bitte melde dich neu an' });

test('whose renewal got lost scans on, is asked to sign in again, and then everything goes out', async ({
  page,
  openAs,
  switches,
}) => {
  const browser = new SystemBrowser(await putRecordingShell(page));
  await openAs('fahrer');
  await chooseTour(page, 'W10-A1', 'HH-WX 101');
  await switches.disturb({ path: '/oauth/token', cut: 'after', times: 1 });
  await sleepOver(page);
  await scan(page, '100001');
  await expect(askedAgain(page)).toBeVisible();
  await page.goBack();
  await shownPage(page).getByRole('button', { name: 'Einladen', exact: true }).click();
  await scan(page, '100002');

  await askedAgain(page).click();
  await expect.poll(() => browser.addresses()).toHaveLength(1);
  await browser.visit('fahrer');
  await expect.poll(() => loaded(switches)).toEqual(['100001', '100002']);
  await expect(askedAgain(page)).toBeHidden();
});

test('after a sign-out that did not get through, the provider asks who comes next', async ({
  page,
  simulator,
  switches,
}) => {
  await page.goto(simulator.appUrl);
  await chooseAtProvider(page, 'fahrer');
  await page.waitForURL('**/home');
  await switches.disturb({ path: '/v2/logout', cut: 'before' });
  await page.getByRole('button', { name: 'Menü' }).click();
  await page.getByText('Abmelden').click();
  await page.waitForURL('**/v2/logout*').catch(() => undefined);
  await page.goto(simulator.appUrl);
  await chooseAtProvider(page, 'hilfsfahrer');
  await page.waitForURL('**/home');
  await expect(shownPage(page)).toContainText('Ewa');
});

test('a token that the back end refuses is renewed, though it looks valid', async ({
  page,
  openAs,
  switches,
}) => {
  await openAs('fahrer');
  await chooseTour(page, 'W10-A1', 'HH-WX 101');
  await switches.expireTokens();
  await scan(page, '100001');
  await expect.poll(() => loaded(switches)).toEqual(['100001']);
});

test('who starts the phone in a cellar the next morning works on', async ({ page, openAs, switches }) => {
  await putRecordingShell(page);
  await openAs('fahrer');
  await chooseTour(page, 'W10-A1', 'HH-WX 101');
  await switches.disturb({ path: '/', cut: 'before' });
  await sleepOver(page);
  await page.reload();
  await scan(page, '100001');
  await switches.calm();
  await expect.poll(() => loaded(switches)).toEqual(['100001']);
});

test('what was signed in, renewed or signed out last holds when the battery dies', async ({
  simulator,
  switches,
}) => {
  test.setTimeout(120_000);
  const phone = new Phone(simulator);
  const start = async () => {
    await phone.switchOn(false);
    const browser = new SystemBrowser(await putRecordingShell(phone.page));
    await phone.page.goto(simulator.appUrl);
    return browser;
  };
  const die = async () => {
    await phone.page.waitForTimeout(1000);
    await phone.switchOff();
  };
  const exchanges = async () => (await switches.log('/oauth/token')).map(({ status }) => status);
  try {
    // Each start has to renew.
    await switches.tokenSeconds(60);
    const browser = await start();
    await expect.poll(() => browser.addresses()).toHaveLength(1);
    await browser.visit('fahrer');
    await expect.poll(async () => (await exchanges()).length).toBeGreaterThan(1);
    await die();

    const renewed = (await exchanges()).length;
    await start();
    await expect(shownPage(phone.page)).toContainText('Jonas');
    await expect.poll(async () => (await exchanges()).length).toBeGreaterThan(renewed);
    expect(await exchanges()).not.toContain(403);

    await phone.page.getByRole('button', { name: 'Menü' }).click();
    await phone.page.getByText('Abmelden').click();
    await expect(shownPage(phone.page).getByText('Nicht autorisiert')).toBeVisible();
    await die();
    await start();
    await expect(shownPage(phone.page).getByText('Nicht autorisiert')).toBeVisible();
  } finally {
    await phone.throwAway();
  }
});

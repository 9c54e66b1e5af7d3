/*
 * Checks that a driver's sign-in lasts through nights, lost lines, restarts and several windows,
 * and that scans made meanwhile go out later under the right name. Most tests sign in, choose a
 * tour, let the access token run out and scan; they then look at whether the app asks for a new
 * sign-in and which commands were applied. SystemBrowser plays the browser outside the app: it
 * collects the addresses the app opens and visits them as a chosen person. Phone is for tests in
 * which the app ends completely and starts again with what it has kept.
 */
import type { Page } from '@playwright/test';
import type { ContainerScanRequest } from '../src/contract/records';
import { chooseTour, loadTour, tap } from './driver';
import { type Switches, chooseAtProvider, expect, holdCode, picture, shownPage, test } from './fixtures';
import { Phone } from './phone';
import { putRecordingShell } from './recording-shell';
import { SystemBrowser } from './system-browser';

/** The next start, and the present run from now on, take place a day later: every access token has run out. */
async function sleepOver(page: Page): Promise<void> {
  // Wraps the clock it finds, so nights add up: after two calls Date.now is 2 × 86,400,000 ms
  // ahead. A Date created without arguments keeps the real time.
  const passDay = () => {
    const now = Date.now;
    Date.now = () => now() + 86_400_000;
  };
  // The init script reaches later page loads and the call below the present one. With just one of
  // them, a reload or the running app would still be on the old day.
  await page.addInitScript(passDay);
  await page.evaluate(passDay);
}

/**
 * Waits until the app shows the number, not until it is sent, so it also works without a line.
 */
const scan = async (page: Page, number: string) => {
  await holdCode(page, number);
  await expect(shownPage(page).locator('app-last-scan-line')).toContainText(number);
  await holdCode(page, null);
};

/**
 * Leaves out attempts that were refused or not carried out, so the result tells which containers
 * are really booked, and in which order.
 */
const loaded = async (switches: Switches) =>
  (await switches.commands())
    .filter(({ applied }) => applied)
    .map(({ body }) => (body as ContainerScanRequest).container_nummer);

const goHome = async (page: Page) => {
  await tap(page, 'Menü');
  await page.getByRole('navigation').getByRole('button', { name: 'Home' }).click();
  await expect(page).toHaveURL(/\/home$/);
};

const askedAgain = (page: Page) => page.getByRole('button', { name: 'Bitte melde dich neu an' });

test('whose renewal got lost scans on, is asked to sign in again, and then everything goes out', async ({
  page,
  openAs,
  switches,
}) => {
  const browser = new SystemBrowser(await putRecordingShell(page));
  await openAs('fahrer');
  await chooseTour(page, 'W10-A1', 'HH-WX 101');
  // Cut after, not before: the provider has dealt with the renewal, but its answer doesn't reach
  // the app. With times 1, later requests get through again.
  await switches.disturb({ path: '/oauth/token', cut: 'after', times: 1 });
  await sleepOver(page);
  await scan(page, '100001');
  await expect(askedAgain(page)).toBeVisible();
  // The request to sign in must not block the work: the driver leaves the tour, comes back through
  // "Einladen" and scans on.
  await page.goBack();
  await shownPage(page).getByRole('button', { name: 'Einladen', exact: true }).click();
  await scan(page, '100002');

  await askedAgain(page).click();
  // The app opens the sign-in outside its own page, and visit needs that address to be there.
  await expect.poll(() => browser.addresses()).toHaveLength(1);
  await browser.visit('fahrer');
  await expect.poll(() => loaded(switches)).toEqual(['100001', '100002']);
  await expect(askedAgain(page)).toBeHidden();
});

test('whose sign-in was refused works on after a restart without a line, and while he signs in again', async ({
  page,
  openAs,
  switches,
}) => {
  const browser = new SystemBrowser(await putRecordingShell(page));
  await openAs('fahrer');
  await chooseTour(page, 'W10-A1', 'HH-WX 101');
  // The sessions end at the provider first; when the token then runs out overnight, the renewal is
  // refused rather than lost.
  await switches.endSessions();
  await sleepOver(page);
  await scan(page, '100001');
  await expect(askedAgain(page)).toBeVisible();

  // From here requests to the back end fail, so the restarted app has to rely on what it has kept:
  // the tour, the first scan and the knowledge that a sign-in is due.
  await switches.disturb({ path: '/', cut: 'before' });
  await page.reload();
  await scan(page, '100002');
  await expect(askedAgain(page)).toBeVisible();

  // Clears the cut of everything first, as the new sign-in itself has to get through.
  await switches.calm();
  // The line ends with the new tokens: his rights can't be asked for.
  await switches.disturb({ path: '/vexo/', cut: 'before' });
  await askedAgain(page).click();
  await expect.poll(() => browser.addresses()).toHaveLength(1);
  await browser.visit('fahrer');
  await expect(askedAgain(page)).toBeHidden();
  await goHome(page);
  // Without his access record the app would know his full name only.
  await expect(shownPage(page).getByText('Hallo Jonas', { exact: true })).toBeVisible();
  await switches.calm();
  // One scan from before the restart and one from after it, both sent in their order once the line
  // is back.
  await expect.poll(() => loaded(switches)).toEqual(['100001', '100002']);
});

test('without a refresh token the driver is asked to sign in as soon as the token has run out', async ({
  page,
  openAs,
}) => {
  await putRecordingShell(page);
  // As on a phone: the hidden page's answer would go to an address that isn't the app's.
  await page.route('**/assets/config/auth0.json', async (route) => {
    const response = await route.fetch();
    const redirectUri = 'vexo.container.mobile.prod://localhost:8080';
    // Keeps the rest of the real configuration; redirectUri stands last and so replaces the value
    // from the file.
    await route.fulfill({ json: { ...(await response.json()), redirectUri } });
  });
  await openAs('fahrer');
  // The refresh token goes from local storage and the signIn database goes with it, so that the
  // reload can't bring the token back from there.
  await page.evaluate(() => localStorage.removeItem('vexo/vexo/Authentication::RefreshToken'));
  await page.evaluate(() => indexedDB.deleteDatabase('signIn'));
  await page.reload();
  await chooseTour(page, 'W10-A1', 'HH-WX 101');
  await sleepOver(page);
  await scan(page, '100001');
  await expect(askedAgain(page)).toBeVisible();
});

test('a renewal that stays silent is given up for good, or its late arrival would end the sign-in', async ({
  page,
  openAs,
  switches,
}) => {
  await putRecordingShell(page);
  // A minute takes two seconds.
  await page.addInitScript(() => {
    // The original is taken before the replacement is installed; otherwise the new function would
    // call itself without end. Intervals other than exactly 60,000 ms keep their length.
    const { setInterval } = window;
    const sooner = (run: () => void, wait?: number) => setInterval(run, wait === 60_000 ? 2000 : wait);
    Object.assign(window, { setInterval: sooner });
  });
  await openAs('fahrer');
  await chooseTour(page, 'W10-A1', 'HH-WX 101');
  // Holds back the first renewal alone. The scan can go out only if the app stops waiting for it
  // and tries again, and that second attempt is answered.
  await switches.disturb({ path: '/oauth/token', hold: 'before', times: 1 });
  await sleepOver(page);
  await scan(page, '100001');
  await expect.poll(() => loaded(switches)).toEqual(['100001']);
  await switches.calm();
  // A second night needs another renewal. It succeeds only if the sign-in has survived the one
  // that was given up.
  await sleepOver(page);
  await scan(page, '100002');
  await expect.poll(() => loaded(switches)).toEqual(['100001', '100002']);
});

test('a sign-in finds its driver though the phone has ended the app meanwhile', async ({
  simulator,
  switches,
}) => {
  const phone = new Phone(simulator);
  try {
    await phone.switchOn(false);
    const before = new SystemBrowser(await putRecordingShell(phone.page));
    await phone.page.goto(simulator.appUrl);
    await expect.poll(() => before.addresses()).toHaveLength(1);
    // Takes the provider's answer without handing it to the app, which is then switched off: the
    // sign-in is complete outside while nobody is there to receive it.
    const answer = await before.answer('fahrer');
    await phone.switchOff();

    // Held so that the screen shown during the exchange can be seen before it is over.
    await switches.disturb({ path: '/oauth/token', hold: 'before' });
    await phone.switchOn(false);
    // The new shell starts with the answer meant for the run before, so what is needed to redeem
    // it must have outlived the app.
    const shell = await putRecordingShell(phone.page, 'android', {}, answer);
    await phone.page.goto(simulator.appUrl);
    await expect(shownPage(phone.page)).toContainText('Du wirst angemeldet');
    await picture(phone.page, 'signing-in', 'small');
    await switches.release('/oauth/token');
    await expect(shownPage(phone.page)).toContainText('Hallo Jonas');
    // The driver is not sent to the provider a second time, and the answer is redeemed exactly
    // once.
    expect(await new SystemBrowser(shell).addresses()).toEqual([]);
    expect(await switches.log('/oauth/token')).toHaveLength(1);
  } finally {
    await phone.throwAway();
  }
});

test('after a sign-out in one window nobody works on in another', async ({ page, openAs, simulator }) => {
  await openAs('fahrer');
  // A page of the same context shares cookies and storage with the first, like a second window of
  // one browser.
  const other = await page.context().newPage();
  await other.goto(simulator.appUrl);
  await expect(shownPage(other)).toContainText('Hallo Jonas');
  await tap(page, 'Menü');
  await page.getByText('Abmelden').click();
  await expect(other.getByText('Wer bist du?')).toBeVisible();
  await chooseAtProvider(page, 'hilfsfahrer');
  await expect(shownPage(page)).toContainText('Ewa');
  // Signing in again in the first window has to count here too, now for Ewa and no longer for
  // Jonas.
  await other.goto(simulator.appUrl);
  await expect(shownPage(other)).toContainText('Ewa');
});

test('a renewal that brings the token of somebody else sends nothing in his name', async ({
  page,
  openAs,
  simulator,
  switches,
}) => {
  await openAs('fahrer');
  await chooseTour(page, 'W10-A1', 'HH-WX 101');
  const { session } = await switches.token('hilfsfahrer');
  // The app still belongs to fahrer, but the provider's session in this browser is now that of
  // hilfsfahrer, so the next renewal answers for the wrong person.
  await page.context().addCookies([{ name: 'session', value: session, url: simulator.serverUrl }]);
  await sleepOver(page);
  await scan(page, '100001');
  await expect(askedAgain(page)).toBeVisible();
  // The scan stays unsent until its own driver signs in again.
  expect(await switches.commands()).toEqual([]);
});

test("a driver's tour rights go with him", async ({ page, openAs, switches }) => {
  const browser = new SystemBrowser(await putRecordingShell(page));
  // Loaded beforehand, so that "Starten" is enabled for the first driver and its later state says
  // something about rights.
  await loadTour(switches, 'T100');
  await openAs('fahrer');
  await chooseTour(page, 'W10-A1', 'HH-WX 101');
  await goHome(page);
  const start = shownPage(page).getByRole('button', { name: 'Starten', exact: true });
  await expect(start).toBeEnabled();
  await tap(page, 'Menü');
  await page.getByText('Abmelden').click();
  // The sign-out opens an address outside the app as well. The list keeps growing, so the sign-in
  // below is the second one.
  await expect.poll(() => browser.addresses()).toHaveLength(1);

  // The back end has not told yet what the next one may do.
  await switches.disturb({ path: '/commands', cut: 'before' });
  await tap(page, 'Anmelden');
  await expect.poll(() => browser.addresses()).toHaveLength(2);
  await browser.visit('logistik');
  await expect(shownPage(page)).toContainText('Piotr');
  // The tour is still ready to start, yet as long as the rights of the new person are unknown,
  // those of the driver before must not stand in for them.
  await expect(start).toBeDisabled();
  await switches.calm();
});

test('after a sign-out that did not get through, the provider asks who comes next', async ({
  page,
  simulator,
  switches,
}) => {
  await page.goto(simulator.appUrl);
  await chooseAtProvider(page, 'fahrer');
  await page.waitForURL('**/home');
  // The app signs out, but the provider doesn't hear of it and keeps its session. Without being
  // asked, the next one could be signed in as fahrer.
  await switches.disturb({ path: '/v2/logout', cut: 'before' });
  await page.getByRole('button', { name: 'Menü' }).click();
  await page.getByText('Abmelden').click();
  // The visit is cut, so waiting for it may end in an error. That is expected here and must not
  // fail the test.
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
  // The clock isn't moved, so by its time the token still looks valid; the back end's refusal is
  // the one sign that it has to be renewed.
  await switches.expireTokens();
  await scan(page, '100001');
  await expect.poll(() => loaded(switches)).toEqual(['100001']);
});

test('the push hub is there again after a night, though nothing else has renewed the token', async ({
  page,
  openAs,
  switches,
}) => {
  await openAs('fahrer');
  const hub = page.getByRole('button', { name: 'Verbindung erneuern' });
  await expect(hub).toHaveClass(/Gruen/);
  // Two ways for a token to end: by the app's own clock, or at the back end while the app takes it
  // for valid. expireTokens is passed on without its object and so must work without "this".
  for (const passNight of [() => sleepOver(page), switches.expireTokens]) {
    await passNight();
    await switches.dropHub();
    // Red has to be seen first. The green from before the drop would satisfy the next line at
    // once.
    await expect(hub).toHaveClass(/Rot/);
    await expect(hub).toHaveClass(/Gruen/);
  }
});

test('who starts the phone in a cellar the next morning works on', async ({ page, openAs, switches }) => {
  await putRecordingShell(page);
  await openAs('fahrer');
  await chooseTour(page, 'W10-A1', 'HH-WX 101');
  await switches.disturb({ path: '/', cut: 'before' });
  // The token has run out and can't be renewed. The app still has to start with its tour and take
  // the scan, which goes out when the line returns.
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
  // The phone is switched on three times and waits a second before each loss of power, which needs
  // more than the usual time for a test.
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
    // More than one exchange means that a renewal has followed the sign-in, so the phone dies with
    // a renewed token and not with the first.
    await expect.poll(async () => (await exchanges()).length).toBeGreaterThan(1);
    await die();

    const renewed = (await exchanges()).length;
    await start();
    await expect(shownPage(phone.page)).toContainText('Jonas');
    // The count goes on from before: with two exchanges so far, a third must come. No 403 among
    // them shows that the app kept its latest token and did not offer one already replaced.
    await expect.poll(async () => (await exchanges()).length).toBeGreaterThan(renewed);
    expect(await exchanges()).not.toContain(403);

    await phone.page.getByRole('button', { name: 'Menü' }).click();
    await phone.page.getByText('Abmelden').click();
    await expect(shownPage(phone.page).getByText('Nicht autorisiert')).toBeVisible();
    await die();
    await start();
    // The sign-out has to outlast the loss of power too, or the next start would bring Jonas back.
    await expect(shownPage(phone.page).getByText('Nicht autorisiert')).toBeVisible();
  } finally {
    // Runs after a failed expectation as well, so that no phone is left behind.
    await phone.throwAway();
  }
});

import type { Page } from '@playwright/test';
import { backKey } from './driver';
import { chooseAtProvider, expect, picture, shownPage, storeSignIn, test } from './fixtures';
import { putRecordingShell } from './recording-shell';
import { SystemBrowser } from './system-browser';

/** What the app asks of the identity provider, in order. */
function watchProvider(page: Page): string[] {
  const visits: string[] = [];
  page.on('request', (request) => {
    const { pathname, searchParams } = new URL(request.url());
    // The click on the provider's own page comes back here with the chosen person.
    if (pathname === '/authorize' && !searchParams.has('person'))
      visits.push(searchParams.get('prompt') === 'none' ? 'renewal' : 'sign-in');
    if (pathname === '/v2/logout' && request.isNavigationRequest()) visits.push('sign-out');
  });
  return visits;
}

const hubBadge = (page: Page) => page.getByRole('button', { name: 'Verbindung erneuern' });

const stored = (page: Page) =>
  page.evaluate(() => Object.keys(localStorage).filter((key) => key.includes('Authentication')));

test('one redirect signs in, a reload keeps it, a sign-out ends it for the next start too', async ({
  page,
  simulator,
}) => {
  const visits = watchProvider(page);
  const printed: string[] = [];
  page.on('console', (message) => printed.push(message.text()));
  await page.goto(simulator.appUrl);
  await chooseAtProvider(page, 'fahrer');
  await page.waitForURL('**/home');
  await expect(shownPage(page)).toBeVisible();
  await expect(hubBadge(page)).toHaveClass(/Gruen/);
  await page.reload();
  await expect(shownPage(page)).toBeVisible();
  expect(page.url()).toBe(`${simulator.appUrl}/home`);
  expect(visits).toEqual(['sign-in']);

  const browser = await page.context().newCDPSession(page);
  const { entries } = await browser.send('Page.getNavigationHistory');
  const addresses = entries.map(({ url }) => url);
  // Every token begins so, and consoles and histories are read by others.
  expect([...addresses, ...printed].filter((text) => text.includes('eyJhbGci'))).toEqual([]);

  // Left behind by a sign-in that somebody gave up.
  await page.evaluate(() => (document.cookie = 'com.auth0.auth.given-up={}; path=/'));
  await page.getByRole('button', { name: 'Menü' }).click();
  await page.getByText('Abmelden').click();
  await expect(page.getByText('Wer bist du?')).toBeVisible();
  expect(await page.evaluate(() => document.cookie)).not.toContain('given-up');
  await page.goto(`${simulator.appUrl}/assets/config/app.json`);
  expect(await stored(page)).toEqual(['vexo/vexo/Authentication::NavRoute']);
  expect(visits).toEqual(['sign-in', 'sign-out', 'sign-in']);
});

test('an answer that is a refusal ends on the login page, which offers another try', async ({
  page,
  simulator,
}) => {
  const visits = watchProvider(page);
  await page.goto(`${simulator.appUrl}/#error=access_denied&error_description=no&state=s`);
  await expect(shownPage(page).getByText('Nicht autorisiert')).toBeVisible();
  expect(page.url()).toBe(`${simulator.appUrl}/anmelden`);
  await picture(page, 'anmelden-de', 'small');
  expect(visits).toEqual([]);

  await shownPage(page).getByText('Anmelden', { exact: true }).click();
  await chooseAtProvider(page, 'fahrer');
  await page.waitForURL('**/home');
  expect(visits).toEqual(['sign-in']);
});

test('inside the shell sign-in and sign-out run in the system browser and come back by address', async ({
  page,
  simulator,
  switches,
}) => {
  const browser = new SystemBrowser(await putRecordingShell(page));
  await switches.tokenSeconds(60);
  await page.goto(simulator.appUrl);
  // Whoever closes the system browser finds the login page behind it.
  await expect(shownPage(page).getByText('Nicht autorisiert')).toBeVisible();
  await expect.poll(() => browser.addresses()).toHaveLength(1);
  await switches.disturb({ path: '/oauth/token', hold: 'before' });
  await browser.visit('fahrer');
  await expect(shownPage(page)).toContainText('Du wirst angemeldet');
  // Who presses it while he waits is not sent to sign in once more.
  await backKey(page);
  await page.waitForTimeout(500);
  await switches.release('/oauth/token');
  await page.waitForURL('**/home');
  expect(await browser.addresses()).toHaveLength(1);
  // The hidden renewal of a browser would find nobody signed in: the session lives in the system browser.
  await expect.poll(async () => (await switches.log('/zugriff')).map(({ status }) => status)).toContain(200);
  const exchanges = async () =>
    (await switches.log('/oauth/token')).map(({ body }) => (body as Record<string, string>)['grant_type']);
  // The first requests still go with the old token.
  await expect
    .poll(async () => (await exchanges()).slice(0, 2))
    .toEqual(['authorization_code', 'refresh_token']);
  // Nobody knocks at the push hub before the sign-in, nor stays there after it has ended.
  const atHub = async () => (await switches.hub('up')).connected;
  await expect.poll(atHub).toBe(1);
  expect(new Set((await switches.log('/negotiate')).map(({ status }) => status))).toEqual(new Set([200]));

  await page.getByRole('button', { name: 'Menü' }).click();
  await page.getByText('Abmelden').click();
  await expect(shownPage(page).getByText('Nicht autorisiert')).toBeVisible();
  await expect.poll(atHub).toBe(0);
  await expect.poll(() => browser.addresses()).toHaveLength(2);
  const { pathname, searchParams } = new URL((await browser.addresses())[1]);
  expect(pathname).toBe('/v2/logout');
  expect(searchParams.get('returnTo')).toMatch(/^vexo\.container\.mobile\.prod:\/\/.+\/callback$/);

  // The system browser has not been there, as without a line, and still knows the former driver.
  await shownPage(page).getByText('Anmelden', { exact: true }).click();
  await expect.poll(() => browser.addresses()).toHaveLength(3);
  expect(await browser.visit()).toBe(false);
  await browser.visit('hilfsfahrer');
  await expect(shownPage(page)).toContainText('Ewa');
});

test('one renewal serves all requests of a start with an expiring token', async ({
  page,
  simulator,
  switches,
}) => {
  // Inside the shell the queries that wait since the last run go out at the start.
  await putRecordingShell(page);
  await storeSignIn(page, simulator, 'fahrer', 60);
  await page.evaluate(() => {
    const entry = (name: string) => {
      const type = `[LogistikContainerscanModul] ${name} laden`;
      return { key: type, method: 0, type: 0, action: { type }, error: null, date: null };
    };
    const queryQueue = { _values: ['GetStandorte', 'GetFahrzeuge'].map(entry) };
    localStorage.setItem('fenroManager', JSON.stringify({ queryQueue }));
  });
  await page.goto(simulator.appUrl);
  const answered = async () =>
    (await switches.log('/query/containerscan/')).map(
      ({ path, status }) => `${path.split('/').pop()} ${status}`,
    );
  await expect.poll(answered).toEqual(expect.arrayContaining(['standorte 200', 'fahrzeuge 200']));
  expect(await switches.log('/oauth/token')).toHaveLength(1);
});

test('a first try at the push hub that gets no answer makes way for the next', async ({
  page,
  switches,
  openAs,
}) => {
  // Its 15 s take one.
  await page.addInitScript(() => {
    const { setInterval } = window;
    const sooner = (run: () => void, wait?: number) => setInterval(run, wait === 15_000 ? 1000 : wait);
    Object.assign(window, { setInterval: sooner });
  });
  await switches.hub('silent');
  await openAs('fahrer');
  await expect(hubBadge(page)).toHaveClass(/Gruen/);
});

test('the push hub is there 5 s after a start without a line, and 5 s after it was dropped', async ({
  page,
  switches,
  openAs,
}) => {
  await switches.hub('down');
  const refused = page.waitForEvent('console', (message) => message.text().includes('not established'));
  await openAs('fahrer');
  await refused;
  await switches.hub('up');
  await expect(hubBadge(page)).toHaveClass(/Gruen/);

  const dropped = Date.now();
  await switches.dropHub();
  await expect(hubBadge(page)).toHaveClass(/Rot/);
  await expect(hubBadge(page)).toHaveClass(/Gruen/);
  expect(Date.now() - dropped).toBeGreaterThan(4000);
});

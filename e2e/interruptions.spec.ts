/*
 * Puts the app through what a phone meets at work: sleep, files that don't load, a second window,
 * full storage. The tests cause the trouble in the browser itself, by routes and storage quota, or
 * at the back end through switches, and then check that the driver is told, can go on and loses no
 * scan. Routes, shells and quotas are set up before the app opens, because its start is already
 * affected by them. What must not happen is checked after a fixed wait.
 */
import type { Page } from '@playwright/test';
import { choose, chooseTour, enter, headline, tap } from './driver';
import {
  expect,
  holdCode,
  installCamera,
  picture,
  placeCode,
  shownPage,
  tapLikeDriver,
  test,
} from './fixtures';
import { putRecordingShell } from './recording-shell';

test('a question about a scan can still be answered after the phone has slept', async ({
  page,
  openAs,
  switches,
}) => {
  const shell = await putRecordingShell(page);
  await openAs('fahrer');
  await chooseTour(page, 'W10-A1', 'HH-WX 101');
  await holdCode(page, '100001');
  // The first booking has to arrive before the same number is typed in; the question "Bereits
  // eingeladen!" depends on it.
  await expect.poll(() => switches.commands()).toHaveLength(1);
  await holdCode(page, null);
  await choose(page, 'Manuelle Eingabe einblenden');
  await enter(page, '100001');
  await headline(page, 'Bereits eingeladen!');
  await shell.pause();
  await shell.resume();
  // The question was asked before the sleep. Its answer must still lead to a command, so unloading
  // follows loading for the same container.
  await tap(page, 'Ausladen');
  await expect
    .poll(() => switches.commands())
    .toMatchObject([
      { path: 'container/werk/einladen' },
      { path: 'container/werk/ausladen', body: { container_nummer: '100001' } },
    ]);
});

test('a scanner whose code does not arrive says so, and can be started again', async ({ page, openAs }) => {
  // The route reads this at each request, so the test changes what is lost just by assigning to
  // it. An empty string is falsy and lets everything through.
  let missing = 'app-camera-strip';
  await page.route('**/*.{js,wasm}', async (route) => {
    const response = await route.fetch();
    // Searches address and content together: "app-camera-strip" finds a script by what it
    // contains, whatever its file is called, while ".wasm" finds the file itself and scripts that
    // mention it.
    const isMissing = missing && (route.request().url() + (await response.text())).includes(missing);
    await (isMissing ? route.abort() : route.fulfill({ response }));
  });
  await openAs('fahrer');
  const start = shownPage(page).getByRole('button', { name: 'Scanner starten' });
  const reason = shownPage(page).getByRole('alert');
  await expect(reason).toContainText('Der Scanner konnte nicht geladen werden.');
  missing = '.wasm';
  // Some browsers load the page anew for the first file.
  const decoder = page.waitForEvent('requestfailed', (request) => /worker|wasm/.test(request.url()));
  await start.click();
  // The message is the same as after the first failure. Without waiting for the failed request,
  // the next expectation could pass on the old one.
  await decoder;
  await expect(reason).toContainText('Der Scanner konnte nicht geladen werden.');
  missing = '';
  await start.click();
  await holdCode(page, placeCode('W10-A1'));
  await expect(shownPage(page).getByText('W10', { exact: true })).toBeVisible();
  await expect(reason).toBeHidden();
});

test('what did not load at the start comes with a tap once the line is back, and not before', async ({
  page,
  openAs,
}) => {
  // Two separate states: the line can be back while the files still count as lost. They come
  // through once a page load happens with the line there.
  let hasLine = false;
  let areFilesLost = true;
  await page.route('**/*', (route) => {
    const request = route.request();
    // As in browsers that remember what failed to load until the page is loaded anew. The start's own files just got through.
    if (hasLine && request.isNavigationRequest()) areFilesLost = false;
    // Chunks follow the lost files, HEAD requests follow the line, and the rest goes through. So
    // the app can start, but the page asked for below can't load and the driver ends up at home.
    const isLost = request.url().includes('/chunk-') ? areFilesLost : request.method() === 'HEAD' && !hasLine;
    return isLost ? route.abort() : route.fallback();
  });
  await openAs('fahrer', '/container-info');
  const menu = page.getByRole('navigation');
  const tapMenu = () => shownPage(page).getByRole('button', { name: 'Menü' }).click();
  await expect(page).toHaveURL(/\/home$/);
  // A mark on the window doesn't survive a page load. If it is still there after the tap and two
  // seconds, the app has not reloaded without a line.
  await page.evaluate(() => Object.assign(window, { isKept: true }));
  await tapMenu();
  await page.waitForTimeout(2000);
  expect(await page.evaluate(() => 'isKept' in window)).toBe(true);
  hasLine = true;
  // The tap may itself cause a page load that swallows it, so tapping and looking are repeated
  // together until the menu is open.
  await expect(async () => {
    await tapMenu();
    await expect(menu).toBeVisible({ timeout: 3000 });
  }).toPass();
  await menu.getByRole('button', { name: 'Container Info' }).click();
  await expect(page).toHaveURL(/\/container-info/);
});

test('two windows send each command once, in the order of the scans, also when one is closed', async ({
  page,
  openAs,
  simulator,
  switches,
}) => {
  // Attempts answered with 503 are recorded as well; counting 200 alone leaves what was really
  // accepted, in the order of arrival.
  const sent = async () =>
    (await switches.commands())
      .filter(({ status }) => status === 200)
      .map(({ body }) => (body as { container_nummer: string }).container_nummer);
  await openAs('fahrer');
  await chooseTour(page, 'W10-A1', 'HH-WX 101');
  await switches.disturb({ path: '/command/', status: 503 });
  await choose(page, 'Manuelle Eingabe einblenden');
  await enter(page, '100001');
  await enter(page, '100002');
  await expect.poll(() => switches.commands()).not.toEqual([]);

  const other = await page.context().newPage();
  // This window is opened by the test itself, so it gets its way of tapping and its camera here,
  // before the app loads in it.
  await tapLikeDriver(other);
  await installCamera(other);
  await other.goto(`${simulator.appUrl}/saubere-waesche/tour`);
  await choose(other, 'Manuelle Eingabe einblenden');
  await enter(other, '100003');
  const waiting = (window: Page) => shownPage(window).getByRole('button', { name: /Jetzt senden/ });
  await expect(waiting(other)).toContainText('2');
  await switches.calm();
  await expect.poll(sent).toEqual(['100001', '100002', '100003']);
  await expect(waiting(other)).toBeHidden();

  await switches.disturb({ path: '/command/', status: 503 });
  await enter(page, '100005');
  await enter(other, '100006');
  // The window may close only after the scan shows as waiting; before that it might not have been
  // kept for the remaining window to send.
  await expect(waiting(other)).toBeVisible();
  await other.close();
  await switches.calm();
  await expect.poll(sent).toEqual(['100001', '100002', '100003', '100005', '100006']);
  // A command sent twice would come late, as a sixth entry. Five seconds give it the chance to
  // appear.
  await page.waitForTimeout(5000);
  expect(await sent()).toHaveLength(5);
});

test('a phone without space tells that a scan may get lost, until there is space again', async ({
  page,
  openAs,
  simulator,
  switches,
}) => {
  // The quota is set through the browser's own debugging protocol, which ties this test to
  // Chromium.
  const storage = await page.context().newCDPSession(page);
  const origin = new URL(simulator.appUrl).origin;
  // Once the app has written, the browser trusts for half a minute that there is space.
  await storage.send('Storage.overrideQuotaForOrigin', { origin, quotaSize: 1 });
  await openAs('fahrer');
  await chooseTour(page, 'W10-A1', 'HH-WX 101');
  await choose(page, 'Manuelle Eingabe einblenden');
  await enter(page, '100001');
  const warning = shownPage(page).getByRole('alert');
  await expect(warning).toContainText('Scans können gerade nicht gesichert werden.');
  await picture(page, 'storage-full', 'small');
  // Not being able to keep the scan must not stop it from being sent.
  await expect.poll(() => switches.commands()).toHaveLength(1);
  // Without a size the override is lifted, and the next scan that can be saved takes the warning
  // away.
  await storage.send('Storage.overrideQuotaForOrigin', { origin });
  await enter(page, '100002');
  await expect(warning).toBeHidden();
});

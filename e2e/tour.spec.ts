/*
 * Works through the tour page: loading and unloading by code or by hand, the cover that lies over
 * it while the tour can't be worked on, its menu, and the ways back to it and home. Most tests
 * begin with the same tour, which the commands call T100 in W10. From there they hold codes before
 * the camera or send commands beside the page, and watch the last scan line, the cover and the
 * scanner. A held code stays until another or null replaces it, and several tests rely on that.
 */
import type { Locator, Page } from '@playwright/test';
import { backKey, choose, chooseTour, headline, scrollTo, scrolled, tap } from './driver';
import {
  type Person,
  chooseAtProvider,
  expect,
  holdCode,
  picture,
  placeCode,
  shownPage,
  test,
  vehicleCode,
} from './fixtures';
import { putRecordingShell } from './recording-shell';

type OpenAs = (person: Person, path?: string) => Promise<void>;

const button = (page: Page, name: string | RegExp) => shownPage(page).getByRole('button', { name });
const lastScan = (page: Page) => shownPage(page).locator('app-last-scan-line');
const cover = (page: Page) => shownPage(page).locator('app-tour-overlay');

async function openTour(page: Page, openAs: OpenAs): Promise<void> {
  await openAs('fahrer');
  await chooseTour(page, 'W10-A1', 'HH-WX 101');
}

/**
 * Measured from the upper edge of the window, so scrolling counts as movement too. An element that
 * isn't visible has no box, and the test then fails here.
 */
const top = async (element: Locator) => (await element.boundingBox())!.y;

test('containers are loaded by code and by hand, and nothing moves under the driver', async ({
  page,
  openAs,
  switches,
}) => {
  await page.setViewportSize({ width: 360, height: 640 });
  await openTour(page, openAs);
  await expect(lastScan(page)).toContainText('keiner');
  await expect(shownPage(page).locator('app-tour-title')).toContainText(/Shuttle Lübeck\s+Hinfahrt/);
  const row = shownPage(page).locator('app-kunden-zeile').first();
  const before = await top(row);

  await holdCode(page, '100001');
  await expect(lastScan(page)).toContainText('Hotel Ahrensburger Schloss-100001');
  // The last scan line has just grown from 'keiner' to a name and a number, and must not push the
  // rows down.
  expect(await top(row)).toBe(before);

  await choose(page, 'Manuelle Eingabe einblenden');
  const field = shownPage(page).getByPlaceholder('Containernummer eingeben...');
  // Nothing confirms a number: the page has to take it once it is typed. Waiting for the last scan
  // keeps the digits of the next number from running into it.
  for (const number of ['100002', '100003']) {
    await field.pressSequentially(number);
    await expect(lastScan(page)).toContainText(number);
  }
  await choose(page, 'Manuelle Eingabe ausblenden');
  await holdCode(page, '100005');
  await expect(lastScan(page)).toContainText('Klinik Bad Oldesloe-100005');

  // Waits for the number of commands first, then compares them in the order of the scans, whether
  // they came by code or by hand.
  await expect.poll(() => switches.commands()).toHaveLength(4);
  expect(await switches.commands()).toMatchObject(
    ['100001', '100002', '100003', '100005'].map((container_nummer) => ({
      path: 'container/werk/einladen',
      body: { container_nummer, tour_id: 'T100', werk_id: 'W10' },
    })),
  );

  // Who has to sign in again comes straight back to this page, and keeps his rights until the new ones are there.
  await switches.endSessions();
  await switches.expireTokens();
  // Has to be in place before the reload, which would otherwise fetch the new rights at once.
  await switches.disturb({ path: '/zugriff', cut: 'before' });
  await page.reload();
  await page.getByRole('button', { name: 'Bitte melde dich neu an' }).click();
  await chooseAtProvider(page, 'fahrer');
  await expect(lastScan(page)).toContainText('100005');
  await expect(cover(page)).toBeHidden();
});

test('a tour is worked on once it is there with its containers, and then whatever becomes of the line', async ({
  page,
  openAs,
  switches,
}) => {
  await openAs('fahrer');
  await holdCode(page, placeCode('W10-A1'));
  await expect(shownPage(page).getByText('W10', { exact: true })).toBeVisible();
  // Set between the two codes: the place is settled, and the data asked for after the vehicle's
  // code are held back until the release below.
  await switches.disturb({ path: '/dataset', hold: 'after' });
  await holdCode(page, vehicleCode('HH-WX 101'));
  await expect(shownPage(page).locator('app-tour-title')).toContainText('Shuttle Lübeck');
  await expect(cover(page)).toContainText('Aktueller Stand der Tour wird geladen...');
  await holdCode(page, '100001');
  // That nothing starts can't be waited for, so the scanner gets a fixed time in which it could
  // start wrongly.
  await page.waitForTimeout(1500);
  await expect(page.locator('app-camera-strip')).toHaveCount(0);
  await picture(page, 'tour-loading', 'small');

  // The code 100001 is still held, so it is scanned as soon as the cover goes, without being shown
  // again.
  await switches.release();
  await expect(lastScan(page)).toContainText('Hotel Ahrensburger Schloss-100001');
  await switches.disturb({ path: '/containerscan/', status: 500 });
  await page.goBack();
  await tap(page, 'Einladen');
  // Makes sure that the failed answer has come before the next scan, which otherwise might profit
  // from the time before it.
  await expect.poll(async () => (await switches.log('/dataset')).at(-1)?.status).toBe(500);
  await holdCode(page, '100002');
  await expect(lastScan(page)).toContainText('100002');
});

test('whoever comes back finds the list where he left it, and the back key leads home', async ({
  page,
  openAs,
}) => {
  await page.setViewportSize({ width: 360, height: 640 });
  // The shell has to be there before the app is opened.
  await putRecordingShell(page);
  await openTour(page, openAs);
  await backKey(page);
  await expect(page).toHaveURL(/home$/);
  // Chosen where he is already, it once kept the next page from being left.
  await tap(page, 'Menü');
  await page.getByRole('navigation').getByRole('button', { name: 'Home' }).click();
  await tap(page, 'Einladen');

  // The notice that lies above the menu is nothing to be closed.
  await button(page, 'Funktionen').click();
  // This place belongs to L21, while the tour was chosen in W10, so a notice appears while the
  // menu is open.
  await holdCode(page, placeCode('L21-01'));
  await expect(page.locator('ion-toast')).toContainText('gehört nicht zum Werk');
  await holdCode(page, null);
  await backKey(page);
  await expect(page.locator('ion-action-sheet')).toHaveCount(0);

  // The position reached is kept, not the one asked for, since the list may end earlier. Infinity
  // below goes as far as it can.
  const middle = await scrollTo(page, 150);
  await shownPage(page).locator('app-kunden-zeile').nth(3).click();
  await expect(page).toHaveURL(/einladen-kunde/);
  await tap(page, 'Zurück');
  await expect(page).toHaveURL(/tour$/);
  expect(await scrolled(page)).toBe(middle);
  const end = await scrollTo(page, Infinity);
  await holdCode(page, '800001');
  await headline(page, 'Unbekannter Container');
  await holdCode(page, null);
  // The first back key closes the dialog and returns to the tour, where the refused container is
  // not the last scan. The second one leads home.
  await backKey(page);
  await expect(lastScan(page)).toContainText('keiner');
  expect(await scrolled(page)).toBe(end);
  await backKey(page);
  await expect(page).toHaveURL(/home$/);
});

test('a refused scan shows its dialog although the menu is open', async ({ page, openAs }) => {
  await openTour(page, openAs);
  // Two quick taps must open one menu, not two on top of each other.
  await button(page, 'Funktionen').dblclick();
  await expect(page.locator('ion-action-sheet')).toHaveCount(1);
  await holdCode(page, '800001');
  await expect(shownPage(page).getByText('Unbekannter Container')).toBeVisible();
  await expect(page.locator('ion-action-sheet')).toHaveCount(0);
});

test('a long list of containers scrolls and leaves the footer where it is', async ({ page, openAs }) => {
  await page.setViewportSize({ width: 360, height: 640 });
  await openTour(page, openAs);
  const functions = button(page, 'Funktionen');
  const before = await top(functions);
  await choose(page, 'Manuelle Eingabe einblenden');
  await choose(page, 'Container Liste einblenden');
  const last = shownPage(page).locator('app-to-scan-list button').last();
  await last.scrollIntoViewIfNeeded();
  await expect(last).toBeInViewport();
  expect(await top(functions)).toBe(before);
  // The customers keep a place of their own below it.
  const row = shownPage(page).locator('app-kunden-zeile').first();
  await expect(row).toBeInViewport({ ratio: 0.9 });
  // A trial click does all the checks of a click without clicking, so it fails if something else
  // lies over the row.
  await row.click({ trial: true, timeout: 2000 });
});

test('a tour that leaves covers the page, which then scans nothing', async ({ page, openAs, switches }) => {
  await openTour(page, openAs);
  await expect(button(page, 'Scanner stoppen')).toBeVisible();
  const werk = { tour_id: 'T100', standort_id: 'HH', werk_id: 'W10' };
  // Both commands go past the page, which has to learn from outside that its tour has left.
  expect(await switches.commandAs('fahrer', 'touren/einladenfertig', werk)).toBe(200);
  expect(await switches.commandAs('fahrer', 'touren/starten', werk)).toBe(200);
  await expect(cover(page)).toContainText('Tour gestartet');
  await expect(page.locator('app-camera-strip')).toHaveCount(0);
  // Commands sent beside the page are counted too, so the later comparison is with this number and
  // not with zero.
  const sent = (await switches.commands()).length;

  // Every entering starts the scanner, on a covered page too.
  await page.goBack();
  await expect(button(page, 'Scanner stoppen')).toBeVisible();
  await page.goForward();
  await expect(cover(page)).toContainText('Tour gestartet');
  await holdCode(page, '100001');
  // Gives a wrong scan the time to happen before its absence is checked.
  await page.waitForTimeout(2000);
  await expect(page.locator('app-camera-strip')).toHaveCount(0);
  expect(await switches.commands()).toHaveLength(sent);

  await holdCode(page, null);
  await button(page, 'Zur Auswahl').click();
  await expect(page).toHaveURL(/\/home$/);
  await expect(shownPage(page).getByText('ohne Fahrzeug')).toBeVisible();
});

test('the last container unloaded leads on to the return trip', async ({ page, openAs, switches }) => {
  await openTour(page, openAs);
  // Checks each status at once, so a refused step shows up here and not as a puzzling page later.
  // The order matters: loading finished, started, arrived.
  const send = async (path: string, place: object) =>
    expect(await switches.commandAs('fahrer', path, { tour_id: 'T100', ...place })).toBe(200);
  const werk = { standort_id: 'HH', werk_id: 'W10' };
  await send('touren/einladenfertig', werk);
  await send('touren/starten', werk);
  await expect(cover(page)).toBeVisible();
  await send('touren/ankommen', { standort_id: 'HL', werk_id: 'L21' });
  await expect(cover(page)).toBeHidden();
  // What the cover has stopped goes on with it.
  await expect(button(page, 'Scanner stoppen')).toBeVisible();

  await page.goBack();
  await holdCode(page, placeCode('L21-01'));
  await expect(shownPage(page).getByText('L21')).toBeVisible();
  await button(page, 'Ausladen').click();
  // The numbers come from the simulated world and not from a fixed list, so the loop unloads
  // whatever the tour carries and its last pass brings up 'Tour ausgeladen'.
  const tour = (await switches.world()).touren.find((one) => one.tour_id === 'T100')!;
  for (const number of tour.container_nummern) {
    // The next code replaces this one, so each has to be seen as the last scan first.
    await holdCode(page, number);
    await expect(lastScan(page)).toContainText(number);
  }
  await expect(cover(page)).toContainText('Tour ausgeladen');
  await holdCode(page, null);
  await button(page, 'Rücktour laden').click();
  await expect(shownPage(page).locator('app-tour-title')).toContainText(/Shuttle Hamburg\s+Rückfahrt/);
  await expect(cover(page)).toBeHidden();
});

test('the menu speaks Polish and leads to the tour start', async ({ page, openAs, switches }) => {
  // Runs before the scripts of the page, so the app finds the language at its very first start. It
  // has to be registered before the tour is opened.
  await page.addInitScript(() => localStorage.setItem('lang', JSON.stringify({ currentLang: 'pl' })));
  await openTour(page, openAs);
  await expect(shownPage(page).locator('app-tour-title')).toContainText('Wyjazd');
  await picture(page, 'tour-pl', 'small');
  const werk = { tour_id: 'T100', standort_id: 'HH', werk_id: 'W10' };
  expect(await switches.commandAs('fahrer', 'touren/einladenfertig', werk)).toBe(200);
  // An open menu may still show the state before the command, so the whole block is repeated until
  // the entries fit. The menu is closed before they are compared, or a failed try would leave it
  // in the way of the next.
  await expect(async () => {
    await button(page, 'Opcje').click();
    const sheet = page.locator('ion-action-sheet');
    const entries = await sheet.getByRole('button').allTextContents();
    await sheet.getByRole('button', { name: 'Anuluj' }).click();
    expect(entries.map((entry) => entry.trim())).toEqual([
      'Trasa załadowana',
      'Wyjzad',
      'Włącz wprowadzanie ręczne',
      'Pokaż listę kontenerów',
      'Sortuj wg najpóźniejszego czasu dostawy',
      'Anuluj',
    ]);
  }).toPass();
  await choose(page, 'Wyjzad');
  // The encoded part reads /saubere-waesche/tour, the page from which the dialog was opened.
  await expect(page).toHaveURL(/dialoge\/tour-starten\?returnUrl=%2Fsaubere-waesche%2Ftour$/);
});

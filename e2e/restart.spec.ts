/*
 * Checks what the app still knows after a phone has died, a page was reloaded or its storage was
 * cleared. Where the battery ends, a `Phone` is killed and switched on again with the same
 * profile, so what the app shows afterwards comes from disk or the server. Cutting requests in the
 * simulator separates the two: what can't be sent or asked has to come from the phone. `calm` ends
 * such disturbances before a test goes on with a working server.
 */
import type { Page } from '@playwright/test';
import { choose, chooseTour, done, enter, headline, loadTour, speakPolish, startTour, tap } from './driver';
import {
  type Switches,
  expect,
  holdCode,
  installCamera,
  placeCode,
  shownPage,
  stored,
  test,
  vehicleCode,
} from './fixtures';
import { Phone } from './phone';

/** Scans vehicles one after the other where nothing can be loaded, and ends on the home screen; the last one is his. */
async function chooseInCellar(page: Page, switches: Switches, ...plates: string[]): Promise<void> {
  await holdCode(page, placeCode('W10-A1'));
  // By the list of the next tours the phone knows in the cellar whose vehicle it is.
  const nextTours = async () => JSON.stringify((await stored(page, 'api'))['tourFahrzeugNaechste']);
  // All plates have to be known before the connection is cut; afterwards the phone couldn't learn
  // them any more.
  for (const plate of plates) await expect.poll(nextTours).toContain(plate);
  await switches.disturb({ path: '/vexo/', cut: 'before' });
  for (const plate of plates) {
    await holdCode(page, vehicleCode(plate));
    await page.waitForURL(/saubere-waesche\/tour/);
    // Takes the code away before going back, so that the home screen doesn't scan the same vehicle
    // again.
    await holdCode(page, null);
    await page.goBack();
    await expect(shownPage(page)).toContainText('Hallo Jonas');
  }
}

test('a tour and a scan of the last moment are there again when the battery is full', async ({
  simulator,
  switches,
}) => {
  test.setTimeout(120_000);
  const phone = new Phone(simulator);
  const start = async () => {
    await phone.switchOn();
    // Each start is a new browser process with a new page, so the camera has to be installed
    // again, and before the app is opened.
    await installCamera(phone.page);
    await phone.page.goto(`${simulator.appUrl}/home`);
  };
  // A function, because `phone.page` is replaced at each start; a locator kept from before would
  // belong to the dead browser.
  const load = () => shownPage(phone.page).getByRole('button', { name: 'Einladen', exact: true });
  try {
    await start();
    await chooseInCellar(phone.page, switches, 'HH-WX 101');
    await phone.switchOff();
    await switches.calm();
    await start();
    await load().click();
    await expect(shownPage(phone.page).locator('.Kundenzeile').first()).toBeVisible();

    await switches.disturb({ path: '/command/', cut: 'before' });
    await holdCode(phone.page, '100001');
    // Waits until the command has been tried, which shows that the scan was taken in before the
    // power goes.
    await expect.poll(async () => (await switches.commands()).length).toBeGreaterThan(0);
    await phone.switchOff();
    // The server can't be asked about the container now, so that it is already loaded has to be
    // known from the phone itself.
    await switches.disturb({ path: '/containerscan/', cut: 'before' });
    await start();
    await load().click();
    await holdCode(phone.page, '100001');
    await headline(phone.page, 'Bereits eingeladen!');
  } finally {
    await phone.throwAway();
  }
});

test('a driver who has just chosen Polish is spoken to in Polish when the battery is full', async ({
  simulator,
}) => {
  test.setTimeout(120_000);
  const phone = new Phone(simulator);
  try {
    await phone.switchOn();
    await phone.page.goto(`${simulator.appUrl}/home`);
    await speakPolish(phone.page);
    await expect(shownPage(phone.page)).toContainText('Cześć');
    // Switched off as soon as the greeting is Polish, with no pause: the choice must be on disk by
    // the time it shows.
    await phone.switchOff();
    await phone.switchOn();
    await phone.page.goto(`${simulator.appUrl}/home`);
    await expect(shownPage(phone.page)).toContainText('Cześć');
  } finally {
    await phone.throwAway();
  }
});

test('wherever the battery ends, the next scan counts only for what the driver sees', async ({
  simulator,
  switches,
}) => {
  test.setTimeout(240_000);
  await loadTour(switches, 'T200');
  const phone = new Phone(simulator);
  const start = async () => {
    await phone.switchOn();
    await installCamera(phone.page);
    await phone.page.goto(`${simulator.appUrl}/home`);
    await expect(shownPage(phone.page).getByText('Hallo Jonas')).toBeVisible();
  };
  const dieAt = async (address: RegExp) => {
    await phone.page.waitForURL(address);
    // What the page is about is on disk by then.
    await phone.page.waitForTimeout(500);
    await phone.switchOff();
    await start();
  };
  const storagePlaceDialog = /kein-lagerplatz-gescannt/;
  try {
    await start();
    // Its code fits two tours, and takes the storage place away.
    await chooseTour(phone.page, 'W10-A1', 'HH-WX 103', 'Auslieferung Buxtehude');
    await holdCode(phone.page, '600001');
    await dieAt(storagePlaceDialog);
    // The scan from before the restart must not be carried out by itself. The same container is
    // scanned again and asks for the storage place again, and in the end there is exactly one
    // booking.
    await holdCode(phone.page, '600001');
    await phone.page.waitForURL(storagePlaceDialog);
    await holdCode(phone.page, placeCode('W10-A1'));
    await tap(phone.page, 'Weiter');
    await expect.poll(() => done(switches)).toEqual(['container/werk/einladen 600001']);

    await holdCode(phone.page, null);
    await shownPage(phone.page).locator('.Kundenzeile').first().click();
    await dieAt(/kunde\//);
    // After the restart the scans must load as usual, although the battery ended on a customer's
    // page.
    for (const number of ['600002', '600004']) {
      await holdCode(phone.page, number);
      await expect.poll(async () => (await done(switches)).at(-1)).toBe(`container/werk/einladen ${number}`);
    }

    await phone.page.goto(`${simulator.appUrl}/home`);
    await startTour(phone.page, 'HH-WX 102');
    await tap(phone.page, 'Hotel Alsterblick');
    await tap(phone.page, 'Angekommen');
    await dieAt(/beim-kunden/);
    await holdCode(phone.page, '700081');
    await headline(phone.page, 'Gute Fahrt');
    // The last command is still the start of the tour, so the scan after the restart has booked
    // nothing at the customer's.
    expect((await done(switches)).at(-1)).toBe('touren/starten T200');
  } finally {
    await phone.throwAway();
  }
});

test('after a restart, too, a scan is booked on the vehicle chosen last', async ({
  page,
  openAs,
  switches,
}) => {
  await openAs('fahrer');
  await chooseInCellar(page, switches, 'HH-WX 102', 'HH-WX 101');
  await switches.calm();
  // Answers about the tour of the vehicle chosen first now come late, after those about the last
  // one, and must not put it back in its place.
  await switches.disturb({ path: 'T200', delay: 1000 });
  await page.reload();
  const answers = async () => (await switches.log('T100')).filter(({ status }) => status === 200).length;
  await expect.poll(answers).toBeGreaterThan(2);
  // Time for what may still be asked about the other tour.
  await page.waitForTimeout(2000);
  await holdCode(page, '100001');
  // The array must match in length too: there is one command, and it belongs to T100, the tour of
  // HH-WX 101.
  await expect.poll(() => switches.commands()).toMatchObject([{ body: { tour_id: 'T100' } }]);
});

test('what the phone holds outlives stored data that are cleared under the running app', async ({
  page,
  openAs,
  simulator,
  switches,
}) => {
  await openAs('fahrer');
  await chooseTour(page, 'W10-A1', 'HH-WX 101');
  await choose(page, 'Manuelle Eingabe einblenden');
  // From here on nothing gets through, so the scans exist only on the phone until `calm`.
  await switches.disturb({ path: '/vexo/', cut: 'before' });
  const numbers = ['100001', '100002', '100003', '100005'];
  for (const number of numbers.slice(0, 3)) await enter(page, number);
  const storage = await page.context().newCDPSession(page);
  const origin = new URL(simulator.appUrl).origin;
  // Clears the storage from outside while the app runs on, so the first three scans are left only
  // in its memory.
  await storage.send('Storage.clearDataForOrigin', { origin, storageTypes: 'indexeddb,local_storage' });
  // The fourth scan gives the app a reason to write again. After the reload all four must be sent,
  // in the order of scanning, so this write has to bring back the first three as well.
  await enter(page, numbers[3]);
  // It is on disk a moment after the frame that shows it.
  await page.waitForTimeout(1000);
  await page.reload();
  await switches.calm();
  await expect.poll(() => done(switches)).toEqual(numbers.map((one) => `container/werk/einladen ${one}`));
});

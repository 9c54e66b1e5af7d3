/*
 * Drives the container info, the reset of the administration and the navigation tests through the
 * app's own screens, while the switches decide how the server answers. The first and the last test
 * work on the page of the fixtures. The second brings its own Phone, because it has to end the app
 * suddenly and start it again with what was stored. A fault set with disturb has to be lifted by
 * calm, or a held answer let go by release, before the next expectation can hold.
 */
import type { Page } from '@playwright/test';
import { testPages } from '../src/screens/service/playground/navigation-tests';
import { chooseTour, enter, tap } from './driver';
import { expect, holdCode, installCamera, shownPage, stored, test } from './fixtures';
import { Phone } from './phone';

async function openFromMenu(page: Page, entry: string): Promise<void> {
  await tap(page, 'Menü');
  await page.getByRole('navigation').getByRole('button', { name: entry }).click();
}

test('a container that is scanned or typed shows its cycles, also after the line was cut', async ({
  page,
  openAs,
  switches,
}) => {
  await openAs('fahrer');
  await openFromMenu(page, 'Container Info');
  const cards = shownPage(page).locator('app-container-zyklus-card');
  await holdCode(page, '100001');
  await expect(cards).toHaveCount(1);
  await expect(cards).toContainText('Hotel Ahrensburger Schloss');
  await holdCode(page, null);

  // The number is entered once. After calm the card has to appear without another entry, so the
  // screen itself must ask again.
  await switches.disturb({ path: 'zyklen/100002', cut: 'before' });
  await enter(page, '100002');
  await expect(shownPage(page).getByText('Fehler beim Laden')).toBeVisible();
  await expect(cards).toHaveCount(0);
  await switches.calm();
  await expect(cards).toContainText('100002');

  // The answer for 100001 is held back while 999999 is asked and found empty. Once released it
  // comes too late, and half a second later there must still be no card: an older answer may not
  // replace a newer one.
  await switches.disturb({ path: 'zyklen/100001', hold: 'after' });
  await enter(page, '100001');
  await enter(page, '999999');
  await expect(shownPage(page).getByText('Keine Daten vorhanden')).toBeVisible();
  await expect.poll(() => switches.release('zyklen/100001')).toBe(1);
  await page.waitForTimeout(500);
  await expect(cards).toHaveCount(0);
});

test('the administration names what is stored for the sign-in, and its reset outlives a sudden end of the phone', async ({
  simulator,
  switches,
}) => {
  test.setTimeout(240_000);
  const phone = new Phone(simulator);
  const start = async () => {
    await phone.switchOn();
    await installCamera(phone.page);
    await phone.page.goto(`${simulator.appUrl}/home`);
    return phone.page;
  };
  const isNew = async (page: Page) => {
    await expect(page).toHaveURL(/\/home$/);
    await expect(shownPage(page).getByText('einen Lagerplatz QR-Code')).toBeVisible();
  };
  try {
    let page = await start();
    await chooseTour(page, 'W10-A1', 'HH-WX 101');
    // While commands are answered with 503, the scan leaves one behind that still waits to be
    // sent. That gives the reset something to delete.
    await switches.disturb({ path: '/command/', status: 503 });
    await holdCode(page, '100001');
    await expect.poll(async () => (await switches.commands()).length).toBeGreaterThan(0);
    await holdCode(page, null);

    await openFromMenu(page, 'Admin');
    const token = await page.evaluate(() => localStorage.getItem('vexo/vexo/Authentication::AccessToken'));
    await expect(shownPage(page)).toContainText('Authentication::AccessToken');
    // The token is stored as JSON. Compared with its quotation marks it would not be found even if
    // the screen showed it, so it is parsed first.
    await expect(shownPage(page)).not.toContainText(JSON.parse(token!));
    await shownPage(page).getByText('Offline-Tools').click();
    await expect(page.locator('app-request-bar')).toBeVisible();

    await tap(page, 'App-Daten löschen');
    await isNew(page);
    await page.waitForTimeout(300);
    await phone.switchOff();
    // Counted after the phone is off, so the old run can't add to it. A command that outlived the
    // reset would raise the count in the second run.
    const sent = (await switches.commands()).length;
    await switches.calm();

    page = await start();
    await isNew(page);
    expect(JSON.stringify(await stored(page, 'api'))).not.toContain('T100');
    // As long as a command that has failed waits for its next try.
    await page.waitForTimeout(3500);
    expect(await switches.commands()).toHaveLength(sent);
  } finally {
    await phone.throwAway();
  }
});

test('each button of the navigation tests leads where its table says', async ({
  page,
  openAs,
  simulator,
}) => {
  test.setTimeout(240_000);
  await openAs('fahrer');
  await tap(page, 'Menü');
  for (let taps = 0; taps < 2; taps++) await page.getByText('Vexo Container').click();
  await expect(page).toHaveURL(/\/playground\?returnUrl=%2Fhome$/);

  let opened: string[] = [];
  // The listener reads the variable at each event, so it goes on filling the fresh array assigned
  // before each tap. The leading slash is cut off: '/home' is kept as 'home'.
  page.on('framenavigated', (frame) => opened.push(new URL(frame.url()).pathname.slice(1)));
  for (const [address, { title, groups }] of Object.entries(testPages)) {
    await page.goto(`${simulator.appUrl}/${address}`);
    for (const { label, pages, waits } of groups.flatMap(({ tests }) => tests)) {
      await expect(shownPage(page)).toContainText(title);
      opened = [];
      await tap(page, label);
      if (waits || pages.length === 1)
        await expect.poll(() => opened, { message: label, intervals: [50] }).toEqual(pages);
      else {
        // Of several at once only the last one counts, and that leads back to where they began.
        await page.waitForTimeout(500);
        expect(opened, label).toEqual([]);
      }
      // Back to the page with the buttons for the next round. The step back is recorded too, but
      // the list is emptied before the next tap.
      if (pages.length === 1) await page.goBack();
    }
  }
});

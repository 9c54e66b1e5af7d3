/*
 * Tests what surrounds the app's pages: the side menu with its languages and its reload, the start
 * with an unusable configuration, the hidden bar of the request manager and the dealings with the
 * phone's shell. `openMenu` waits until the version can be seen, so the steps after it find the
 * menu open. Where a test waits for an event of the page, it starts listening before the step that
 * causes it.
 */
import type { Page } from '@playwright/test';
import { expect, shownPage, test } from './fixtures';
import { putRecordingShell } from './recording-shell';

const menu = (page: Page) => page.getByRole('navigation');

async function openMenu(page: Page) {
  // The pattern fits the button's name with either letter, because the menu is opened in Polish
  // too, after the reload.
  await shownPage(page)
    .getByRole('button', { name: /Men[uü]/ })
    .click();
  await expect(menu(page).getByText('Version')).toBeVisible();
}

test('the side menu speaks German and Polish, and a reload keeps the language', async ({ page, openAs }) => {
  await openAs('fahrer');
  await openMenu(page);
  await expect(menu(page).getByText('Vexo', { exact: true })).toBeVisible();
  await expect(menu(page).getByRole('button', { name: 'Home' })).toBeVisible();
  await expect(menu(page).getByRole('button', { name: 'Abmelden' })).toBeVisible();
  await menu(page).getByRole('button', { name: 'Polski' }).click();
  await expect(menu(page).getByRole('button', { name: 'Strona główna' })).toBeVisible();
  // The button of the language in use is gone from the menu.
  await expect(menu(page).getByRole('button', { name: 'Polski' })).toHaveCount(0);

  await page.reload();
  await openMenu(page);
  await expect(menu(page).getByRole('button', { name: 'Wyloguj' })).toBeVisible();
  await menu(page).getByRole('button', { name: 'Deutsch' }).click();
  await expect(menu(page).getByRole('button', { name: 'Abmelden' })).toBeVisible();
});

test('"Reload" loads the page again where the app was started', async ({ page, openAs }) => {
  await openAs('fahrer', '/home?from=start');
  const start = page.url();
  await openMenu(page);
  // `Home` leads to another address than the start, so a plain reload of the current one wouldn't
  // pass.
  await menu(page).getByRole('button', { name: 'Home' }).click();
  await expect(page).not.toHaveURL(start);
  await openMenu(page);
  const loaded = page.waitForEvent('load');
  await menu(page).getByRole('button', { name: 'Reload' }).click();
  await loaded;
  await expect(page).toHaveURL(start);
});

for (const [fault, answer] of Object.entries({
  missing: { status: 404 },
  broken: { body: '{"Titel":' },
  blank: { body: '' },
})) {
  test(`a ${fault} configuration gives no frame and an error on the console`, async ({ page, simulator }) => {
    await page.route('**/assets/config/app.json', (route) => route.fulfill(answer));
    const reported = page.waitForEvent('console', (message) => message.text().includes('app.json'));
    await page.goto(simulator.appUrl);
    // The error has to be awaited first: the frame is absent at the very start as well, so the
    // count of 0 could pass too early.
    expect((await reported).type()).toBe('error');
    await expect(page.locator('app-main-nav')).toHaveCount(0);
  });
}

test('four taps on the version within one opening of the menu show the bar of the request manager', async ({
  page,
  openAs,
}) => {
  await openAs('fahrer');
  const bar = page.locator('app-request-bar');
  const tapVersion = async (times: number) => {
    for (let tap = 0; tap < times; tap++) await menu(page).getByText('Version').click();
  };
  await openMenu(page);
  // Two taps and three make five, yet the bar stays away, because closing the menu starts the
  // count again; the fourth tap of the second opening brings it.
  await tapVersion(2);
  await page.keyboard.press('Escape');
  await expect(menu(page).getByText('Version')).toBeHidden();
  await openMenu(page);
  await tapVersion(3);
  await expect(bar).toHaveCount(0);
  await tapVersion(1);
  await expect(bar).toContainText(/ON\s*C\s*0\s*0\s*0\s*Q\s*\d/);
  await bar.getByRole('button', { name: 'ON' }).click();
  await expect(bar.getByRole('button', { name: 'OFF' })).toBeVisible();
  // Four more in the same opening hide it, so the count begins anew once the bar has come.
  await tapVersion(4);
  await expect(bar).toHaveCount(0);
});

test("the app answers the phone's shell", async ({ page, openAs }) => {
  const shell = await putRecordingShell(page);
  await openAs('fahrer');
  await expect
    .poll(async () => (await shell.calls()).map(({ method }) => method))
    .toContain('SplashScreen.hide');
  // These are compared without polling, as they have to be complete and in this order once the
  // splash screen is hidden.
  expect((await shell.calls()).filter(({ method }) => method.startsWith('StatusBar'))).toEqual([
    { method: 'StatusBar.setStyle', options: { style: 'DEFAULT' } },
    { method: 'StatusBar.setOverlaysWebView', options: { overlay: true } },
    { method: 'StatusBar.setStyle', options: { style: 'DARK' } },
  ]);

  const camera = page.locator('app-camera-strip');
  await expect(camera).toBeVisible();
  await shell.pause();
  // Pausing has to take the camera strip off the page, not just cover it: the count includes
  // hidden elements.
  await expect(camera).toHaveCount(0);
  const resumed = page.waitForEvent('console', (message) =>
    message.text().includes('Autoupdate nicht aktiv'),
  );
  await shell.resume();
  await resumed;

  const offline = page.getByText('OFFLINE');
  await expect(offline).toBeHidden();
  await shell.changeNetwork('none');
  await expect(offline).toBeVisible();
  await openMenu(page);
  await menu(page).getByRole('button', { name: 'Nach Updates suchen' }).click();
  await expect(page.getByText('Internetverbindung ist zu langsam.')).toBeVisible();
  await shell.changeNetwork('wifi');
  await expect(offline).toBeHidden();
});

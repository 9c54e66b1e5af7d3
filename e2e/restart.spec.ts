import type { Page } from '@playwright/test';
import { headline } from './driver';
import {
  type Switches,
  expect,
  holdCode,
  installCamera,
  placeCode,
  shownPage,
  test,
  vehicleCode,
} from './fixtures';
import { Phone } from './phone';

/** Scans vehicles one after the other where nothing can be loaded, and ends on the home screen; the last one is his. */
async function chooseInCellar(page: Page, switches: Switches, ...plates: string[]): Promise<void> {
  await holdCode(page, placeCode('W10-A1'));
  await expect(shownPage(page).getByText('W10', { exact: true })).toBeVisible();
  await switches.disturb({ path: '/vexo/', cut: 'before' });
  for (const plate of plates) {
    await holdCode(page, vehicleCode(plate));
    await page.waitForURL(/saubere-waesche\/tour/);
    await holdCode(page, null);
    await page.goBack();
    await page.waitForURL(/home/);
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
    await installCamera(phone.page);
    await phone.page.goto(`${simulator.appUrl}/home`);
  };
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
    await expect.poll(async () => (await switches.commands()).length).toBeGreaterThan(0);
    await phone.switchOff();
    await switches.disturb({ path: '/containerscan/', cut: 'before' });
    await start();
    await load().click();
    await holdCode(phone.page, '100001');
    await headline(phone.page, 'Bereits eingeladen!');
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
  await switches.disturb({ path: 'T200', delay: 1000 });
  await page.reload();
  const answers = async () => (await switches.log('T100')).filter(({ status }) => status === 200).length;
  await expect.poll(answers).toBeGreaterThan(2);
  // Time for what may still be asked about the other tour.
  await page.waitForTimeout(2000);
  await holdCode(page, '100001');
  await expect.poll(() => switches.commands()).toMatchObject([{ body: { tour_id: 'T100' } }]);
});

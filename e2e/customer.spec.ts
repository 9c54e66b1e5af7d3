/*
 * Tests the page of a single customer, once for loading and once for unloading: the driver opens
 * it from the tour's list, scans there and goes back to the list. The counters in the title and
 * the commands that reach the simulator show what a scan has done. `refused` serves both tests and
 * leaves the driver on the customer's page.
 */
import type { Page } from '@playwright/test';
import { chooseTour, headline, keepTour, tap } from './driver';
import { expect, holdCode, placeCode, shownPage, test } from './fixtures';

const rows = (page: Page) => shownPage(page).locator('app-kunden-zeile');
const title = (page: Page) => shownPage(page).locator('ion-toolbar').first();
const counts = (page: Page) => title(page).locator('app-counter');
const scanned = (page: Page) => shownPage(page).locator('app-scan-history');

/** Scans a container of somebody else: it stays where it is, and the driver on the customer's page. */
async function refused(page: Page, number: string): Promise<void> {
  await holdCode(page, number);
  await headline(page, 'Container gehört zu einem anderen Kunden!');
  // Taken away before the dialog closes, or the same code could be read again and open it anew.
  await holdCode(page, null);
  await tap(page, 'OK');
  await expect(page).toHaveURL(/einladen-kunde/);
}

test('a customer is loaded on a page of his own', async ({ page, openAs, switches }) => {
  await openAs('fahrer');
  await chooseTour(page, 'W10-A1', 'HH-WX 101');
  const customers = await rows(page).count();
  await rows(page).filter({ hasText: 'Hotel Ahrensburger Schloss' }).click();
  await expect(title(page)).toContainText('Hotel Ahrensburger Schloss');
  await expect(counts(page)).toHaveText(['1', '2', '1', '', '']);

  // The scan moves one container between the counters: the second falls from 2 to 1, the fourth
  // rises from empty to 1.
  await holdCode(page, '100001');
  await expect(counts(page)).toHaveText(['1', '1', '1', '1', '']);
  await expect(scanned(page)).toContainText('100001');
  await refused(page, '100005');
  await expect(counts(page)).toHaveText(['1', '1', '1', '1', '']);
  await holdCode(page, '100002');
  await expect(scanned(page).locator('app-history-row')).toHaveText([/100002/, /100001/]);
  // The array has to match in length as well, so the refused 100005 must not have sent a command.
  expect((await switches.commands()).map(({ body }) => body)).toMatchObject([
    { container_nummer: '100001' },
    { container_nummer: '100002' },
  ]);

  await tap(page, 'Zurück');
  await expect(page).toHaveURL(/\/tour$/);
  await expect(rows(page)).toHaveCount(customers);
  await holdCode(page, '100006');
  await expect.poll(() => switches.commands()).toHaveLength(3);
});

test('a customer is unloaded on a page of his own', async ({ page, openAs, switches }) => {
  const send = async (path: string, place: object) =>
    expect(await switches.commandAs('fahrer', path, { tour_id: 'T100', ...place })).toBe(200);
  const werk = { standort_id: 'HH', werk_id: 'W10' };
  await send('touren/einladenfertig', werk);
  await send('touren/starten', werk);
  await send('touren/ankommen', { standort_id: 'HL', werk_id: 'L21' });
  const [own, other] = (await switches.world()).touren.find(
    (one) => one.tour_id === 'T100',
  )!.container_nummern;

  // The code is JSON whose `data` is a JSON text itself, so it takes two parses to get the place
  // as the phone keeps it. With it stored, the driver goes to the unloading without scanning.
  const lagerplatz = JSON.parse(JSON.parse(placeCode('L21-01')).data);
  const tourFahrzeug = { tour_id: 'T100', tour_fahrzeug_id: 'F101', tour_fahrzeug_kennzeichen: 'HH-WX 101' };
  await keepTour(page, switches, { werk: { werkId: 'L21', standortId: 'HL' }, lagerplatz, tourFahrzeug });
  await openAs('fahrer');
  await tap(page, 'Ausladen');
  await rows(page).first().click();
  await expect(counts(page)).toHaveText(['1', '']);
  await refused(page, other);
  await holdCode(page, own);
  await expect(counts(page)).toHaveText(['', '1']);
  await tap(page, 'Zurück');
  await expect(rows(page)).toHaveCount(2);
});

import type { Page } from '@playwright/test';
import {
  backKey,
  choose,
  done,
  enter,
  headline,
  loadTour,
  scrollTo,
  scrolled,
  speakPolish,
  startTour,
  tap,
  turnWheel,
} from './driver';
import { expect, holdCode, picture, shownPage, test } from './fixtures';
import { putRecordingShell } from './recording-shell';

const customer = (page: Page, name: string) => shownPage(page).getByRole('button', { name, exact: true });

/** The customers with a tick. */
const finished = (page: Page) =>
  shownPage(page).locator('app-action-button', {
    has: page.locator('ion-icon[name="checkmark-circle-outline"]'),
  });

test('a delivery tour goes from customer to customer, in two languages and with a gap in the line', async ({
  page,
  openAs,
  switches,
}) => {
  test.slow();
  await loadTour(switches, 'T200', '800001');
  await openAs('fahrer');
  await startTour(page, 'HH-WX 102');

  await customer(page, 'Hotel Alsterblick').click();
  await expect(shownPage(page)).toContainText('An der Alster 72 | 20099 Hamburg');
  await tap(page, 'Angekommen');
  await holdCode(page, '200001');
  await expect(shownPage(page).locator('app-scan-history').first()).toContainText('200001');
  await holdCode(page, null);
  await choose(page, 'Manuelle Eingabe einblenden');
  await enter(page, '800001');
  await enter(page, '700081');
  const refusals: [number: string, headline: string, says: string][] = [
    [
      '200001',
      'Bereits ausgeladen!',
      'Du hast Container 200001 für Kunde Hotel Alsterblick schon ausgeladen.',
    ],
    ['700081', 'Ausladen nicht möglich!', 'vom Hotel Alsterblick und kann nicht beim Hotel Alsterblick'],
    ['200005', 'Container gehört zu einem anderen Kunden!', '200005'],
  ];
  for (const [number, refusal, says] of refusals) {
    await enter(page, number);
    await headline(page, refusal);
    await expect(shownPage(page)).toContainText(says);
    await tap(page, 'OK');
    await expect(page).toHaveURL(/beim-kunden\/K1001/);
  }
  await choose(page, 'Fertig beim Kunden');
  await turnWheel(page, '3');
  await tap(page, 'Fertig');
  await headline(page, 'Gute Fahrt');

  await tap(page, 'Sonderfahrt');
  await speakPolish(page);
  await tap(page, 'Trasa w trakcie');
  await headline(page, 'Szerokiej drogi');
  await switches.disturb({ path: '/logistik/', cut: 'before' });
  await expect(finished(page)).toHaveText('Hotel Alsterblick');
  await customer(page, 'Hotel Speicherstadt').click();
  await tap(page, 'Przybycie');
  await choose(page, 'Włącz wprowadzanie ręczne');
  for (const number of ['200005', '200006', '700091']) await enter(page, number);
  await enter(page, '200006');
  await headline(page, 'Właśnie rozładowano!');
  await tap(page, 'Ok');
  await choose(page, 'Klient zakończony');
  await tap(page, 'Gotowe');
  await headline(page, 'Szerokiej drogi');
  await switches.calm();

  await expect
    .poll(() => done(switches), { timeout: 30_000 })
    .toEqual([
      'touren/starten T200',
      'container/kunde/ausladen 200001',
      'container/kunde/ausladen 800001 leer',
      'container/kunde/einladen 700081',
      'lieferungen/kunde/fertig K1001/3',
      'abholungen/kunde/fertig K1001/3',
      'container/kunde/ausladen 200005',
      'container/kunde/ausladen 200006',
      'container/kunde/einladen 700091',
      'lieferungen/kunde/fertig K1004/0',
      'abholungen/kunde/fertig K1004/0',
    ]);
});

test('a customer without a pick-up stays unfinished, and one is finished only once', async ({
  page,
  openAs,
  switches,
}) => {
  await loadTour(switches, 'T200');
  await openAs('fahrer');
  await startTour(page, 'HH-WX 102');
  await customer(page, 'Restaurant Fischmarkt 8').click();
  await tap(page, 'Angekommen');
  await choose(page, 'Fertig beim Kunden');
  await turnWheel(page, '7');
  await tap(page, 'Fertig');
  await headline(page, 'Keine Abholungen hinterlegt');
  await expect(shownPage(page)).toContainText('Für den Kunden Restaurant Fischmarkt 8 wurden');
  await tap(page, 'OK');
  await expect(customer(page, '0')).toBeVisible();
  await tap(page, 'Zurück');
  await expect(page).toHaveURL(/beim-kunden\/K1014/);
  await shownPage(page).getByRole('button', { name: 'Zurück' }).click();

  await customer(page, 'Hotel Alsterblick').click();
  await tap(page, 'Angekommen');
  await choose(page, 'Fertig beim Kunden');
  await tap(page, 'Fertig');
  await headline(page, 'Gute Fahrt');
  await page.goBack();
  // An open wheel doesn't outlive its page.
  await customer(page, '0').click();
  await expect(page.locator('ion-modal')).toBeVisible();
  await page.goForward();
  await expect(page.locator('ion-modal')).toHaveCount(0);
  await page.goBack();
  const felt = page.waitForEvent('console', (message) => message.text() === 'Feedback :: FEHLER');
  await tap(page, 'Fertig');
  await felt;
  await expect
    .poll(() => done(switches))
    .toEqual(['touren/starten T200', 'lieferungen/kunde/fertig K1001/0', 'abholungen/kunde/fertig K1001/0']);
});

test('a special trip is chosen from all customers, who are there the first time too', async ({
  page,
  openAs,
  switches,
}) => {
  await loadTour(switches, 'T200');
  await openAs('fahrer');
  await startTour(page, 'HH-WX 102');
  await tap(page, 'Sonderfahrt');
  const rows = shownPage(page).locator('.Kundenzeile');
  const search = shownPage(page).getByPlaceholder('Kunden eingeben...');
  await expect(rows.first()).toBeVisible();
  await search.fill('(');
  await expect(shownPage(page)).toContainText('Keine Daten vorhanden');
  await search.fill('st. ans');
  await expect(rows).toHaveText(/Krankenhaus St. Ansgar\s*21012 \| 512/);
  await rows.click();
  await expect(page.locator('ion-toast')).toContainText('Kunde Krankenhaus St. Ansgar hinzufügen');
  await headline(page, 'Gute Fahrt');
  await tap(page, 'Sonderfahrt');
  await expect(search).toHaveValue('');
  expect(await done(switches)).toEqual(['touren/starten T200']);
});

test('without a line the driver still finds his customer, and each way back ends on the road or at home', async ({
  page,
  openAs,
  switches,
}) => {
  await page.setViewportSize({ width: 360, height: 640 });
  await putRecordingShell(page);
  await loadTour(switches, 'T200');
  await openAs('fahrer');
  await startTour(page, 'HH-WX 102');
  const place = await scrollTo(page, Infinity);
  await switches.disturb({ path: '/containerscan/', status: 500 });
  await customer(page, 'Restaurant Fischmarkt 8').click();
  await shownPage(page)
    .locator('ion-refresher')
    .evaluate((refresher) =>
      refresher.dispatchEvent(new CustomEvent('ionRefresh', { detail: { complete: () => undefined } })),
    );
  await expect.poll(async () => (await switches.log('/dataset')).at(-1)?.status).toBe(500);
  await expect(shownPage(page)).toContainText('22767 Hamburg');
  await picture(page, 'customer-offline', 'small');

  await tap(page, 'Angekommen');
  await choose(page, 'Manuelle Eingabe einblenden');
  await enter(page, '200001');
  await headline(page, 'Container gehört zu einem anderen Kunden!');
  await backKey(page);
  // The container that he didn't unload is nobody's last scan.
  await expect(shownPage(page).locator('app-last-scan-line')).toContainText('keiner');
  await backKey(page);
  await headline(page, 'Gute Fahrt');
  expect(await scrolled(page)).toBe(place);
  await backKey(page);
  await expect(page).toHaveURL(/home$/);
});

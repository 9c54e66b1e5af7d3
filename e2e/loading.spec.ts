import type { Page } from '@playwright/test';
import { choose, chooseTour, done, enter, headline, keepTour, tap } from './driver';
import { cockpitCode, expect, holdCode, placeCode, shownPage, stored, test } from './fixtures';

/** The number that the phone still takes for the driver's last scan. */
const lastScan = async (page: Page) => (await stored(page, 'daten'))['lastContainerScan'];

const onTourPage = (page: Page) => expect(page).toHaveURL(/saubere-waesche\/(einladen-)?tour/);

test('a shuttle is loaded, and each question leads back to the next scan', async ({
  page,
  openAs,
  switches,
}) => {
  test.slow();
  await openAs('fahrer');
  await chooseTour(page, 'W10-A1', 'HH-WX 101');
  await holdCode(page, '100001');
  await expect.poll(() => done(switches)).toEqual(['container/werk/einladen 100001']);
  await holdCode(page, null);

  await choose(page, 'Manuelle Eingabe einblenden');
  const answers: [number: string, question: string, button: string, says?: string][] = [
    ['100001', 'Bereits eingeladen!', 'Zurück', 'für Kunde Hotel Ahrensburger Schloss schon eingeladen'],
    ['100001', 'Bereits eingeladen!', 'Ausladen'],
    ['100004', 'Container muss erst gewogen werden!', 'OK', '100004'],
    ['800001', 'Unbekannter Container', 'Leercontainer', 'Handelt es sich um einen Leercontainer?'],
    ['800001', 'Bereits eingeladen!', 'Ausladen', 'Du hast Container 800001'],
    [
      '900001',
      'Unbekannter Container',
      'Sauber einladen',
      'für den Kunden Kindertagesstätte Regenbogen hier als sauberer Container',
    ],
    ['900003', 'Unbekannter Container', 'Zurück', 'Container muss erst gewogen werden!'],
    ['100002', '', ''],
  ];
  for (const [number, question, button, says = number] of answers) {
    await enter(page, number);
    if (!question) continue;
    await headline(page, question);
    await expect(shownPage(page).locator('main')).toContainText(says);
    await tap(page, button);
    await onTourPage(page);
    // Whatever the driver answers, the question is settled.
    await expect.poll(() => lastScan(page)).toBeNull();
  }
  await expect
    .poll(() => done(switches))
    .toEqual([
      'container/werk/einladen 100001',
      'container/werk/ausladen 100001',
      'container/werk/einladen 800001 leer',
      'container/werk/ausladen 800001 leer',
      'container/werk/einladen 900001',
      'container/werk/einladen 100002',
    ]);
});

test('a container that stays before the camera while its question is answered is one scan', async ({
  page,
  openAs,
  switches,
}) => {
  await openAs('fahrer');
  await chooseTour(page, 'W10-A1', 'HH-WX 101');
  await holdCode(page, '800001');
  await headline(page, 'Unbekannter Container');
  await tap(page, 'Leercontainer');
  await onTourPage(page);
  // The next code shows that the camera has looked again meanwhile.
  await page.waitForTimeout(2500);
  await holdCode(page, '100001');
  await expect
    .poll(() => done(switches))
    .toEqual(['container/werk/einladen 800001 leer', 'container/werk/einladen 100001']);
  await onTourPage(page);
});

test('a menu that is opened before its words are there gets them when they come', async ({
  page,
  openAs,
}) => {
  await openAs('fahrer');
  await chooseTour(page, 'W10-A1', 'HH-WX 101');
  let bringWords = () => {};
  const words = new Promise<void>((resolve) => (bringWords = resolve));
  await page.route('**/i18n/saubere-waesche/**', (route) => words.then(() => route.continue()));
  await page.reload();
  await shownPage(page).locator('app-tour-actions button').click();
  const menu = page.locator('ion-action-sheet');
  await expect(menu.getByRole('button').first()).toBeVisible();
  await expect(menu).toHaveText('');
  bringWords();
  await menu.getByRole('button', { name: 'Manuelle Eingabe einblenden' }).click();
  await enter(page, '800001');
  await headline(page, 'Unbekannter Container');
});

const werk = { werkId: 'W10', standortId: 'HH' };
const lagerplatz = JSON.parse(JSON.parse(placeCode('W10-A1')).data);
const morning = { tour_id: 'T600', tour_fahrzeug_id: 'F103', tour_fahrzeug_kennzeichen: 'HH-WX 103' };

test('a scan without a storage place is carried out once there is one', async ({
  page,
  openAs,
  switches,
}) => {
  await openAs('fahrer');
  // Which of the vehicle's two tours is meant, the code doesn't tell; the storage place is asked for anew.
  await chooseTour(page, 'W10-A1', 'HH-WX 103', 'Auslieferung Buxtehude');
  await choose(page, 'Manuelle Eingabe einblenden');
  await enter(page, '800001');
  await tap(page, 'Leercontainer');
  await headline(page, 'Lagerplatz QR-Code scannen');
  await tap(page, 'Zurück');
  await onTourPage(page);
  await enter(page, '600001');
  await headline(page, 'Lagerplatz QR-Code scannen');

  const wrong: [code: string, hint: string][] = [
    ['600001', 'Der gescannte Code ist kein QR-Code.'],
    [cockpitCode('HH-WX 103'), 'Der gescannte QR-Code ist kein Lagerplatz.'],
  ];
  for (const [code, hint] of wrong) {
    await holdCode(page, code);
    await expect(shownPage(page).getByRole('alert')).toContainText(hint);
    await holdCode(page, null);
    await tap(page, 'Scanner starten');
  }
  expect(await done(switches)).toEqual([]);

  await holdCode(page, placeCode('L12-01'));
  await headline(page, 'Der Lagerplatz wurde erfolgreich gescannt.');
  await tap(page, 'Weiter');
  await onTourPage(page);
  await expect.poll(() => done(switches)).toEqual(['container/lager/einladen 600001']);
});

test('a works picked from the list is enough for loading, but not for unloading again', async ({
  page,
  openAs,
  switches,
}) => {
  const picked = { ...lagerplatz, lagerplatz_id: null };
  await keepTour(page, switches, { werk, lagerplatz: picked, tourFahrzeug: morning });
  await openAs('fahrer');
  await tap(page, 'Einladen');
  await choose(page, 'Manuelle Eingabe einblenden');
  await enter(page, '600001');
  await expect.poll(() => done(switches)).toEqual(['container/werk/einladen 600001']);
  await enter(page, '600001');
  await headline(page, 'Lagerplatz QR-Code scannen');
});

test('a scan whose data are incomplete is not sent, and the driver is told the number', async ({
  page,
  openAs,
  switches,
}) => {
  await keepTour(page, switches, { werk: { ...werk, werkId: null }, lagerplatz, tourFahrzeug: morning });
  await openAs('fahrer');
  await tap(page, 'Einladen');
  await choose(page, 'Manuelle Eingabe einblenden');
  await enter(page, '600001');
  await headline(page, 'Unvollständige Daten');
  await expect(shownPage(page)).toContainText('Der Container 600001 wurde korrekt gescannt.');
  await tap(page, 'Zurück');
  await onTourPage(page);
  expect(await done(switches)).toEqual([]);
});

test("another customer's container stays where it is while the driver serves one", async ({
  page,
  openAs,
  switches,
}) => {
  await keepTour(page, switches, { werk, lagerplatz, tourFahrzeug: morning });
  const customer = `/saubere-waesche/einladen-kunde/W10/${morning.tour_id}/K1038`;
  await openAs('fahrer', customer);
  await holdCode(page, '600001');
  await headline(page, 'Container gehört zu einem anderen Kunden!');
  await expect(shownPage(page)).toContainText('Der Container 600001 gehört');
  await tap(page, 'OK');
  await expect(page).toHaveURL(/K1038$/);
  await expect.poll(() => lastScan(page)).toBeNull();
  expect(await done(switches)).toEqual([]);
});

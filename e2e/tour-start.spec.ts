/*
 * Follows a tour from the end of loading to its start, through the dialogs that ask for a code, a
 * driver or a vehicle. The tests act on the page and then compare what it shows with the commands
 * that were sent. The switches stand for the other side: they refuse a command, silence the hub or
 * send a command beside the page. Since loading has to be finished before a tour starts,
 * 'touren/einladenfertig' leads each list of commands compared here.
 */
import type { Page } from '@playwright/test';
import { choose, chooseTour, headline, speakPolish, tap } from './driver';
import {
  type Switches,
  cockpitCode,
  expect,
  holdCode,
  placeCode,
  shownPage,
  test,
  vehicleCode,
} from './fixtures';

/**
 * Keeps the paths in their order and drops the bodies, so toEqual also notices a command that is
 * sent twice or too early.
 */
const sent = async (switches: Switches) => (await switches.commands()).map(({ path }) => path);

/** Holds a code that the dialog refuses, and starts the scanner again. */
async function holdWrong(page: Page, code: string, hint: string, scan: string): Promise<void> {
  // The code has to be taken away before the scanner starts again, or the refused one would still
  // be in front of it.
  await holdCode(page, code);
  await expect(shownPage(page).getByRole('alert')).toContainText(hint);
  await holdCode(page, null);
  await tap(page, scan);
}

test('loading is finished and the tour starts with the code in the cockpit', async ({
  page,
  openAs,
  switches,
}) => {
  await openAs('fahrer');
  await chooseTour(page, 'W10-A1', 'HH-WX 101');
  await choose(page, 'Tour fertig eingeladen');
  await headline(page, 'Es fehlen Container!');
  await shownPage(page).getByText('Transportliste drucken').click();
  await tap(page, 'Losfahren...');

  await headline(page, 'Cockpit scannen!');
  // The two refusals differ: a container number is no QR code at all, while the vehicle's code is
  // one, but not the one from the cockpit, even with the same number plate.
  await holdWrong(page, '100001', 'Der gescannte Code ist kein QR-Code.', 'Scanner starten');
  await holdWrong(page, vehicleCode('HH-WX 101'), 'nicht zum starten der Tour geeignet', 'Scanner starten');
  // Neither wrong code has started the tour.
  expect(await sent(switches)).toEqual(['touren/einladenfertig']);
  await holdCode(page, cockpitCode('HH-WX 101'));
  await headline(page, 'Fahrzeug ok!');
  // Behind this dialog lies the question whether loading is finished.
  await tap(page, 'Schließen');
  await headline(page, 'Gute Fahrt');
  await expect.poll(() => sent(switches)).toEqual(['touren/einladenfertig', 'touren/starten']);
  // The first command is the end of loading. Its false comes from the tap on 'Transportliste
  // drucken' before setting off.
  expect((await switches.commands())[0].body).toMatchObject({ transportliste_drucken: false });
});

test('a tour whose end of loading was refused asks for it again, and for no code', async ({
  page,
  openAs,
  switches,
}) => {
  await openAs('fahrer');
  await chooseTour(page, 'W10-A1', 'HH-WX 101');
  await choose(page, 'Tour fertig eingeladen');
  // Has to be set before the tap that sends the command.
  await switches.disturb({ path: 'einladenfertig', status: 400 });
  await tap(page, 'Losfahren...');
  await expect(shownPage(page).getByRole('button', { name: 'Tour fertig eingeladen' })).toBeVisible();
  await expect(page.locator('app-camera-strip')).toHaveCount(0);
});

test('a lost message does not keep the driver from starting', async ({ page, openAs, switches }) => {
  await openAs('fahrer');
  await chooseTour(page, 'W10-A1', 'HH-WX 101');
  await choose(page, 'Tour fertig eingeladen');
  // With the hub quiet the page first waits for the new state of the tour, and has to go on to the
  // cockpit by itself.
  await switches.hub('quiet');
  await tap(page, 'Losfahren...');
  await expect(shownPage(page)).toContainText('Aktueller Stand der Tour wird geladen...');
  await expect(shownPage(page)).toContainText('Cockpit scannen!');
});

test("a driver takes over a colleague's tour and starts it, in Polish", async ({
  page,
  openAs,
  switches,
}) => {
  await openAs('fahrer');
  await speakPolish(page);
  await tap(page, 'Włącz skaner');
  await chooseTour(page, 'W10-A1', 'HH-WX 103', 'Auslieferung Harburg');
  await choose(page, 'Trasa załadowana');
  await tap(page, 'Odjazd...');
  await headline(page, 'Skanuj kod miejsca magazynowego');
  await holdCode(page, placeCode('W10-A1'));
  await tap(page, 'dalej');
  await holdCode(page, null);
  await headline(page, 'OK');
  await tap(page, 'Odjazd...');
  await expect(shownPage(page)).toContainText('Nie jesteś kierowcą zaplanowanym na tą trasę.');
  await expect(page.locator('app-camera-strip')).toHaveCount(0);
  await tap(page, 'Przejmij trasę');

  await headline(page, 'Skanuj kod QR pojazdu');
  await holdCode(page, cockpitCode('HH-WX 103'));
  await headline(page, 'Zatwierdzono auto!');
  // The driver has to be assigned between the end of loading and the start, so the order counts.
  await expect
    .poll(() => sent(switches))
    .toEqual(['touren/einladenfertig', 'touren/fahrer/zuordnen', 'touren/starten']);
});

test('another vehicle than the planned one is assigned before the tour starts with it', async ({
  page,
  openAs,
  switches,
}) => {
  // Loading is finished beside the page, which spares the dialogs. The command still shows up
  // first in the list below.
  await switches.commandAs('fahrer', 'touren/einladenfertig', { tour_id: 'T100' });
  await openAs('fahrer');
  await chooseTour(page, 'W10-A1', 'HH-WX 101');
  // No page leads there; the address does.
  await page.evaluate(() => {
    // pushState changes the address without telling anybody. The event sent after it makes the
    // router look, and the app isn't loaded anew.
    history.pushState(null, '', '/saubere-waesche/dialoge/falsches-fahrzeug/F105/HH-WX%20105');
    dispatchEvent(new PopStateEvent('popstate'));
  });
  await expect(shownPage(page)).toContainText('Es sollte HH-WX 101 sein.');
  await tap(page, 'HH-WX 105 nehmen');
  await expect(page).not.toHaveURL(/falsches-fahrzeug/);
  await expect
    .poll(() => sent(switches))
    .toEqual(['touren/einladenfertig', 'touren/fahrzeug/zuordnen', 'touren/starten']);
});

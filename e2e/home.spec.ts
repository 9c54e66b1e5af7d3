/*
 * Plays a driver on the home screen: a storage place and a vehicle are scanned, a tour opens, and
 * the screen then follows that tour until its return trip. The tests act in two ways, through the
 * page, where holdCode puts a code before the camera and null takes it away, and past the page,
 * where switches sends commands, delays answers or reads what has arrived. An expectation usually
 * stands between two scans, so that the first has taken effect before the next begins. A delay has
 * to be set before the tap or scan whose request it should catch.
 */
import type { Page } from '@playwright/test';
import { keepTour, speakPolish } from './driver';
import {
  type Switches,
  configure,
  expect,
  holdCode,
  picture,
  placeCode,
  shownPage,
  stored,
  test,
  vehicleCode,
} from './fixtures';
import { putRecordingShell } from './recording-shell';

/**
 * Tests read the first bar for the storage place and the last one for the vehicle or tour. A
 * locator looks anew at each use, so it may be kept while the page changes.
 */
const bars = (page: Page) => shownPage(page).locator('app-choice-bars ion-toolbar');
const button = (page: Page, name: string | RegExp) => shownPage(page).getByRole('button', { name });
const phases = ['Einladen', 'Starten', 'zur Tour (gestartet)', 'Ausladen'];

/**
 * The navigation is looked up in the whole page, not in the shown one as the other buttons are.
 * Waiting for the address keeps later steps from acting on the page that is being left.
 */
async function goHome(page: Page): Promise<void> {
  await button(page, 'Menü').click();
  await page.getByRole('navigation').getByRole('button', { name: 'Home' }).click();
  await expect(page).toHaveURL(/\/home$/);
}

/** The next tours have arrived at least once: a start asks for them as often as it has reason to. */
const toursKnown = (switches: Switches) =>
  expect.poll(async () => (await switches.log('/tourfahrzeuge')).map(({ status }) => status)).toContain(200);

/** A storage place of the works in Hamburg, as the driver does it first in the morning. */
async function scanPlace(page: Page): Promise<void> {
  // The code stays before the camera until the bar names the works. Taken away sooner, it might
  // not have been read yet.
  await holdCode(page, placeCode('W10-A1'));
  await expect(bars(page).first()).toContainText('W10');
  await holdCode(page, null);
}

test('two codes lead to the tour, and the home screen then follows it to its return trip', async ({
  page,
  openAs,
  switches,
}) => {
  await openAs('fahrer');
  await expect(shownPage(page).getByText('Hallo Jonas')).toBeVisible();
  await expect(shownPage(page).getByText('einen Lagerplatz QR-Code')).toBeVisible();
  // An array demands exactly as many bars as it has entries, in this order: here two, both still
  // yellow. After the storage place the first turns green, after the vehicle the second.
  await expect(bars(page)).toHaveClass([/TESK-Toolbar-Gelb/, /TESK-Toolbar-Gelb/]);
  await expect(shownPage(page).getByText('DEBUG SIMULATOR')).toHaveCount(0);
  await scanPlace(page);
  await expect(shownPage(page).getByText('scanne den Fahrzeug QR-Code')).toBeVisible();
  await expect(bars(page)).toHaveClass([/TESK-Toolbar-Gruen/, /TESK-Toolbar-Gelb/]);
  await holdCode(page, vehicleCode('HH-WX 101'));
  await expect(page).toHaveURL(/\/saubere-waesche\/tour/);
  await holdCode(page, null);

  await goHome(page);
  await expect(bars(page)).toHaveClass([/TESK-Toolbar-Gruen/, /TESK-Toolbar-Gruen/]);
  await expect(bars(page).last()).toContainText('Shuttle Lübeck');
  await expect(bars(page).last().getByRole('button')).toBeDisabled();
  // Walks through all four phases, so a button that is not named has to be disabled rather than
  // just go unmentioned. The exact name matters: without it "Starten" would also match "Scanner
  // starten".
  const offered = async (...names: string[]) => {
    for (const name of phases) {
      const one = shownPage(page).getByRole('button', { name, exact: true });
      if (names.includes(name)) await expect(one).toBeEnabled();
      else await expect(one).toBeDisabled();
    }
  };
  // Sends past the page and insists on 200, so a refused command fails here and not later as a
  // button in the wrong state.
  const send = async (path: string, record: object) =>
    expect(await switches.commandAs('fahrer', path, { tour_id: 'T100', ...record })).toBe(200);
  const werk = { standort_id: 'HH', werk_id: 'W10' };
  const lager = { standort_id: 'HL', werk_id: 'L21', lagerplatz_id: 'L21-01' };

  await offered('Einladen');
  await holdCode(page, '100001');
  await expect(page).toHaveURL(/\/tour/);
  // The container was scanned on the home screen, and that one scan both opens the tour and books
  // the container. The array also demands that there is just this one command.
  await expect.poll(() => switches.commands()).toMatchObject([{ body: { container_nummer: '100001' } }]);
  // The container that has led here is still before the camera: no second scan.
  await expect(button(page, 'Scanner stoppen')).toBeVisible();
  // A repeated scan would need a moment to show, so the code stays in view for a second and a half
  // before the address is checked again.
  await page.waitForTimeout(1500);
  await expect(page).toHaveURL(/\/tour/);
  await holdCode(page, null);
  await goHome(page);

  // From here the tour moves on without a tap on the page, and the open home screen has to follow:
  // ready with loading offers "Starten", started offers the way to the tour, arrived offers
  // "Ausladen".
  await send('touren/einladenfertig', werk);
  await offered('Einladen', 'Starten');
  await send('touren/starten', werk);
  await offered('zur Tour (gestartet)');
  await send('touren/ankommen', lager);
  await offered('Ausladen');
  await button(page, 'Ausladen').click();
  await expect(page).toHaveURL(/\/tour\?returnUrl=%2Fhome$/);
  await goHome(page);

  const { container_nummern } = (await switches.world()).touren.find((one) => one.tour_id === 'T100')!;
  // Unloads one container after the other; with the last one the tour is finished, which the page
  // has to notice by itself.
  for (const container_nummer of container_nummern) {
    await send('container/lager/ausladen', { ...lager, container_nummer });
  }
  await expect(shownPage(page).getByText('Tour fertig!')).toBeVisible();
  // Without a name, all four buttons are expected to be disabled.
  await offered();
  await holdCode(page, '100002');
  await expect(shownPage(page).getByText('Bitte wähle zuerst eine Tour aus')).toBeVisible();
  await holdCode(page, null);
  await button(page, 'Zurück').click();

  await holdCode(page, placeCode('L21-01'));
  await expect(bars(page).first()).toContainText('L21');
  // Another lorry's code, by mistake.
  await holdCode(page, vehicleCode('HH-WX 105'));
  // The storage place is L21 by now and HH-WX 105 is not the lorry of this tour, so the dialog
  // opens instead of the tour. Going back must leave the return trip on offer.
  await expect(page).toHaveURL(/dialoge\/fahrzeug/);
  await holdCode(page, null);
  await page.goBack();
  await button(page, 'Rücktour laden').click();
  await expect(page).toHaveURL(/\/saubere-waesche\/tour/);
  await expect(shownPage(page).getByText('Shuttle Hamburg')).toBeVisible();
  await expect(shownPage(page).locator('app-tour-title')).toContainText('HH-WX 101');
  // The mistaken scan must have left no trace: the return trip keeps HH-WX 101, and no assignment
  // was asked for.
  expect(await switches.log('fahrzeug/zuordnen')).toEqual([]);
});

// Two ways for a plate to need a choice. HH-WX 103 has two tours, and picking one is enough. HH-WX
// 105 has none, so five are offered, and the pick also has to assign the vehicle: T500 gets F105.
for (const { plate, notice, tours, chosen, assigned } of [
  {
    plate: 'HH-WX 103',
    notice: 'Fahrzeug mehrfach gefunden. Bitte Tour wählen!',
    tours: ['Auslieferung Harburg', 'Auslieferung Buxtehude'],
    chosen: 'Auslieferung Buxtehude',
    assigned: null,
  },
  {
    plate: 'HH-WX 105',
    notice: 'Fahrzeug wurde nicht gefunden!',
    tours: [
      'Shuttle Lübeck',
      'Auslieferung Harburg',
      'Auslieferung Hamburg Mitte',
      'Auslieferung Buxtehude',
      'Auslieferung Bergedorf',
    ],
    chosen: 'Auslieferung Bergedorf',
    assigned: { tour_id: 'T500', fahrzeug_id: 'F105' },
  },
]) {
  test(`the vehicle ${plate} offers ${tours.length} tours`, async ({ page, openAs, switches }) => {
    await openAs('fahrer');
    await scanPlace(page);
    await holdCode(page, vehicleCode(plate));
    await expect(page.locator('ion-toast')).toContainText(notice);
    await expect(page).toHaveURL(/dialoge\/fahrzeug/);
    // Compares number and order too, so an additional tour or another sorting fails.
    await expect(shownPage(page).locator('app-block-button .TESK-ButtonT1')).toHaveText(tours);
    await button(page, chosen).click();
    await expect(page).toHaveURL(/\/saubere-waesche\/tour/);
    await expect(shownPage(page).getByText(chosen)).toBeVisible();
    if (!assigned) return;
    await expect.poll(() => switches.commands()).toHaveLength(1);
    expect(await switches.commands()).toMatchObject([{ path: 'touren/fahrzeug/zuordnen', body: assigned }]);
  });
}

test('a vehicle that was given to another tour while the phone slept opens that one, on a slow line too', async ({
  page,
  openAs,
  switches,
}) => {
  const shell = await putRecordingShell(page);
  // Its connection, made late on a busy machine, would ask for the tours once more.
  await switches.hub('down');
  await openAs('fahrer');
  await scanPlace(page);
  // The old list has to be in the app before the phone sleeps; otherwise there would be no
  // outdated tour to open first.
  await toursKnown(switches);
  await shell.pause();
  for (const record of [
    { tour_id: 'T100', fahrzeug_id: 'F102' },
    { tour_id: 'T200', fahrzeug_id: 'F101' },
  ])
    expect(await switches.commandAs('hilfsfahrer', 'touren/fahrzeug/zuordnen', record)).toBe(200);
  // Held before the app wakes, so that the list it asks for on waking can't arrive before the old
  // one has been used.
  await switches.disturb({ path: '/tourfahrzeuge', hold: 'before' });
  await shell.resume();
  await button(page, 'Scanner starten').click();
  await holdCode(page, vehicleCode('HH-WX 101'));
  const title = shownPage(page).locator('app-tour-title');
  // HH-WX 101 is F101, which has just moved from T100 to T200. The old list still leads to T100,
  // "Shuttle Lübeck"; once the new list is released, the title has to change to T200,
  // "Auslieferung Hamburg Mitte".
  await expect(title).toContainText('Shuttle Lübeck');
  await switches.release('/tourfahrzeuge');
  await expect(title).toContainText('Auslieferung Hamburg Mitte');
  await holdCode(page, '200001');
  const booked = { container_nummer: '200001', tour_id: 'T200', fahrzeug_id: 'F101' };
  // The container has to be booked on the corrected tour, not on the one that was opened first.
  await expect.poll(async () => (await switches.commands()).at(-1)).toMatchObject({ body: booked });
});

test('a return trip whose list comes late takes no other tour away', async ({ page, openAs, switches }) => {
  const place = { tour_id: 'T100', standort_id: 'HL', werk_id: 'L21', lagerplatz_id: 'L21-01' };
  const send = (path: string, record = {}) => switches.commandAs('fahrer', path, { ...place, ...record });
  // Brings T100 to its destination before the app opens. The order counts: loaded, started,
  // arrived, and then unloaded below.
  for (const path of ['touren/einladenfertig', 'touren/starten', 'touren/ankommen']) await send(path);
  const { touren } = await switches.world();
  for (const container_nummer of touren.find((one) => one.tour_id === 'T100')!.container_nummern)
    await send('container/lager/ausladen', { container_nummer });
  await keepTour(page, switches, {
    tourFahrzeug: { tour_id: 'T100' },
    werk: { standortId: 'HL', werkId: 'L21' },
  });
  const other = { tour_id: 'T400', tour_bezeichnung: 'Nachtshuttle', tour_fahrzeug_kennzeichen: 'HH-WX 104' };
  // The first answer holds nothing but T400, so the app knows a tour to scan but not yet the
  // return trip of T100. The answer after it is held back further down.
  await switches.disturb({ path: '/tourfahrzeuge', answer: [other], times: 1 });
  // Its connection would ask for the tours once more.
  await switches.hub('down');
  await openAs('fahrer');
  await toursKnown(switches);
  await switches.disturb({ path: '/tourfahrzeuge', hold: 'before' });
  await button(page, 'Rücktour laden').click();
  await expect(shownPage(page).locator('app-ruecktour-laden ion-spinner')).toBeVisible();
  await picture(page, 'return-trip-waits', 'small');
  // The driver changes his mind while the return trip still waits for its list: the scanned lorry
  // belongs to T400, which opens at once.
  await holdCode(page, vehicleCode('HH-WX 104'));
  await expect(page).toHaveURL(/saubere-waesche/);
  const chosen = async () =>
    (await stored<{ tourFahrzeug: { tour_id: string } }>(page, 'daten')).tourFahrzeug;
  await expect.poll(chosen).toMatchObject({ tour_id: 'T400' });
  await switches.release('/tourfahrzeuge');
  // An unwanted change can't be awaited, so the late list gets time to do harm before the stored
  // tour is read again.
  await page.waitForTimeout(1500);
  expect(await chosen()).toMatchObject({ tour_id: 'T400' });
});

test('what leads to no tour is told, and the way back is open', async ({ page, openAs, switches }) => {
  await openAs('fahrer');
  // Looks for the toast by its text, since an earlier one may still be on the screen.
  const toast = (text: string) => expect(page.locator('ion-toast').filter({ hasText: text })).toBeVisible();
  await holdCode(page, vehicleCode('HH-WX 101'));
  await toast('Bitte scanne in der Nähe der Laderampe einen Lagerplatz QR-Code.');
  await switches.disturb({ path: '/tourfahrzeuge', hold: 'before' });
  await scanPlace(page);
  // The inner record is itself a JSON string, as the type and data of this code show, and names a
  // storage place but no works. It has to be refused, and the works scanned before must stay.
  const withoutWorks = JSON.stringify({ type: 'LAGERPLATZ', data: '{"lagerplatz_id":"W10-A1"}' });
  await holdCode(page, withoutWorks);
  await toast('Bitte ein Lagerplatz oder Fahrzeug scannen.');
  await expect(bars(page).first()).toContainText('W10');
  // With the list held back the app can't know yet that this plate is unknown. It shows the plate
  // as waiting and gives its verdict after the release.
  await holdCode(page, vehicleCode('HH-XX 999'));
  await expect(bars(page).last().getByRole('status')).toHaveText('HH-XX 999');
  await picture(page, 'vehicle-waits', 'small');
  await switches.release('/tourfahrzeuge');
  await toast('Fahrzeug im System nicht vorhanden');
  await expect(page).toHaveURL(/\/home$/);
  await holdCode(page, null);
  await button(page, 'Scanner starten').click();
  await holdCode(page, '100001');
  await expect(shownPage(page).getByText('Bitte wähle zuerst eine Tour aus')).toBeVisible();
  await holdCode(page, null);
  await button(page, 'Zurück').click();
  await expect(page).toHaveURL(/\/home$/);
});

test('in Polish and without codes: works and tour from their lists, on a bad line too', async ({
  page,
  openAs,
  switches,
}) => {
  await configure(page, { testMode: true });
  await openAs('fahrer');
  await speakPolish(page);
  await expect(shownPage(page).getByText('Cześć Jonas')).toBeVisible();

  // Fails one request only, so that the next attempt meets just the delay set below.
  await switches.disturb({ path: '/standorte', status: 500, times: 1 });
  await button(page, 'Obiekt').click();
  const failure = shownPage(page).getByText('Beim Laden der Werke ist ein Fehler aufgetreten. PL');
  await expect(failure).toBeVisible();
  const werk = button(page, 'Lager Billbrook');
  // Measured while the failure is shown and compared after it has gone: the button must not move
  // although the message above or below it disappears.
  const place = await werk.boundingBox();
  await switches.disturb({ path: '/standorte', hold: 'before' });
  await button(page, 'Werke erneut laden PL').click();
  await expect(failure).toBeHidden();
  // A finger on its way hits what it was meant for.
  expect(await werk.boundingBox()).toEqual(place);
  await werk.click();
  await expect(bars(page).first()).toContainText('L12');
  await switches.calm();

  // Looks inside the simulator, because "Trasa" could match another button of the shown page as
  // well.
  await shownPage(page).locator('app-home-simulator').getByRole('button', { name: 'Trasa' }).click();
  await expect(shownPage(page).getByText('Tutaj znajdują się tylko trasy')).toBeVisible();
  await button(page, 'Auslieferung Buxtehude').click();
  await expect(page).toHaveURL(/\/saubere-waesche\/tour/);
  await expect(shownPage(page).getByText('Auslieferung Buxtehude')).toBeVisible();
  await holdCode(page, '600001');
  // The works picked from the list have to count like scanned ones: the booking carries L12.
  await expect
    .poll(() => switches.commands())
    .toMatchObject([
      { path: 'container/lager/einladen', body: { container_nummer: '600001', werk_id: 'L12' } },
    ]);
});

/*
 * Plays the end of a tour on the driver's phone: a shuttle T100 with its return trip T101, a
 * delivery tour T200 back at the works, and a storage place scanned while the tour is still
 * loading. Commands sent through `switches` bring each tour to the point where the page takes
 * over. The two long tests then compare `done` with the exact list of the driver's commands, so a
 * step that is added or moved changes that list.
 */
import type { Page } from '@playwright/test';
import { backKey, choose, done, driveOff, enter, headline, loadTour, startTour, tap } from './driver';
import { expect, holdCode, placeCode, shownPage, test } from './fixtures';
import { putRecordingShell } from './recording-shell';

/** Reports the arrival with a storage place's code and goes on to the unloading. */
async function arrive(page: Page, site: string, lagerplatz: string): Promise<void> {
  await tap(page, `Bin in ${site}!`);
  await holdCode(page, placeCode(lagerplatz));
  await tap(page, 'Ausladen');
  await holdCode(page, null);
}

/**
 * Each number has to show up in the last scan line before the next one is typed, since `enter`
 * clears the field and a number not yet taken would be lost.
 */
async function scan(page: Page, ...numbers: string[]): Promise<void> {
  // The tour's page keeps it open.
  const isOpen = await shownPage(page).locator('app-manual-entry .open').isVisible();
  if (!isOpen) await choose(page, 'Manuelle Eingabe einblenden');
  for (const number of numbers) {
    await enter(page, number);
    await expect(shownPage(page).locator('app-last-scan-line')).toContainText(number);
  }
}

test('a shuttle goes there and back again, from the home screen to the home screen', async ({
  page,
  openAs,
  switches,
}) => {
  test.setTimeout(240_000);
  const place = { tour_id: 'T100', standort_id: 'HH', werk_id: 'W10' };
  // The helper does the loading, because `done` counts the driver's commands only: the list at the
  // end therefore has no `touren/einladenfertig T100`.
  await switches.commandAs('hilfsfahrer', 'container/werk/einladen', {
    ...place,
    container_nummer: '100001',
  });
  await switches.commandAs('hilfsfahrer', 'touren/einladenfertig', place);
  await openAs('fahrer');
  await startTour(page, 'HH-WX 101');

  await tap(page, 'Bin in HL!');
  // A place of the works where the tour began, while it goes to HL: the page refuses it, and
  // doesn't take it as a new destination either.
  await holdCode(page, placeCode('W10-A1'));
  await headline(page, 'Falsches Zielwerk');
  await holdCode(page, null);
  await tap(page, 'Neus Ziel nehmen');
  await expect(page.locator('ion-toast')).toContainText('kann hier noch nicht geändert werden');
  await tap(page, 'Nochmal scannen');
  await holdCode(page, placeCode('L21-01'));
  await headline(page, 'Jetzt ausladen...');
  await holdCode(page, null);
  await tap(page, 'Ausladen');

  const { container_nummern } = (await switches.world()).touren.find((one) => one.tour_id === 'T100')!;
  // The first container is kept back: of x, y and z, `last` is x, while y and z are unloaded
  // first. The tour needs two or more, as `others[0]` is entered a second time below.
  const [last, ...others] = container_nummern;
  await scan(page, ...others);
  await enter(page, others[0]);
  await headline(page, 'Bereits ausgeladen!');
  await tap(page, 'Zurück');
  await enter(page, '900001');
  await headline(page, 'Container gehört nicht zu dieser Tour!');
  // A foreign container can be unloaded all the same, so 900001 appears in the final list between
  // `others` and `last`.
  await tap(page, 'Sauber ausladen');
  await choose(page, 'Tour fertig ausgeladen');
  await headline(page, 'Noch nicht alle Container ausgeladen!');
  await tap(page, 'Zurück');

  // Once the phone hears that the tour is unloaded, its page is covered and leads on by itself.
  await switches.hub('quiet');
  await switches.disturb({ path: 'touren/T100', method: 'GET', cut: 'before' });
  // The list that the phone holds by then doesn't know the return trip yet.
  await switches.disturb({ path: '/tourfahrzeuge', answer: [], times: 1 });
  await enter(page, last);
  await expect(shownPage(page).locator('app-last-scan-line')).toContainText(last);
  await choose(page, 'Tour fertig ausgeladen');
  await headline(page, 'Alle Container ausgeladen!');
  await tap(page, 'Fertig');
  await expect(shownPage(page).locator('app-tour-title')).toContainText(/Shuttle Hamburg\s+Rückfahrt/);
  await switches.hub('up');

  await scan(page, '101001', '101002');
  await choose(page, 'Tour fertig eingeladen');
  await tap(page, 'Losfahren...');
  await driveOff(page, 'HH-WX 101');
  await arrive(page, 'HH', 'W10-A1');
  await scan(page, '101001');
  await switches.hub('quiet');
  await switches.disturb({ path: 'touren/T101', method: 'GET', cut: 'before' });
  await enter(page, '101002');
  await choose(page, 'Tour fertig ausgeladen');
  await tap(page, 'Fertig');
  await expect(page).toHaveURL(/\/home/);

  // Polled, because commands may arrive after the page has moved on. The refused place and the
  // second entry of `others[0]` leave nothing here, and neither does finishing the unloading.
  await expect
    .poll(() => done(switches))
    .toEqual([
      'touren/starten T100',
      'touren/ankommen T100',
      ...[...others, '900001', last].map((number) => `container/lager/ausladen ${number}`),
      'container/lager/einladen 101001',
      'container/lager/einladen 101002',
      'touren/einladenfertig T101',
      'touren/starten T101',
      'touren/ankommen T101',
      'container/werk/ausladen 101001',
      'container/werk/ausladen 101002',
    ]);
});

test('a delivery tour comes home with the laundry of its last customer', async ({
  page,
  openAs,
  switches,
}) => {
  test.slow();
  await putRecordingShell(page);
  await loadTour(switches, 'T200');
  await openAs('fahrer');
  await startTour(page, 'HH-WX 102');
  const { zyklen } = await switches.world();
  const ours = zyklen.filter((zyklus) => zyklus.tour_id_liste.includes('T200'));
  // The helper delivers everything and then takes on dirty laundry, so 700161 is the one container
  // left to unload and a single customer row remains.
  for (const { container_nummer, container_zyklus_id, kunde_id } of ours)
    await switches.commandAs('hilfsfahrer', 'container/kunde/ausladen', {
      ...{ tour_id: 'T200', container_nummer, container_zyklus_id, kunde_id },
    });
  const dirty = {
    tour_id: 'T200',
    kunde_id: 'K1012',
    container_nummer: '700161',
    ist_schmutzcontainer: true,
  };
  await switches.commandAs('hilfsfahrer', 'container/kunde/einladen', dirty);

  await tap(page, 'Bin in HH!');
  await holdCode(page, placeCode('W10-A1'));
  await headline(page, 'Jetzt ausladen...');
  await holdCode(page, null);
  // On the road again, a scan at a customer would be booked at the works.
  await backKey(page);
  await expect(shownPage(page).locator('.Kundenzeile')).toHaveCount(1);
  await choose(page, 'Tour fertig ausgeladen');
  await headline(page, 'Noch nicht alle Container ausgeladen!');
  await tap(page, 'Zurück');
  await switches.hub('quiet');
  await switches.disturb({ path: 'touren/T200', method: 'GET', cut: 'before' });
  await scan(page, '700161');
  await choose(page, 'Tour fertig ausgeladen');
  await tap(page, 'Fertig');
  await expect(page).toHaveURL(/\/home/);
  // The back key must not lead into the finished tour. `toHaveURL` passes as soon as the address
  // fits, so without the pause a page that opens late would go unnoticed.
  await backKey(page);
  // Time for a page of the tour that is over.
  await page.waitForTimeout(500);
  await expect(page).toHaveURL(/\/home/);
  await expect
    .poll(() => done(switches))
    .toEqual(['touren/starten T200', 'touren/ankommen T200', 'container/werk/ausladen 700161']);
});

// The tour is on the road in the first case and has arrived in the second, with no storage place
// known, so both dialogs wait for a place but end in different headlines.
for (const [dialog, hasArrived, outcome] of [
  ['tour-ankommen', false, 'Jetzt ausladen...'],
  ['kein-lagerplatz-gescannt', true, 'Der Lagerplatz wurde erfolgreich gescannt.'],
] as const)
  test(`a place held up before its tour has come counts as soon as it is there: ${dialog}`, async ({
    page,
    openAs,
    switches,
  }) => {
    await loadTour(switches, 'T200');
    const place = { tour_id: 'T200', standort_id: 'HH', werk_id: 'W10' };
    await switches.commandAs('fahrer', 'touren/starten', place);
    if (hasArrived) await switches.commandAs('fahrer', 'touren/ankommen', place);
    await switches.disturb({ path: '/containerscan/', hold: 'before' });
    // The phone remembers which tour it has but nothing of its contents: no `api` entry is stored,
    // so it depends on the request held back above.
    await page.addInitScript((daten) => localStorage.setItem('daten', JSON.stringify(daten)), {
      werk: { werkId: 'W10', standortId: 'HH' },
      tourFahrzeug: { tour_id: 'T200', tour_fahrzeug_id: 'F102', tour_fahrzeug_kennzeichen: 'HH-WX 102' },
    });
    await openAs('fahrer', `/saubere-waesche/dialoge/${dialog}`);
    await holdCode(page, placeCode('W10-A1'));
    await expect(shownPage(page)).toContainText(/Aktuelle.* geladen/);
    await expect(shownPage(page).getByRole('button', { name: 'Zurück' })).toBeVisible();
    await page.waitForTimeout(1500);
    await expect(page.locator('app-camera-strip')).toHaveCount(0);
    // No code is held up anew from here on: the place shown before the release has to count.
    await switches.release();
    await headline(page, outcome);
  });

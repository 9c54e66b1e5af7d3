import type { Page } from '@playwright/test';
import type { ContainerScanRequest, LieferungTourKundeRequest } from '../src/contract/records';
import { type Switches, cockpitCode, expect, holdCode, placeCode, shownPage, vehicleCode } from './fixtures';

/** From the home screen to the tour's page, by the codes at the ramp and in the vehicle; one with two tours asks. */
export async function chooseTour(
  page: Page,
  lagerplatz: string,
  kennzeichen: string,
  tour?: string,
): Promise<void> {
  await holdCode(page, placeCode(lagerplatz));
  await expect(shownPage(page).getByText(lagerplatz.split('-')[0], { exact: true })).toBeVisible();
  await holdCode(page, vehicleCode(kennzeichen));
  if (tour) await shownPage(page).getByRole('button', { name: tour }).click();
  await expect(page).toHaveURL(/saubere-waesche\/tour/);
  await expect(shownPage(page).locator('.Kundenzeile').first()).toBeVisible();
  await holdCode(page, null);
}

/** Loads all of a tour's containers and some empty ones, as a helper's phone does; loading is finished then. */
export async function loadTour(switches: Switches, tour_id: string, ...empties: string[]): Promise<void> {
  const place = { tour_id, standort_id: 'HH', werk_id: 'W10' };
  const { zyklen } = await switches.world();
  const planned = zyklen.filter((zyklus) => zyklus.tour_id_liste.includes(tour_id));
  const containers = [
    ...planned.map(({ container_nummer, container_zyklus_id }) => ({
      container_nummer,
      container_zyklus_id,
    })),
    ...empties.map((container_nummer) => ({ container_nummer, ist_leercontainer: true })),
  ];
  for (const container of containers)
    await switches.commandAs('hilfsfahrer', 'container/werk/einladen', { ...place, ...container });
  await switches.commandAs('hilfsfahrer', 'touren/einladenfertig', place);
}

/** From the home screen onto the road with a tour that has been loaded, by the code in its cockpit. */
export async function startTour(page: Page, kennzeichen: string): Promise<void> {
  await chooseTour(page, 'W10-A1', kennzeichen);
  await choose(page, 'Tour starten');
  await driveOff(page, kennzeichen);
}

/** From the dialog that starts a tour. */
export async function driveOff(page: Page, kennzeichen: string): Promise<void> {
  await holdCode(page, cockpitCode(kennzeichen));
  await tap(page, 'Weiter');
  await headline(page, 'Gute Fahrt');
  await holdCode(page, null);
}

interface Kept extends Record<string, unknown> {
  tourFahrzeug: { tour_id: string } & Record<string, unknown>;
}

/** What a phone has stored of a tour that was chosen in an earlier run; `daten` tells what else it remembers. */
export async function keptTour(switches: Switches, daten: Kept) {
  const { touren, zyklen } = await switches.world();
  const { tour_id } = daten.tourFahrzeug;
  const ours = zyklen.filter((zyklus) => zyklus.tour_id_liste.includes(tour_id));
  const api = {
    tour: { entity: touren.find((tour) => tour.tour_id === tour_id) },
    zyklen: {
      ids: ours.map((zyklus) => zyklus.container_nummer),
      entities: Object.fromEntries(ours.map((zyklus) => [zyklus.container_nummer, zyklus])),
    },
    kunden: { ids: [], entities: {}, loaded: true },
  };
  return { api, daten };
}

/** Leaves such a tour on the phone, for instance one without a storage place. To be called before the app loads. */
export async function keepTour(page: Page, switches: Switches, daten: Kept): Promise<void> {
  await page.addInitScript(
    (entries) => {
      if (localStorage.getItem('daten')) return;
      for (const [name, value] of Object.entries(entries)) localStorage.setItem(name, JSON.stringify(value));
    },
    await keptTour(switches, daten),
  );
}

export const tap = (page: Page, name: string) =>
  shownPage(page).getByRole('button', { name, exact: true }).click();

/** Changes the language in the side menu and comes back to the home screen. */
export async function speakPolish(page: Page): Promise<void> {
  await tap(page, 'Menü');
  const menu = page.getByRole('navigation');
  await menu.getByRole('button', { name: 'Polski' }).click();
  await menu.getByRole('button', { name: 'Strona główna' }).click();
}

/** Chooses from the menu of the tour's functions. */
export async function choose(page: Page, entry: string): Promise<void> {
  await shownPage(page).locator('app-tour-actions button').click();
  await page.locator('ion-action-sheet').getByRole('button', { name: entry, exact: true }).click();
}

/** Enters a container number by hand; the field has to be open. */
export async function enter(page: Page, number: string): Promise<void> {
  const field = shownPage(page).locator('app-manual-entry input');
  await field.fill('');
  await field.fill(number);
}

/** Turns the wheel of the dialog that finishes a customer. */
export async function turnWheel(page: Page, count: string): Promise<void> {
  await shownPage(page).getByRole('button', { name: /^\d+$/ }).dblclick();
  const wheel = page.locator('ion-modal');
  await wheel.locator('ion-picker-column-option').getByText(count, { exact: true }).click();
  await wheel.getByRole('button', { name: 'Ok' }).click();
  await wheel.waitFor({ state: 'detached' });
  await shownPage(page).getByRole('button', { name: count, exact: true }).waitFor();
}

export const headline = (page: Page, text: string) =>
  expect(shownPage(page).getByRole('heading', { name: text, exact: true })).toBeVisible();

/** The container, customer or tour that a command is about. */
export function subject(body: unknown): string {
  const { container_nummer, tour_id } = body as ContainerScanRequest;
  const { kunde_id, rest_container } = body as LieferungTourKundeRequest;
  return container_nummer ?? (rest_container === undefined ? tour_id! : `${kunde_id}/${rest_container}`);
}

/** What the driver's phone has brought about, in its order: each command's path and subject. */
export async function done(switches: Switches): Promise<string[]> {
  const commands = (await switches.commands()).filter(({ who, applied }) => who === 'fahrer' && applied);
  return commands.map(({ path, body }) => {
    const { ist_leercontainer } = body as ContainerScanRequest;
    return `${path} ${subject(body)}${ist_leercontainer ? ' leer' : ''}`;
  });
}

/** The phone's back key; the page needs a recording shell. */
export const backKey = (page: Page) =>
  page.evaluate(() => void document.dispatchEvent(new Event('backbutton')));

/** Scrolls the page's content; `Infinity` leads to its end. Tells how far it has come. */
export const scrollTo = (page: Page, top: number) =>
  shownPage(page)
    .locator('ion-content')
    .evaluate(async (content, top) => {
      const inner = await (content as HTMLIonContentElement).getScrollElement();
      inner.scrollTop = Math.min(top, inner.scrollHeight);
      return inner.scrollTop;
    }, top);

export const scrolled = (page: Page) =>
  shownPage(page)
    .locator('ion-content')
    .evaluate(async (content) => (await (content as HTMLIonContentElement).getScrollElement()).scrollTop);

import type { Page } from '@playwright/test';
import { shownPage, stored } from '../../e2e/fixtures';
import type { Tour } from '../../src/contract/records';

/**
 * The address, once its page is the one that the driver sees. It changes before the page does: he would look for his tour
 * on the dialog that he has just left, and scan himself out of it.
 */
export async function settled(page: Page): Promise<string> {
  const { pathname } = new URL(page.url());
  // Behind it stand the page's ids.
  const name = pathname.match(/^(?:.*\/dialoge|\/saubere-waesche|\/fenro-manager)?\/([^/]+)/)?.[1];
  const named = ['', '-page', '-dialog'].map((kind) => `app-${name}${kind}`).join();
  if (name) await shownPage(page).and(page.locator(named)).waitFor();
  return pathname;
}

/** The numbers of the empty containers on the vehicle. */
export async function countEmpties(page: Page): Promise<string[]> {
  const panel = shownPage(page).locator('app-leercontainer-panel .TESK-Divider');
  if (!(await panel.isVisible())) return [];
  if (/^\D*0\b/.test(await panel.innerText())) return [];
  const numbers = panel.locator('.numbers app-badge');
  if (!(await numbers.first().isVisible())) await panel.click();
  await numbers.first().waitFor();
  return numbers.allInnerTexts();
}

/** Whether the tour has it on the vehicle. On the road no page tells. */
export async function hasEmpty(page: Page, number: string): Promise<boolean> {
  const { tour } = await stored<{ tour: { entity: Tour } }>(page, 'api');
  return tour.entity.leer_container_nummern.includes(number);
}

/** A vehicle that fits two tours has made the app forget where he stands. */
export async function lacksPlace(page: Page): Promise<boolean> {
  const place = shownPage(page).locator('app-lagerplatz');
  return (await place.count()) > 0 && !(await place.innerText()).trim();
}

export function isUnloading(page: Page): Promise<boolean> {
  const title = shownPage(page).locator('app-tour-title');
  return title.getByText('gestartet', { exact: true }).isVisible();
}

export async function startScanner(page: Page): Promise<void> {
  const start = shownPage(page).getByRole('button', { name: 'Scanner starten', exact: true });
  if (await start.isVisible()) await start.click();
}

/** From a dialog, whatever it says. */
export function goBack(page: Page): Promise<void> {
  const ways = /^(Zurück|OK|Nochmal scannen|Zur Auswahl)/;
  return shownPage(page).getByRole('button', { name: ways }).click();
}

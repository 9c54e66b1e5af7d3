import type { Page } from '@playwright/test';
import { shownPage } from '../../e2e/fixtures';

/** The numbers of the empty containers on the vehicle, by the tour's page. */
export async function countEmpties(page: Page): Promise<string[]> {
  const panel = shownPage(page).locator('app-leercontainer-panel .TESK-Divider');
  if (!(await panel.isVisible())) return [];
  if (/^\D*0\b/.test(await panel.innerText())) return [];
  const numbers = panel.locator('.numbers app-badge');
  if (!(await numbers.first().isVisible())) await panel.click();
  await numbers.first().waitFor();
  return numbers.allInnerTexts();
}

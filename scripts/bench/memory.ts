import type { Page } from '@playwright/test';
import type { Figure } from './figures';
import { numbers } from './large-tour';
import { LoadingPhone, type Sites } from './sites';

/** What the page still holds after a thorough clean-up, in megabytes. */
async function heldBy(page: Page): Promise<number> {
  const session = await page.context().newCDPSession(page);
  // The observed browser keeps what the page has told the console; a phone doesn't.
  await session.send('Runtime.enable');
  await session.send('Runtime.discardConsoleEntries');
  await session.send('HeapProfiler.collectGarbage');
  const { usedSize } = await session.send('Runtime.getHeapUsage');
  await session.detach();
  return usedSize / 1e6;
}

/** A long day: whatever grows with each scan would make the phone slow by the evening. */
export async function* measureMemory(sites: Sites): AsyncGenerator<Figure> {
  const phone = await LoadingPhone.open(sites, 1100, 0);
  await phone.acceptCommands();
  await phone.goTo('/saubere-waesche/tour');
  const { page } = phone;
  await page.locator('.Kundenzeile').first().waitFor();
  // This back end forgets what it accepts: asked for the tour once more, it would take every container off the vehicle.
  await page.waitForTimeout(2000);
  const scan = async (all: readonly string[]) => {
    for (const value of all) {
      await page.evaluate(async (number) => {
        const field = document.querySelector('app-tour-page ion-searchbar')!;
        field.dispatchEvent(new CustomEvent('ionInput', { detail: { value: number } }));
        await new Promise((resolve) => requestAnimationFrame(() => setTimeout(resolve)));
      }, value);
    }
    // Until each has been accepted.
    await page.locator('app-scan-footer [name="list"]').waitFor({ state: 'detached', timeout: 300_000 });
    await page.waitForTimeout(2000);
    return heldBy(page);
  };
  const early = await scan(numbers(100));
  const late = await scan(numbers(1000).slice(100));
  await page.close();
  yield {
    name: 'memory after 1,000 scans against after 100',
    measured: late,
    yardstick: early,
    unit: 'MB',
    // Scanned containers hold more, and the text in which each was stored last.
    atMost: 1.25,
  };
}

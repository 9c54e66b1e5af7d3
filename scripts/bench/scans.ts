import type { Page } from '@playwright/test';
import { type Figure, median } from './figures';
import { numbers } from './large-tour';
import { ProcessorTime } from './processor-time';
import { LoadingPhone, type Sites } from './sites';

const scans = 200;

type Kind = 'scan' | 'texts';

/** The tour page, ready for scans. */
async function openTour(sites: Sites, containers: number, commands: number): Promise<LoadingPhone> {
  const phone = await LoadingPhone.open(sites, containers, commands);
  await phone.goTo('/home');
  await phone.page.getByRole('button', { name: 'Einladen' }).click();
  await phone.page.locator('.Kundenzeile').first().waitFor();
  // The start's own work has to be over, or it would count as the scans'.
  await phone.page.waitForTimeout(2000);
  return phone;
}

/**
 * Hands one number to the handler that the scanner calls too, and tells whether the first frame after it shows the
 * container as the last scan and as loaded in its customer's row.
 */
function scan(page: Page, number: string): Promise<boolean> {
  return page.evaluate(async (value) => {
    const tour = document.querySelector('app-tour-page')!;
    const lastScan = tour.querySelector('app-last-scan-line')!;
    const customer = `Hotel ${1000 + Math.floor((Number(value) - 400000) / 8)}`;
    const row = [...tour.querySelectorAll('.Kundenzeile')].find((one) =>
      one.textContent!.includes(customer),
    )!;
    const before = row.textContent;
    const probe = document.body.appendChild(document.createElement('i'));
    probe.style.cssText = 'position: fixed; display: block; width: 1px; height: 1px; contain: strict';
    await new Promise((resolve) => setTimeout(resolve, 50));

    const shown = new Promise<boolean>((resolve) => {
      // A size changed in the frame is observed in the same frame, after everybody's changes and before it is painted.
      let asked = false;
      const observer = new ResizeObserver(() => {
        if (!asked) return;
        observer.disconnect();
        resolve(lastScan.textContent!.includes(value) && row.textContent !== before);
      });
      observer.observe(probe);
      requestAnimationFrame(() => {
        asked = true;
        probe.style.width = '2px';
      });
    });
    const field = tour.querySelector('ion-searchbar')!;
    field.dispatchEvent(new CustomEvent('ionInput', { detail: { value } }));
    const stands = await shown;
    probe.remove();
    return stands;
  }, number);
}

/**
 * The main thread's work for the frame that a scan changes, or for one in which the same two texts change without the app:
 * laying out and painting them is what the browser takes in any case.
 */
function frame(page: Page, kind: Kind, name: string, number: string): Promise<void> {
  return page.evaluate(
    async ([kind, name, value]) => {
      const tour = document.querySelector('app-tour-page')!;
      // As rarely as scans come: a processor that never rests is faster.
      await new Promise((resolve) => setTimeout(resolve, 50));
      performance.mark(`${name}-begin`);
      if (kind === 'scan') {
        const field = tour.querySelector('ion-searchbar')!;
        field.dispatchEvent(new CustomEvent('ionInput', { detail: { value } }));
      } else {
        tour.querySelector('app-last-scan-line strong')!.firstChild!.nodeValue = value.slice(1);
        tour.querySelector('.Kundenzeile .due')!.firstChild!.nodeValue = value.slice(-2);
      }
      await new Promise<void>((resolve) =>
        requestAnimationFrame(() => {
          performance.mark(`${name}-end`);
          resolve();
        }),
      );
    },
    [kind, name, number] as const,
  );
}

/** The median frame of each sort. They take turns: whatever else the machine does hits all of them. */
async function timeFrames(sites: Sites, all: readonly string[], frames: [Page, Kind][]): Promise<number[]> {
  const time = await ProcessorTime.record(sites.browser);
  for (const number of all)
    for (const [index, [page, kind]] of frames.entries()) await frame(page, kind, `${kind}-${index}`, number);
  await time.stop();
  return frames.map(([, kind], index) => median(time.between(`${kind}-${index}`)));
}

export async function* measureScans(sites: Sites): AsyncGenerator<Figure> {
  const cellar = await openTour(sites, 500, 500);
  await cellar.cutLine();
  let shown = 0;
  for (const number of numbers(scans)) if (await scan(cellar.page, number)) shown++;
  yield {
    name: 'scans that stand in the first frame',
    measured: shown,
    yardstick: scans,
    unit: 'scans',
    atLeast: 1,
  };
  const [ofScan, ofTexts] = await timeFrames(sites, numbers(2 * scans).slice(scans), [
    [cellar.page, 'scan'],
    [cellar.page, 'texts'],
  ]);
  await cellar.page.close();
  yield {
    name: "a scan's frame against one with the same new texts, 500 containers and 500 commands",
    measured: ofScan,
    yardstick: ofTexts,
    unit: 'ms',
    atMost: 2.5,
  };
  const many = await openTour(sites, 500, 0);
  const few = await openTour(sites, 20, 0);
  // The last container would end the loading.
  const [ofMany, ofFew] = await timeFrames(sites, numbers(19), [
    [many.page, 'scan'],
    [few.page, 'scan'],
  ]);
  yield {
    name: "a scan's frame with 500 containers against 20",
    measured: ofMany,
    yardstick: ofFew,
    unit: 'ms',
    atMost: 1.1,
  };
}

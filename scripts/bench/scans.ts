import type { Page } from '@playwright/test';
import { readdirSync } from 'node:fs';
import { holdCode, installCamera } from '../../e2e/fixtures';
import { type Figure, median } from './figures';
import { numbers } from './large-tour';
import { ProcessorTime } from './processor-time';
import { LoadingPhone, type Sites, buildFolder, openTab } from './sites';

const scans = 200;
const readings = 40;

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
        performance.mark('scan-end');
        resolve(lastScan.textContent!.includes(value) && row.textContent !== before);
      });
      observer.observe(probe);
      requestAnimationFrame(() => {
        asked = true;
        probe.style.width = '2px';
      });
    });
    performance.mark('scan-begin');
    const field = tour.querySelector('ion-searchbar')!;
    field.dispatchEvent(new CustomEvent('ionInput', { detail: { value } }));
    const stands = await shown;
    probe.remove();
    return stands;
  }, number);
}

/** What the decoder works for one picture of the camera, with a container's code in it. */
async function timeReading(sites: Sites): Promise<number> {
  const page = await openTab(sites);
  await installCamera(page);
  await page.goto(`${sites.simulator.appUrl}/assets/config/app.json`);
  await holdCode(page, '100001');
  const script = readdirSync(buildFolder).find((name) => name.startsWith('worker-'))!;
  const read = (times: number) =>
    page.evaluate(
      async ([file, count]) => {
        const kept = window as never as { reader?: Worker; video?: HTMLVideoElement };
        const reader = (kept.reader ??= new Worker(`/${file}`, { type: 'module' }));
        if (!kept.video) {
          kept.video = document.createElement('video');
          kept.video.srcObject = await navigator.mediaDevices.getUserMedia({ video: true });
          await kept.video.play();
        }
        const found: unknown[] = [];
        for (let picture = 0; picture < count; picture++) {
          // As rarely as scans come: a processor that never rests is faster.
          await new Promise((resolve) => setTimeout(resolve, 50));
          performance.mark('reading-begin');
          const bitmap = await createImageBitmap(kept.video);
          reader.postMessage(bitmap, [bitmap]);
          found.push(
            await new Promise((resolve) => (reader.onmessage = ({ data }) => resolve(data.codes?.length))),
          );
          performance.mark('reading-end');
        }
        return found;
      },
      [script, times] as const,
    );
  await read(10);
  const time = await ProcessorTime.record(sites.browser);
  const found = await read(readings);
  await time.stop();
  if (!found.every((codes) => codes === 1))
    throw new Error(`The decoder has not read every picture: ${found}`);
  return median(time.between('reading', 'worker'));
}

async function timeScans(sites: Sites, { page }: LoadingPhone, count: number) {
  const times: number[] = [];
  let shown = 0;
  for (const number of numbers(count)) {
    const time = await ProcessorTime.record(sites.browser);
    if (await scan(page, number)) shown++;
    await time.stop();
    times.push(...time.between('scan'));
  }
  await page.close();
  return { milliseconds: median(times), shown };
}

export async function measureScans(sites: Sites): Promise<Figure[]> {
  const reading = await timeReading(sites);
  const cellar = await openTour(sites, 500, 500);
  await cellar.cutLine();
  const inCellar = await timeScans(sites, cellar, scans);
  const many = await timeScans(sites, await openTour(sites, 500, 0), scans);
  // The last container would end the loading.
  const few = await timeScans(sites, await openTour(sites, 20, 0), 19);
  return [
    {
      name: 'work per scan, against decoding one picture',
      measured: inCellar.milliseconds,
      yardstick: reading,
      unit: 'ms',
      atMost: 0.5,
    },
    {
      name: 'work per scan, 500 containers against 20',
      measured: many.milliseconds,
      yardstick: few.milliseconds,
      unit: 'ms',
      atMost: 1.3,
    },
    {
      name: 'scans that stand in the first frame',
      measured: inCellar.shown,
      yardstick: scans,
      unit: 'scans',
      atLeast: 1,
    },
  ];
}

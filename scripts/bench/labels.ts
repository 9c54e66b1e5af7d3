import type { Page } from '@playwright/test';
import { readFileSync, readdirSync } from 'node:fs';
import { storeSignIn } from '../../e2e/fixtures';
import type { Figure } from './figures';
import { type Sites, openTab } from './sites';

/** Strips of a phone's camera pictures. The name ends with what the label in it says. */
const folder = new URL('labels/', import.meta.url);
/** Nobody holds a phone over a label for longer. */
const patience = 2500;

interface Held {
  holdLabel(jpeg: string | null): Promise<void>;
}

/** A camera held upright, as large as the app asks for. To be called before the app loads. */
async function installPhoneCamera(page: Page): Promise<void> {
  await page.addInitScript(() => {
    const canvas = document.createElement('canvas');
    const context = canvas.getContext('2d')!;
    const holdLabel: Held['holdLabel'] = async (jpeg) => {
      const { width, height } = canvas;
      context.fillStyle = '#bbb';
      context.fillRect(0, 0, width, height);
      if (!jpeg) return;
      const label = await createImageBitmap(await (await fetch(jpeg)).blob());
      const high = (label.height * width) / label.width;
      context.drawImage(label, 0, (height - high) / 2, width, high);
    };
    Object.assign(window, { holdLabel });
    navigator.mediaDevices.getUserMedia = async (wanted) => {
      const { width, height } = wanted!.video as Record<'width' | 'height', ConstrainULongRange>;
      [canvas.width, canvas.height] = [height.ideal!, width.ideal!];
      // A canvas hands out a frame only when something on it has changed.
      setInterval(() => context.fillRect(0, 0, 1 + (Date.now() % 2), 1), 50);
      return canvas.captureStream(20);
    };
  });
}

/** Labels that are hard to read, held up one after another, and what the scanner makes of them. */
export async function* measureLabels(sites: Sites): AsyncGenerator<Figure> {
  const page = await openTab(sites);
  await page.setViewportSize({ width: 360, height: 640 });
  await installPhoneCamera(page);
  await storeSignIn(page, sites.simulator, 'fahrer');
  const scans: string[] = [];
  page.on('console', (message) => {
    const [, scan] = /^Scanner.service :: Scan (.*)/s.exec(message.text()) ?? [];
    if (scan) scans.push(scan);
  });
  const open = async () => {
    await page.goto(`${sites.simulator.appUrl}/home`);
    await page.locator('app-camera-strip').waitFor();
  };
  const hold = (jpeg: string | null) =>
    page.evaluate((given) => (window as never as Held).holdLabel(given), jpeg);
  const labels = readdirSync(folder);
  let read = 0;
  let misread = 0;
  await open();
  for (const name of labels) {
    await hold(`data:image/jpeg;base64,${readFileSync(new URL(name, folder), 'base64')}`);
    const until = Date.now() + patience;
    while (!scans.length && Date.now() < until) await page.waitForTimeout(50);
    await hold(null);
    // A scan leads to a dialog.
    if (scans.length) await open();
    const said = name.replace(/^.*-\d\d-|\.jpg$/g, '').replace('_', ' ');
    const right = scans.filter((scan) => said.split('+').some((one) => scan.includes(one)));
    if (right.length) read++;
    misread += scans.length - right.length;
    scans.length = 0;
  }
  await page.close();
  yield {
    name: 'labels read that are hard to read',
    measured: read,
    yardstick: labels.length,
    unit: 'labels',
    atLeast: 0.8,
  };
  yield {
    name: 'labels read as something else',
    measured: misread,
    yardstick: labels.length,
    unit: 'labels',
    atMost: 0,
  };
}

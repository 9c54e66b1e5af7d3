/*
 * Measures how much a page loads before its first screen stands, for the app and for the bare
 * page. A script in the page notes the time of the paint, the browser's own timing entries tell
 * what had been requested by then, and those files are fetched again to be compressed and
 * searched. The generator yields two figures from this: the size against the bare page, and how
 * many of the late parts stayed out.
 */
import type { Page } from '@playwright/test';
import { readFileSync, readdirSync } from 'node:fs';
import { gzipSync } from 'node:zlib';
import type { Figure } from './figures';
import { type Sites, buildFolder, driversTab, moment, openTab } from './sites';

/** What no first screen may wait for, and a text that gives it away in any build. */
const late = {
  decoder: 'zxing',
  'identity client': 'auth0.com/docs',
  telemetry: 'trackDependencyData',
};

/** Everything that the page had asked its own origin for when the text stood on the painted screen. */
async function loadedUntil(page: Page, url: string, text: string): Promise<Buffer[]> {
  // Has to be registered before goto, so that it runs ahead of the page's own scripts. The body
  // may not exist yet, hence the optional access; the timeout set within a frame fires after that
  // frame has been painted.
  await page.addInitScript((wanted) => {
    const look = () => {
      if (!document.body?.innerText.includes(wanted)) return requestAnimationFrame(look);
      return setTimeout(() => Object.assign(window, { paintedAt: performance.now() }));
    };
    look();
  }, text);
  await page.goto(url);
  const paintedAt = await moment(page, 'paintedAt');
  const asked = await page.evaluate((end) => {
    const entries = [
      ...performance.getEntriesByType('navigation'),
      ...performance.getEntriesByType('resource'),
    ];
    // What counts is when a request began, even if its answer came after the paint.
    return entries.filter(({ startTime }) => startTime < end).map(({ name }) => name);
  }, paintedAt);
  const { origin } = new URL(url);
  const own = asked.filter((name) => name.startsWith(origin));
  return Promise.all(own.map(async (name) => Buffer.from(await (await fetch(name)).arrayBuffer())));
}

/**
 * Compresses each file by itself, so the figure doesn't depend on how the server sent it. Files of
 * 300,000 and 120,000 compressed bytes give 420 kB.
 */
const compressed = (files: readonly Buffer[]) =>
  files.reduce((sum, file) => sum + gzipSync(file, { level: 9 }).length, 0) / 1000;

export async function* measureBytes(sites: Sites): AsyncGenerator<Figure> {
  const app = await driversTab(sites);
  const files = await loadedUntil(app, `${sites.simulator.appUrl}/home`, 'Lagerplatz QR-Code');
  const bare = await loadedUntil(await openTab(sites), sites.bareUrl, 'Bare page');
  const built = readdirSync(buildFolder).filter((name) => name.endsWith('.js'));
  const tooEarly = Object.entries(late).filter(([name, mark]) => {
    // Without this check, a mark that has vanished from the build would never be found early, and
    // the goal would seem met.
    if (!built.some((file) => readFileSync(buildFolder + file).includes(mark)))
      throw new Error(`No file of the build holds "${mark}": by what else is the ${name} to be known?`);
    return files.some((file) => file.includes(mark));
  });
  if (tooEarly.length)
    console.error('Loaded before the first screen:', tooEarly.map(([name]) => name).join(', '));
  yield {
    name: 'bytes until the first screen, against the bare page',
    measured: compressed(files),
    yardstick: compressed(bare),
    unit: 'kB',
    atMost: 1.4,
  };
  // With one of the three loaded early, 2 of 3 gives 0.67 and misses the goal of 1.
  yield {
    name: 'first screen without decoder, identity client and telemetry',
    measured: Object.keys(late).length - tooEarly.length,
    yardstick: Object.keys(late).length,
    unit: 'of them',
    atLeast: 1,
  };
}

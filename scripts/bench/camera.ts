import { type Page, chromium } from '@playwright/test';
import { holdCode, storeSignIn } from '../../e2e/fixtures';
import { type Figure, atBest } from './figures';
import { numbers } from './large-tour';
import { ProcessorTime } from './processor-time';
import { LoadingPhone, type Sites, openTab } from './sites';

const seconds = 10;
const codes = 16;

/** Notes how long the worker takes for each picture. To be called before the app loads. */
async function noteReadings(page: Page): Promise<void> {
  await page.addInitScript(() => {
    const readings: number[] = [];
    Object.assign(window, { readings });
    const { postMessage } = Worker.prototype;
    Worker.prototype.postMessage = function (...given: unknown[]) {
      const sent = performance.now();
      this.addEventListener('message', () => readings.push(performance.now() - sent), { once: true });
      postMessage.apply(this, given as never);
    };
  });
}

const readingsOf = (page: Page) =>
  page.evaluate(() => (window as never as { readings: number[] }).readings.splice(0));

/** What the camera costs the main thread while it runs and sees nothing, as it does for most of the driver's day. */
async function measureIdleCamera(sites: Sites): Promise<Figure> {
  // Its pictures come from outside the page, as a phone's do.
  const args = ['--use-fake-device-for-media-stream', '--use-fake-ui-for-media-stream'];
  const browser = await chromium.launch({ executablePath: process.env['CHROMIUM'], args });
  try {
    const page = await openTab({ ...sites, browser });
    await noteReadings(page);
    await storeSignIn(page, sites.simulator, 'fahrer');
    await page.goto(`${sites.simulator.appUrl}/home`);
    await page.waitForFunction(() => (window as never as { readings: number[] }).readings.length > 20);
    await readingsOf(page);
    const time = await ProcessorTime.record(browser);
    await page.evaluate(async (length) => {
      performance.mark('camera-begin');
      await new Promise((resolve) => setTimeout(resolve, length));
      performance.mark('camera-end');
    }, seconds * 1000);
    await time.stop();
    const [worked] = time.between('camera');
    return {
      name: 'main thread while the camera sees nothing, of each second',
      measured: worked / seconds,
      yardstick: 1000,
      unit: 'ms',
      atMost: 0.05,
    };
  } finally {
    await browser.close();
  }
}

interface Held {
  testCamera: { hold(...given: unknown[]): Promise<void> };
  heldAt: number;
}

/**
 * From a code before the camera to the frame that shows its scan. Reading is the least of it: two pictures have to agree,
 * this camera sends one every 50 ms, and the scanner rests for 60 ms after each that shows nothing.
 */
async function measureHeldCode(sites: Sites): Promise<Figure> {
  const phone = await LoadingPhone.open(sites, 500, 0);
  const { page } = phone;
  await noteReadings(page);
  await phone.goTo('/saubere-waesche/tour');
  await page.locator('.Kundenzeile').first().waitFor();
  await page.evaluate(() => {
    const held = window as never as Held;
    const { hold } = held.testCamera;
    held.testCamera.hold = async (...given) => {
      await hold(...given);
      held.heldAt = performance.now();
    };
  });
  const answers: number[] = [];
  const readings: number[] = [];
  for (const number of numbers(codes)) {
    // The scanner rests after each scan.
    await page.waitForTimeout(1500 + 50 * Math.random());
    const answered = page.evaluate(async (value) => {
      const line = document.querySelector('app-last-scan-line')!;
      while (!line.textContent!.includes(value)) await new Promise(requestAnimationFrame);
      await new Promise((painted) => setTimeout(painted));
      return performance.now() - (window as never as Held).heldAt;
    }, number);
    await readingsOf(page);
    await holdCode(page, number);
    answers.push(await answered);
    readings.push(...(await readingsOf(page)));
    await holdCode(page, null);
  }
  await page.close();
  return {
    name: 'a code held up until the screen answers, against reading one picture',
    measured: atBest(answers),
    yardstick: atBest(readings),
    unit: 'ms',
    atMost: 45,
  };
}

export async function* measureCamera(sites: Sites): AsyncGenerator<Figure> {
  yield measureIdleCamera(sites);
  yield measureHeldCode(sites);
}

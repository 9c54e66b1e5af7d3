import type { Page } from '@playwright/test';
import { type Figure, median } from './figures';
import { LoadingPhone, type Sites, moment, openTab } from './sites';

const rounds = 9;
const processorSlowdown = 4;

async function slowDown(page: Page): Promise<void> {
  const session = await page.context().newCDPSession(page);
  await session.send('Emulation.setCPUThrottlingRate', { rate: processorSlowdown });
}

/** Notes when the button with this text could be hit by a finger, and the page was free to answer. */
async function noteTappable(page: Page, text: string): Promise<void> {
  await page.addInitScript((wanted) => {
    const hit = (button: Element) => {
      const { x, y, width, height } = button.getBoundingClientRect();
      const top = document.elementFromPoint(x + width / 2, y + height / 2);
      return (
        !!top && (button.contains(top) || top.contains(button)) && !button.closest('.ion-page-invisible')
      );
    };
    const look = () => {
      const button = [...document.querySelectorAll('ion-button')].find((one) =>
        one.textContent?.includes(wanted),
      );
      if (!button || !hit(button)) return requestAnimationFrame(look);
      return setTimeout(() => Object.assign(window, { tappableAt: performance.now() }));
    };
    look();
  }, text);
}

async function tappableAt(phone: LoadingPhone): Promise<number> {
  await phone.goTo('/home');
  return moment(phone.page, 'tappableAt');
}

async function firstPaint(page: Page, url: string): Promise<number> {
  await page.goto(url);
  const paint = await page.waitForFunction(
    () => performance.getEntriesByName('first-contentful-paint')[0]?.startTime,
  );
  return paint.jsonValue();
}

/** A phone that starts in a cellar with a full tour. The two pages take turns: other work on the machine hits both. */
export async function measureStart(sites: Sites): Promise<Figure> {
  const phone = await LoadingPhone.open(sites, 500, 500);
  phone.line = false;
  await noteTappable(phone.page, 'Einladen');
  const bare = await openTab(sites);
  await slowDown(phone.page);
  await slowDown(bare);
  const starts: number[] = [];
  const paints: number[] = [];
  for (let round = 0; round < rounds; round++) {
    paints.push(await firstPaint(bare, sites.bareUrl));
    starts.push(await tappableAt(phone));
  }
  return {
    name: "start without a line, against the bare page's first paint",
    measured: median(starts),
    yardstick: median(paints),
    unit: 'ms',
    atMost: 1.5,
  };
}

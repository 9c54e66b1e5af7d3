import type { Page } from '@playwright/test';
import { type Figure, median } from './figures';
import { LoadingPhone, type Sites, openTab } from './sites';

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
      return setTimeout(() => console.log('moment', performance.now()));
    };
    look();
  }, text);
}

/** Notes when the first text or picture was on the screen. */
async function noteFirstPaint(page: Page): Promise<void> {
  await page.addInitScript(() => {
    new PerformanceObserver((list) => {
      const [paint] = list.getEntriesByName('first-contentful-paint');
      if (paint) console.log('moment', paint.startTime);
    }).observe({ type: 'paint' });
  });
}

/** The page itself tells the moment: a question from outside would cost it time while it starts. */
async function start(page: Page, url: string): Promise<number> {
  // What the page before still writes is not part of the start.
  await page.goto('about:blank');
  const told = page.waitForEvent('console', (message) => message.text().startsWith('moment'));
  await page.goto(url, { waitUntil: 'commit' });
  return Number((await told).text().split(' ')[1]);
}

/** A phone that starts in a cellar with a full tour. The two pages take turns: other work on the machine hits both. */
export async function measureStart(sites: Sites): Promise<Figure> {
  const phone = await LoadingPhone.open(sites, 500, 500);
  await phone.cutLine();
  // A browser whose requests are looked into keeps no files.
  await phone.page.unrouteAll();
  await noteTappable(phone.page, 'Einladen');
  const bare = await openTab(sites);
  await noteFirstPaint(bare);
  await slowDown(phone.page);
  await slowDown(bare);
  const starts: number[] = [];
  const paints: number[] = [];
  for (let round = 0; round < rounds; round++) {
    paints.push(await start(bare, sites.bareUrl));
    starts.push(await start(phone.page, `${sites.simulator.appUrl}/home`));
  }
  return {
    name: "start without a line, against the bare page's first paint",
    measured: median(starts),
    yardstick: median(paints),
    unit: 'ms',
    atMost: 1.5,
  };
}

import type { Page } from '@playwright/test';
import { type Figure, atBest } from './figures';
import { LoadingPhone, type Sites, openTab } from './sites';

const rounds = 20;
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

/** The page itself tells the moment: a question from outside would cost it time while it starts. */
async function start(page: Page, url: string): Promise<number> {
  // What the page before still writes is not part of the start.
  await page.goto('about:blank');
  const told = page.waitForEvent('console', (message) => message.text().startsWith('moment'));
  await page.goto(url, { waitUntil: 'commit' });
  return Number((await told).text().split(' ')[1]);
}

/**
 * A phone that starts in a cellar with a full tour, against a page that has nothing of the app. The two take turns: other
 * work on the machine hits both.
 */
export async function* measureStart(sites: Sites): AsyncGenerator<Figure> {
  const phone = await LoadingPhone.open(sites, 500, 500);
  await phone.cutLine();
  // A browser whose requests are looked into keeps no files.
  await phone.page.unrouteAll();
  await noteTappable(phone.page, 'Einladen');
  const bare = await openTab(sites);
  await noteTappable(bare, 'Tap');
  await slowDown(phone.page);
  await slowDown(bare);
  const starts: number[] = [];
  const bareStarts: number[] = [];
  for (let round = 0; round < rounds; round++) {
    bareStarts.push(await start(bare, sites.bareUrl));
    starts.push(await start(phone.page, `${sites.simulator.appUrl}/home`));
  }
  await phone.page.close();
  await bare.close();
  yield {
    name: 'start without a line until it can be tapped, against the bare page',
    measured: atBest(starts),
    yardstick: atBest(bareStarts),
    unit: 'ms',
    // The bare page shows one button and waits for nothing; a fifth of the start goes into reading what the phone holds.
    // From one run to the next it varies between 2.6 and 2.95.
    atMost: 3.2,
  };
}

// @vitest-environment jsdom
import type { Routes } from '@angular/router';
import { expect, it } from 'vitest';
import type { TourStatus } from '../state/selectors/tour';
import { WayBack } from '../state/way-back';
import { routes } from './app.routes';
import { einladen } from './modules/saubere-waesche/einladen';
import { type Station, routesOf } from './modules/saubere-waesche/station';
import { unterwegs } from './modules/saubere-waesche/unterwegs';

const home = '/home';
const tour = '/saubere-waesche/tour';
const road = '/saubere-waesche/dialoge/tour-gestartet';

/** Of every page, those of modules that are loaded later as well. */
async function addresses(table: Routes, above = ''): Promise<string[]> {
  // A redirect shows no page of its own.
  const pages = table.filter(({ redirectTo }) => redirectTo === undefined);
  const found = pages.map(async ({ path, children, loadChildren }) => {
    // Parameters get a sample value: ":id" becomes "1". An empty path adds nothing to the address.
    const address = path ? `${above}/${path.replace(/:\w+/g, '1')}` : above;
    const below = children ?? ((await loadChildren?.()) as { default: Routes } | undefined)?.default;
    return below ? addresses(below, address) : [address];
  });
  return (await Promise.all(found)).flat();
}

/** Where the key leads, press by press, after these pages have opened each other. */
function pressed(pages: readonly string[], status: TourStatus): string[] {
  const way = new WayBack();
  pages.forEach((page, index) => way.entered(page, pages[index - 1]));
  const shown = [way.from(pages.at(-1)!, status)];
  // Nine entries are the limit, so a key that goes round in circles ends somewhere other than home
  // and fails the test.
  while (shown.at(-1) !== home && shown.length < 9) shown.push(way.from(shown.at(-1)!, status));
  return shown;
}

const all = await addresses(routes);

it('leads home from every page, whichever pages have opened each other', () => {
  // Makes sure that pages of modules loaded later were found; otherwise the check below could pass
  // on too few.
  expect(all).toEqual(expect.arrayContaining([home, tour, road, '/fenro-manager/sync-dialog']));
  // Every choice of three pages, repeats included, with a return to the first: ten pages would
  // give 1000 rounds.
  const rounds = all.flatMap((a) => all.flatMap((b) => all.map((c) => [home, a, b, c, a])));
  expect(rounds.filter((pages) => pressed(pages, 'EINLADEN').at(-1) !== home)).toEqual([]);
});

it.each<[phase: string, station: Station, page: string, next: TourStatus]>([
  ['loading', einladen, tour, 'UNTERWEGS'],
  ['the road', unterwegs, road, 'AUSLADEN'],
])('leads no tour back to %s', async (_, station, page, next) => {
  // The pages of the station that the tour has finished by the time its status is `next`.
  const left = await addresses(routesOf(station), '/saubere-waesche');
  const ways = left.flatMap((one) => all.map((last) => pressed([home, page, one, last], next)));
  // A way holds only where the key leads, not the page it was pressed on, so `last` may itself be
  // one of these pages.
  expect(ways.filter((way) => way.some((shown) => left.includes(shown)))).toEqual([]);
});

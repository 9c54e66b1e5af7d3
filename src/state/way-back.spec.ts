import { expect, it } from 'vitest';
import type { TourStatus } from './selectors/tour';
import { WayBack } from './way-back';

const home = '/home';
const tour = '/saubere-waesche/tour';
const customer = '/saubere-waesche/einladen-kunde/W10/T100/K7';
const stop = '/saubere-waesche/beim-kunden/K7';
const dialog = (name: string) => `/saubere-waesche/dialoge/${name}`;
const road = dialog('tour-gestartet');
const [start, arrival, loaded, info] = [
  'tour-starten',
  'tour-ankommen',
  'alles-eingeladen',
  'kunde-info/K7/1/true',
].map(dialog);
const containers = '/container-info';
const sync = '/fenro-manager/sync-dialog';

/** Each page is opened by the one before it. After a null the next one is shown without an opener, as by a way back. */
it.each<[why: string, status: TourStatus | '', pages: (string | null)[], target: string]>([
  ['the start is opened from home, then from the tour', 'EINLADEN', [home, start, null, tour, start], tour],
  ['a customer was left for home meanwhile', 'EINLADEN', [tour, customer, loaded, home, null, loaded], tour],
  ['a customer is loaded', 'EINLADEN', [tour, null, customer, loaded], customer],
  ['a customer of the tour was chosen', 'EINLADEN', [home, tour, null, customer], tour],
  ['the tour was chosen from a list', 'EINLADEN', [home, '/home/dialoge/fahrzeug', tour], home],
  ['the tour has started', 'UNTERWEGS', [home, start], home],
  ['a page beside the tour opened this one', 'UNTERWEGS', [home, tour, containers, sync], containers],
  ['a stop refuses a scan', 'UNTERWEGS', [road, info, stop, dialog('container-von-anderem-kunden')], stop],
  ['a stop was reached by its information', 'UNTERWEGS', [home, road, info, stop], road],
  ['a stop is done', 'UNTERWEGS', [home, road, info, stop, dialog('beim-kunden-fertig/K7'), road], home],
  ['the place is the wrong one', 'UNTERWEGS', [road, arrival, dialog('falsches-zielwerk/HH/W10')], arrival],
  [
    'there is no return trip',
    'AUSGELADEN',
    [home, tour, null, dialog('ruecktour-konnte-nicht-geladen-werden')],
    home,
  ],
  ['a driver has signed out', 'EINLADEN', [home, tour, '/anmelden'], home],
  ['the phone does not hold the tour yet', '', [home, road, info], road],
])('leads on when %s', (_, status, pages, target) => {
  const way = new WayBack();
  pages.forEach((page, index) => page && way.entered(page, pages[index - 1] ?? undefined));
  expect(way.from(pages.at(-1)!, status)).toBe(target);
});

import type { Page } from './pages';
import type { TourStatus } from './selectors/tour';

const home = '/home';
const tourPage = '/saubere-waesche/tour';
const onTheRoad = '/saubere-waesche/dialoge/tour-gestartet';

/** Pages whose way back is always the same, whichever page opened them. */
const fixed: Partial<Record<`/${Page}`, string>> = {
  '/anmelden': home,
  [tourPage]: home,
  [onTheRoad]: home,
  '/saubere-waesche/dialoge/ruecktour-konnte-nicht-geladen-werden': home,
  '/saubere-waesche/beim-kunden': onTheRoad,
};

/** With whatever ids behind its name. */
const isAt = (address: string, page: string) => `${address}/`.startsWith(`${page}/`);
const isOfTour = (address: string) => isAt(address, '/saubere-waesche');

/**
 * Where the way back leads from each page: to the page that opened it, and from page to page home. The driver presses the
 * key without reading, and must neither go round in circles nor land where his tour has no work any more.
 */
export class WayBack {
  /** By address. */
  private readonly openers = new Map<string, string>();

  /** Without an opener, or with one whose own way comes by here, the page keeps the way back that it has. */
  entered(address: string, opener?: string): void {
    // What led somewhere on one way must not do so on the next.
    if (address === home) this.openers.clear();
    else if (opener && address !== opener && !this.wayFrom(opener).includes(address))
      this.openers.set(address, opener);
  }

  /** A page on which the tour's phase is over gives way to the page of the present one. */
  from(address: string, status: TourStatus | ''): string {
    const way = this.wayFrom(address);
    const [present, left] = status === 'UNTERWEGS' ? [onTheRoad, tourPage] : [tourPage, onTheRoad];
    const isOver = status && isOfTour(way[0]) && way.includes(left);
    return isOver ? present : way[0];
  }

  /** Every page from there to the home screen. */
  private wayFrom(address: string): string[] {
    const next = this.next(address);
    return next === home ? [home] : [next, ...this.wayFrom(next)];
  }

  private next(address: string): string {
    const always = Object.entries(fixed).find(([page]) => isAt(address, page));
    if (always) return always[1];
    return this.openers.get(address) ?? (isOfTour(address) ? tourPage : home);
  }
}

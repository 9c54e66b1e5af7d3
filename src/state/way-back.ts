import type { Page } from './pages';

const home = 'home';
const tourPage = 'saubere-waesche/tour';
const onTheRoad = 'saubere-waesche/dialoge/tour-gestartet';

/** Pages whose way back is always the same, whichever page opened them. */
const fixed: Partial<Record<Page, Page>> = {
  [tourPage]: home,
  [onTheRoad]: home,
  'saubere-waesche/dialoge/ruecktour-konnte-nicht-geladen-werden': home,
  'saubere-waesche/kunde': tourPage,
  'saubere-waesche/einladen-kunde': tourPage,
  'saubere-waesche/ausladen-kunde': tourPage,
  'saubere-waesche/beim-kunden': onTheRoad,
};

/** Where a tour is loaded, and what asks about it there. */
const loading: readonly Page[] = [
  tourPage,
  'saubere-waesche/kunde',
  'saubere-waesche/einladen-kunde',
  'saubere-waesche/ausladen-kunde',
  'saubere-waesche/dialoge/alles-eingeladen',
  'saubere-waesche/dialoge/tour-starten',
];

/** With whatever ids behind its name. */
const isAt = (address: string, page: string) => `${address}/`.startsWith(`/${page}/`);

/**
 * Where a page's back button leads, so that the driver never gets stuck. The dialog that asks for a storage place is done
 * once it has led on: returning to it would ask for the same scan again. A tour on the road has left its loading behind.
 */
export function wayBack(address: string, opener: string, isOnTheRoad: boolean): string {
  const always = Object.entries(fixed).find(([page]) => isAt(address, page));
  if (always) return `/${always[1]}`;
  const isOfTour = isAt(address, 'saubere-waesche');
  const isDone = isAt(opener, 'saubere-waesche/dialoge/kein-lagerplatz-gescannt' satisfies Page);
  const target = isOfTour && isDone ? '' : opener;
  const shown = target || `/${isOfTour ? tourPage : home}`;
  return isOnTheRoad && loading.some((page) => isAt(shown, page)) ? `/${onTheRoad}` : shown;
}

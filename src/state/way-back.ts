const home = '/home';
const tourPage = '/saubere-waesche/tour';
const onTheRoad = '/saubere-waesche/dialoge/tour-gestartet';

/** Pages whose way back is always the same, whichever page opened them. */
const fixed: [page: RegExp, target: string][] = [
  [/^\/saubere-waesche\/(tour|dialoge\/(tour-gestartet|ruecktour-konnte-nicht-geladen-werden))$/, home],
  [/^\/saubere-waesche\/(\w+-)?kunde\//, tourPage],
  [/^\/saubere-waesche\/beim-kunden\//, onTheRoad],
];

/** Where a tour is loaded, and what asks about it there. */
const loading = /^\/saubere-waesche\/(tour|(\w+-)?kunde\/|dialoge\/(alles-eingeladen|tour-starten))/;

/**
 * Where a page's back button leads, so that the driver never gets stuck. The dialog that asks for a storage place is done
 * once it has led on: returning to it would ask for the same scan again. A tour on the road has left its loading behind.
 */
export function wayBack(address: string, opener: string, isOnTheRoad: boolean): string {
  const always = fixed.find(([page]) => page.test(address));
  if (always) return always[1];
  const isOfTour = address.startsWith('/saubere-waesche/');
  const isDone = opener.startsWith('/saubere-waesche/dialoge/kein-lagerplatz-gescannt');
  const target = isOfTour && isDone ? tourPage : opener || (isOfTour ? tourPage : home);
  return isOnTheRoad && loading.test(target) ? onTheRoad : target;
}

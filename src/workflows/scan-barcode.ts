import type { Kunde, Tour } from '../contract/records';
import * as app from '../state/actions';
import { getKundenSelected, getLastContainerScan, getTour } from '../state/selectors';
import { reaction } from './reaction';
import { type Step, debug, dialog, open } from './steps';

/**
 * Who decides about a scanned container: first for one of the tour's data, then for any other. `page` shows the
 * tour to a driver who scans on the home screen.
 */
const deciders = {
  einladen: {
    planned: app.ShuttleSauberEinladenContainerScanAction,
    unknown: app.ShuttleSauberEinladenContainerScanNotFoundAction,
    page: 'saubere-waesche/einladen-tour',
    trace: 'Einladen',
  },
  beimKunden: {
    planned: app.ShuttleSauberUnterwegsContainerScanAction,
    unknown: app.ShuttleSauberUnterwegsContainerScanNotFoundAction,
    page: null,
    trace: 'Unterwegs - Beim Kunden',
  },
  ausladen: {
    planned: app.ShuttleSauberAusladenContainerScanAction,
    unknown: app.ShuttleSauberAusladenContainerScanNotFoundAction,
    page: 'saubere-waesche/ausladen-tour',
    trace: 'Ausladen',
  },
};

/** Nobody decides while a tour counts as arrived without having started. */
function deciderOf({ ist_gestartet, ist_angekommen }: Tour, kunde: Kunde | null) {
  if (!ist_angekommen) return kunde ? deciders.beimKunden : deciders.einladen;
  return ist_gestartet ? deciders.ausladen : null;
}

export function scanBarcode(state: object, { payload }: { payload: string }, address: string): Step[] {
  const tour = getTour(state);
  if (!tour) return [open('home/dialoge/keine-tour')];

  const zyklus = getLastContainerScan(state);
  const kunde = zyklus?.kunde?.kunde_bezeichnung ?? null;
  const customer = zyklus ? [app.LastContainerScanContainerCustomerAction({ payload: kunde })] : [];
  const decider = deciderOf(tour, getKundenSelected(state));
  if (!decider) return zyklus ? customer : [dialog('container-nicht-in-tour')];

  const { planned, unknown, page, trace } = decider;
  const notInList = !zyklus && decider === deciders.beimKunden;
  const atHome = address.split('/')[1] === 'home';
  return [
    ...(atHome && page ? [open(page)] : []),
    ...customer,
    ...debug(notInList ? `SHUTTLE | ${trace} - Container nicht in Liste` : `${trace} ${payload}`),
    zyklus ? planned() : unknown(),
  ];
}

export const scanBarcodeReactions = {
  containerScanUiAction$: reaction('ScanBarcodeEffects', [app.ContainerScanUiAction], scanBarcode),
};

import type { Kunde, Tour } from '../contract/records';
import * as app from '../state/actions';
import { ClearSelectKunde } from '../state/entities';
import {
  getKundenSelected,
  getLastContainerScan,
  getTour,
  getTourCovered,
  getTourFahrzeug,
  getTourStatus,
} from '../state/selectors';
import { reaction } from './reaction';
import { type Step, debug, dialog, fehler, open } from './steps';

/** Who decides about a scanned container: first for one of the tour's data, then for any other. */
const deciders = {
  einladen: {
    planned: app.ShuttleSauberEinladenContainerScanAction,
    unknown: app.ShuttleSauberEinladenContainerScanNotFoundAction,
    trace: 'Einladen',
  },
  beimKunden: {
    planned: app.ShuttleSauberUnterwegsContainerScanAction,
    unknown: app.ShuttleSauberUnterwegsContainerScanNotFoundAction,
    trace: 'Unterwegs - Beim Kunden',
  },
  ausladen: {
    planned: app.ShuttleSauberAusladenContainerScanAction,
    unknown: app.ShuttleSauberAusladenContainerScanNotFoundAction,
    trace: 'Ausladen',
  },
};

/** Nobody decides between two customers, nor while a tour counts as arrived without having started. */
function deciderOf({ ist_gestartet, ist_angekommen }: Tour, kunde: Kunde | null) {
  if (ist_angekommen) return ist_gestartet ? deciders.ausladen : null;
  if (kunde) return deciders.beimKunden;
  return ist_gestartet ? null : deciders.einladen;
}

/** The home screen also stands where the sign-out leads to. */
export const isHome = (address: string) => ['home', 'logout'].includes(address.split('/')[1]);

/** The arrival may have been reported too early, or by a colleague: the works would be booked for what stays at the customer. */
const isAtKunde = (address: string) => address.startsWith('/saubere-waesche/beim-kunden');

/** What another page was about when the driver left it, or when the battery died there. */
const forgetPage = (): Step[] => [
  ClearSelectKunde(),
  app.WerkTourKundeSetzenUiAction({ werk_id: null, tour_id: null, kunde_id: null }),
];

/**
 * The home screen shows neither customer nor containers. A scan there counts only where the tour's own page, which opens
 * with it, would take it: anywhere else it would be booked to a customer or a tour that the driver doesn't see.
 */
export function scanBarcode(state: object, { payload }: { payload: string }, address: string): Step[] {
  const atHome = isHome(address);
  const tour = getTour(state);
  const status = getTourStatus(state);
  if (!getTourFahrzeug(state) || (atHome && status === 'AUSGELADEN'))
    return [open('home/dialoge/keine-tour')];

  const decider = tour && deciderOf(tour, atHome ? null : getKundenSelected(state));
  const onTheRoad = status === 'UNTERWEGS' && !decider;
  const hasLeftKunde = !!tour?.ist_angekommen && isAtKunde(address);
  if (!tour || onTheRoad || hasLeftKunde || (atHome && getTourCovered(state))) {
    const page = onTheRoad ? dialog('tour-gestartet') : open('saubere-waesche/tour');
    return [fehler, ...(atHome || hasLeftKunde ? [page] : []), app.LastContainerScanContainerClearAction()];
  }

  const zyklus = getLastContainerScan(state);
  const kunde = zyklus?.kunde?.kunde_bezeichnung ?? null;
  const customer = zyklus ? [app.LastContainerScanContainerCustomerAction({ payload: kunde })] : [];
  if (!decider) return zyklus ? customer : [dialog('container-nicht-in-tour')];

  const { planned, unknown, trace } = decider;
  const notInList = !zyklus && decider === deciders.beimKunden;
  return [
    ...(atHome ? [open('saubere-waesche/tour'), ...forgetPage()] : []),
    ...customer,
    ...debug(notInList ? `SHUTTLE | ${trace} - Container nicht in Liste` : `${trace} ${payload}`),
    zyklus ? planned() : unknown(),
  ];
}

export const scanBarcodeReactions = {
  containerScanUiAction$: reaction('ScanBarcodeEffects', [app.ContainerScanUiAction], scanBarcode),
};

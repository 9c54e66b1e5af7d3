/*
 * Decides what happens while a tour is under way: a container scanned at a customer, a customer
 * finished, a special trip asked for. A scan arrives by one of two actions, depending on whether
 * the tour's data knows the container, and ends in a command, a refusal or a cleared scan. Scan
 * commands pass through `validated`, which puts a refusal in place of an incomplete record.
 * Finishing a customer sends two commands and then an action that comes back to the reactions here
 * and opens the next dialog.
 */
import type { Kunde } from '../contract/records';
import {
  LastContainerScanContainerClearAction,
  ShuttleSauberUnterwegsBeimKundenAngekommenAction,
  ShuttleSauberUnterwegsBeimKundenFertigAction,
  ShuttleSauberUnterwegsBeimKundenFertigGemeldetAction,
  ShuttleSauberUnterwegsContainerScanAction,
  ShuttleSauberUnterwegsContainerScanNotFoundAction,
  ShuttleSauberUnterwegsSonderfahrtKundenhinzufuegenAction,
} from '../state/actions';
import {
  PostAbholungKundeFertigAction,
  PostContainerBeimKundenAusladenAction,
  PostContainerBeimKundenEinladenAction,
  PostLieferungKundeFertigAction,
} from '../state/binding-actions';
import { containerBeimKundenAusgeladen } from '../state/container-status';
import { getLieferungenAll, getLogistikStammKundenEntities, getTourFahrzeug } from '../state/selectors';
import {
  containerScanRequest,
  firstAbholung,
  now,
  theKunde,
  theNumber,
  theTour,
  theZyklus,
} from './command-records';
import { reaction } from './reaction';
import { type Step, debug, dialog, needed, open, refuse, tell } from './steps';
import { validated } from './validation';

const name = 'ShuttleSauberUnterwegsEffects';

/**
 * Goes by the number alone, so it also answers for containers without a cycle.
 */
const isEmptyOfTour = (state: object) => theTour(state).leer_container_nummern.includes(theNumber(state));

/**
 * Shared by both scan decisions, since an empty container may or may not have a cycle. The check
 * for empties is named directly: it asks for customer and delivery but not for a cycle id.
 * `callFrom` keeps the two callers apart when a field is missing.
 */
function unloadEmpty(state: object, callFrom: string): Step[] {
  const record = containerScanRequest(state, 'kundeEmptyUnload');
  const command = PostContainerBeimKundenAusladenAction({ containerScanRequest: record });
  return validated('leercontainerBeimKundenAusladenCommand', record, callFrom, command);
}

/** A container of the tour's data: clean laundry comes off the vehicle at its own customer and nowhere else. */
export function scanPlanned(state: object): Step[] {
  const callFrom = 'UnterwegsEffects :: ShuttleSauberUnterwegsContainerScanAction';
  const trace = debug('SHUTTLE_SAUBER_UNTERWEGS_CONTAINER_SCAN_ACTION');
  // Must come first: an empty container with a cycle is no clean laundry and would otherwise be
  // refused below as dirty laundry.
  if (isEmptyOfTour(state)) return [...trace, ...unloadEmpty(state, callFrom)];

  const zyklus = theZyklus(state);
  const isClean = zyklus.container_ist_saubere_waesche;
  // Tested before the customer is compared, so clean laundry already left somewhere gets the same
  // refusal at every customer, not the one for another customer's container.
  if (containerBeimKundenAusgeladen(zyklus, theTour(state))) {
    // An empty container stays where it is, and its scan would wait for a command that nobody sends.
    const isOver = LastContainerScanContainerClearAction();
    return [...trace, ...(isClean ? refuse('container-beim-kunden-wieder-einladen') : [isOver])];
  }
  // What is left here has a cycle, is not clean and was not unloaded at a customer: dirty laundry
  // already on the vehicle, which must not come off again.
  if (!isClean) return [...trace, ...refuse('schmutzwaesche-beim-kunden-wieder-ausladen')];
  // With 200001, which belongs to customer 3, the scan goes on to the command at 3 and is refused
  // at 20.
  if (zyklus.kunde_id !== theKunde(state).kunde_id) {
    return [...trace, ...refuse('container-von-anderem-kunden')];
  }
  const record = containerScanRequest(state, 'kundeUnload');
  const command = PostContainerBeimKundenAusladenAction({ containerScanRequest: record });
  return [...trace, ...validated('containerBeimKundenAusladenCommand', record, callFrom, command)];
}

/** Whatever else stands at a customer is his dirty laundry. */
export function scanUnknown(state: object): Step[] {
  const callFrom = 'UnterwegsEffects :: ShuttleSauberUnterwegsContainerScanNotFoundAction';
  const trace = debug('SHUTTLE_SAUBER_UNTERWEGS_CONTAINER_SCAN_NOT_FOUND_ACTION');
  // Without this test an empty container that has no cycle would be loaded as dirty laundry
  // instead of being left with the customer.
  if (isEmptyOfTour(state)) return [...trace, ...unloadEmpty(state, callFrom)];
  const record = containerScanRequest(state, 'kundeDirtyLoad');
  const command = PostContainerBeimKundenEinladenAction({ containerScanRequest: record });
  return [...trace, ...validated('containerBeimKundenEinladenCommand', record, callFrom, command)];
}

/**
 * The two missing records are treated differently: without a pick-up the driver gets a dialog,
 * without a delivery `needed` throws. Nothing is sent until both are found, so one command never
 * goes out without the other.
 */
export function finishKunde(state: object, { restContainer }: { restContainer: number }): Step[] {
  const { kunde_id } = theKunde(state);
  const abholung = firstAbholung(state);
  if (!abholung) return refuse('keine-abholung-fuer-kunde-in-tour');
  // `find` takes the first match, so with several deliveries for one customer the selector's order
  // decides which one is reported.
  const lieferung = getLieferungenAll(state).find((one) => one.lieferung_kunde_id === kunde_id);
  const { lieferung_id } = needed(lieferung, "The customer's delivery");
  // A function rather than a value: each command gets an object of its own, with its own reading
  // of the clock.
  const rest = () => ({
    fahrzeug_id: needed(getTourFahrzeug(state), 'The chosen tour').tour_fahrzeug_id,
    tour_id: theTour(state).tour_id,
    kunde_id,
    // The number wheel hands its entries over as text.
    rest_container: Number(restContainer),
    timestamp_utc: now(),
  });
  const { abholung_id } = abholung;
  return [
    PostLieferungKundeFertigAction({ lieferungTourKundeRequest: { lieferung_id, ...rest() } }),
    PostAbholungKundeFertigAction({ abholungKundeFertigRequest: { abholung_id, ...rest() } }),
    ShuttleSauberUnterwegsBeimKundenFertigGemeldetAction(),
  ];
}

/** Only told: the tour itself stays as it is planned. */
function addSpecialTrip(state: object, { kundenId }: { kundenId: string }): Step[] {
  // An id that is not in the customer master data throws here, before the dialog is opened.
  const { bezeichnung } = needed(getLogistikStammKundenEntities(state)[kundenId], 'The customer');
  return [dialog('tour-gestartet'), tell(`Kunde ${bezeichnung} hinzufügen`)];
}

/**
 * `beimKundenFertigGemeldetAction$` answers the last step of `finishKunde`, so the dialog belongs
 * to a finished customer and does not appear when finishing was refused.
 */
export const unterwegsReactions = {
  beimKundenAngekommenAction$: reaction(
    name,
    [ShuttleSauberUnterwegsBeimKundenAngekommenAction],
    (_, { kunde }: { kunde: Kunde }) => [open('saubere-waesche/beim-kunden', kunde.kunde_id)],
  ),
  containerScanAction$: reaction(name, [ShuttleSauberUnterwegsContainerScanAction], scanPlanned),
  containerScanNotFoundAction$: reaction(
    name,
    [ShuttleSauberUnterwegsContainerScanNotFoundAction],
    scanUnknown,
  ),
  beimKundenFertigAction$: reaction(name, [ShuttleSauberUnterwegsBeimKundenFertigAction], finishKunde),
  beimKundenFertigGemeldetAction$: reaction(
    name,
    [ShuttleSauberUnterwegsBeimKundenFertigGemeldetAction],
    () => [dialog('tour-gestartet')],
  ),
  sonderfahrtKundenhinzufuegenAction$: reaction(
    name,
    [ShuttleSauberUnterwegsSonderfahrtKundenhinzufuegenAction],
    addSpecialTrip,
  ),
};

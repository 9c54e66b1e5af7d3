import { type Action, createSelector } from '@ngrx/store';
import type { ContainerZyklus } from '../../../contract/records';
import { GetContainerZyklenAction } from '../../../state/binding-actions';
import { listSelectors } from '../../../state/fenro-manager';
import { getContainerZyklenLaden, getLastContainerScanZyklen } from '../../../state/selectors';
import type { DialogPanel } from '../dialog/dialog-view';

export interface LookUp {
  /** What the back end knows of the scanned container; null until it has answered. */
  zyklen: readonly ContainerZyklus[] | null;
  /** Without a line the question is repeated for as long as it takes; one that was refused isn't. */
  isAsked: boolean;
}

export const getLookUp = createSelector(
  getLastContainerScanZyklen,
  getContainerZyklenLaden,
  listSelectors.queryStack,
  listSelectors.queryQueue,
  (zyklen, loading, sent, waiting): LookUp => ({
    zyklen,
    isAsked:
      loading || [...sent, ...waiting].some(({ action }) => action.type === GetContainerZyklenAction.type),
  }),
);

/** What the driver may do with the container, as question and answer. */
interface Offer {
  label: string;
  button: string;
  action: Action;
}

const weighFirst: DialogPanel = {
  label: 'Dialog_EinladenUnbekannterContainer_HL_ContainerMussErstGewogenWerden',
  keyLines: [],
};

const ask = ({ label, button, action }: Offer, kunde?: string): DialogPanel => ({
  label: [label, { kunde }],
  buttons: [{ text: button, actions: [action], back: 'before' }],
});

/**
 * What can be done with a container outside the tour by what the back end knows of it: with clean laundry, and with a
 * container that it doesn't know.
 */
export function lookedUp({ zyklen, isAsked }: LookUp, clean: Offer, unknown?: Offer): DialogPanel[] {
  // The place of the likeliest answer: the texts above it would else jump when it comes.
  if (!zyklen) return isAsked ? [{ ...ask(unknown ?? clean), pending: true }] : [];
  if (zyklen.length === 0 && unknown) return [ask(unknown)];
  // Of two cycles nobody can tell which one stands here.
  if (zyklen.length !== 1) return [];
  const [{ container_ist_saubere_waesche, expediert, gewogen, kunde }] = zyklen;
  if (!container_ist_saubere_waesche || !expediert) return [];
  return [gewogen ? { ...ask(clean, kunde?.kunde_bezeichnung), keyLines: [] } : weighFirst];
}

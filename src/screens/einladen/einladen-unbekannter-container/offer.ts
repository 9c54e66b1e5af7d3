/*
 * Decides which single panel, if any, a container gets from its laundry cycles. The tests run from
 * the number of cycles to the state of the only one, and each that fails ends in an empty list.
 * The result depends on the argument alone, so it can be tested without a store.
 */
import type { ContainerZyklus } from '../../../contract/records';
import {
  ShuttleSauberEinladenLeercontainerAction,
  ShuttleSauberEinladenTourUnbekanntenContainerEinladenAction,
} from '../../../state/actions';
import type { DialogPanel } from '../../elements/dialog/dialog-view';

const asEmpty: DialogPanel = {
  label: 'Dialog_EinladenUnbekannterContainer_Lbl_EinladenUnbekannterContainerLeercontainer',
  buttons: [
    {
      text: 'Dialog_EinladenUnbekannterContainer_Btn_ContainerIstLeercontainer',
      actions: [ShuttleSauberEinladenLeercontainerAction()],
      back: 'before',
    },
  ],
};
/**
 * Explains why loading isn't possible yet and therefore carries no button.
 */
const weighFirst: DialogPanel = {
  label: 'Dialog_EinladenUnbekannterContainer_HL_ContainerMussErstGewogenWerden',
  keyLines: [],
};
/**
 * Built per call, since the customer differs from cycle to cycle.
 */
const asClean = (kunde: string | undefined): DialogPanel => ({
  label: ['Dialog_EinladenUnbekannterContainer_Lbl_ContainerEinladenSauber', { kunde }],
  keyLines: [],
  buttons: [
    {
      text: 'Dialog_EinladenUnbekannterContainer_Btn_ContainerSauberEinladen',
      actions: [ShuttleSauberEinladenTourUnbekanntenContainerEinladenAction()],
      back: 'before',
    },
  ],
});

/** What can be done with a container by what the back end knows of it; null while it hasn't answered. */
export function offer(zyklen: readonly ContainerZyklus[] | null): DialogPanel[] {
  // Null must not be taken for an empty list: null means no answer, while [] means that no cycle
  // exists and offers the empty container.
  if (zyklen?.length === 0) return [asEmpty];
  // Of two cycles nobody can tell which one stands here.
  if (zyklen?.length !== 1) return [];
  // Exactly one cycle is left at this point, so the destructuring can't meet undefined.
  const [{ container_ist_saubere_waesche, expediert, gewogen, kunde }] = zyklen;
  if (!container_ist_saubere_waesche || !expediert) return [];
  return [gewogen ? asClean(kunde?.kunde_bezeichnung) : weighFirst];
}

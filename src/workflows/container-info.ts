import type { Action } from '@ngrx/store';
import { ContainerInfoClearUiAction, ContainerInfoUiAction } from '../state/actions';
import { hasKundenOfToday } from '../state/asked-for';
import {
  GetContainerZyklenAction,
  GetContainerZyklenErfolgreichAction,
  GetKundenAction,
} from '../state/binding-actions';
import { ClearContainerZyklen } from '../state/entities';
import { getLogistikStammKundenEntities, getLogistikStammKundenLoading } from '../state/selectors';
import { reaction } from './reaction';

const name = 'ContainerInfoEffects';

/**
 * Asks for all cycles of a container. They know their customers by id alone, and nothing else loads the names before
 * the driver pulls a page: he would be asked whether the container may go to nobody.
 */
export function lookUp(state: object, containerNummer: string): Action[] {
  const cycles = GetContainerZyklenAction({ containerNummer });
  return hasKundenOfToday(state) ? [cycles] : [cycles, GetKundenAction()];
}

/** One who came later than the list would have no name. */
export function askForNewKunde(
  state: object,
  { array }: ReturnType<typeof GetContainerZyklenErfolgreichAction>,
): Action[] {
  const known = getLogistikStammKundenEntities(state);
  const isMissing = array?.some(({ kunde_id }) => kunde_id && !known[kunde_id]);
  return isMissing && !getLogistikStammKundenLoading(state) ? [GetKundenAction()] : [];
}

export const containerInfoReactions = {
  containerInfoUiAction$: reaction(name, [ContainerInfoUiAction], (state, { containerNummer }) =>
    lookUp(state, containerNummer),
  ),
  newKunde$: reaction(name, [GetContainerZyklenErfolgreichAction], askForNewKunde),
  ContainerInfoClearUiAction$: reaction(name, [ContainerInfoClearUiAction], () => [ClearContainerZyklen()]),
};

import type { Action } from '@ngrx/store';
import { ContainerInfoClearUiAction, ContainerInfoUiAction } from '../state/actions';
import { GetContainerZyklenAction, GetKundenAction } from '../state/binding-actions';
import { ClearContainerZyklen } from '../state/entities';
import { getLogistikStammKundenLoaded } from '../state/selectors';
import { reaction } from './reaction';

const name = 'ContainerInfoEffects';

/**
 * Asks for all cycles of a container. They know their customers by id alone, and nothing else loads the names before
 * the driver pulls a page: he would be asked whether the container may go to nobody.
 */
export function lookUp(state: object, containerNummer: string): Action[] {
  const cycles = GetContainerZyklenAction({ containerNummer });
  return getLogistikStammKundenLoaded(state) ? [cycles] : [cycles, GetKundenAction()];
}

export const containerInfoReactions = {
  containerInfoUiAction$: reaction(name, [ContainerInfoUiAction], (state, { containerNummer }) =>
    lookUp(state, containerNummer),
  ),
  ContainerInfoClearUiAction$: reaction(name, [ContainerInfoClearUiAction], () => [ClearContainerZyklen()]),
};

import { ContainerInfoClearUiAction, ContainerInfoUiAction } from '../state/actions';
import { GetContainerZyklenAction } from '../state/binding-actions';
import { ClearContainerZyklen } from '../state/entities';
import { reaction } from './reaction';

const name = 'ContainerInfoEffects';

export const containerInfoReactions = {
  containerInfoUiAction$: reaction(name, [ContainerInfoUiAction], (_, { containerNummer }) => [
    GetContainerZyklenAction({ containerNummer }),
  ]),
  ContainerInfoClearUiAction$: reaction(name, [ContainerInfoClearUiAction], () => [ClearContainerZyklen()]),
};

/*
 * Serves the container info page, alone in its lazy module, with its own texts.
 */
import { ContainerInfoPageComponent } from '../../screens/service/container-info/container-info-page.component';
import { lazyModule } from './lazy-module';

export default lazyModule(['', 'container-info/'], [{ path: '', component: ContainerInfoPageComponent }]);

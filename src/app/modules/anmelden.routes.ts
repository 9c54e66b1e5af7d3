/*
 * Serves the login page of a lazy module that also takes the update texts.
 */
import { AnmeldenPageComponent } from '../../screens/start/anmelden/anmelden-page.component';
import { lazyModule } from './lazy-module';

export default lazyModule(['', 'update/', 'anmelden/'], [{ path: '', component: AnmeldenPageComponent }]);

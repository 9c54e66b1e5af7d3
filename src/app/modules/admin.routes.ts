/*
 * Serves the admin page as the single page of a lazy module.
 */
import { AdminPageComponent } from '../../screens/service/admin/admin-page.component';
import { lazyModule } from './lazy-module';

export default lazyModule(['', 'admin/'], [{ path: '', component: AdminPageComponent }]);

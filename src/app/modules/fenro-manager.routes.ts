import { SyncAdminDialogComponent } from '../../screens/service/sync-admin-dialog/sync-admin-dialog.component';
import { SyncDialogComponent } from '../../screens/service/sync-dialog/sync-dialog.component';
import { lazyModule } from './lazy-module';

/** They bring the bindings along as well: opened first, they could send nothing without them. */
export default lazyModule(
  [''],
  [
    { path: 'sync-dialog', component: SyncDialogComponent },
    { path: 'sync-admin-dialog', component: SyncAdminDialogComponent },
  ],
);

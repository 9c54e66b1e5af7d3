import type { Routes } from '@angular/router';
import { SyncAdminDialogComponent } from '../../screens/service/sync-admin-dialog/sync-admin-dialog.component';
import { SyncDialogComponent } from '../../screens/service/sync-dialog/sync-dialog.component';
import { provideIcons } from '../../screens/elements/icons';
import { provideScreenModule } from '../screen-module';

/** They bring the bindings along as well: opened first, they could send nothing without them. */
export default [
  {
    path: '',
    providers: [provideIcons(), provideScreenModule('')],
    children: [
      { path: 'sync-dialog', component: SyncDialogComponent },
      { path: 'sync-admin-dialog', component: SyncAdminDialogComponent },
    ],
  },
] satisfies Routes;

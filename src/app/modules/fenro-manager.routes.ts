import type { Type } from '@angular/core';
import { SyncAdminDialogComponent } from '../../screens/service/sync-admin-dialog/sync-admin-dialog.component';
import { SyncDialogComponent } from '../../screens/service/sync-dialog/sync-dialog.component';
import type { SyncPage } from '../../state/pages';
import { lazyModule } from './lazy-module';

const pages: Record<SyncPage, Type<unknown>> = {
  'sync-dialog': SyncDialogComponent,
  'sync-admin-dialog': SyncAdminDialogComponent,
};

/** They bring the bindings along as well: opened first, they could send nothing without them. */
export default lazyModule(
  [''],
  Object.entries(pages).map(([path, component]) => ({ path, component })),
);

import type { Routes } from '@angular/router';
import { provideIcons } from '../../screens/elements/icons';
import { AdminPageComponent } from '../../screens/service/admin/admin-page.component';
import { provideScreenModule } from '../screen-module';

export default [
  {
    path: '',
    providers: [provideIcons(), provideScreenModule('', 'admin/')],
    children: [{ path: '', component: AdminPageComponent }],
  },
] satisfies Routes;

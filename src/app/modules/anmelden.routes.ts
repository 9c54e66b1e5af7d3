import type { Routes } from '@angular/router';
import { AnmeldenPageComponent } from '../../screens/anmelden/anmelden-page.component';
import { provideScreenModule } from '../screen-module';

export default [
  {
    path: '',
    providers: provideScreenModule('', 'update/', 'anmelden/'),
    children: [{ path: '', component: AnmeldenPageComponent }],
  },
] satisfies Routes;

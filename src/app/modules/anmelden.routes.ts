import type { Routes } from '@angular/router';
import { AnmeldenPageComponent } from '../../screens/start/anmelden/anmelden-page.component';
import { provideIcons } from '../../screens/elements/icons';
import { provideScreenModule } from '../screen-module';

export default [
  {
    path: '',
    providers: [provideIcons(), provideScreenModule('', 'update/', 'anmelden/')],
    children: [{ path: '', component: AnmeldenPageComponent }],
  },
] satisfies Routes;

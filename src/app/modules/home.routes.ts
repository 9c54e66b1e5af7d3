import type { Routes } from '@angular/router';
import { provideScreenModule } from '../screen-module';
import { WelcomePageComponent } from './welcome-page.component';

export default [
  {
    path: '',
    providers: provideScreenModule(''),
    children: [{ path: '', component: WelcomePageComponent }],
  },
] satisfies Routes;

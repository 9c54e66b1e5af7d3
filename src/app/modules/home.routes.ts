import type { Routes } from '@angular/router';
import { HomePageComponent } from '../../screens/home/home-page.component';
import { provideScreenModule } from '../screen-module';

export default [
  {
    path: '',
    providers: provideScreenModule('', 'home/', 'update/'),
    children: [{ path: '', component: HomePageComponent }],
  },
] satisfies Routes;

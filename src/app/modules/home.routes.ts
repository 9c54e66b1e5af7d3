/*
 * Puts the home page and its lazily loaded dialogs below one route, whose providers serve both.
 * The text folders are the keys of firstTexts, so a folder added there is included here.
 */
import type { Routes } from '@angular/router';
import { appFile } from '../../device/app-files';
import { HomePageComponent } from '../../screens/start/home/home-page.component';
import { firstTexts } from '../first-texts';
import { provideScreenModule } from '../screen-module';

export default [
  {
    path: '',
    providers: provideScreenModule(...Object.keys(firstTexts)),
    children: [
      { path: '', component: HomePageComponent },
      { path: 'dialoge', loadChildren: appFile(() => import('./home-dialoge.routes')) },
    ],
  },
] satisfies Routes;

import type { Type } from '@angular/core';
import type { Route, Routes } from '@angular/router';
import { TourPageComponent } from '../../screens/tour/tour-page.component';
import { AuthGuard } from '../../session/auth.guard';
import { provideScreenModule } from '../screen-module';

const page = (path: string, component: Type<unknown>): Route => ({
  path,
  component,
  canActivate: [AuthGuard],
});

/** All pages share one dictionary: some show texts of another page's folder. */
const textFolders = ['einladen-kunde/', 'einladen-tour/', 'tour-actions/'];

export default [
  {
    path: '',
    providers: provideScreenModule(...textFolders.map((folder) => `saubere-waesche/${folder}`)),
    children: [
      page('tour', TourPageComponent),
      page('einladen-tour', TourPageComponent),
      page('ausladen-tour', TourPageComponent),
    ],
  },
] satisfies Routes;

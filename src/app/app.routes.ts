import type { Routes } from '@angular/router';
import { AuthGuard } from '../session/auth.guard';

/**
 * One row per screen module. Each lies in a chunk of its own, so that the first screen waits for none of them;
 * all are loaded in the background after the first navigation.
 */
export const routes: Routes = [
  { path: '', pathMatch: 'full', redirectTo: '/home' },
  { path: 'logout', canActivate: [AuthGuard], loadChildren: () => import('./modules/home.routes') },
  { path: 'home', canActivate: [AuthGuard], loadChildren: () => import('./modules/home.routes') },
  { path: 'anmelden', loadChildren: () => import('./modules/anmelden.routes') },
];

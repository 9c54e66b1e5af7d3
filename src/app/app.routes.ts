import type { Routes } from '@angular/router';
import { appFile } from '../device/app-files';
import { AuthGuard } from '../session/auth.guard';
import { keineBenutzerrechtePath } from '../session/zugriff-reactions';
import homeRoutes from './modules/home.routes';

/**
 * One row per screen module. The home screen is part of the first bundle; each of the others lies in a chunk of its
 * own, so that the home screen waits for none of them, and is loaded in the background once that one stands.
 */
export const routes: Routes = [
  { path: '', pathMatch: 'full', redirectTo: '/home' },
  { path: 'logout', canActivate: [AuthGuard], children: homeRoutes },
  { path: 'home', canActivate: [AuthGuard], children: homeRoutes },
  { path: 'anmelden', loadChildren: appFile(() => import('./modules/anmelden.routes')) },
  { path: 'fenro-manager', loadChildren: appFile(() => import('./modules/fenro-manager.routes')) },
  { path: 'admin', loadChildren: appFile(() => import('./modules/admin.routes')) },
  { path: 'container-info', loadChildren: appFile(() => import('./modules/container-info.routes')) },
  { path: 'playground', loadChildren: appFile(() => import('./modules/playground.routes')) },
  { path: 'saubere-waesche', loadChildren: appFile(() => import('./modules/saubere-waesche.routes')) },
  {
    // The evaluation of the access rights recognises the page by this row.
    path: keineBenutzerrechtePath,
    loadComponent: appFile(() =>
      import('../screens/start/keine-benutzerrechte/keine-benutzerrechte-dialog.component').then(
        (file) => file.KeineBenutzerrechteDialogComponent,
      ),
    ),
  },
  // Nobody could get away from an empty page.
  { path: '**', redirectTo: '/home' },
];

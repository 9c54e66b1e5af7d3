import type { Routes } from '@angular/router';
import { provideTexts } from '../screens/elements/text/texts';
import { AuthGuard } from '../session/auth.guard';
import { keineBenutzerrechtePath } from '../session/zugriff-reactions';

/**
 * One row per screen module. Each lies in a chunk of its own, so that the first screen waits for none of them;
 * all are loaded in the background after the first navigation.
 */
export const routes: Routes = [
  { path: '', pathMatch: 'full', redirectTo: '/home' },
  { path: 'logout', canActivate: [AuthGuard], loadChildren: () => import('./modules/home.routes') },
  { path: 'home', canActivate: [AuthGuard], loadChildren: () => import('./modules/home.routes') },
  { path: 'anmelden', loadChildren: () => import('./modules/anmelden.routes') },
  { path: 'fenro-manager', loadChildren: () => import('./modules/fenro-manager.routes') },
  { path: 'saubere-waesche', loadChildren: () => import('./modules/saubere-waesche.routes') },
  {
    // The evaluation of the access rights recognises the page by this row.
    path: keineBenutzerrechtePath,
    providers: provideTexts('dialoge/keine-benutzerrechte/'),
    loadComponent: () =>
      import('../screens/keine-benutzerrechte/keine-benutzerrechte-dialog.component').then(
        (file) => file.KeineBenutzerrechteDialogComponent,
      ),
  },
];

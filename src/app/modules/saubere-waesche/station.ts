import { type Type, inject } from '@angular/core';
import { type Route, Router } from '@angular/router';
import { Store } from '@ngrx/store';
import { AuthGuard } from '../../../session/auth.guard';
import { ZugriffeLadenAction, getLogistik } from '../../../session/zugriff';

/** What a station of the driver's day adds to the module. */
export interface Station {
  /** Below "assets/i18n/saubere-waesche/". */
  textFolders: readonly string[];
  pages: readonly Route[];
}

/**
 * Without his rights a page takes the driver for a stranger. The home screen asks for them, but after a sign-in or a
 * reload one of these pages comes first.
 */
function askForRights(): void {
  const store = inject<Store<object>>(Store);
  // What the last run has left may be out of date.
  const isFirstPage = !inject(Router).navigated;
  if (isFirstPage || !store.selectSignal(getLogistik)()) store.dispatch(ZugriffeLadenAction());
}

export const page = (path: string, component: Type<unknown>): Route => ({
  path,
  component,
  canActivate: [AuthGuard],
  // Runs only for who is signed in.
  resolve: { rights: askForRights },
});

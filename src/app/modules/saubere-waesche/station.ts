import { type Type, inject } from '@angular/core';
import { type Route, Router } from '@angular/router';
import { Store } from '@ngrx/store';
import { AuthGuard } from '../../../session/auth.guard';
import { ZugriffeLadenAction, getLogistik } from '../../../session/zugriff';

/** A page, and what may follow its name in the address: each form of it gets a route. */
type Row = readonly [page: Type<unknown>, ...ids: string[]];

/** What a station of the driver's day adds to the module. */
export interface Station<Name extends string = string> {
  /** Below "assets/i18n/saubere-waesche/". */
  textFolders: readonly string[];
  pages: Readonly<Record<Name, Row>>;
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

export function routesOf({ pages }: Station): Route[] {
  return Object.entries(pages).flatMap(([name, [component, ...ids]]) =>
    (ids.length ? ids : ['']).map((id) => ({
      path: name + id,
      component,
      canActivate: [AuthGuard],
      // Runs only for who is signed in.
      resolve: { rights: askForRights },
    })),
  );
}

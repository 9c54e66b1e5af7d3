import { inject } from '@angular/core';
import { Router } from '@angular/router';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { map, tap } from 'rxjs';
import { Shell } from '../device/shell';
import { Navigation } from '../state/navigation';
import {
  AuthLoginAction,
  AuthLoginErfolgreichAction,
  AuthLoginFehlgeschlagenAction,
  AuthLogoutAction,
  AuthLogoutErfolgreichAction,
  AuthUserInfoGeladenAction,
} from './auth';
import { AuthService } from './auth.service';
import { TokenService } from './token.service';

export const authReactions = {
  login$: createEffect(
    (actions = inject(Actions), auth = inject(AuthService)) =>
      actions.pipe(
        ofType(AuthLoginAction),
        tap(() => void auth.login()),
      ),
    { functional: true, dispatch: false },
  ),

  loggedinRedirect$: createEffect(
    (actions = inject(Actions), tokens = inject(TokenService), router = inject(Router)) =>
      actions.pipe(
        ofType(AuthLoginErfolgreichAction),
        tap(() => {
          if (!tokens.navRoute) return;
          void router.navigateByUrl(tokens.navRoute);
          tokens.keep({ navRoute: null });
        }),
      ),
    { functional: true, dispatch: false },
  ),

  /** The page that was asked for stays closed, and nothing else would be on the screen. */
  loginFehlgeschlagen$: createEffect(
    (actions = inject(Actions), navigation = inject(Navigation)) =>
      actions.pipe(
        ofType(AuthLoginFehlgeschlagenAction),
        tap(() => void navigation.open('anmelden', null)),
      ),
    { functional: true, dispatch: false },
  ),

  logout$: createEffect(
    (actions = inject(Actions), auth = inject(AuthService), tokens = inject(TokenService)) =>
      actions.pipe(
        ofType(AuthLogoutAction),
        map(() => {
          void auth.logout();
          tokens.keep({ idToken: null, userInfo: null, userId: null });
          tokens.setLoadedToken(null);
          return AuthLogoutErfolgreichAction();
        }),
      ),
    { functional: true },
  ),

  logoutErfolgreich$: createEffect(
    (actions = inject(Actions), navigation = inject(Navigation)) =>
      actions.pipe(
        ofType(AuthLogoutErfolgreichAction),
        tap(() => void navigation.open('anmelden')),
      ),
    { functional: true, dispatch: false },
  ),
};

/**
 * Signs in with what an earlier run stored. The first screen waits for it.
 *
 * An unfinished sign-in may have left a page to go to, which opens at once. Before everything is `loaded` it would find no
 * tour, and the driver would have to choose his anew.
 */
export async function initAuth(loaded: Promise<unknown>): Promise<void> {
  const tokens = inject(TokenService);
  const store = inject<Store<object>>(Store);
  const { inside } = inject(Shell);
  await Promise.all([tokens.loadFromStorage(), loaded]);
  // In a cellar nobody can renew or sign in again: an empty battery must not cost the driver the rest of his tour.
  const worksOn = inside ? tokens.hasToken || tokens.idToken : tokens.hasToken && !tokens.isTokenExpired;
  if (worksOn) store.dispatch(AuthLoginErfolgreichAction());
  if (!tokens.userInfo) return;
  try {
    store.dispatch(AuthUserInfoGeladenAction({ userInfo: JSON.parse(tokens.userInfo) }));
  } catch (error) {
    console.error("initAuth:: the stored user info can't be read and counts as absent.", error);
  }
}

import { inject } from '@angular/core';
import type { CanActivateFn } from '@angular/router';
import { Store } from '@ngrx/store';
import { AuthLoginAction, getIsLoggedIn } from './auth';

/** Lets a signed-in user pass; everybody else is sent to the sign-in and comes back to the page afterwards. */
export const AuthGuard: CanActivateFn = (_route, { url }) => {
  const store = inject<Store<object>>(Store);
  if (store.selectSignal(getIsLoggedIn)()) return true;
  store.dispatch(AuthLoginAction({ returnUrl: url }));
  return false;
};

import { inject } from '@angular/core';
import { type CanActivateFn, Router } from '@angular/router';
import { Store } from '@ngrx/store';
import { Shell } from '../device/shell';
import { AuthLoginAction, getIsLoggedIn } from './auth';
import { AuthService } from './auth.service';
import { TokenService } from './token.service';

/** Lets a signed-in user pass; everybody else is sent to the sign-in and comes back to the page afterwards. */
export const AuthGuard: CanActivateFn = async (_route, { url }) => {
  const store = inject<Store<object>>(Store);
  const tokens = inject(TokenService);
  const router = inject(Router);
  const { inside } = inject(Shell);
  const navigation = router.currentNavigation();

  const signedIn = store.selectSignal(getIsLoggedIn);
  // A driver who has just signed in would be sent to the identity provider once more.
  if (!signedIn()) await inject(AuthService).answered;
  if (signedIn()) return true;
  // The answer was a refusal and has led to the login page: another sign-in would only bring it again.
  if (router.currentNavigation()?.id !== navigation?.id) return false;

  tokens.keep({ navRoute: url });
  store.dispatch(AuthLoginAction({ returnUrl: url }));
  // The system browser lies over the app. Whoever closes it must find a way to try again, not an empty frame.
  return inside ? router.parseUrl('/anmelden') : false;
};

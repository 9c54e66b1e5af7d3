import { HttpClient } from '@angular/common/http';
import { Injectable, computed, inject } from '@angular/core';
import { Router } from '@angular/router';
import { Store } from '@ngrx/store';
import { Shell } from '../device/shell';
import { takeSignInAnswer } from '../device/start-page';
import {
  AuthLoginErfolgreichAction,
  AuthLoginFehlgeschlagenAction,
  AuthRefreshFehlgeschlagenAction,
  AuthUserInfoGeladenAction,
  type UserInfo,
  getIsLoggedIn,
} from './auth';
import { Auth0ConfigService } from './auth0-config';
import { DeviceSignIn, deviceAddress } from './device-sign-in';
import { IdentityClient, type Profile, type SignInOptions, type SignInResult } from './identity-client';
import { type TokenResponse, TokenService } from './token.service';

/** Signs in and out at the identity provider and renews the access token. */
@Injectable({ providedIn: 'root' })
export class AuthService {
  private readonly tokens = inject(TokenService);
  private readonly store = inject<Store<object>>(Store);
  private readonly config = inject(Auth0ConfigService);
  private readonly http = inject(HttpClient);
  private readonly shell = inject(Shell);
  private readonly client = inject(IdentityClient);
  private readonly device = inject(DeviceSignIn);
  private readonly router = inject(Router);
  private readonly signedIn = this.store.selectSignal(getIsLoggedIn);

  /** The provider has refused a renewal: nothing is sent until the driver signs in again. Meanwhile he works on. */
  readonly lapsed = computed(() => this.signedIn() && !this.tokens.hasToken);

  /** Settles once the sign-in answer that the page was opened with, if any, has been dealt with. */
  answered: Promise<void> = Promise.resolve();

  /** Takes the answers of sign-ins: the one the page was opened with, or those that the shell hands in. */
  handleAuthentication(): void {
    if (this.shell.inside) {
      this.shell.openedAddress$.subscribe((address) => this.device.takeAnswer(address));
      return;
    }
    const answer = takeSignInAnswer();
    if (answer) this.answered = this.complete(this.client.readAnswer(answer));
  }

  async login(): Promise<void> {
    // A sign-out without a line leaves the former driver signed in at the provider.
    const options: SignInOptions = this.tokens.signedOut ? { prompt: 'login' } : {};
    if (this.shell.inside) return this.complete(this.device.signIn(this.config.getConfig()!, options));
    // Whoever has been at work comes back to the page that he leaves here.
    if (this.lapsed()) this.tokens.keep({ navRoute: this.router.url });
    return this.complete(this.client.authorize(options));
  }

  async refreshToken(): Promise<TokenResponse> {
    const held = this.shell.inside && this.tokens.refreshToken;
    const { accessToken, expiresIn, refreshToken } = held
      ? await this.device.renew(this.config.getConfig()!, held)
      : await this.client.renew();
    return { access_token: accessToken ?? '', expires_in: expiresIn ?? 0, refresh_token: refreshToken };
  }

  /** Ends the session at the provider. The caller clears the tokens, right after this call. */
  async logout(): Promise<void> {
    const config = this.config.getConfig()!;
    const { logoutUri, clientID, redirectUri } = config;
    this.http
      .get(`${logoutUri}?client_id=${clientID}`, { responseType: 'text' })
      .subscribe({ error: () => undefined });
    try {
      if (this.shell.inside) {
        await this.device.signOut(await this.client.logoutAddress(deviceAddress(config)));
      } else {
        const address = await this.client.logoutAddress(redirectUri);
        await this.tokens.saved;
        location.assign(address);
      }
    } catch (error) {
      console.error('AuthService:: the sign-out did not reach the identity provider.', error);
    }
    // Last, as the request above may have started a renewal, which keeps something too.
    this.client.forget();
  }

  private async complete(signingIn: Promise<SignInResult | null>): Promise<void> {
    const { signIn } = this.tokens;
    const isCurrent = () => signIn === this.tokens.signIn;
    try {
      const result = await signingIn;
      if (result?.accessToken && isCurrent()) this.setSession(result.accessToken, result);
    } catch (failure) {
      const { error = null } = failure as { error?: string | null };
      console.error('AuthService:: the sign-in failed.', error ?? failure);
      // Whoever is at work stays there: he can scan, and try again when the line is better.
      if (isCurrent() && !this.signedIn()) this.store.dispatch(AuthLoginFehlgeschlagenAction({ error }));
    }
  }

  private setSession(accessToken: string, { expiresIn, refreshToken, idToken }: SignInResult): void {
    this.tokens.setLoadedToken({
      access_token: accessToken,
      expires_in: expiresIn ?? 0,
      refresh_token: refreshToken,
    });
    this.tokens.keep({ idToken });
    const { signIn } = this.tokens;
    // Perhaps another driver has taken the phone over: the former one's rights end before his begin.
    if (this.signedIn()) this.store.dispatch(AuthRefreshFehlgeschlagenAction({ error: null }));
    this.store.dispatch(AuthLoginErfolgreichAction());
    this.client.profile(accessToken).then(
      (profile) => signIn === this.tokens.signIn && this.keepProfile(profile),
      () => undefined, // Signed in all the same; the screens show no name.
    );
  }

  private keepProfile(profile: Profile): void {
    const userInfo = {
      displayName: profile.name,
      email: profile.email,
      firstName: profile.given_name,
      lastName: profile.family_name,
      nickName: profile.nickname,
      picture: profile.picture,
    } as UserInfo;
    this.tokens.keep({
      userId: profile.user_id,
      username: profile.username,
      userInfo: JSON.stringify(userInfo),
    });
    this.store.dispatch(AuthUserInfoGeladenAction({ userInfo }));
  }
}

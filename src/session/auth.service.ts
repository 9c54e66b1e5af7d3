import { HttpClient } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { Shell } from '../device/shell';
import { takeSignInAnswer } from '../device/start-page';
import {
  AuthLoginErfolgreichAction,
  AuthLoginFehlgeschlagenAction,
  AuthUserInfoGeladenAction,
  type UserInfo,
} from './auth';
import { Auth0ConfigService } from './auth0-config';
import { DeviceSignIn, deviceAddress } from './device-sign-in';
import { IdentityClient, type Profile, type SignInResult } from './identity-client';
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
    await this.complete(
      this.shell.inside ? this.device.signIn(this.config.getConfig()!) : this.client.authorize(),
    );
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
        location.assign(await this.client.logoutAddress(redirectUri));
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
      if (isCurrent()) this.store.dispatch(AuthLoginFehlgeschlagenAction({ error }));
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

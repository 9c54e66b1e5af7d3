import { HttpClient } from '@angular/common/http';
import { Injectable, computed, inject, signal } from '@angular/core';
import { Router } from '@angular/router';
import { Store } from '@ngrx/store';
import { askAgain } from '../device/app-files';
import { Shell } from '../device/shell';
import { restartApp, takeSignInAnswer } from '../device/start-page';
import { Navigation } from '../state/navigation';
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
import {
  IdentityClient,
  type Profile,
  type SignInOptions,
  type SignInResult,
  refusal,
} from './identity-client';
import { type TokenResponse, TokenService, subjectOf } from './token.service';
import { withinAMinute } from './within-a-minute';
import { ZugriffeLadenAction } from './zugriff';

/** Longer than a good line needs for an answer: a page that only flashes by would puzzle the driver. */
const longestSilence = 1000;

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
  private readonly navigation = inject(Navigation);
  private readonly signedIn = this.store.selectSignal(getIsLoggedIn);

  /** The provider has refused a renewal: nothing is sent until the driver signs in again. Meanwhile he works on. */
  readonly lapsed = computed(() => this.signedIn() && !this.tokens.hasToken);

  /** Settles once the latest sign-in answer, if any, has been dealt with: a page asked for earlier would open another sign-in. */
  answered: Promise<void> = Promise.resolve();

  private readonly answers = signal(0);
  /** An answer is being dealt with: on a bad line that takes up to a minute. */
  readonly signingIn = computed(() => this.answers() > 0);

  /** Takes the answers of sign-ins: the one the page was opened with, or those that the shell hands in. */
  handleAuthentication(): void {
    if (this.shell.inside) {
      let latest = Promise.resolve();
      this.shell.openedAddress$.subscribe((address) => {
        this.answered = latest = this.take((signal) =>
          this.device.readAnswer(this.config.getConfig()!, address, signal),
        );
      });
      this.answered = this.shell.caughtUp().then(() => latest);
      return;
    }
    this.tokens.replaced$.subscribe(() => this.giveWay());
    const answer = takeSignInAnswer();
    if (answer) this.answered = this.take(() => this.client.readAnswer(answer));
  }

  async login(): Promise<void> {
    // A sign-out without a line leaves the former driver signed in at the provider.
    const options: SignInOptions = this.tokens.signedOut ? { prompt: 'login' } : {};
    if (this.shell.inside) return this.complete(this.device.authorize(this.config.getConfig()!, options));
    // Whoever has been at work comes back to the page that he leaves here.
    if (this.lapsed()) this.tokens.keep({ navRoute: this.router.url });
    return this.complete(this.client.authorize(options));
  }

  async refreshToken(signal: AbortSignal): Promise<TokenResponse> {
    const { accessToken, expiresIn, refreshToken, idToken } = this.shell.inside
      ? await this.device.renew(this.config.getConfig()!, signal)
      : await this.client.renew();
    // In a browser it is the token of whoever has signed in at the provider last, for whatever app.
    const [holder, own] = [subjectOf(idToken), subjectOf(this.tokens.idToken)];
    if (holder && own && holder !== own) throw refusal;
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

  /** Otherwise this window would write its tokens back, or send the driver's scans in somebody else's name. */
  private giveWay(): void {
    this.tokens.signIn++;
    this.store.dispatch(AuthRefreshFehlgeschlagenAction({ error: null }));
    restartApp();
  }

  private async take(read: (signal: AbortSignal) => Promise<SignInResult | null>): Promise<void> {
    this.answers.update((count) => count + 1);
    // The page that was asked for stays closed meanwhile. The login page tells what is going on.
    const tell = () => void (this.signedIn() || this.navigation.open('anmelden', null));
    const silence = setTimeout(tell, longestSilence);
    await this.complete(withinAMinute(read));
    clearTimeout(silence);
    this.answers.update((count) => count - 1);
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
      void askAgain();
      // Whoever is at work stays there: he can scan, and try again when the line is better.
      if (isCurrent() && !this.signedIn()) this.store.dispatch(AuthLoginFehlgeschlagenAction({ error }));
    }
  }

  private setSession(accessToken: string, { expiresIn, refreshToken, idToken }: SignInResult): void {
    const { zugriff, idToken: former } = this.tokens;
    const isSamePerson = !!former && subjectOf(idToken) === subjectOf(former);
    this.tokens.setLoadedToken({
      access_token: accessToken,
      expires_in: expiresIn ?? 0,
      refresh_token: refreshToken,
    });
    // The line may end here: whoever has only signed in again works on with the rights that he had.
    this.tokens.keep({ idToken, zugriff: isSamePerson ? zugriff : null });
    const { signIn } = this.tokens;
    // Perhaps another driver has taken the phone over: the former one's rights end before his begin.
    if (this.signedIn())
      this.store.dispatch(
        isSamePerson ? ZugriffeLadenAction() : AuthRefreshFehlgeschlagenAction({ error: null }),
      );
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

import { Injectable } from '@angular/core';
import { Browser } from '@capacitor/browser';
import type { Authentication } from 'auth0-js';
import type { Auth0Config } from './auth0-config';
import { type SignInOptions, type SignInResult, answerOf } from './identity-client';

interface Pending {
  state: string;
  resolve(answer: URLSearchParams): void;
}

/**
 * The sign-in inside the phone's shell. It runs in the system browser, whose address bar the driver can trust,
 * and comes back through an address of the app's own scheme. Other apps can claim that scheme: the code in the
 * address is worth nothing without the verifier, which never leaves the app (PKCE).
 */
@Injectable({ providedIn: 'root' })
export class DeviceSignIn {
  private pending: Pending | null = null;

  async signIn(config: Auth0Config, options: SignInOptions): Promise<SignInResult> {
    const client = await tokenClient(config);
    const redirectUri = deviceAddress(config);
    const state = randomText();
    const codeVerifier = randomText();
    const proof = { codeChallenge: await challenge(codeVerifier), codeChallengeMethod: 'S256' };
    const way = { responseType: 'code', redirectUri, state };
    const url = client.buildAuthorizeUrl({ ...way, scope: config.scope, ...proof, ...options });

    const answered = new Promise<URLSearchParams>((resolve) => (this.pending = { state, resolve }));
    await Browser.open({ url });
    const answer = await answered;
    if (answer.has('error')) throw { error: answer.get('error') };
    return answerOf((callback) =>
      client.oauthToken(
        { grantType: 'authorization_code', code: answer.get('code'), codeVerifier, redirectUri },
        callback,
      ),
    );
  }

  /**
   * Renews with the refresh token. The hidden page that renews in a browser would need the provider's session,
   * and inside the shell that lives in the system browser: a day after the sign-in nothing would get through.
   */
  async renew(config: Auth0Config, refreshToken: string): Promise<SignInResult> {
    const client = await tokenClient(config);
    return answerOf((callback) => client.oauthToken({ grantType: 'refresh_token', refreshToken }, callback));
  }

  /** Takes an address that the app was opened with. Only the answer to the latest sign-in counts. */
  takeAnswer(address: string): void {
    void Browser.close().catch(() => undefined);
    const answer = new URL(address).searchParams;
    if (!this.pending || this.pending.state !== answer.get('state')) return;
    this.pending.resolve(answer);
    this.pending = null;
  }

  /** Ends the session that the system browser holds, or the next driver would be signed in as this one. */
  async signOut(logoutAddress: string): Promise<void> {
    this.pending = null;
    await Browser.open({ url: logoutAddress });
  }
}

async function tokenClient({ domain, clientID }: Auth0Config): Promise<Authentication> {
  const { Authentication } = await import('auth0-js');
  return new Authentication({ domain, clientID });
}

/** Where the system browser leads back into the app after a sign-in and after a sign-out. */
export function deviceAddress({ packageIdentifier, domain }: Auth0Config): string {
  const host = domain.replace(/^https?:\/\//, '');
  return `${packageIdentifier}://${host}/gandro/${packageIdentifier}/callback`;
}

function base64Url(bytes: Uint8Array): string {
  return btoa(String.fromCharCode(...bytes))
    .replaceAll('+', '-')
    .replaceAll('/', '_')
    .replaceAll('=', '');
}

function randomText(): string {
  return base64Url(crypto.getRandomValues(new Uint8Array(32)));
}

async function challenge(verifier: string): Promise<string> {
  return base64Url(new Uint8Array(await crypto.subtle.digest('SHA-256', new TextEncoder().encode(verifier))));
}

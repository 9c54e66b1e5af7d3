import { Injectable, inject } from '@angular/core';
import { Browser } from '@capacitor/browser';
import type { Authentication } from 'auth0-js';
import type { Auth0Config } from './auth0-config';
import { type SignInOptions, type SignInResult, answerOf, refusal } from './identity-client';
import { TokenService } from './token.service';

/** Long enough for a forgotten password. */
const longestSignIn = 10 * 60_000;

/**
 * The sign-in inside the phone's shell. It runs in the system browser, whose address bar the driver can trust,
 * and comes back through an address of the app's own scheme. Other apps can claim that scheme: the code in the
 * address is worth nothing without the verifier, which never leaves the app (PKCE).
 */
@Injectable({ providedIn: 'root' })
export class DeviceSignIn {
  private readonly tokens = inject(TokenService);

  /** Opens the provider's page. The answer comes with an address, perhaps only after another start of the app. */
  async authorize(config: Auth0Config, options: SignInOptions): Promise<null> {
    const client = await tokenClient(config);
    const state = randomText();
    const codeVerifier = randomText();
    const proof = { codeChallenge: await challenge(codeVerifier), codeChallengeMethod: 'S256' };
    const way = { responseType: 'code', redirectUri: deviceAddress(config), state };
    const url = client.buildAuthorizeUrl({ ...way, scope: config.scope, ...proof, ...options });
    this.tokens.keep({ begunSignIn: { state, codeVerifier, begunAt: Date.now() } });
    await Browser.open({ url });
    return null;
  }

  /** Takes an address that the app was opened with. Only the answer to the latest sign-in counts, and only once. */
  async readAnswer(config: Auth0Config, address: string, signal: AbortSignal): Promise<SignInResult | null> {
    void Browser.close().catch(() => undefined);
    const answer = new URL(address).searchParams;
    const { begunSignIn } = this.tokens;
    if (!begunSignIn || begunSignIn.state !== answer.get('state')) return null;
    this.tokens.keep({ begunSignIn: null });
    const { codeVerifier, begunAt } = begunSignIn;
    if (Math.abs(Date.now() - begunAt) > longestSignIn) throw { error: 'timeout' };
    if (answer.has('error')) throw { error: answer.get('error') };
    const proof = { code: answer.get('code'), codeVerifier, redirectUri: deviceAddress(config) };
    return tokensFor(config, { grantType: 'authorization_code', ...proof }, signal);
  }

  /**
   * Renews with the refresh token. The hidden page that renews in a browser would need the provider's session, and
   * inside the shell that lives in the system browser: a day after the sign-in nothing would get through.
   */
  async renew(config: Auth0Config, signal: AbortSignal): Promise<SignInResult> {
    const { refreshToken } = this.tokens;
    if (!refreshToken) throw refusal;
    return tokensFor(config, { grantType: 'refresh_token', refreshToken }, signal);
  }

  /** Ends the session that the system browser holds, or the next driver would be signed in as this one. */
  async signOut(logoutAddress: string): Promise<void> {
    await Browser.open({ url: logoutAddress });
  }
}

async function tokenClient({ domain, clientID }: Auth0Config): Promise<Authentication> {
  const { Authentication } = await import('auth0-js');
  return new Authentication({ domain, clientID });
}

async function tokensFor(config: Auth0Config, proof: object, signal: AbortSignal): Promise<SignInResult> {
  const client = await tokenClient(config);
  signal.throwIfAborted();
  return answerOf((callback) => {
    // Its types keep quiet about the request that it returns.
    const request = client.oauthToken(proof, callback) as unknown as { abort(): void };
    // Arriving late, when the next renewal has used up the token, it would look like a thief's: the provider then ends
    // the whole sign-in.
    signal.addEventListener('abort', () => request.abort());
  });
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

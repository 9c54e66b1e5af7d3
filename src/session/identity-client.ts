import { Injectable, inject } from '@angular/core';
import type { Auth0UserProfile, WebAuth } from 'auth0-js';
import { appFile } from '../device/app-files';
import { Auth0ConfigService } from './auth0-config';

/** What the identity provider hands over at a sign-in and at a renewal. */
export interface SignInResult {
  accessToken?: string | null;
  expiresIn?: number | null;
  refreshToken?: string | null;
  idToken?: string | null;
}

export interface SignInOptions {
  /** Whoever is still signed in at the provider has to say anew who he is. */
  prompt?: 'login';
}

/** The profile fields that the app reads. */
export type Profile = Partial<Auth0UserProfile>;

const loadClient = appFile(() => import('auth0-js'));

type Callback<Result> = (error: unknown, result: Result) => void;

/**
 * Turns the identity client's callbacks into promises. They fail with the provider's code in `error` and nothing
 * else: the client's own failure holds the whole request, secrets included, and consoles are copied into reports.
 */
export function answerOf<Result>(call: (callback: Callback<Result>) => void): Promise<Result> {
  return new Promise((resolve, reject) =>
    call((failure, result) => {
      if (!failure) return resolve(result);
      const { error, code } = failure as { error?: string; code?: string | number };
      reject({ error: (error ?? code)?.toString() ?? null });
    }),
  );
}

const refusals = [
  'access_denied',
  'consent_required',
  'interaction_required',
  'invalid_grant',
  'login_required',
  'unauthorized',
];

/** Stands for the provider's, where asking it is of no use. */
export const refusal = { error: 'login_required' };

/** Whether the provider itself has refused, for good. Anything else can pass: a line that broke, a server that is down. */
export function isRefusal(failure: unknown): boolean {
  return refusals.includes((failure as { error?: string | null })?.error ?? '');
}

/** The identity provider's own web client. It checks state, nonce and signature of every answer. */
@Injectable({ providedIn: 'root' })
export class IdentityClient {
  private readonly config = inject(Auth0ConfigService);
  private client?: Promise<WebAuth>;

  /** Leaves the page for the provider's sign-in; the answer comes with the next start. */
  async authorize(options: SignInOptions): Promise<null> {
    (await this.loaded()).authorize(options);
    return null;
  }

  async readAnswer(hash: string): Promise<SignInResult | null> {
    const client = await this.loaded();
    return answerOf((callback) => client.parseHash({ hash }, callback));
  }

  async renew(): Promise<SignInResult> {
    const client = await this.loaded();
    return answerOf((callback) => client.checkSession({}, callback));
  }

  async profile(accessToken: string): Promise<Profile> {
    const client = await this.loaded();
    return answerOf((callback) => client.client.userInfo(accessToken, callback));
  }

  /** Address of the provider's sign-out, which leads on to `returnTo`. */
  async logoutAddress(returnTo: string): Promise<string> {
    const { clientID } = this.config.getConfig()!;
    return (await this.loaded()).client.buildLogoutUrl({ clientID, returnTo });
  }

  /** Removes what the client keeps for itself: a cookie for each sign-in or renewal that found no end. */
  forget(): void {
    for (const cookie of document.cookie.split('; ')) {
      const name = cookie.split('=')[0];
      if (/^_?(com\.)?auth0\./.test(name)) document.cookie = `${name}=; path=/; max-age=0`;
    }
  }

  /**
   * Loaded when it is first needed: a driver with a valid sign-in needs it at the next renewal only. All wait for the
   * same promise, and so go on in the order in which they came: a sign-out must find what a renewal has left.
   */
  private loaded(): Promise<WebAuth> {
    return (this.client ??= this.load().catch((error) => {
      this.client = undefined;
      throw error;
    }));
  }

  private async load(): Promise<WebAuth> {
    const { WebAuth } = await loadClient();
    const config = this.config.getConfig()!;
    return new WebAuth({ ...config, ...localIssuer(config.domain) });
  }
}

/** The client expects "https://" before every domain, and so the wrong issuer of a local identity provider. */
function localIssuer(domain: string) {
  if (!/^https?:/.test(domain)) return {};
  return {
    overrides: { __token_issuer: `${domain}/`, __jwks_uri: `${domain}/.well-known/jwks.json` },
  };
}

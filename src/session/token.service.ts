import { Injectable, inject, signal } from '@angular/core';
import { filter } from 'rxjs';
import type { Zugriff } from '../contract/records';
import { DurableRecords } from '../device/durable-records';
import { KeyValueStore } from '../device/key-value-store';

/** What a sign-in leaves in local storage, in the order in which it is read and deleted. */
const keys = {
  accessToken: 'Authentication::AccessToken',
  method: 'Authentication::Method',
  username: 'Authentication::Username',
  refreshToken: 'Authentication::RefreshToken',
  expiresAt: 'Authentication::TokenExpiresAt',
  userId: 'Authentication::UserId',
  idToken: 'Authentication::IdToken',
  userInfo: 'Authentication::UserInfo',
  navRoute: 'Authentication::NavRoute',
};

type Name = keyof typeof keys;
type Entries = { [Key in Name]?: (Key extends 'expiresAt' ? number : string) | null };

interface Values extends Entries {
  /** The user's access record, as the back end has told it last. */
  zugriff?: Zugriff | null;
  /** Nobody has signed in since the last sign-out. */
  signedOut?: boolean;
  begunSignIn?: BegunSignIn | null;
}

/** What the answer to a sign-in in the system browser needs. The phone may end the app before it comes. */
export interface BegunSignIn {
  state: string;
  codeVerifier: string;
  begunAt: number;
}

const names = Object.keys(keys) as Name[];
const renewalWindow = 2 * 60 * 1000;

export interface TokenResponse {
  access_token: string;
  /** Seconds from now. */
  expires_in: number;
  refresh_token?: string | null;
}

/** The provider's name for the person whose ID token it is; null where there is none. */
export function subjectOf(idToken: string | null | undefined): string | null {
  const claims = idToken?.split('.')[1];
  return claims ? JSON.parse(atob(claims.replaceAll('-', '+').replaceAll('_', '/'))).sub : null;
}

@Injectable({ providedIn: 'root' })
export class TokenService {
  private readonly storage = inject(KeyValueStore);
  private readonly durable = new DurableRecords<Values & { id: string }>('signIn');
  private readonly values = signal<Values>({});

  /** Another window has signed somebody in or out. */
  readonly replaced$ = this.storage
    .changedElsewhere<string>(keys.idToken)
    .pipe(filter((idToken) => idToken !== this.idToken));

  /**
   * Counts the sign-ins and sign-outs of this run. Whoever waits for the identity provider compares it before
   * and after: an answer that belongs to an earlier one must not be kept, or a signed-out user is back at the
   * next start.
   */
  signIn = 0;

  get accessToken(): string | null {
    return this.values().accessToken ?? null;
  }

  get refreshToken(): string | null {
    return this.values().refreshToken ?? null;
  }

  get idToken(): string | null {
    return this.values().idToken ?? null;
  }

  /** The page to open after the next sign-in. */
  get navRoute(): string | null {
    return this.values().navRoute ?? null;
  }

  /** A `UserInfo` record as JSON. */
  get userInfo(): string | null {
    return this.values().userInfo ?? null;
  }

  get zugriff(): Zugriff | null {
    return this.values().zugriff ?? null;
  }

  get signedOut(): boolean {
    return this.values().signedOut === true;
  }

  get begunSignIn(): BegunSignIn | null {
    return this.values().begunSignIn ?? null;
  }

  /** Whoever leaves the page before this has settled may find at the next start what was there before. */
  get saved(): Promise<void> | null {
    return this.durable.writing;
  }

  get hasToken(): boolean {
    return !!this.accessToken;
  }

  get isTokenExpired(): boolean {
    return this.endsWithin(0);
  }

  get willTokenExpireSoon(): boolean {
    return this.endsWithin(renewalWindow);
  }

  /**
   * Local storage reaches the disk seconds late: after a sudden end it would bring back a driver who has signed out,
   * or a refresh token that is used up. So the durable record counts, and the entries follow it.
   */
  async loadFromStorage(): Promise<void> {
    const stored: Record<string, unknown> = {};
    for (const name of names) stored[name] = await this.storage.get(keys[name]);
    this.values.set(stored);
    try {
      const [durable] = await this.durable.read();
      if (!durable) return;
      // A browser leaves for the sign-in before the disk has heard where to come back to.
      this.values.set({ ...durable, navRoute: this.navRoute });
      this.writeEntries(this.values());
    } catch (error) {
      console.error("TokenService:: the durable sign-in can't be read; local storage counts alone.", error);
    }
  }

  /** Removes every entry, one after the other; a refused removal ends it there. */
  async deleteFromStorage(): Promise<void> {
    this.signIn++;
    for (const name of names) {
      await this.storage.remove(keys[name]);
      this.values.update((values) => ({ ...values, [name]: null }));
    }
    this.keep({ zugriff: null });
  }

  /** Keeps values for this run and, without waiting for it, in the storage. An empty value removes its entry. */
  keep(values: Values): void {
    this.values.update((held) => ({ ...held, ...values }));
    this.durable.write({ ...this.values(), id: 'signIn' });
    this.writeEntries(values);
  }

  /** Takes the tokens of a new sign-in; null ends the present one. */
  setLoadedToken(token: TokenResponse | null): void {
    this.signIn++;
    if (token) this.keep({ ...tokenValues(token), refreshToken: token.refresh_token });
    else this.keep({ accessToken: null, refreshToken: null, username: null, expiresAt: null });
    this.keep({ zugriff: null, signedOut: !token, begunSignIn: null });
  }

  setRefreshedToken(token: TokenResponse): void {
    this.keep(tokenValues(token));
    // A provider may exchange the refresh token at every use; the old one is worth nothing then.
    if (token.refresh_token) this.keep({ refreshToken: token.refresh_token });
  }

  private writeEntries(values: Values): void {
    for (const name of names) {
      if (!(name in values)) continue;
      const key = keys[name];
      const value = values[name];
      const written = value ? this.storage.set(key, value) : this.storage.remove(key);
      written.catch((error) => console.error(`TokenService:: "${key}" could not be written.`, error));
    }
  }

  private endsWithin(milliseconds: number): boolean {
    const { expiresAt } = this.values();
    return !expiresAt || expiresAt - milliseconds < Date.now();
  }
}

function tokenValues({ access_token, expires_in }: TokenResponse): Values {
  return { accessToken: access_token, expiresAt: Date.now() + expires_in * 1000 };
}

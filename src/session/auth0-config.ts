import { HttpClient } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { TokenDisable } from '../state/app-config';

/** The identity provider's settings, as "assets/config/auth0.json" holds them. */
export interface Auth0Config {
  /** The tenant's host; one that begins with "http://" is a local identity provider. */
  domain: string;
  audience: string;
  clientID: string;
  /** Scheme of the addresses that lead back into the app. */
  packageIdentifier: string;
  redirectUri: string;
  logoutUri: string;
  responseType: string;
  scope: string;
}

@Injectable({ providedIn: 'root' })
export class Auth0ConfigService {
  private readonly http = inject(HttpClient);
  private config: Auth0Config | null = null;

  async loadConfig(): Promise<void> {
    const headers = { Authorization: TokenDisable };
    this.config = await firstValueFrom(this.http.get<Auth0Config>('assets/config/auth0.json', { headers }));
    // An empty file comes as null, and nobody could sign in.
    if (!this.config) throw new Error('"assets/config/auth0.json" is empty.');
  }

  /** Null until the file has been read, which is before the first screen. */
  getConfig(): Auth0Config | null {
    return this.config;
  }
}

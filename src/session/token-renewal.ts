import { Injectable, inject } from '@angular/core';
import { type Observable, from, of, throwError } from 'rxjs';
import { AuthService } from './auth.service';
import { isRefusal } from './identity-client';
import { TokenService } from './token.service';
import { withinAMinute } from './within-a-minute';

/** Gives out the access token, and renews it first when it runs out: once for everybody who asks meanwhile. */
@Injectable({ providedIn: 'root' })
export class TokenRenewal {
  private readonly tokens = inject(TokenService);
  private readonly auth = inject(AuthService);
  private renewal: Promise<string> | null = null;
  /**
   * A token that the back end has refused, whatever the phone's clock says. It stands until another one has been
   * accepted: a back end that refuses them all would otherwise get a renewal for each request.
   */
  private refused: string | null = null;

  /** Fails when there is none to be had. */
  usableToken(): Observable<string> {
    const { accessToken, isTokenExpired, willTokenExpireSoon } = this.tokens;
    if (!accessToken) return throwError(() => new Error('No token is held.'));
    const isOverdue = isTokenExpired || accessToken === this.refused;
    if (!isOverdue && (!willTokenExpireSoon || this.renewal)) return of(accessToken);
    return from(this.renew());
  }

  accept(): void {
    this.refused = null;
  }

  refuse(token = this.tokens.accessToken): void {
    if (token === this.tokens.accessToken) this.refused ??= token;
  }

  /** It goes on to its end, whatever becomes of the requests that wait for it. */
  private renew(): Promise<string> {
    return (this.renewal ??= withinAMinute((signal) => this.run(signal)).finally(
      () => (this.renewal = null),
    ));
  }

  private async run(signal: AbortSignal): Promise<string> {
    const { signIn, accessToken } = this.tokens;
    const token = await this.auth.refreshToken(signal).catch((failure) => {
      // Kept, they would be refused every 3 s for ever, and nobody would ask the driver to sign in again.
      if (isRefusal(failure) && accessToken === this.tokens.accessToken)
        this.tokens.keep({ accessToken: null, refreshToken: null, expiresAt: null });
      throw failure;
    });
    if (signIn !== this.tokens.signIn) throw new Error('The renewal belongs to an earlier sign-in.');
    if (!token.access_token) throw new Error('The renewal brought no token.');
    this.tokens.setRefreshedToken(token);
    return token.access_token;
  }
}

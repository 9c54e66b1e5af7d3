import type { HttpInterceptorFn, HttpRequest } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { type Observable, catchError, firstValueFrom, from, switchMap, throwError, timeout } from 'rxjs';
import { ConnectionStatus, NetworkService } from '../device/network';
import { TokenDisable } from '../state/app-config';
import { AuthService } from './auth.service';
import { TokenService } from './token.service';

/** A connection that broke off in a cellar can stay silent for a quarter of an hour, and every request with it. */
const renewalTimeout = 60_000;

/** Renews the access token, once for everybody who asks meanwhile. */
@Injectable({ providedIn: 'root' })
class TokenRenewal {
  private readonly tokens = inject(TokenService);
  private readonly auth = inject(AuthService);
  private renewal: Promise<string> | null = null;

  get running(): boolean {
    return this.renewal !== null;
  }

  /** The new token. The renewal goes on to its end, whatever becomes of the requests that wait for it. */
  renew(): Promise<string> {
    return (this.renewal ??= firstValueFrom(from(this.run()).pipe(timeout(renewalTimeout))).finally(
      () => (this.renewal = null),
    ));
  }

  private async run(): Promise<string> {
    const { signIn } = this.tokens;
    const token = await this.auth.refreshToken();
    if (signIn !== this.tokens.signIn) throw new Error('The renewal belongs to an earlier sign-in.');
    if (!token.access_token) throw new Error('The renewal brought no token.');
    this.tokens.setRefreshedToken(token);
    return token.access_token;
  }
}

/**
 * Puts the bearer token on every request to another host and renews it when it is about to expire. Without a
 * usable token a request is not sent; it fails with the text "NOTOKEN".
 */
export const authInterceptor: HttpInterceptorFn = (request, next) => {
  const withoutToken =
    request.headers.get('Authorization') === TokenDisable ||
    request.url.includes('./assets/i18n') ||
    request.url.startsWith('/');
  if (withoutToken) return next(request);

  const tokens = inject(TokenService);
  const renewal = inject(TokenRenewal);
  const network = inject(NetworkService);
  const fail = () => noToken(network);

  if (!tokens.hasToken) return fail();
  if (!tokens.willTokenExpireSoon || (renewal.running && !tokens.isTokenExpired)) {
    return next(addToken(request, tokens.accessToken!));
  }
  return from(renewal.renew()).pipe(
    // Before the request goes out: what the back end answers must reach the caller as it is.
    catchError(fail),
    switchMap((token) => next(addToken(request, token))),
  );
};

function addToken(request: HttpRequest<unknown>, token: string): HttpRequest<unknown> {
  return request.clone({
    setHeaders: {
      Authorization: `Bearer ${token}`,
      'Cache-Control': 'no-cache, no-store',
      Pragma: 'no-cache',
      Expires: '0',
      Date: localMoment(new Date()),
    },
  });
}

/** After the point minute and second once more, not milliseconds. */
function localMoment(now: Date): string {
  const two = (value: number) => String(value).padStart(2, '0');
  const [minute, second] = [now.getMinutes(), now.getSeconds()];
  const day = `${now.getFullYear()}-${two(now.getMonth() + 1)}-${two(now.getDate())}`;
  return `${day} ${two(now.getHours())}:${minute}:${second}.${minute}${second}`;
}

function noToken(network: NetworkService): Observable<never> {
  const online = network.getCurrentNetworkStatus() === ConnectionStatus.Online;
  console.warn(
    `authInterceptor:: Kein gültiges erneuertes Token vorhanden.${online ? '' : ' Keine WLAN- oder Internetverbindung'}`,
  );
  return throwError(() => 'NOTOKEN');
}

import {
  type HttpErrorResponse,
  type HttpInterceptorFn,
  type HttpRequest,
  HttpResponse,
} from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { type Observable, catchError, firstValueFrom, from, switchMap, tap, throwError, timeout } from 'rxjs';
import { ConnectionStatus, NetworkService } from '../device/network';
import { TokenDisable } from '../state/app-config';
import { AuthService } from './auth.service';
import { isRefusal } from './identity-client';
import { TokenService } from './token.service';

/** A connection that broke off in a cellar can stay silent for a quarter of an hour, and every request with it. */
const renewalTimeout = 60_000;

/** Renews the access token, once for everybody who asks meanwhile. */
@Injectable({ providedIn: 'root' })
class TokenRenewal {
  private readonly tokens = inject(TokenService);
  private readonly auth = inject(AuthService);
  private renewal: Promise<string> | null = null;
  /**
   * A token that the back end has refused, whatever the phone's clock says. It stands until another one has been
   * accepted: a back end that refuses them all would otherwise get a renewal for each request.
   */
  private refused: string | null = null;

  get running(): boolean {
    return this.renewal !== null;
  }

  get isOverdue(): boolean {
    return this.tokens.isTokenExpired || this.tokens.accessToken === this.refused;
  }

  accept(): void {
    this.refused = null;
  }

  refuse(token: string): void {
    if (token === this.tokens.accessToken) this.refused ??= token;
  }

  /** The new token. The renewal goes on to its end, whatever becomes of the requests that wait for it. */
  renew(): Promise<string> {
    return (this.renewal ??= firstValueFrom(from(this.run()).pipe(timeout(renewalTimeout))).finally(
      () => (this.renewal = null),
    ));
  }

  private async run(): Promise<string> {
    const { signIn, accessToken } = this.tokens;
    const token = await this.auth.refreshToken().catch((failure) => {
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
  const send = (token: string) =>
    next(addToken(request, token)).pipe(
      tap({
        next: (event) => event instanceof HttpResponse && renewal.accept(),
        error: ({ status }: HttpErrorResponse) => status === 401 && renewal.refuse(token),
      }),
    );

  if (!tokens.hasToken) return fail();
  if (!renewal.isOverdue && (!tokens.willTokenExpireSoon || renewal.running))
    return send(tokens.accessToken!);
  return from(renewal.renew()).pipe(
    // Before the request goes out: what the back end answers must reach the caller as it is.
    catchError(fail),
    switchMap(send),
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

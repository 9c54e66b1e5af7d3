import {
  type HttpErrorResponse,
  type HttpInterceptorFn,
  type HttpRequest,
  HttpResponse,
} from '@angular/common/http';
import { inject } from '@angular/core';
import { type Observable, catchError, switchMap, tap, throwError } from 'rxjs';
import { ConnectionStatus, NetworkService } from '../device/network';
import { TokenDisable } from '../state/app-config';
import { TokenRenewal } from './token-renewal';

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

  const renewal = inject(TokenRenewal);
  const network = inject(NetworkService);
  return renewal.usableToken().pipe(
    // Before the request goes out: what the back end answers must reach the caller as it is.
    catchError(() => noToken(network)),
    switchMap((token) =>
      next(addToken(request, token)).pipe(
        tap({
          next: (event) => event instanceof HttpResponse && renewal.accept(),
          error: ({ status }: HttpErrorResponse) => status === 401 && renewal.refuse(token),
        }),
      ),
    ),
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

import { HttpClient, HttpEventType, HttpParams } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { type Observable, filter, map, timeout } from 'rxjs';
import { type Operation, packages } from '../contract/operations';
import { getConfig } from '../state/app-config';
import { readable } from '../state/readable';

type Given = Record<string, unknown>;

/**
 * A call that is never answered would hold up every scan behind it, and its tour would never be loaded. An answer that
 * trickles in is no silence: on a poor line a large tour takes longer than this, and asked for anew it would never come.
 */
const longestSilence = 60_000;

/** Sends any operation of the back end, as its row describes it. */
@Injectable({ providedIn: 'root' })
export class BackendClient {
  private readonly http = inject(HttpClient);
  private readonly config = inject<Store<object>>(Store).selectSignal(getConfig);

  /**
   * `request` is the operation's request action or any record with its fields. The answer's body comes once, or
   * the stream fails with the HTTP client's error.
   *
   * A missing path parameter throws here and now, before there is a stream that could fail: a caller that only
   * watches the stream never hears of it.
   */
  send(operation: Operation, request: Given = {}): Observable<unknown> {
    const url = `${this.baseAddress(operation)}/vexo/api/${packages[operation.package].root}${path(operation, request)}`;
    const accept = { Accept: 'application/json' };
    const told = { observe: 'events', reportProgress: true } as const;
    const headers = { ...accept, 'Content-Type': 'application/json-patch+json' };
    const events =
      operation.record === null
        ? this.http.get(url, { ...told, headers: accept, params: paging(operation, request) })
        : this.http.post(url, request[operation.record], { ...told, headers });
    return events.pipe(
      timeout({ each: longestSilence }),
      filter((event) => event.type === HttpEventType.Response),
      map(({ body }) => readable(body, operation.name)),
    );
  }

  /**
   * Without a configured address the request goes to the app's own origin, where it fails visibly: a built-in
   * address would send data and the token to somebody else's back end.
   */
  private baseAddress({ package: name }: Operation): string {
    const config = this.config();
    return (config?.apiUrl === '' ? config[packages[name].ownUrl] : config?.apiUrl) || '';
  }
}

function path({ name, path, params }: Operation, request: Given): string {
  return params.reduce((result, param) => {
    const value = request[param];
    const call = `when calling ${name[0].toLowerCase()}${name.slice(1)}.`;
    if (value === null || value === undefined) {
      throw new Error(`Required parameter ${param} was null or undefined ${call}`);
    }
    // The browser would fold these segments away, and the request would reach another operation.
    if (value === '.' || value === '..')
      throw new Error(`Required parameter ${param} was "${value}" ${call}`);
    return result.replace(`{${param}}`, () => encodeURIComponent(String(value)));
  }, path);
}

function paging({ paged }: Operation, request: Given): HttpParams {
  const names = paged ? ['page', 'page_size', 'continuation_token'] : [];
  const given = names.filter((name) => request[name] !== undefined);
  return new HttpParams({
    fromObject: Object.fromEntries(given.map((name) => [name, String(request[name])])),
  });
}

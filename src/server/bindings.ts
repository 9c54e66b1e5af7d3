import { HttpErrorResponse } from '@angular/common/http';
import { inject } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import type { Action } from '@ngrx/store';
import {
  EMPTY,
  NEVER,
  type Observable,
  catchError,
  defer,
  map,
  mergeMap,
  of,
  takeUntil,
  startWith,
  switchMap,
  tap,
  timer,
} from 'rxjs';
import { type Operation, operations } from '../contract/operations';
import { AuthLogoutAction, AuthRefreshFehlgeschlagenAction } from '../session/auth';
import { bindingActions, requestFields } from '../state/binding-actions';
import {
  type RequestAction,
  type RequestError,
  RequestMethod,
  RequestType,
} from '../state/fenro-manager-requests';
import { BackendClient } from './backend-client';
import { CommunicationService } from './communication.service';
import { FenroManagerService } from './fenro-manager.service';

type Given = RequestAction & Record<string, unknown>;

/** A plain copy for actions and stored lists: the original breaks when it is frozen or written as text. */
function plainError(error: unknown): RequestError {
  if (typeof error === 'string') return error;
  if (!(error instanceof HttpErrorResponse)) return { message: (error as Error).message };
  const { status, statusText, url, message } = error;
  // Without an answer there is no body, only the browser's own event.
  return { status, statusText, url, message, error: status ? error.error : null };
}

function binding(row: Operation) {
  const client = inject(BackendClient);
  const communication = inject(CommunicationService);
  const manager = inject(FenroManagerService);
  const actions = bindingActions<object, Record<string, unknown>>(row);
  const fields = requestFields(row);
  const method = row.record ? RequestMethod.COMMAND : RequestMethod.QUERY;
  const send = (action: Given) => client.send(row, action);
  // A command is made ready only once the request manager knows it: whatever fails here, the scan is kept.
  const prepare = row.record ? (action: Given) => defer(() => send(action)) : send;

  return (action: Given): Observable<Action> => {
    const values = fields.map((name) => action[name]);
    const key = row.record ? action.type : action.type + values.map(String).join('');
    const request = values.length > 1 ? values : (values[0] ?? null);
    const context = { ...action, fenroManager: null };

    const fail = (error: unknown) => {
      console.error(error);
      return actions.failure({ ...context, payload: plainError(error) });
    };

    let call: Observable<unknown>;
    try {
      call = prepare(action);
    } catch (error) {
      // The request manager must not hear of it: it would send the incomplete query again for ever.
      return of(fail(error));
    }
    const sent = manager.callRequest(key, action, method, RequestType.Anfrage);
    if (!sent) return EMPTY;
    const asked = performance.now();
    return call.pipe(
      takeUntil(row.record ? manager.settledElsewhere$(sent) : NEVER),
      map((answer) => {
        communication.requestSucceded(answer, request, action['optPayload']);
        manager.checkRequest(key, sent, method, RequestType.Erfolgreich);
        const success = actions.success({ ...context, [row.result ?? 'result']: answer });
        // What the back end has accepted since then, the answer to a query may lack.
        return row.record ? success : { ...success, asked };
      }),
      catchError((error: unknown) => {
        const failure = fail(error);
        communication.requestError(failure.payload, request, action['optPayload']);
        manager.checkRequest(key, sent, method, RequestType.Fehler, failure.payload);
        return of(failure);
      }),
    );
  };
}

/** Each request action of these operations passes the request manager on its way out. */
function requestsOf(rows: readonly Operation[]): Observable<Action> {
  const answers = new Map(rows.map((row) => [bindingActions(row).request.type, binding(row)]));
  return inject(Actions).pipe(
    mergeMap((action: Action) => answers.get(action.type)?.(action as Given) ?? EMPTY),
  );
}

const registered = operations.filter((row) => row.registered);

export const storeBindings = {
  requests$: createEffect(() => requestsOf(registered.filter((row) => row.package !== 'zugriff')), {
    functional: true,
  }),
  /** What waits since the last run may leave its list only once somebody is there to send it. */
  openQueues$: createEffect(
    () => {
      const manager = inject(FenroManagerService);
      return timer(0).pipe(tap(() => manager.openQueues()));
    },
    { functional: true, dispatch: false },
  ),
};

export const accessBinding = {
  request$: createEffect(
    () => {
      const requests$ = requestsOf(registered.filter((row) => row.package === 'zugriff'));
      // An answer that came after the sign-out would give the next driver the former one's rights.
      const signOut$ = inject(Actions).pipe(
        ofType(AuthLogoutAction, AuthRefreshFehlgeschlagenAction),
        startWith(null),
      );
      return signOut$.pipe(switchMap(() => requests$));
    },
    { functional: true },
  ),
};

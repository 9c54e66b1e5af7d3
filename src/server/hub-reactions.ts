import { inject } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { filter, map, tap } from 'rxjs';
import { AuthLoginErfolgreichAction, AuthLogoutErfolgreichAction, getIsLoggedIn } from '../session/auth';
import { AppConfigGeladenAction, getConfig } from '../state/app-config';
import { WebsocketStartAction, WebsocketStopAction, WebsocketVerbundenAction } from '../state/hub';
import { CommandFailedAction } from '../state/hub-notifications';
import { WebsocketService } from './hub-connection';
import { AppWebsocketService } from './hub-notifications';

/** Whether the hub was last asked to start or to stop. Nothing here reads it; it is for those who look for a fault. */
function note(started: boolean): void {
  try {
    localStorage.setItem('tesk_websocket_connect', String(started));
  } catch (error) {
    // A full storage must not keep the driver from the back end's confirmations.
    console.error('hubReactions:: the start could not be noted.', error);
  }
}

/** Connects the push hub once the configuration is loaded and a user is signed in; lets it go at sign-out. */
export const hubReactions = {
  askForStart$: createEffect(
    (actions = inject(Actions)) =>
      actions.pipe(
        ofType(AppConfigGeladenAction, AuthLoginErfolgreichAction),
        map(() => WebsocketStartAction()),
      ),
    { functional: true },
  ),

  start$: createEffect(
    () => {
      // Made here, so that it has registered its names before there is any connection.
      inject(AppWebsocketService);
      const hub = inject(WebsocketService);
      const store = inject<Store<object>>(Store);
      const config = store.selectSignal(getConfig);
      const signedIn = store.selectSignal(getIsLoggedIn);
      return inject(Actions).pipe(
        ofType(WebsocketStartAction),
        tap(() => {
          note(true);
          const wsPath = config()?.wsEndpoint;
          if (!config() || wsPath === null) return;
          hub.wsPath = wsPath;
          if (signedIn()) hub.start();
        }),
      );
    },
    { functional: true, dispatch: false },
  ),

  connected$: createEffect(
    (hub = inject(WebsocketService)) =>
      hub.started$.pipe(
        filter((stands) => stands),
        map(() => WebsocketVerbundenAction()),
      ),
    { functional: true },
  ),

  stop$: createEffect(
    (actions = inject(Actions), hub = inject(WebsocketService)) =>
      actions.pipe(
        ofType(WebsocketStopAction, AuthLogoutErfolgreichAction),
        tap(({ type }) => {
          if (type === WebsocketStopAction.type) note(false);
          hub.stop();
        }),
      ),
    { functional: true, dispatch: false },
  ),

  logFailedCommand$: createEffect(
    (actions = inject(Actions)) =>
      actions.pipe(
        ofType(CommandFailedAction),
        tap(({ payload }) => console.log('COMMAND.FAILED', payload)),
      ),
    { functional: true, dispatch: false },
  ),
};

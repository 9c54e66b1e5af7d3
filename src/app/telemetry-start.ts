/*
 * Starts telemetry once the app configuration brings a key, then times each navigation from its
 * start to its end and reports it as a page view.
 */
import { inject } from '@angular/core';
import {
  NavigationCancel,
  NavigationEnd,
  NavigationError,
  NavigationSkipped,
  NavigationStart,
  Router,
} from '@angular/router';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { filter, map, switchMap, take, tap } from 'rxjs';
import { Telemetry } from '../device/telemetry';
import { AppConfigGeladenAction } from '../state/app-config';

/**
 * A navigation that is cancelled, fails or is skipped ends as well; without these the timing would
 * go on waiting.
 */
const isEnd = (event: unknown) =>
  [NavigationEnd, NavigationCancel, NavigationError, NavigationSkipped].some((end) => event instanceof end);

export const telemetryReactions = {
  /** Telemetry starts with the configured key and reports every navigation; without a key it stays off. */
  start: createEffect(
    () => {
      const telemetry = inject(Telemetry);
      const router = inject(Router);
      // Router events are not replayed, so timing covers navigations that begin after the key has
      // come.
      return inject(Actions).pipe(
        ofType(AppConfigGeladenAction),
        map(({ payload }) => payload?.appInsightsInstrumentationKey),
        filter((key) => !!key),
        tap((key) => telemetry.start(key!)),
        switchMap(() => router.events),
        filter((event) => event instanceof NavigationStart),
        switchMap(({ url }) => {
          // A start at 200 and an end at 350 report 150 ms.
          const start = performance.now();
          return router.events.pipe(
            filter(isEnd),
            take(1),
            tap(() => telemetry.pageView(url, performance.now() - start)),
          );
        }),
      );
    },
    { functional: true, dispatch: false },
  ),
};

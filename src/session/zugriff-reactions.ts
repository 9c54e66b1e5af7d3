import { inject } from '@angular/core';
import { Router } from '@angular/router';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import type { Action } from '@ngrx/store';
import { map, mergeMap, tap } from 'rxjs';
import type { Zugriff } from '../contract/records';
import { BenutzerHatBerechtigungenAction, KeineBenutzerBerechtigungenAction } from '../state/actions';
import { GetZugriffAction, GetZugriffErfolgreichAction } from '../state/binding-actions';
import { ClearTourCommands } from '../state/entities';
import { ZugriffSetzenAction } from '../state/navi';
import { AuthLoginErfolgreichAction, AuthLogoutAction, AuthRefreshFehlgeschlagenAction } from './auth';
import { TokenService } from './token.service';
import { ZugriffGeladenAction, ZugriffItemGeladenAction, ZugriffeLadenAction } from './zugriff';
import type { Page } from '../state/pages';

export const keineBenutzerrechtePath: Page = 'dialoge/keine-benutzerrechte';

/** From the start of the app on. */
export const zugriffReactions = {
  keepForNextStart$: createEffect(
    (actions = inject(Actions), tokens = inject(TokenService)) =>
      actions.pipe(
        ofType(GetZugriffErfolgreichAction),
        tap(({ zugriff }) => tokens.keep({ zugriff })),
      ),
    { functional: true, dispatch: false },
  ),

  /** Until the back end has told the present ones. In a cellar it can't. */
  useKept$: createEffect(
    (actions = inject(Actions), tokens = inject(TokenService)) =>
      actions.pipe(
        ofType(AuthLoginErfolgreichAction),
        mergeMap(() =>
          tokens.zugriff ? [ZugriffItemGeladenAction({ key: 'LOGISTIK', item: tokens.zugriff })] : [],
        ),
      ),
    { functional: true },
  ),

  /** What a driver may do with the tour ends with his sign-in: the next one could start it in his place. */
  forgetTourRights$: createEffect(
    (actions = inject(Actions)) =>
      actions.pipe(
        ofType(AuthLogoutAction, AuthRefreshFehlgeschlagenAction),
        map(() => ClearTourCommands()),
      ),
    { functional: true },
  ),

  bcZugriffeLaden$: createEffect(
    (actions = inject(Actions)) =>
      actions.pipe(
        ofType(ZugriffeLadenAction),
        map(() => {
          console.log('ZugriffEffects - GetZugriffAction');
          // Past the request manager's lists: rights are wanted now, not once an older query has been answered.
          return GetZugriffAction({ fenroManager: { useCache: false } });
        }),
      ),
    { functional: true },
  ),

  bcZugriffGeladen$: createEffect(
    (actions = inject(Actions)) =>
      actions.pipe(
        ofType(ZugriffGeladenAction),
        map(({ key, zugriff }) => ZugriffSetzenAction({ key, value: zugriff })),
      ),
    { functional: true },
  ),
};

/** What a loaded access record leads to. `onPage`: the no-rights page is the one shown. */
export function evaluate(record: Zugriff | null, onPage: boolean): Action[] {
  if (!record?.ist_fahrer && !record?.ist_logistik_mitarbeiter) return [KeineBenutzerBerechtigungenAction()];
  const isManager = record.ist_logistik_leiter || record.ist_standort_logistik_verwalter;
  return [
    ...(isManager ? [ZugriffGeladenAction({ key: 'LOGISTIKVERWALTUNG', zugriff: true })] : []),
    ...(record.ist_logistik_mitarbeiter ? [ZugriffGeladenAction({ key: 'LOGISTIK', zugriff: true })] : []),
    ZugriffItemGeladenAction({ key: 'LOGISTIK', item: record }),
    ...(onPage ? [BenutzerHatBerechtigungenAction()] : []),
  ];
}

/** With the screen modules. */
export const zugriffEvaluation = {
  bcZugriffLogistik$: createEffect(
    (actions = inject(Actions), router = inject(Router)) =>
      actions.pipe(
        ofType(GetZugriffErfolgreichAction),
        mergeMap(({ zugriff }) => {
          const shown = router.routerState.snapshot.root.firstChild?.routeConfig?.path;
          return evaluate(zugriff, shown === keineBenutzerrechtePath);
        }),
      ),
    { functional: true },
  ),
};

import { inject } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { type Action, type ActionCreator, Store } from '@ngrx/store';
import { mergeMap, of, withLatestFrom } from 'rxjs';
import { GlobalStateEffectErrorAction } from '../state/actions';

type Decision<Creators extends readonly ActionCreator[]> = (
  action: ReturnType<Creators[number]>,
  state: object,
) => readonly Action[] | void;

/**
 * A reaction of the tour workflows: a plain synchronous decision from an action and the state it left to the
 * actions that follow. What the decision needs of the phone or the router it injects in `prepare`.
 *
 * A failure ends only the action at hand. `name` is reported with it, as a literal: production builds rename
 * classes and functions.
 */
export function reaction<const Creators extends readonly ActionCreator[]>(
  name: string,
  creators: Creators,
  prepare: () => Decision<Creators>,
) {
  return createEffect(
    () => {
      const decide = prepare();
      const store = inject<Store<object>>(Store);
      return inject(Actions).pipe(
        ofType(...(creators as unknown as [ActionCreator])),
        withLatestFrom(store),
        mergeMap(([action, state]) => {
          try {
            return decide(action as ReturnType<Creators[number]>, state) ?? [];
          } catch (error) {
            return of(GlobalStateEffectErrorAction({ payload: error, page: name }));
          }
        }),
      );
    },
    { functional: true },
  );
}

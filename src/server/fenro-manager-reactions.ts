/*
 * Offers each action of the store to the manager's react and dispatches the answers one after
 * another; an empty array dispatches nothing.
 */
import { inject } from '@angular/core';
import { Actions, createEffect } from '@ngrx/effects';
import { mergeMap } from 'rxjs';
import { FenroManagerService } from './fenro-manager.service';

export const fenroManagerReactions = {
  lists$: createEffect(
    () => {
      const manager = inject(FenroManagerService);
      return inject(Actions).pipe(mergeMap((action) => manager.react(action)));
    },
    { functional: true },
  ),
};

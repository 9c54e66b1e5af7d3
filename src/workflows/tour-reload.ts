import { inject } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { type Action, type ActionCreator, Store, createAction } from '@ngrx/store';
import { NEVER, mergeMap, switchMap, take, timer } from 'rxjs';
import { getAllKnownFrom } from '../state/accepted-commands';
import {
  GetContainerScanStandortTourFahrzeugNaechsteUiAction,
  GetContainerZyklusScanUiAction,
  GetTourUiAction,
} from '../state/actions';
import { getTourFahrzeugNaechste, getWerk } from '../state/selectors';

/**
 * For what only the back end's records can correct: a refused command, which the phone has shown as done, and a change
 * by somebody else while the driver's own commands wait.
 */
export const TourNeuLadenAction = createAction(
  '[SaubereWaescheState] Tour neu laden, sobald kein Command wartet',
);

/**
 * For what can wait. While the driver scans on, every answer lacks his latest scans: the whole tour would be loaded again
 * every few seconds, all day long.
 */
export const TourInPauseNeuLadenAction = createAction(
  '[SaubereWaescheState] Tour neu laden, sobald der Fahrer eine Pause macht',
);

export const wholeTour = () => [GetTourUiAction(), GetContainerZyklusScanUiAction()];

/** The home screen lists the site's next tours with their vehicles. */
export function nextTours(state: object, tourId?: string): Action[] {
  const isListed = !tourId || getTourFahrzeugNaechste(state).some((row) => row.tour_id === tourId);
  return isListed && getWerk(state) ? [GetContainerScanStandortTourFahrzeugNaechsteUiAction()] : [];
}

/** However often it is asked for until then, the tour is loaded once. `time` is on the phone's running clock. */
const reload = (creator: ActionCreator, time: (state: object) => number) =>
  createEffect(
    (actions = inject(Actions), store = inject<Store<object>>(Store)) =>
      actions.pipe(
        ofType(creator),
        switchMap(() =>
          store.select(time).pipe(
            // A command leaves its list a moment before it counts as accepted.
            switchMap((at) =>
              at === Infinity ? NEVER : timer(Math.max(0, Math.ceil(at - performance.now()))),
            ),
            take(1),
          ),
        ),
        switchMap(() => store.pipe(take(1))),
        mergeMap((state) => [...wholeTour(), ...nextTours(state)]),
      ),
    { functional: true },
  );

export const tourReloadReactions = {
  tourNeuLaden$: reload(TourNeuLadenAction, (state) => (getAllKnownFrom(state) === Infinity ? Infinity : 0)),
  tourInPauseNeuLaden$: reload(TourInPauseNeuLadenAction, getAllKnownFrom),
};

// @vitest-environment jsdom
import { TestBed } from '@angular/core/testing';
import { provideEffects } from '@ngrx/effects';
import { Store, provideState, provideStore } from '@ngrx/store';
import { expect, it, vi } from 'vitest';
import { acceptedCommandsFeature, acceptedCommandsReducer } from '../state/accepted-commands';
import { GetContainerZyklusScanUiAction, GetTourUiAction } from '../state/actions';
import { globalFeatureName } from '../state/app-state';
import { PostTourStartenErfolgreichAction } from '../state/binding-actions';
import { TeskFenroManagerFeature, reducers } from '../state/fenro-manager';
import { CommandQueueUpdateAction, CommandStackUpdateAction } from '../state/fenro-manager-actions';
import { type Request, byKey } from '../state/fenro-manager-requests';
import { appStateReducer } from '../state/global-app-state';
import { TourInPauseNeuLadenAction, TourNeuLadenAction, tourReloadReactions } from './tour-reload';

/**
 * The two loads that `wholeTour` dispatches, in its order. Every other action type is filtered out
 * before the comparison, so an extra load of the next tours would go unnoticed here.
 */
const tour: string[] = [GetTourUiAction.type, GetContainerZyklusScanUiAction.type];

// The last column holds what is loaded in the first 4999 ms after the last command is accepted,
// then what is loaded in the one millisecond after that.
it.each([
  ['once nothing waits', TourNeuLadenAction, [tour, []]],
  ['once the last command is 5 s old', TourInPauseNeuLadenAction, [[], tour]],
])('the tour is loaded again %s, and only once', (_, reload, loads) => {
  // The clock must be faked before the effects set a timer; otherwise `advanceTimersByTime` could
  // not move it.
  vi.useFakeTimers();
  // A root reducer fills this list, so it also catches what the effects dispatch.
  const seen: string[] = [];
  TestBed.configureTestingModule({
    providers: [
      provideStore({ seen: (_ = 0, { type }) => seen.push(type) }),
      provideState(TeskFenroManagerFeature, reducers),
      provideState(acceptedCommandsFeature, acceptedCommandsReducer),
      provideState(globalFeatureName, appStateReducer),
      provideEffects(tourReloadReactions),
    ],
  });
  const store = TestBed.inject(Store);
  const command = { key: 'x', action: { type: 'x' } } as Request;
  const wait = (...commandQueue: Request[]) => store.dispatch(CommandQueueUpdateAction({ commandQueue }));
  const send = () => store.dispatch(CommandStackUpdateAction({ commandStack: byKey([command]) }));
  const accept = () => {
    store.dispatch(CommandStackUpdateAction({ commandStack: byKey([]) }));
    store.dispatch({ type: PostTourStartenErfolgreichAction.type });
  };
  // `splice(0)` empties the list, so a call reports only the loads since the call before.
  const loadsAfter = (time: number) => {
    vi.advanceTimersByTime(time);
    return seen.splice(0).filter((type) => tour.includes(type));
  };
  wait(command);
  store.dispatch(reload());
  store.dispatch(reload());
  // A refused command stays in flight for a while: loaded by then, the tour would be shown with it.
  send();
  wait();
  expect(loadsAfter(10_000)).toEqual([]);
  // No time passes between these three steps, so even a timer of 0 ms set by the first acceptance
  // is dropped when the next command goes out.
  accept();
  send();
  accept();
  expect([loadsAfter(4999), loadsAfter(1)]).toEqual(loads);
  expect(loadsAfter(10_000)).toEqual([]);
  vi.useRealTimers();
});

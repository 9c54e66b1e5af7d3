// @vitest-environment jsdom
import { createEnvironmentInjector, EnvironmentInjector } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Store, provideStore } from '@ngrx/store';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { ContainerScanUiAction, GlobalWerkSetzenUiAction } from './actions';
import { GetTourAction, GetTourErfolgreichAction, GetZyklusErfolgreichAction } from './binding-actions';
import { provideGlobalAppState } from './global-app-state';
import { getLastContainerScanNumber, getTour, getTourLoading, getWerk, getZyklen } from './selectors';
import { loaded, stateAfter } from './testing/tour';

function start() {
  TestBed.configureTestingModule({ providers: [provideStore(), provideGlobalAppState()] });
  return TestBed.inject<Store<object>>(Store);
}

describe('GlobalAppState', () => {
  // Nothing is written: a write that waits for its frame would find the test's storage gone.
  beforeEach(() => void vi.stubGlobal('requestAnimationFrame', () => 0));
  afterEach(() => {
    vi.unstubAllGlobals();
    localStorage.clear();
  });

  it('keeps the last scan when a further screen module registers it', () => {
    localStorage.setItem('daten', '{"werk":{"werkId":"W1","standortId":"S1"},"lastContainerScan":"111111"}');
    const store = start();
    expect(store.selectSignal(getWerk)()?.werkId).toBe('W1');
    store.dispatch(ContainerScanUiAction({ payload: '222222' }));
    createEnvironmentInjector([provideGlobalAppState()], TestBed.inject(EnvironmentInjector));
    store.dispatch(GlobalWerkSetzenUiAction({ standortId: 'S2', werkId: 'W2' }));
    expect(store.selectSignal(getLastContainerScanNumber)()).toBe('222222');
  });

  it('takes only the answer that was asked for last', () => {
    const store = start();
    const answer = (tourId: string) =>
      store.dispatch(GetTourErfolgreichAction({ tourId, tour: { tour_id: tourId } as never }));
    const held = () => store.selectSignal(getTour)()?.tour_id;
    answer('T0');
    expect(held()).toBe('T0');
    store.dispatch(GetTourAction({ tourId: 'T1' }));
    store.dispatch(GetTourAction({ tourId: 'T2' }));
    answer('T1');
    expect([held(), store.selectSignal(getTourLoading)()]).toEqual(['T0', true]);
    answer('T2');
    store.dispatch(GetTourAction({ tourId: 'T1', fenroManager: { useCache: false } }));
    answer('T1');
    expect([held(), store.selectSignal(getTourLoading)()]).toEqual(['T2', false]);
  });

  it("takes a single cycle only into its own tour's containers", () => {
    const single = (container_nummer: string, ...tour_id_liste: string[]) =>
      GetZyklusErfolgreichAction({
        containerZyklusId: 'Z',
        containerZyklusScan: { container_nummer, tour_id_liste } as never,
      });
    const state = stateAfter(
      GetTourAction({ tourId: 'T1' }),
      ...loaded(),
      single('900001', 'T1'),
      single('900002', 'T2'),
      single('200002', 'T2'),
    );
    const held = getZyklen(state);
    expect([!!held['900001'], !!held['900002']]).toEqual([true, false]);
    // A container that has left the tour is still brought up to date.
    expect(held['200002']?.tour_id_liste).toEqual(['T2']);
  });
});

// @vitest-environment jsdom
import { createEnvironmentInjector, EnvironmentInjector } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Store, provideStore } from '@ngrx/store';
import { afterEach, describe, expect, it } from 'vitest';
import { ContainerScanUiAction, GlobalWerkSetzenUiAction } from './actions';
import { GetTourAction, GetTourErfolgreichAction } from './binding-actions';
import { provideGlobalAppState } from './global-app-state';
import { getLastContainerScanNumber, getTour, getTourLoading, getWerk } from './selectors';

function start() {
  TestBed.configureTestingModule({ providers: [provideStore(), provideGlobalAppState()] });
  return TestBed.inject<Store<object>>(Store);
}

describe('GlobalAppState', () => {
  afterEach(() => {
    TestBed.resetTestingModule();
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
});

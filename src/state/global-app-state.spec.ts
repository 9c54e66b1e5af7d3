// @vitest-environment jsdom
import { createEnvironmentInjector, EnvironmentInjector } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Store, provideStore } from '@ngrx/store';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { ContainerScanUiAction, GlobalWerkSetzenUiAction, NeueTourWaehlenUiAction } from './actions';
import * as binding from './binding-actions';
import { ClearContainerZyklen, ClearTour } from './entities';
import { provideGlobalAppState } from './global-app-state';
import {
  getLastContainerScanNumber,
  getStandortState,
  getTour,
  getTourLoading,
  getWerk,
  getZyklen,
  getZyklenAll,
} from './selectors';
import { after, loaded, stateAfter } from './testing/tour';

/**
 * Fill `localStorage` before calling this: the stored copy is taken over when the feature starts,
 * and later changes to the storage would come too late for the test.
 */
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

  // No frame runs, so the storage still says 111111 while the store holds 222222. A reducer built
  // anew by the second registration would bring 111111 back; the one kept in the root injector
  // does not.
  it('keeps the last scan when a further screen module registers it', () => {
    localStorage.setItem('daten', '{"werk":{"werkId":"W1","standortId":"S1"},"lastContainerScan":"111111"}');
    const store = start();
    expect(store.selectSignal(getWerk)()?.werkId).toBe('W1');
    store.dispatch(ContainerScanUiAction({ payload: '222222' }));
    // Creating the injector runs the initializers of `provideState`, as opening a further screen
    // module would.
    createEnvironmentInjector([provideGlobalAppState()], TestBed.inject(EnvironmentInjector));
    // Gives the reducer one more run after the registration, before the scan is checked.
    store.dispatch(GlobalWerkSetzenUiAction({ standortId: 'S2', werkId: 'W2' }));
    expect(store.selectSignal(getLastContainerScanNumber)()).toBe('222222');
  });

  // `asLeft` resets `loading` alone; the stored tour stays usable.
  it('waits for nothing that the last run had asked for', () => {
    localStorage.setItem('api', '{"tour":{"entity":{"tour_id":"T1"},"loading":true,"loaded":true}}');
    const store = start();
    expect(store.selectSignal(getTourLoading)()).toBe(false);
    expect(store.selectSignal(getTour)()?.tour_id).toBe('T1');
  });

  // These texts are valid JSON of the wrong shape. In the last one no id has a record: "1" leads
  // to null, "2" and null to nothing, so the list has to come out empty.
  it.each([
    '[null]',
    '5',
    '{"zyklen":[null]}',
    '{"zyklen":null,"tour":7}',
    '{"zyklen":{"ids":null}}',
    '{"zyklen":{"ids":["1","2",null],"entities":{"1":null}}}',
  ])('starts with what can be read of a stored %s', (api) => {
    const report = vi.spyOn(console, 'error').mockReturnValue();
    localStorage.setItem('api', api);
    localStorage.setItem('daten', '{"lastContainerScan":"111111"}');
    const store = start();
    expect(store.selectSignal(getZyklenAll)()).toEqual([]);
    expect(store.selectSignal(getTour)()).toBeNull();
    // Stored under its own key, the scan must survive damage to `api`.
    expect(store.selectSignal(getLastContainerScanNumber)()).toBe('111111');
    expect(report.mock.calls.length).toBeGreaterThan(0);
  });

  // The 5 in place of a list makes the reducer throw. `unharmed` logs that once and runs the
  // action again under the failure type, which ends the loading and sets `fehler`.
  it('goes on after an answer that cannot be read, and tells the page that it has failed', () => {
    const report = vi.spyOn(console, 'error').mockReturnValue();
    const store = start();
    store.dispatch(binding.GetStandorteAction());
    store.dispatch(binding.GetStandorteErfolgreichAction({ array: 5 as never }));
    expect(store.selectSignal(getStandortState)()).toMatchObject({ ids: [], loading: false, fehler: true });
    expect(report).toHaveBeenCalledOnce();
    // An error that escaped a reducer would end the store's stream, so a further action has to get
    // through.
    store.dispatch(ContainerScanUiAction({ payload: '222222' }));
    expect(store.selectSignal(getLastContainerScanNumber)()).toBe('222222');
  });

  // T1 comes from storage, not from an action. The request for T0 must not even set `loading`,
  // since its answer is dropped and nothing would reset it.
  it('takes answers about the chosen tour alone, also when it was chosen before a restart', () => {
    localStorage.setItem('daten', '{"tourFahrzeug":{"tour_id":"T1"}}');
    const store = start();
    const answer = (tourId: string) =>
      store.dispatch(binding.GetTourErfolgreichAction({ tourId, tour: { tour_id: tourId } as never }));
    const held = () => store.selectSignal(getTour)()?.tour_id;
    // A query about an earlier one, which has waited for a line.
    store.dispatch(binding.GetTourAction({ tourId: 'T0', fenroManager: { useCache: true } }));
    answer('T0');
    expect([held(), store.selectSignal(getTourLoading)()]).toEqual([undefined, false]);
    answer('T1');
    expect(held()).toBe('T1');
    // With no tour chosen, even the answer for T1, accepted a moment ago, has to be dropped.
    store.dispatch(NeueTourWaehlenUiAction());
    store.dispatch(ClearTour());
    answer('T1');
    expect(held()).toBeUndefined();
  });

  // Each row has a query, the parameters it was once sent with, and an action after which that
  // question no longer counts. In the last row nothing replaces the question; it is just cleared.
  it.each([
    ['GetTourCommands', { tourId: 'T2' }, loaded()[0]],
    ['GetTourScanInfos', { tourId: 'T2' }, loaded()[0]],
    ['GetTourDataSet', { tourId: 'T2' }, loaded()[0]],
    [
      'GetTourFahrzeugNaechste',
      { standortId: '1' },
      GlobalWerkSetzenUiAction({ standortId: '2', werkId: 'W2' }),
    ],
    [
      'GetContainerZyklen',
      { containerNummer: '1' },
      binding.GetContainerZyklenAction({ containerNummer: '2' }),
    ],
    ['GetContainerZyklen', { containerNummer: '1' }, ClearContainerZyklen()],
  ] as const)('leaves a late outcome of %s for %o alone', (query, earlier, question) => {
    const state = stateAfter(question);
    for (const outcome of ['Erfolgreich', 'Fehler'] as const) {
      // The late action carries parameters but no data, so it has to be turned away before a slice
      // reads it.
      const late = binding[`${query}${outcome}Action`](earlier as never);
      // `toBe` asks for the same object: an equal copy would already make the selectors run again.
      expect(after(state, late).GlobalAppState).toBe(state.GlobalAppState);
    }
  });

  it('holds the containers of its tour when a single cycle comes', () => {
    const single = (container_nummer: string, container_zyklus_id: string, tourId: string) =>
      binding.GetZyklusErfolgreichAction({
        containerZyklusId: container_zyklus_id,
        containerZyklusScan: { container_nummer, container_zyklus_id, tour_id_liste: [tourId] } as never,
      });
    // With T1 loaded, Z1 names T1 and comes in, while Z2 names T2 and stays out. Z200002 is the
    // held cycle itself, now on T2, so it goes. Z3 is another cycle of container 200001, so the
    // held Z200001 stays.
    const state = stateAfter(
      ...loaded(),
      single('900001', 'Z1', 'T1'),
      single('900002', 'Z2', 'T2'),
      // Taken off the tour, and filled anew for another one.
      single('200002', 'Z200002', 'T2'),
      single('200001', 'Z3', 'T2'),
    );
    const cycleOf = (number: string) => getZyklen(state)[number]?.container_zyklus_id;
    expect(['900001', '900002', '200002', '200001'].map(cycleOf)).toEqual([
      'Z1',
      undefined,
      undefined,
      'Z200001',
    ]);
  });
});

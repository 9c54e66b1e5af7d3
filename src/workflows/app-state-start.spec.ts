import type { Action } from '@ngrx/store';
import { describe, expect, it } from 'vitest';
import type { Tour, TourFahrzeug } from '../contract/records';
import {
  GetContainerZyklusScanUiAction,
  GetTourUiAction,
  GlobalLagerplatzSetzenUiAction,
  GlobalTourFahrzeugSetzenUiAction,
  GlobalWerkSetzenUiAction,
  HomeQrCodeFahrzeugSetzenUiAction,
  TourFahrzeugNachtragenAction,
} from '../state/actions';
import {
  GetFahrzeugeErfolgreichAction,
  PostTourAnkommenAction,
  PostTourFahrzeugZuordnenAction,
  PostTourStartenAction,
} from '../state/binding-actions';
import { initialFenroManagerState } from '../state/fenro-manager';
import { getTour, getTourFahrzeug, getTourZyklen } from '../state/selectors';
import { after, loaded, stateAfter } from '../state/testing/tour';
import { chooseTour, chooseWerk, followVehicle, startApp } from './app-state-start';
import type { Step } from './steps';

const types = (steps: Step[]) => steps.map((step) => ('type' in step ? step.type : step.phone));
const isAction = (step: Step): step is Action => 'type' in step;
const drop = GlobalTourFahrzeugSetzenUiAction({ payload: null });

const row: TourFahrzeug = {
  tour_id: 'T9',
  tour_bezeichnung: 'Süd',
  tour_fahrzeug_id: 'F1',
  tour_ist_rueckfahrt: false,
  ist_gestartet: false,
  ist_angekommen: false,
  tour_ist_ausgeladen: false,
};

describe('app state start', () => {
  it('asks for the next tours only when a works is chosen', () => {
    const chosen = GlobalWerkSetzenUiAction({ standortId: 'S1', werkId: 'W1' });
    const always = [
      '[Zugriff] Zugriffe laden',
      '[LogistikContainerscanModul] GetStandorte laden',
      '[LogistikContainerscanModul] GetFahrzeuge laden',
    ];
    const tour = [GetTourUiAction.type, GetContainerZyklusScanUiAction.type];
    expect(types(startApp(stateAfter()))).toEqual([...always, ...tour]);
    expect(types(startApp(stateAfter(chosen)))).toEqual([
      ...always,
      '[AppState] ContainerScanStandortTourFahrzeugNächste laden',
      '[LogistikStammQueryModul] GetStandortAuslieferungsKunden laden',
      ...tour,
    ]);
  });

  it.each([
    ['EINLADEN', 'S1', true],
    ['EINLADEN', 'S2', false],
    ['UNTERWEGS', 'S1', false],
    ['UNTERWEGS', 'S2', true],
    ['AUSLADEN', 'S2', true],
  ] as const)('%s, works at %s: keeps the tour: %s', (phase, standortId, keeps) => {
    const steps = chooseWerk(stateAfter(...loaded('shuttle', phase)), { standortId });
    expect(steps.slice(1)).toEqual(keeps ? [] : [drop]);
  });

  const place = { standort_id: 'S2', werk_id: 'W3', lagerplatz_id: 'P1' };
  const arrived = { ist_gestartet: true, ist_angekommen: true };
  it.each([
    ['not started', {}, null, 'saubere-waesche/tour'],
    ['on the road', { ist_gestartet: true }, null, 'saubere-waesche/dialoge/tour-gestartet'],
    ['arrived, no storage place', arrived, null, 'saubere-waesche/dialoge/kein-lagerplatz-gescannt'],
    [
      'arrived, works from the list',
      arrived,
      { ...place, lagerplatz_id: null },
      'saubere-waesche/dialoge/kein-lagerplatz-gescannt',
    ],
    ['arrived, storage place', arrived, place, 'saubere-waesche/tour'],
    ['unloaded', { ...arrived, tour_ist_ausgeladen: true }, place, undefined],
  ])('leads on from a tour that is %s', (_, phase, payload, page) => {
    const state = stateAfter(GlobalLagerplatzSetzenUiAction({ payload }));
    const opened = chooseTour(state, { payload: { ...row, ...phase } }).find((step) => 'phone' in step);
    expect(opened && 'path' in opened ? opened.path.join('/') : undefined).toBe(page);
  });

  // Without a line the next tours are as old as the last list, and the phone's own tour has gone on.
  it.each([
    ['EINLADEN', 'saubere-waesche/tour'],
    ['UNTERWEGS', 'saubere-waesche/dialoge/tour-gestartet'],
    ['AUSLADEN', 'saubere-waesche/dialoge/kein-lagerplatz-gescannt'],
  ] as const)('leads on from where the phone has the tour: %s', (phase, page) => {
    const array = [{ kennzeichen: 'KN-VX 2', fahrzeug_id: 'F2' }];
    const state = stateAfter(
      ...loaded('shuttle', phase),
      GetFahrzeugeErfolgreichAction({ array }),
      HomeQrCodeFahrzeugSetzenUiAction({ payload: { kennzeichen: 'KN-VX 2' } }),
    );
    const steps = chooseTour(state, { payload: { ...row, tour_id: 'T1' } });
    expect(steps.find((step) => 'phone' in step)).toMatchObject({ path: [page] });
    expect(types(steps).includes(PostTourFahrzeugZuordnenAction.type)).toBe(phase === 'EINLADEN');
  });

  it.each([
    ['start', PostTourStartenAction, 'saubere-waesche/dialoge/tour-gestartet'],
    ['arrival', PostTourAnkommenAction, 'saubere-waesche/dialoge/kein-lagerplatz-gescannt'],
  ])('leads on from a %s that waits, also after a detour to another tour', (_, command, page) => {
    const action = command({ tourStandortRequest: { tour_id: 'T9' } as never });
    const fenroManager = { ...initialFenroManagerState, commandQueue: [{ action }] };
    const state = { ...stateAfter(...loaded()), TeskFenroManager: { fenroManager } };
    expect(chooseTour(state, { payload: row }).find((step) => 'phone' in step)).toMatchObject({
      path: [page],
    });
  });

  const scanned = (kennzeichen: string) => HomeQrCodeFahrzeugSetzenUiAction({ payload: { kennzeichen } });
  it.each([
    ['another vehicle', scanned('KN-VX 2'), {}, true],
    ['the vehicle that the tour has', scanned('KN-VX 1'), {}, false],
    ['a vehicle outside the fleet', scanned('constructor'), {}, false],
    ['another vehicle for a started tour', scanned('KN-VX 2'), { ist_gestartet: true }, false],
  ])('scanned before: %s', (_, scan, phase, assigns) => {
    const fleet = GetFahrzeugeErfolgreichAction({
      array: [
        { kennzeichen: 'KN-VX 1', fahrzeug_id: 'F1' },
        { kennzeichen: 'KN-VX 2', fahrzeug_id: 'F2' },
      ],
    });
    const steps = chooseTour(stateAfter(fleet, scan), { payload: { ...row, ...phase } });
    const sent = steps.filter(isAction).slice(0, 2);
    const assigned = [
      PostTourFahrzeugZuordnenAction({
        tourFahrzeugRequest: { fahrzeug_id: 'F2', tour_id: 'T9', timestamp_utc: expect.any(String) },
      }),
      HomeQrCodeFahrzeugSetzenUiAction({ payload: null }),
    ];
    if (assigns) expect(sent).toEqual(assigned);
    else expect(types(sent)).not.toContain(PostTourFahrzeugZuordnenAction.type);
  });

  it('makes up for an assigning that the battery took from the chosen tour, at the start and with the choice', () => {
    const assigning = (tour_id: string, fahrzeug_id: string) => ({
      action: PostTourFahrzeugZuordnenAction({ tourFahrzeugRequest: { tour_id, fahrzeug_id } as never }),
    });
    const commandQueue = [assigning('T9', 'F3'), assigning('T9', 'F2'), assigning('T8', 'F4')];
    const array = [{ kennzeichen: 'KN-VX 2', fahrzeug_id: 'F2' }];
    const state = {
      ...stateAfter(
        GetFahrzeugeErfolgreichAction({ array }),
        GlobalTourFahrzeugSetzenUiAction({ payload: row }),
      ),
      TeskFenroManager: {
        fenroManager: { ...initialFenroManagerState, commandQueue: commandQueue as never },
      },
    };
    for (const steps of [startApp(state), chooseTour(state, { payload: row })]) {
      const madeUp = after(state, ...steps.filter(isAction));
      const vehicle = { tour_fahrzeug_id: 'F2', tour_fahrzeug_kennzeichen: 'KN-VX 2' };
      expect(getTourFahrzeug(madeUp)).toEqual({ ...row, ...vehicle });
      expect(types(startApp(madeUp))).not.toContain(TourFahrzeugNachtragenAction.type);
    }
  });

  it.each([
    ['another vehicle', 'KN-VX 2', [], 'F2'],
    ['a vehicle outside the fleet', 'constructor', [], 'F1'],
    ['another vehicle, but his own choice is on its way', 'KN-VX 2', ['F1'], 'F1'],
  ])("books on %s that the chosen tour's record tells", (_, kennzeichen, assigned, booked) => {
    const array = [{ kennzeichen: 'KN-VX 2', fahrzeug_id: 'F2' }];
    const commandQueue = assigned.map((fahrzeug_id) => ({
      action: PostTourFahrzeugZuordnenAction({
        tourFahrzeugRequest: { tour_id: 'T9', fahrzeug_id } as never,
      }),
    }));
    const state = {
      ...stateAfter(
        GetFahrzeugeErfolgreichAction({ array }),
        GlobalTourFahrzeugSetzenUiAction({ payload: { ...row, tour_fahrzeug_id: 'F1' } }),
      ),
      TeskFenroManager: {
        fenroManager: { ...initialFenroManagerState, commandQueue: commandQueue as never },
      },
    };
    const tour = { tour_id: 'T9', fahrzeug_kennzeichen: kennzeichen } as Tour;
    const steps = followVehicle(state, { tour }).filter(isAction);
    expect(getTourFahrzeug(after(state, ...steps))?.tour_fahrzeug_id).toBe(booked);
  });

  it('drops the tour before, and keeps the one that is chosen again', () => {
    const state = stateAfter(...loaded());
    const choose = (payload: TourFahrzeug | null) =>
      after(state, ...chooseTour(state, { payload }).filter(isAction));

    // Only the orders stay, of which nothing is shown without their customers.
    const { lieferauftraege } = state.GlobalAppState.api;
    const nothing = { ...stateAfter().GlobalAppState.api, lieferauftraege };
    expect(choose(null).GlobalAppState.api).toEqual(nothing);
    expect(getTourZyklen(choose(row))).toEqual({});
    expect(getTour(choose({ ...row, tour_id: 'T1' }))).toEqual(getTour(state));
    expect(getTourZyklen(choose({ ...row, tour_id: 'T1' }))).toEqual(getTourZyklen(state));
  });
});

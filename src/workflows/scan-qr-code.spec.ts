import type { Action } from '@ngrx/store';
import { describe, expect, it } from 'vitest';
import type { LagerplatzScan, QrCode } from '../contract/codes';
import type { TourFahrzeug } from '../contract/records';
import {
  GlobalLagerplatzSetzenUiAction,
  GlobalTourFahrzeugSetzenUiAction,
  GlobalWerkSetzenUiAction,
  HomeQrCodeFahrzeugSetzenUiAction,
} from '../state/actions';
import {
  GetFahrzeugeErfolgreichAction,
  GetTourFahrzeugNaechsteErfolgreichAction,
} from '../state/binding-actions';
import type { TourStatus } from '../state/selectors';
import { loaded, stateAfter } from '../state/testing/tour';
import { scanAtHome, scanOnTour } from './scan-qr-code';
import { open, scanStop, tell } from './steps';

const code = (type: string, record: object): { payload: QrCode } => ({
  payload: { type, data: JSON.stringify(record) },
});

const place: LagerplatzScan = {
  standort_id: 'S1',
  werk_id: 'W1',
  lagerplatz_id: 'P1',
  bereich_id: 'B',
  werk_ist_lager: false,
};
const setPlace = GlobalLagerplatzSetzenUiAction({ payload: place });
const setWerk = GlobalWerkSetzenUiAction({ standortId: 'S1', werkId: 'W1' });

describe('on the home screen', () => {
  const row = (tour_id: string, tour_fahrzeug_kennzeichen: string | null) =>
    ({ tour_id, tour_fahrzeug_kennzeichen }) as TourFahrzeug;
  const array = [row('T1', 'KN 1'), row('T2', 'KN 2'), row('T3', 'KN 2'), row('T4', null)];
  const state = stateAfter(
    GetTourFahrzeugNaechsteErfolgreichAction({ standortId: 'S1', array }),
    GetFahrzeugeErfolgreichAction({ array: [{ kennzeichen: 'KN 3', fahrzeug_id: 'F3' }] }),
  );
  const choose = open('home/dialoge/fahrzeug');
  const remember = (payload: { kennzeichen: string; fahrzeug_id?: string } | null) =>
    HomeQrCodeFahrzeugSetzenUiAction({ payload });
  const unknown = [scanStop, tell('Fahrzeug im System nicht vorhanden')];

  it.each<[string, object, unknown[]]>([
    [
      'chooses the one tour of a vehicle and forgets an earlier vehicle',
      { kennzeichen: 'KN 1' },
      [
        scanStop,
        open('saubere-waesche/tour'),
        remember(null),
        GlobalTourFahrzeugSetzenUiAction({ payload: array[0] }),
      ],
    ],
    [
      'lets the driver choose among several tours',
      { kennzeichen: 'KN 2' },
      [
        choose,
        tell('Fahrzeug mehrfach gefunden. Bitte Tour wählen!'),
        GlobalLagerplatzSetzenUiAction({ payload: null }),
        remember({ kennzeichen: 'KN 2' }),
      ],
    ],
    [
      'remembers a vehicle without a tour',
      { kennzeichen: 'KN 3' },
      [
        scanStop,
        choose,
        tell('Fahrzeug wurde nicht gefunden!'),
        remember({ kennzeichen: 'KN 3', fahrzeug_id: 'F3' }),
      ],
    ],
    ['knows plates only as they are written', { kennzeichen: 'kn 3' }, unknown],
    ['takes no word of the language for a plate', { kennzeichen: 'constructor' }, unknown],
    ['matches no tour without vehicle to a code without plate', { kennzeichen: null }, unknown],
  ])('%s', (_, record, steps) => {
    expect(scanAtHome(state, code('FAHRZEUG', record))).toEqual(steps);
  });

  it('takes any storage place, and names what it wants instead of other codes', () => {
    expect(scanAtHome(state, code('LAGERPLATZ', place))).toEqual([setPlace, setWerk]);
    expect(scanAtHome(state, { payload: { type: 'WERK', data: '' } })).toEqual([
      tell('Bitte ein Lagerplatz oder Fahrzeug scannen.'),
    ]);
  });
});

describe('on the pages of a tour', () => {
  const held = (werk_id: string): Action[] => [
    GlobalLagerplatzSetzenUiAction({ payload: { standort_id: 'S1', werk_id } }),
  ];

  it.each<[TourStatus, string, Action[], unknown[]]>([
    ['EINLADEN', 'no storage place', [], [setWerk, setPlace]],
    ['AUSLADEN', 'one of the same works', held('W1'), [setWerk, setPlace]],
    ['EINLADEN', 'one of another works', held('W2'), [tell('Der Lagerplatz gehört nicht zum Werk W2')]],
    ['UNTERWEGS', 'no storage place', [], []],
  ])('%s with %s', (phase, _, before, steps) => {
    const state = stateAfter(...loaded('shuttle', phase), ...before);
    expect(scanOnTour(state, code('LAGERPLATZ', place))).toEqual(steps);
    expect(scanOnTour(state, code('WERK', place))).toEqual([]);
  });

  it('needs a tour', () => {
    expect(scanOnTour(stateAfter(), code('LAGERPLATZ', place))).toEqual([]);
  });
});

import type { Action } from '@ngrx/store';
import { expect, it } from 'vitest';
import type { LagerplatzScan, QrCode } from '../contract/codes';
import { GlobalLagerplatzSetzenUiAction, GlobalWerkSetzenUiAction, TourSuchenAction } from '../state/actions';
import type { TourStatus } from '../state/selectors';
import { loaded, stateAfter } from '../state/testing/tour';
import { scanAtHome, scanOnTour } from './scan-qr-code';
import { tell } from './steps';

const code = (type: string, record: object): { payload: QrCode } => ({
  payload: { type, data: JSON.stringify(record) },
});

const place = (standort_id: string, werk_id = 'W1'): LagerplatzScan => ({
  standort_id,
  werk_id,
  lagerplatz_id: 'P1',
});
const set = (payload: LagerplatzScan) => GlobalLagerplatzSetzenUiAction({ payload });
const setWerk = ({ standort_id: standortId, werk_id: werkId }: LagerplatzScan) =>
  GlobalWerkSetzenUiAction({ standortId, werkId });

it('takes any storage place on the home screen, and asks for one before a vehicle or in place of other codes', () => {
  const vehicle = code('FAHRZEUG', { kennzeichen: 'KN 1' });
  expect(scanAtHome(stateAfter(), code('LAGERPLATZ', place('S1')))).toEqual([
    set(place('S1')),
    setWerk(place('S1')),
  ]);
  expect(scanAtHome(stateAfter(), vehicle)).toMatchObject([
    { phone: 'fehler' },
    { notification: { homeText: 'Hauptseite_Lbl_LagerplatzScannenInfo' } },
  ]);
  expect(scanAtHome(stateAfter(setWerk(place('S1'))), vehicle)).toEqual([
    TourSuchenAction({ payload: { fahrzeug: { kennzeichen: 'KN 1' } } }),
  ]);
  for (const type of ['WERK', '']) {
    expect(scanAtHome(stateAfter(), { payload: { type, data: '' } })).toEqual([
      tell('Bitte ein Lagerplatz oder Fahrzeug scannen.'),
    ]);
  }
});

const refused = (name: string) => [tell(`Der Lagerplatz gehört nicht zum Werk ${name}`)];
const taken = (where: LagerplatzScan) => [setWerk(where), set(where)];

it.each<[TourStatus, LagerplatzScan | null, LagerplatzScan, unknown[]]>([
  ['EINLADEN', null, place('S1'), taken(place('S1'))],
  ['EINLADEN', null, place('S2'), refused('S1')],
  ['EINLADEN', place('S1', 'W2'), place('S1'), refused('W2')],
  ['EINLADEN', place('S1', 'W2'), place('S2'), refused('W2')],
  ['UNTERWEGS', null, place('S2'), []],
  ['AUSLADEN', null, place('S2'), taken(place('S2'))],
  ['AUSLADEN', null, place('S1'), refused('S2')],
  ['AUSLADEN', place('S2'), place('S2'), taken(place('S2'))],
  // Somebody else has reported the arrival: the place held is still that of the loading.
  ['AUSLADEN', place('S1', 'W2'), place('S2'), taken(place('S2'))],
])('%s, %j held: %j scanned on a page of the tour', (phase, held, scanned, steps) => {
  const before: Action[] = held ? [set(held)] : [];
  const state = stateAfter(...loaded('shuttle', phase), ...before);
  expect(scanOnTour(state, code('LAGERPLATZ', scanned))).toEqual(steps);
  expect(scanOnTour(state, code('WERK', scanned))).toEqual([]);
  expect(scanOnTour(stateAfter(), code('LAGERPLATZ', scanned))).toEqual([]);
});

import { describe, expect, it } from 'vitest';
import type { LagerplatzScan } from '../contract/codes';
import { ZugriffeLadenAction } from '../session/zugriff';
import {
  GetContainerScanStandortTourFahrzeugNaechsteUiAction,
  GlobalLagerplatzSetzenUiAction,
  GlobalWerkSetzenUiAction,
} from '../state/actions';
import { loaded, stateAfter } from '../state/testing/tour';
import { told } from './testing/told';
import { afresh, loadTourPages, refreshAll, settleAtDestination } from './tour-data';

const place: LagerplatzScan = { standort_id: 'S2', werk_id: 'W3', lagerplatz_id: 'P1' };

describe('tour data', () => {
  it('asks for what is chosen, each query once', () => {
    const held = GlobalLagerplatzSetzenUiAction({ payload: place });
    expect(told(refreshAll(stateAfter()))).toEqual(['GetFahrzeuge', 'GetKunden', 'GetStandorte']);
    expect(told(refreshAll(stateAfter(...loaded(), held)))).toEqual([
      'GetFahrzeuge',
      'GetKunden',
      'GetTour',
      'GetTourScanInfos',
      'GetTourCommands',
      'GetTourDataSet',
      'GetStandortAuslieferungsKunden',
      'GetTourFahrzeugNaechste',
    ]);
    expect(told(loadTourPages(stateAfter()))).toEqual(['KeineFahrzeugGesetzt']);
    expect(told(loadTourPages(stateAfter(...loaded())))).toEqual([
      'GetTourScanInfos',
      'GetTour',
      'GetTourDataSet',
    ]);
  });

  it('starts afresh after a pause only for who is signed in, and leaves a scan alone that a dialog asks about', () => {
    const phone = (isLoggedIn: boolean) => ({ ...stateAfter(), Auth: { auth: { isLoggedIn } } });
    const steps = [ZugriffeLadenAction.type, 'GetSaubereWaescheUi'];
    const tour = '/saubere-waesche/tour';
    expect(told(afresh(phone(true), tour))).toEqual(['LastContainerScanContainerClear', ...steps]);
    expect(told(afresh(phone(true), '/saubere-waesche/dialoge/container-schon-eingeladen'))).toEqual(steps);
    expect(afresh(phone(false), tour)).toEqual([]);
  });

  const to = (standortId: string, werkId: string) => GlobalWerkSetzenUiAction({ standortId, werkId });
  it.each([
    ['is still at the start', 'T1', [...loaded(), to('S1', 'W1')], [to('S2', 'W3')]],
    [
      'has gone on to the works next door',
      'T1',
      [...loaded(), to('S2', 'W4')],
      [GetContainerScanStandortTourFahrzeugNaechsteUiAction()],
    ],
    ['is on another tour', 'T0', loaded(), []],
    ['has chosen another site', 'T1', [to('S1', 'W1')], []],
    ['has chosen nothing yet', 'T1', [], [to('S2', 'W3')]],
  ])('an arrival that the back end accepts late, when the driver %s', (_, tour_id, before, steps) => {
    const tourStandortRequest = { tour_id, timestamp_utc: '2026-03-02T12:00:00.000Z' };
    expect(settleAtDestination(stateAfter(...before), { tourStandortRequest, optPayload: place })).toEqual(
      steps,
    );
  });
});

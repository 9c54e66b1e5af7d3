import type { Action } from '@ngrx/store';
import { describe, expect, it } from 'vitest';
import type { ContainerZyklus, Tour } from '../contract/records';
import {
  ContainerScanUiAction,
  GlobalLagerplatzSetzenUiAction,
  RuecktourLadenAction,
  WerkTourKundeSetzenUiAction,
} from '../state/actions';
import {
  GetContainerZyklenErfolgreichAction,
  GetTourDataSetErfolgreichAction,
  GetTourErfolgreichAction,
} from '../state/binding-actions';
import { type Kind, loaded, stateAfter, testDataSet, testTour } from '../state/testing/tour';
import * as ausladen from './ausladen';
import { told } from './testing/told';

const places: Record<string, object | null> = {
  werk: { lagerplatz_id: 'P1', werk_ist_lager: false },
  lager: { lagerplatz_id: 'P2', werk_ist_lager: true },
  'werk from the list': { lagerplatz_id: null, werk_ist_lager: false },
  "the tour's start": { standort_id: 'S1', lagerplatz_id: 'P3', werk_ist_lager: false },
  nowhere: null,
};

function standing(place: string, scanned: string, ...before: Action[]): object {
  const payload = places[place] && { standort_id: 'S2', werk_id: 'W9', ...places[place] };
  return stateAfter(
    ...before,
    GlobalLagerplatzSetzenUiAction({ payload }),
    ContainerScanUiAction({ payload: scanned }),
  );
}

const dialog = (name: string) => `/saubere-waesche/dialoge/${name}`;
const replay = dialog('kein-lagerplatz-gescannt/ShuttleSauberAusladenContainerScanAction');

describe('a container of the tour', () => {
  it.each<[Kind, string, string, string, string[]]>([
    ['shuttle', 'werk', 'on the vehicle', '200001', ['PostContainerImWerkAusladen']],
    ['auslieferung', 'lager', 'on the vehicle', '200001', ['PostContainerImLagerAusladen']],
    ['shuttle', 'nowhere', 'on the vehicle', '200001', [replay]],
    ['shuttle', "the tour's start", 'on the vehicle', '200001', [replay]],
    ['shuttle', 'werk from the list', 'on the vehicle', '200001', [replay]],
    ['shuttle', 'werk', 'unloaded', '200002', ['fehler', dialog('container-schon-ausgeladen')]],
  ])('%s, %s, %s', (kind, place, _, number, steps) => {
    expect(told(ausladen.unloadPlanned(standing(place, number, ...loaded(kind, 'AUSLADEN'))))).toEqual(steps);
  });

  it("is refused on another customer's page", () => {
    const page = WerkTourKundeSetzenUiAction({ kunde_id: '20', werk_id: 'W1', tour_id: 'T1' });
    const state = standing('werk', '200001', ...loaded('shuttle', 'AUSLADEN'), page);
    expect(told(ausladen.unloadPlanned(state))).toEqual(['fehler', dialog('container-von-anderem-kunden')]);
  });
});

const lookedUp = GetContainerZyklenErfolgreichAction({
  containerNummer: '900001',
  array: [{ container_zyklus_id: 'Z9', container_nummer: '900001', kunde_id: '3' } as ContainerZyklus],
});
const clear = 'LastContainerScanContainerClear';

it.each<['unloadUnknown' | 'unloadUnplanned' | 'loadAgain', string, string, string[]]>([
  // An empty container that the tour carries.
  ['unloadUnknown', 'werk', '100002', ['PostContainerImWerkAusladen']],
  ['unloadUnknown', 'lager', '100002', ['PostContainerImLagerAusladen']],
  ['unloadUnknown', 'nowhere', '100002', ['fehler']],
  [
    'unloadUnknown',
    'werk',
    '900001',
    ['fehler', dialog('container-nicht-in-tour'), 'GetContainerZyklen', 'GetKunden'],
  ],
  ['unloadUnplanned', 'werk', '900001', ['/saubere-waesche/tour', 'PostContainerImWerkAusladen', clear]],
  ['unloadUnplanned', 'lager', '900001', ['/saubere-waesche/tour', 'PostContainerImLagerAusladen', clear]],
  ['unloadUnplanned', 'nowhere', '900001', ['/saubere-waesche/tour', 'fehler', clear]],
  ['unloadUnplanned', 'werk', '900002', ['fehler']],
  ['loadAgain', 'werk', '200002', ['PostContainerImWerkEinladen']],
  ['loadAgain', 'lager', '200002', ['PostContainerImLagerEinladen']],
  ['loadAgain', 'nowhere', '200002', ['fehler']],
])('%s, %s, %s', (decision, place, number, steps) => {
  const state = standing(place, number, ...loaded('shuttle', 'AUSLADEN'), lookedUp);
  expect(told(ausladen[decision](state))).toEqual(steps);
});

it('asks for the end of unloading only when the vehicle is empty', () => {
  const tour = loaded('shuttle', 'AUSLADEN');
  const zyklen = testDataSet('AUSLADEN').zyklen.filter((zyklus) => zyklus.container_nummer === '200002');
  const unloaded = GetTourDataSetErfolgreichAction({
    tourId: 'T1',
    containerZyklusScanDataSet: { ...testDataSet('AUSLADEN'), zyklen },
  });
  expect(told(ausladen.askWhetherUnloaded(stateAfter(...tour)))).toEqual([
    dialog('noch-nicht-alle-container-ausgeladen'),
  ]);
  expect(told(ausladen.askWhetherUnloaded(stateAfter(...tour, unloaded)))).toEqual([
    dialog('alles-ausgeladen'),
  ]);
});

it('goes on with the return trip when there is one', () => {
  const after = (changes: Partial<Tour>) => {
    const tour = { ...testTour('shuttle', 'AUSLADEN'), ...changes };
    return ausladen.finishUnloading(
      stateAfter(...loaded(), GetTourErfolgreichAction({ tourId: 'T1', tour })),
    );
  };
  expect(after({})).toEqual([RuecktourLadenAction('T2')]);
  expect(told(after({ rueckfahrt_id: null }))).toEqual(['/home']);
  expect(told(after({ ist_hinfahrt: false }))).toEqual(['/home']);
});

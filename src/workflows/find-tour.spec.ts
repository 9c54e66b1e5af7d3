// @vitest-environment jsdom
import { TestBed } from '@angular/core/testing';
import { Router, provideRouter } from '@angular/router';
import { provideEffects } from '@ngrx/effects';
import { type Action, Store, provideState, provideStore } from '@ngrx/store';
import { expect, it } from 'vitest';
import type { TourFahrzeug } from '../contract/records';
import {
  GlobalTourFahrzeugSetzenUiAction,
  GlobalWerkSetzenUiAction,
  RuecktourLadenAction,
  type TourSuche,
  TourSucheUngeduldigAction,
  TourSuchenAction,
} from '../state/actions';
import * as binding from '../state/binding-actions';
import { globalFeatureName } from '../state/app-state';
import { appStateReducer } from '../state/global-app-state';
import { getRuecktourGesucht, getTourSuche } from '../state/selectors';
import { stateAfter } from '../state/testing/tour';
import { findTour, findTourReactions } from './find-tour';
import { told } from './testing/told';

/**
 * Only the three fields that the search reads are filled in; the cast covers the rest of the
 * record. A null vehicle matches no scanned one.
 */
const row = (tour_id: string, tour_fahrzeug_kennzeichen: string | null, tour_ist_rueckfahrt = false) =>
  ({ tour_id, tour_fahrzeug_kennzeichen, tour_ist_rueckfahrt }) as TourFahrzeug;

const at = (standortId: string) => GlobalWerkSetzenUiAction({ standortId, werkId: 'W' });
/**
 * The question and its answers name site S1, the one that `steps` sets first. The last case of the
 * first table moves on to S2, where the list of S1 no longer counts.
 */
const asked = binding.GetTourFahrzeugNaechsteAction({ standortId: 'S1' });
const failed = binding.GetTourFahrzeugNaechsteFehlerAction({ standortId: 'S1', payload: null as never });
const listed = (...array: TourFahrzeug[]) =>
  binding.GetTourFahrzeugNaechsteErfolgreichAction({ standortId: 'S1', array });
/**
 * KN 1 has one tour, KN 2 has two and KN 3 none, so a scan of each reaches a different branch of
 * `ofVehicle`.
 */
const list = listed(row('T1', 'KN 1'), row('T2', 'KN 2'), row('T3', 'KN 2'), row('T4', null));
/**
 * KN 3 is in the fleet but on no tour of `list`, which separates "not found" from "unknown in the
 * system".
 */
const fleet = binding.GetFahrzeugeErfolgreichAction({ array: [{ kennzeichen: 'KN 3', fahrzeug_id: 'F3' }] });
const chosen = (tour: TourFahrzeug) => GlobalTourFahrzeugSetzenUiAction({ payload: tour });
const impatient = TourSucheUngeduldigAction();

const search = (payload: TourSuche) => TourSuchenAction({ payload });
const scanned = (kennzeichen: string) => search({ fahrzeug: { kennzeichen } });
const opened = (kennzeichen: string, tourId: string) => search({ fahrzeug: { kennzeichen }, tourId });

const goes = [
  'scanStop',
  '/saubere-waesche/tour',
  'HomeQrCodeFahrzeugSetzenUi',
  'GlobalTourFahrzeugSetzenUi',
];
/**
 * The search is dispatched again with the opened tour's id, so that `correct` can check it against
 * the true list. `over` reads the same here although its payload is null, because the expectations
 * hold only the action's name.
 */
const unsure = [...goes, 'TourSuchen'];
/**
 * Without `scanStop` and the page, the two steps of `choose` remain: a correction or a found
 * return trip swaps the tour without navigating.
 */
const changes = goes.slice(2);
const waits = ['later 3000'];
const over = ['TourSuchen'];
const several = [
  '/home/dialoge/fahrzeug',
  '"Fahrzeug mehrfach gefunden. Bitte Tour wählen!"',
  'GlobalLagerplatzSetzenUi',
  'HomeQrCodeFahrzeugSetzenUi',
  ...over,
];
const notFound = [
  'scanStop',
  '/home/dialoge/fahrzeug',
  '"Fahrzeug wurde nicht gefunden!"',
  'HomeQrCodeFahrzeugSetzenUi',
  ...over,
];
const unknown = ['scanStop', '"Fahrzeug im System nicht vorhanden"', ...over];

/** The last action is the one that is decided about. */
function steps(...actions: Action[]) {
  // The state has taken in all the actions, but `findTour` gets only the last one's type, which
  // tells a search just begun from one grown impatient. At least one action must be given.
  return told(findTour(stateAfter(at('S1'), ...actions), actions.at(-1)!));
}

// 'kn 3' is unknown because vehicles are compared exactly, and 'constructor' because only the
// fleet's own keys count, not inherited ones. With `list` and a scan of KN 3 alone, the fleet has
// not answered, so the result stays empty until `fleet` comes as the last action.
it.each<[string, Action[], string[]]>([
  ['one tour', [list, scanned('KN 1')], goes],
  ['several tours', [list, scanned('KN 2')], several],
  ['no tour, but in the fleet', [list, fleet, scanned('KN 3')], notFound],
  ['nowhere', [list, fleet, scanned('kn 3')], unknown],
  ['a word of the language', [list, fleet, scanned('constructor')], unknown],
  ['nowhere, the fleet not answered yet', [list, scanned('KN 3')], []],
  ['the fleet answers now', [list, scanned('KN 3'), fleet], notFound],
  ['a list on its way', [list, asked, scanned('KN 1')], waits],
  ['for too long', [list, asked, scanned('KN 1'), impatient], unsure],
  ['for too long, and none is held', [asked, scanned('KN 1'), impatient], []],
  ['here it is', [asked, scanned('KN 1'), list], goes],
  ['it fails, an older one is held', [list, asked, scanned('KN 1'), failed], unsure],
  ['it fails, and none is held', [asked, scanned('KN 1'), failed], []],
  [
    "the same for the chosen tour's own vehicle",
    [chosen(row('T1', 'KN 1')), asked, scanned('KN 1'), failed],
    unsure,
  ],
  ["another site's is no list", [list, at('S2'), failed, scanned('KN 1')], []],
])('finds the tour of a vehicle: %s', (_, actions, expected) => {
  expect(steps(...actions)).toEqual(expected);
});

const work = (tour_id: string) =>
  binding.PostContainerImWerkEinladenAction({ containerScanRequest: { tour_id } as never });
// With a true list `correct` returns either the two steps of `choose` or `over`, so an empty
// result here means that the state had already dropped the search: work on T1 or the choice of T2
// ends it, work on T0 does not.
it.each<[string, Action[], string[]]>([
  ['another tour', [listed(row('T9', 'KN 1'))], changes],
  ['two others', [listed(row('T8', 'KN 1'), row('T9', 'KN 1'))], over],
  ['this tour', [list], over],
  ['no tour', [listed()], over],
  ['another tour, but this one is in work', [work('T1'), listed(row('T9', 'KN 1'))], []],
  ['another tour, with work on an earlier one', [work('T0'), listed(row('T9', 'KN 1'))], changes],
  [
    'another tour, but the driver has chosen anew',
    [chosen(row('T2', 'KN 2')), listed(row('T9', 'KN 1'))],
    [],
  ],
])('an old list has opened T1, the true one names %s', (_, actions, expected) => {
  // The tour is chosen before the search is opened with its id, in the order of the steps that
  // `ofVehicle` returns. `asked` follows `list`, so T1 rests on an older list while a newer one is
  // on its way.
  const before = [list, asked, chosen(row('T1', 'KN 1')), opened('KN 1', 'T1')];
  expect(steps(...before, ...actions)).toEqual(expected);
});

const back = RuecktourLadenAction('T5');
const withTrip = listed(row('T5', 'KN 1', true));
const noTrip = ['/saubere-waesche/dialoge/ruecktour-konnte-nicht-geladen-werden', 'fehler', ...over];
// T5 without the return flag counts as missing. The first look then asks for a new list; only a
// later answer or failure, whose type is no longer that of a beginning search, leads to `noTrip`.
it.each<[string, Action[], string[]]>([
  ['listed', [withTrip, back], changes],
  [
    'no return trip: the list is loaded anew',
    [listed(row('T5', 'KN 1')), back],
    ['GetContainerScanStandortTourFahrzeugNaechsteUi'],
  ],
  ['still none', [list, back, asked, list], noTrip],
  ['now it is there', [list, back, asked, withTrip], changes],
  ['the list is on its way', [withTrip, asked, back], waits],
  ['for too long', [withTrip, asked, back, impatient], changes],
  ['for too long, and the old one lacks it', [list, asked, back, impatient], []],
  ['it fails', [list, back, asked, failed], noTrip],
  ['the driver has chosen another tour', [back, asked, chosen(row('T2', 'KN 2')), withTrip], []],
])('looks for the return trip: %s', (_, actions, expected) => {
  expect(steps(...actions)).toEqual(expected);
  // The state is the one before the returned steps take effect, so even `noTrip` still finds the
  // search running. Of the two cases without steps, impatience leaves it open, while choosing T2
  // has ended it.
  expect(getRuecktourGesucht(stateAfter(...actions))).toBe(!!expected.length || actions.at(-1) === impatient);
});

it.each([
  ['a vehicle', scanned('KN 1'), false],
  ['a return trip', back, false],
  ['no more, but may have opened the wrong tour', opened('KN 1', 'T1'), true],
])('leaves the driver alone who has left the page that looked for %s', async (_, action, goesOn) => {
  // Only `seiteVerlassen$` is registered, so no `findTour$` reacts to the dispatched search and
  // could end it first. The wildcard route lets every address succeed.
  TestBed.configureTestingModule({
    providers: [
      provideRouter([{ path: '**', children: [] }]),
      provideStore(),
      provideState(globalFeatureName, appStateReducer),
      provideEffects({ seiteVerlassen$: findTourReactions.seiteVerlassen$ }),
    ],
  });
  const router = TestBed.inject(Router);
  const store = TestBed.inject<Store<object>>(Store);
  const suche = store.selectSignal(getTourSuche);
  // The first page must be reached before the search begins, since the first navigation would
  // otherwise end it as after a restart.
  await router.navigateByUrl('/home');
  store.dispatch(action);
  // Only the query changes, which does not count as leaving the page. The check that follows also
  // proves that the search was there to be ended.
  await router.navigateByUrl('/home?returnUrl=/home');
  expect(suche()).not.toBeNull();
  await router.navigateByUrl('/container-info');
  expect(!!suche()).toBe(goesOn);
});

/*
 * Checks which steps each decision about a tour returns for a given phase, set of rights and
 * scanned place. The decisions are called directly with a state built by replaying actions through
 * `stateAfter`, so no store or effect runs. The steps are compared as whole lists, which makes
 * their order part of what is tested. A missing right is expected to end in `fehler`, unless the
 * tour's phase already settles the matter.
 */
import type { Action } from '@ngrx/store';
import { beforeEach, expect, it, vi } from 'vitest';
import type { TourCommands, Zugriff } from '../contract/records';
import {
  GlobalLagerplatzSetzenUiAction,
  GlobalWerkSetzenUiAction,
  WerkTourKundeSetzenUiAction,
} from '../state/actions';
import {
  GetTourCommandsErfolgreichAction,
  PostTourAnkommenAction,
  PostTourFahrerZuordnenAction,
  PostTourFahrzeugZuordnenAction,
  PostTourStartenAction,
} from '../state/binding-actions';
import type { TourStatus } from '../state/selectors';
import { loaded, stateAfter } from '../state/testing/tour';
import { type Step, fehler, go, refuse } from './steps';
import * as start from './tour-start';

/**
 * Taken from the record's own keys, so a misspelt right in a table fails to compile.
 */
type Right = Extract<keyof TourCommands, `benutzer_kann_${string}`>;

/**
 * Rights that are not listed are absent rather than false, which the decisions treat alike. The
 * default user has an id but no `ist_fahrer`, so he can't arrive on the strength of being a
 * driver.
 */
function state(phase: TourStatus, rights: Right[], logistik: Zugriff = { mitarbeiter_id: 'M2' }): object {
  const tourCommands = Object.fromEntries(rights.map((right) => [right, true])) as unknown as TourCommands;
  const before: Action[] = [
    ...loaded('shuttle', phase),
    GetTourCommandsErfolgreichAction({ tourId: 'T1', tourCommands }),
    GlobalWerkSetzenUiAction({ standortId: 'S1', werkId: 'W1' }),
  ];
  // The access record is laid over the finished state instead of being loaded by an action, and
  // replaces whatever stood under `Zugriff`.
  return { ...stateAfter(...before), Zugriff: { logistik } };
}

/**
 * The decisions read the clock themselves, so only the kind of value can be compared. The matcher
 * is typed as a string to fit into the request records.
 */
const timestamp_utc: string = expect.any(String);
const record = { tour_id: 'T1', timestamp_utc };

// `void` matters: a function returned from `beforeEach` is run by Vitest as a clean-up, and a mock
// is a function. The spy is set up anew each time because the configuration restores mocks between
// tests.
beforeEach(() => void vi.spyOn(console, 'warn').mockReturnValue());

it.each<[TourStatus, Right[], Step[]]>([
  [
    'EINLADEN',
    ['benutzer_kann_starten'],
    [PostTourStartenAction({ tourStandortRequest: { ...record, standort_id: 'S1', werk_id: 'W1' } })],
  ],
  ['EINLADEN', [], [fehler]],
  ['UNTERWEGS', [], [go('saubere-waesche/dialoge/tour-gestartet')]],
])('start: %s with %j', (phase, rights, steps) => {
  expect(start.startTour(state(phase, rights))).toEqual(steps);
});

it.each<[Right[], Step[]]>([
  [
    ['benutzer_kann_fahrer_zuordnen'],
    [PostTourFahrerZuordnenAction({ tourFahrerRequest: { ...record, fahrer_id: 'M2' } })],
  ],
  [[], [fehler]],
])('take-over with %j', (rights, steps) => {
  expect(start.takeOverTour(state('EINLADEN', rights))).toEqual(steps);
});

// The last row has neither the right nor a tour that stands still, and still expects no refusal:
// the phase is tested before the right.
it.each<[TourStatus, Right[], string, Step[]]>([
  [
    'EINLADEN',
    ['benutzer_kann_starten'],
    'F2',
    [PostTourFahrzeugZuordnenAction({ tourFahrzeugRequest: { ...record, fahrzeug_id: 'F2' } })],
  ],
  ['EINLADEN', ['benutzer_kann_starten'], '', []],
  ['EINLADEN', [], 'F2', [fehler]],
  ['UNTERWEGS', [], 'F2', []],
])('another vehicle: %s with %j for "%s"', (phase, rights, fahrzeugId, steps) => {
  expect(start.assignVehicle(state(phase, rights), { fahrzeugId })).toEqual(steps);
});

// The tour ends at site S2. The last column is true for an arrival, false for a missing right, and
// 'refused' for a place at the wrong site.
it.each<[string, Right[], Zugriff, string, boolean | 'refused']>([
  ['with the right', ['benutzer_kann_ankommen'], {}, 'S2', true],
  ['as a driver', [], { ist_fahrer: true }, 'S2', true],
  ['with neither', [], {}, 'S2', false],
  ['at another site', ['benutzer_kann_ankommen'], {}, 'S1', 'refused'],
])('arrival %s', (_, rights, user, standort_id, accepted) => {
  const place = { standort_id, werk_id: 'W9', lagerplatz_id: 'P9', bereich_id: '', werk_ist_lager: true };
  const steps = start.arrive(state('UNTERWEGS', rights, user), { payload: place });
  if (accepted === 'refused') expect(steps).toEqual(refuse('falsches-zielwerk', 'S1', 'W9'));
  else if (!accepted) expect(steps).toEqual([fehler]);
  else {
    expect(steps).toEqual([
      PostTourAnkommenAction({
        tourStandortRequest: { ...record, standort_id, werk_id: 'W9' },
        optPayload: place,
      }),
      GlobalWerkSetzenUiAction({ standortId: standort_id, werkId: 'W9' }),
      GlobalLagerplatzSetzenUiAction({ payload: place }),
      WerkTourKundeSetzenUiAction({ werk_id: null, tour_id: null, kunde_id: null }),
    ]);
  }
});

/*
 * Checks who may scan in which phase of a shuttle tour. One set of users is run through every
 * phase, and the state is the same for all of them except for the access record.
 */
import { expect, it } from 'vitest';
import type { Zugriff } from '../../contract/records';
import { GetTourErfolgreichAction } from '../binding-actions';
import { loaded, stateAfter, testTour } from '../testing/tour';
import { getBenutzerHatBerechtigungen } from './permission';
import type { TourStatus } from './tour';

// The tour runs from S1 to S2; its driver is M1.
const users: Record<string, Zugriff> = {
  'its driver': { ist_fahrer: true, mitarbeiter_id: 'M1' },
  'its driver without the role': { mitarbeiter_id: 'M1' },
  'another driver': { ist_fahrer: true, mitarbeiter_id: 'M2' },
  'staff at the start': { ist_logistik_mitarbeiter: true, standort_id: 'S1' },
  'staff at the destination': { ist_logistik_mitarbeiter: true, standort_id: 'S2' },
  'an assistant at the start': { ist_hilfs_fahrer: true, standort_id: 'S1' },
  'an assistant at the destination': { ist_hilfs_fahrer: true, standort_id: 'S2' },
};

// Names must stand in the order of the users above, as the result is filtered from their keys. The
// driver without the role may scan only on the road, and the assistant's site is that of the start
// even after arrival.
it.each<[TourStatus, string[]]>([
  ['EINLADEN', ['its driver', 'another driver', 'staff at the start', 'an assistant at the start']],
  ['UNTERWEGS', ['its driver', 'its driver without the role', 'an assistant at the start']],
  ['AUSLADEN', ['its driver', 'staff at the destination', 'an assistant at the start']],
  ['AUSGELADEN', []],
])('lets only those scan who may: %s', (phase, expected) => {
  const state = stateAfter(...loaded('shuttle', phase));
  // Swaps in one user's access record on a copy of the state, so the users can't affect each
  // other.
  const allowed = Object.keys(users).filter((name) =>
    getBenutzerHatBerechtigungen({ ...state, Zugriff: { logistik: users[name] } }),
  );
  expect(allowed).toEqual(expected);
});

it('lets nobody scan without access record or tour, and never matches ids that are missing', () => {
  const state = stateAfter(...loaded('shuttle', 'UNTERWEGS'));
  expect(getBenutzerHatBerechtigungen({ ...state, Zugriff: { logistik: null } })).toBe(false);
  expect(getBenutzerHatBerechtigungen(stateAfter())).toBe(false);
  // Tour and user both lack an id here. Null against undefined, or two missing values, must not
  // pass as the same person.
  const tour = { ...testTour('shuttle', 'UNTERWEGS'), fahrer_id: null };
  const driverless = stateAfter(GetTourErfolgreichAction({ tourId: 'T1', tour }));
  expect(getBenutzerHatBerechtigungen({ ...driverless, Zugriff: { logistik: {} } })).toBe(false);
});

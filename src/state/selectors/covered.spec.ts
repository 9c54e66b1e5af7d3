/*
 * Checks when a tour page is covered, on states built by replaying the actions that load a tour.
 * The cases vary the phase, the rights or the tour record, leave out some of the loading actions,
 * or let a reload fail afterwards. One state is put together by hand, because the actions don't
 * lead to it.
 */
import { describe, expect, it } from 'vitest';
import type { Tour, Zugriff } from '../../contract/records';
import {
  GetTourDataSetFehlerAction,
  GetTourErfolgreichAction,
  GetTourFehlerAction,
} from '../binding-actions';
import type { TourStatus } from '../selectors';
import { after, loaded, stateAfter, testTour } from '../testing/tour';
import { getKundeCovered, getTourCovered } from './covered';

const mayNothing: Zugriff = { system_benutzer_id: 'B9', mitarbeiter_id: 'M9', standort_id: 'S9' };
/**
 * `logistik` has three meanings: left out, it keeps the rights that came with the loaded tour;
 * null stands for rights not known yet; a record replaces them.
 */
const at = (phase: TourStatus, logistik?: Zugriff | null, change?: Partial<Tour>) => {
  const tour = { ...testTour('shuttle', phase), ...change };
  // The changed tour comes last and so replaces the one that `loaded` brought.
  const state = stateAfter(...loaded('shuttle', phase), GetTourErfolgreichAction({ tourId: 'T1', tour }));
  return logistik === undefined ? state : { ...state, Zugriff: { logistik } };
};

const isTour = (type: string) => type === GetTourErfolgreichAction.type;
const failures = [GetTourFehlerAction, GetTourDataSetFehlerAction].map((failure) =>
  failure({ tourId: 'T1', error: null } as never),
);
const unloaded = { ist_ausgeladen: true, leer_container_nummern: [] };

const { GlobalAppState, ...others } = at('EINLADEN') as ReturnType<typeof stateAfter>;
const { api } = GlobalAppState;
/**
 * Only the flag is cleared. The customers' ids stay, and by them `getKundenLoaded` still tells
 * that they are there.
 */
const kunden = { ...api.kunden, loaded: false };
const storedBefore = { ...others, GlobalAppState: { ...GlobalAppState, api: { ...api, kunden } } };

/**
 * The order counts: one case cuts off the last action to get a tour without its containers.
 */
const chosen = loaded('shuttle', 'EINLADEN');

describe('a page of the tour', () => {
  it.each([
    ['open while loading', at('EINLADEN'), false],
    ['covered on the road, for its driver too', at('UNTERWEGS'), true],
    ['open while unloading', at('AUSLADEN'), false],
    ['covered once unloaded', at('AUSGELADEN'), true],
    ['covered for who has no rights', at('EINLADEN', mayNothing), true],
    ['covered before the rights are known', at('EINLADEN', null), true],
    ['covered before the tour is there', stateAfter(...chosen.filter(({ type }) => !isTour(type))), true],
    ['covered before its containers are there', stateAfter(...chosen.slice(0, -1)), true],
    ['open when they could not be loaded anew', after(at('EINLADEN') as never, ...failures), false],
    ['open for a tour unloaded before its start', at('EINLADEN', undefined, unloaded), false],
    ['open with what a build stored that took a failed reload for a missing tour', storedBefore, false],
  ])('is %s', (_, state, covered) => {
    expect(getTourCovered(state)).toBe(covered);
  });

  it("is covered when it is one customer's and all has been unloaded before the start", () => {
    expect(getKundeCovered(at('EINLADEN', undefined, unloaded))).toBe(true);
    // The test tour has entries in `leer_container_nummern`, so the unloaded flag alone doesn't
    // cover the page.
    expect(getKundeCovered(at('EINLADEN', undefined, { ist_ausgeladen: true }))).toBe(false);
  });
});

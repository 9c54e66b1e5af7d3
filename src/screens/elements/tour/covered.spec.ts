/*
 * Checks for each phase of a tour whether its page is covered and whether the scanner has to rest.
 * The two answers part only while the tour or the access record is missing: the page is covered
 * then, but the scanner goes on.
 */
import { describe, expect, it } from 'vitest';
import type { Zugriff } from '../../../contract/records';
import { GetTourErfolgreichAction } from '../../../state/binding-actions';
import type { TourStatus } from '../../../state/selectors';
import { after, loaded, stateAfter, testTour } from '../../../state/testing/tour';
import { getScannerRests, getTourCovered } from './covered';

/**
 * A record that has arrived but grants nothing. Unlike null it counts as known, so the scanner
 * rests.
 */
const mayNothing: Zugriff = { system_benutzer_id: 'B9', mitarbeiter_id: 'M9', standort_id: 'S9' };
const at = (phase: TourStatus, logistik?: Zugriff | null) => {
  const state = stateAfter(...loaded('shuttle', phase));
  // Only undefined keeps the rights that came with the loaded tour; null has to get through, as it
  // stands for rights not known yet.
  return logistik === undefined ? state : { ...state, Zugriff: { logistik } };
};

describe('the tour page', () => {
  it.each([
    ['open while loading', at('EINLADEN'), false, false],
    ['covered on the road, for its driver too', at('UNTERWEGS'), true, true],
    ['open while unloading', at('AUSLADEN'), false, false],
    ['covered once unloaded', at('AUSGELADEN'), true, true],
    ['covered for who has no rights', at('EINLADEN', mayNothing), true, true],
    ['covered, but scanning, before the rights are known', at('EINLADEN', null), true, false],
    ['covered, but scanning, before the tour is known', stateAfter(), true, false],
  ])('is %s', (_, state, covered, rests) => {
    expect(getTourCovered(state)).toBe(covered);
    expect(getScannerRests(state).rests).toBe(rests);
  });

  it('looks at the scanner again with every tour record, even one that says the same', () => {
    const before = at('UNTERWEGS');
    const tour = { ...testTour('shuttle', 'UNTERWEGS'), modified_on_utc: '2026-03-02T05:00:00Z' };
    const reloaded = after(before as never, GetTourErfolgreichAction({ tourId: 'T1', tour }));
    // Compares identity, not content. The selector is memoised, so both calls would return the
    // same object if the newer record didn't count as a new tour.
    expect(getScannerRests(reloaded)).not.toBe(getScannerRests(before));
  });
});

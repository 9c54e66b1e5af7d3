import { describe, expect, it } from 'vitest';
import type { Tour, Zugriff } from '../../contract/records';
import { GetTourErfolgreichAction } from '../binding-actions';
import type { TourStatus } from '../selectors';
import { after, loaded, stateAfter, testTour } from '../testing/tour';
import { getScannerRests, getTourCovered } from './covered';

const mayNothing: Zugriff = { system_benutzer_id: 'B9', mitarbeiter_id: 'M9', standort_id: 'S9' };
const at = (phase: TourStatus, logistik?: Zugriff | null, change?: Partial<Tour>) => {
  const tour = { ...testTour('shuttle', phase), ...change };
  const state = stateAfter(...loaded('shuttle', phase), GetTourErfolgreichAction({ tourId: 'T1', tour }));
  return logistik === undefined ? state : { ...state, Zugriff: { logistik } };
};

const unloaded = { ist_ausgeladen: true, leer_container_nummern: [] };

describe('a page of the tour', () => {
  it.each([
    ['open while loading', at('EINLADEN'), false, false],
    ['covered on the road, for its driver too', at('UNTERWEGS'), true, true],
    ['open while unloading', at('AUSLADEN'), false, false],
    ['covered once unloaded', at('AUSGELADEN'), true, true],
    ['covered for who has no rights', at('EINLADEN', mayNothing), true, true],
    ['covered, the scanner as it is, before the rights are known', at('EINLADEN', null), true, null],
    ['covered, the scanner as it is, before the tour is known', stateAfter(), true, null],
    ['covered for a tour unloaded before its start', at('EINLADEN', undefined, unloaded), true, true],
    [
      'open while such a tour has empty containers left',
      at('EINLADEN', undefined, { ist_ausgeladen: true }),
      false,
      false,
    ],
  ])('is %s', (_, state, covered, rests) => {
    expect(getTourCovered(state)).toBe(covered);
    expect(getScannerRests(state).rests).toBe(rests);
  });

  it('looks at the scanner again with every tour record, even one that says the same', () => {
    const before = at('UNTERWEGS');
    const tour = { ...testTour('shuttle', 'UNTERWEGS'), modified_on_utc: '2026-03-02T05:00:00Z' };
    const reloaded = after(before as never, GetTourErfolgreichAction({ tourId: 'T1', tour }));
    expect(getScannerRests(reloaded)).not.toBe(getScannerRests(before));
  });
});

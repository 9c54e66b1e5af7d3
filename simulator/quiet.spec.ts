// @vitest-environment jsdom
import { TestBed } from '@angular/core/testing';
import { beforeEach, expect, it, vi } from 'vitest';
import { Chance } from '../scripts/chaos/chance';
import { shareTour } from './shared-tour';

// The returned function runs after each test and gives the real clock back.
beforeEach(() => {
  vi.useFakeTimers();
  for (const name of ['log', 'warn', 'error'] as const) vi.spyOn(console, name).mockReturnValue();
  return () => vi.useRealTimers();
});

/**
 * Module and local storage are emptied, so that a seed gives the same run whichever seeds ran
 * before it.
 */
function begin(seed: number): Chance {
  TestBed.resetTestingModule();
  localStorage.clear();
  return new Chance(seed);
}

it('shows what the back end holds once all is quiet, whoever was at work', () => {
  // A wider search: SEED=1000 DAYS=500 npx vitest run simulator/quiet.spec.ts
  const first = Number(process.env['SEED'] ?? 1);
  const count = Number(process.env['DAYS'] ?? 30);
  // Failures are gathered instead of ending the loop, so one run names each failing seed with its
  // story.
  const failed = [];
  for (let seed = first; seed < first + count; seed++) {
    const chance = begin(seed);
    const tour = shareTour(chance, chance.pick(['start', 'destination']));
    for (let deed = 0; deed < 15; deed++) {
      chance.pick(tour.deeds)();
      vi.advanceTimersByTime(chance.below(chance.pick([100, 1000, 5000])));
    }
    // connect() toggles, so it is called only when the line is down; otherwise it would cut the
    // phone off just before the comparison.
    if (!tour.isConnected) tour.connect();
    vi.advanceTimersByTime(120_000);
    const { phone, backEnd } = tour.views;
    if (phone !== backEnd) failed.push({ seed, phone, backEnd, story: tour.story.join('\n') });
  }
  expect(failed).toEqual([]);
}, 600_000);

it('loads hardly ever the whole tour while the driver scans on, however bad the line', () => {
  for (let seed = 1; seed <= 6; seed++) {
    const chance = begin(seed);
    const tour = shareTour(chance, 'start', false);
    tour.reload();
    const before = tour.wholeTours;
    for (let scan = 0; scan < 100; scan++) {
      // The numbers go round from 100001 to 100028, so scan 28 meets 100001 again and may unload
      // what scan 0 loaded.
      tour.move('fahrer', String(100001 + (scan % 28)));
      vi.advanceTimersByTime(1500 + chance.below(3000));
    }
    expect(tour.wholeTours - before, `seed ${seed}`).toBeLessThan(5);
  }
}, 60_000);

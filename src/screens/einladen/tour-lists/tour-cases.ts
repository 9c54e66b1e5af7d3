import type { Tour } from '../../../contract/records';

/** What stands on the page for one kind of tour, phase and, where it matters, direction. */
export interface TourCase<Shown> {
  kind: 'ist_shuttle_tour' | 'ist_auslieferungs_tour';
  phase: 'loading' | 'road' | 'unloading';
  direction?: 'ist_hinfahrt' | 'ist_rueckfahrt';
  shown: Shown;
}

/** The back end may flag a tour as both kinds or both directions: every case that holds counts, in the table's order. */
export function shownFor<Shown>(cases: readonly TourCase<Shown>[], tour: Tour | null): Shown[] {
  // A tour that counts as arrived without having started is in no phase.
  if (!tour || (tour.ist_angekommen && !tour.ist_gestartet)) return [];
  const now = tour.ist_angekommen ? 'unloading' : tour.ist_gestartet ? 'road' : 'loading';
  return cases
    .filter(({ kind, phase, direction }) => tour[kind] && phase === now && (!direction || tour[direction]))
    .map(({ shown }) => shown);
}

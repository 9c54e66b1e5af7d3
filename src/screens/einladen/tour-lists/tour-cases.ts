import type { Tour } from '../../../contract/records';

/** What stands on the page for one kind of tour, phase and, where it matters, direction. */
export interface TourCase<Shown> {
  kind: 'ist_shuttle_tour' | 'ist_auslieferungs_tour';
  phase: 'loading' | 'unloading';
  direction?: 'ist_hinfahrt' | 'ist_rueckfahrt';
  shown: Shown;
}

/** The back end may flag a tour as both kinds or both directions: every case that holds counts, in the table's order. */
export function shownFor<Shown>(cases: readonly TourCase<Shown>[], tour: Tour | null): Shown[] {
  // On the road nothing is loaded or unloaded here, nor on a tour that counts as arrived without having started.
  if (!tour || !tour.ist_gestartet !== !tour.ist_angekommen) return [];
  const now = tour.ist_gestartet ? 'unloading' : 'loading';
  return cases
    .filter(({ kind, phase, direction }) => tour[kind] && phase === now && (!direction || tour[direction]))
    .map(({ shown }) => shown);
}

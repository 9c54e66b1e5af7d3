import type { Tour } from '../../../contract/records';
import type { Tone } from '../../elements/blocks/counter.component';
import { type TourCase, shownFor } from './tour-cases';

/** Green counts what is loaded before the start, orange what still has to come off the vehicle. */
const tones: readonly TourCase<Tone>[] = [
  { kind: 'ist_shuttle_tour', phase: 'loading', direction: 'ist_hinfahrt', shown: 'Gruen' },
  { kind: 'ist_shuttle_tour', phase: 'loading', direction: 'ist_rueckfahrt', shown: 'Hellgruen' },
  { kind: 'ist_shuttle_tour', phase: 'unloading', direction: 'ist_hinfahrt', shown: 'Orange' },
  { kind: 'ist_shuttle_tour', phase: 'unloading', direction: 'ist_rueckfahrt', shown: 'Orange' },
  { kind: 'ist_auslieferungs_tour', phase: 'loading', shown: 'Hellgruen' },
  { kind: 'ist_auslieferungs_tour', phase: 'unloading', shown: 'Orange' },
];

/** The tour's empty containers as the page shows them; null where there is nothing to tell. */
export function leercontainerView(tour: Tour | null, ordered: number) {
  const numbers = tour?.leer_container_nummern ?? [];
  const toFetch = tour?.ist_auslieferungs_tour && !tour.ist_gestartet && ordered > 0;
  const isKnownKind = tour?.ist_shuttle_tour || tour?.ist_auslieferungs_tour;
  if (!tour || !isKnownKind || (numbers.length === 0 && !toFetch)) return null;
  // What was ordered counts only where the vehicle comes back to the site that it leaves.
  const withOrdered = ordered > 0 && tour.start_standort_id === tour.ziel_standort_id;
  return {
    title: withOrdered ? 'Leercontainer gesamt' : 'Leercontainer eingeladen',
    numbers,
    ordered: withOrdered ? ordered : null,
    tones: shownFor(tones, tour),
  };
}

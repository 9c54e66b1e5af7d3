import type { Tone } from '../elements/blocks/counter.component';
import type { TourCase } from './tour-cases';

/** Green counts what is loaded before the start, orange what still has to come off the vehicle. */
export const leercontainerTones: readonly TourCase<Tone>[] = [
  { kind: 'ist_shuttle_tour', phase: 'loading', direction: 'ist_hinfahrt', shown: 'Gruen' },
  { kind: 'ist_shuttle_tour', phase: 'loading', direction: 'ist_rueckfahrt', shown: 'Hellgruen' },
  { kind: 'ist_shuttle_tour', phase: 'unloading', direction: 'ist_hinfahrt', shown: 'Orange' },
  { kind: 'ist_shuttle_tour', phase: 'unloading', direction: 'ist_rueckfahrt', shown: 'Orange' },
  { kind: 'ist_auslieferungs_tour', phase: 'loading', shown: 'Hellgruen' },
  { kind: 'ist_auslieferungs_tour', phase: 'unloading', shown: 'Orange' },
];

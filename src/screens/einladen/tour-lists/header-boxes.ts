/*
 * Holds a table of the counters in the title bar for the kinds, phases and directions of a tour,
 * and fills them from one customer's row. headerCounters lets shownFor pick the matching cases and
 * joins their boxes in table order. A tour flagged with two kinds or directions therefore gets
 * both sets one after the other, and a tour without a matching case gets none.
 */
import type { Tour } from '../../../contract/records';
import type { ContainerZyklusGruppe } from '../../../state/selectors';
import type { HeaderCounter } from '../../elements/header/header-counters.component';
import type { RowCounter } from './row-variants';
import { type TourCase, shownFor } from './tour-cases';

/**
 * The name finds the count in the row and goes no further; the other fields reach the header as
 * the look of the box.
 */
type HeaderBox = RowCounter & Pick<HeaderCounter, 'large' | 'apart'>;

/**
 * Both kinds share this pair on arrival, so a tour flagged as both shows it twice.
 */
const arrived: readonly HeaderBox[] = [
  { name: 'aufDemFahrzeug', tone: 'Orange', hell: true },
  { name: 'ausgeladen', tone: 'Gelb', large: true, apart: true },
];

/** What the page of one customer counts in its title bar. */
export const headerBoxes: readonly TourCase<readonly HeaderBox[]>[] = [
  {
    kind: 'ist_shuttle_tour',
    phase: 'loading',
    direction: 'ist_hinfahrt',
    shown: [
      { name: 'expediert', tone: 'Rot', hell: true },
      { name: 'gewogen', tone: 'Orange', hell: true },
      { name: 'lieferschein', tone: 'Gelb' },
      { name: 'eingeladen', tone: 'Kritisch' },
      { name: 'eingeladenLieferschein', tone: 'Gruen', hell: true, large: true },
    ],
  },
  {
    kind: 'ist_shuttle_tour',
    phase: 'loading',
    direction: 'ist_rueckfahrt',
    shown: [
      { name: 'imLager', tone: 'Rot', hell: true, large: true },
      { name: 'aufDemFahrzeug', tone: 'Hellgruen', large: true, apart: true },
    ],
  },
  {
    kind: 'ist_shuttle_tour',
    phase: 'road',
    shown: [
      { name: 'eingeladen', tone: 'Hellgruen' },
      { name: 'eingeladenLieferschein', tone: 'Gruen', hell: true, large: true },
      { name: 'ausgeladen', tone: 'Gelb', large: true, apart: true },
    ],
  },
  { kind: 'ist_shuttle_tour', phase: 'unloading', shown: arrived },
  {
    kind: 'ist_auslieferungs_tour',
    phase: 'loading',
    shown: [
      { name: 'imLager', tone: 'Gelb' },
      { name: 'imLagerEingeladen', tone: 'Hellgruen' },
    ],
  },
  {
    kind: 'ist_auslieferungs_tour',
    phase: 'road',
    shown: [
      { name: 'imLagerEingeladen', tone: 'Hellgruen' },
      { name: 'beimKundenAusgeladen', tone: 'Gruen', hell: true, large: true },
    ],
  },
  { kind: 'ist_auslieferungs_tour', phase: 'unloading', shown: arrived },
];

/** The boxes with the counts of a customer's row; all of them empty without one. */
export function headerCounters(tour: Tour | null, row?: ContainerZyklusGruppe): HeaderCounter[] {
  // An outbound shuttle that loads, with gewogen 1, eingeladen 2 and the rest 0, gives 0, 1, 0, 2,
  // 0.
  return shownFor(headerBoxes, tour)
    .flat()
    .map(({ name, ...look }) => ({ ...look, value: row?.[name].value, schmutz: row?.ist_schmutz_waesche }));
}

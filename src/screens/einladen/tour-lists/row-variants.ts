/*
 * Describes which counters, storage lines and texts a customer's row has for the kinds, phases and
 * directions of a tour. shownFor picks the variants by the tour's flags, and rowView applies them
 * to a row. No case covers the road, so a started tour has no rows until it has arrived.
 */
import type { ContainerZyklusGruppe, RowCounterName } from '../../../state/selectors';
import type { Tone } from '../../elements/blocks/counter.component';
import type { TourCase } from './tour-cases';

export interface RowCounter {
  name: RowCounterName;
  tone: Tone;
  /** White digits. */
  hell?: boolean;
}

/** What a customer's row shows beside time, name and numbers. */
export interface RowVariant {
  werk: (row: ContainerZyklusGruppe) => string;
  separator: string;
  /**
   * Left out, the row gets an empty list of orders.
   */
  lieferauftraege?: boolean;
  /** A storage place has a line as long as this counter counts. */
  lagerplatz: RowCounterName;
  /**
   * Read from each storage place, whereas the counters below are read from the customer's row.
   */
  lagerplatzCounters: readonly RowCounter[];
  counters: readonly RowCounter[];
  /** What is on the vehicle comes first and goes from there to the storage places. */
  fromVehicle?: boolean;
}

const werkId = (row: ContainerZyklusGruppe) => row.werk_id ?? '';

/**
 * Shared by return trip and delivery, which add their own werk. Without "as const" the names and
 * tones would widen to string and no longer fit RowVariant.
 */
const toLoad = {
  separator: ' - ',
  lagerplatz: 'imLager',
  lagerplatzCounters: [{ name: 'imLager', tone: 'Gelb' }],
  counters: [{ name: 'imLagerEingeladen', tone: 'Hellgruen' }],
} as const;

/**
 * A place gets its line by imLager, which is none of its three counters, so a line can show only
 * zeros.
 */
const shuttleOutbound: RowVariant = {
  werk: werkId,
  separator: ' | ',
  lagerplatz: 'imLager',
  lagerplatzCounters: [
    { name: 'expediert', tone: 'Rot' },
    { name: 'gewogen', tone: 'Orange', hell: true },
    { name: 'lieferschein', tone: 'Gelb' },
  ],
  counters: [
    { name: 'eingeladen', tone: 'Kritisch' },
    { name: 'eingeladenLieferschein', tone: 'Gruen', hell: true },
  ],
};

const shuttleReturn: RowVariant = {
  ...toLoad,
  // With both parts missing a single space is left.
  werk: (row) =>
    `${row.kunde_standard_bearbeitungs_werk ?? ''} ${row.kunde_standard_bearbeitungs_werk_werk_id ?? ''}`,
};

const delivery: RowVariant = { ...toLoad, werk: werkId, lieferauftraege: true };

const unloading: RowVariant = {
  werk: werkId,
  separator: ' | ',
  lagerplatz: 'ausgeladen',
  lagerplatzCounters: [{ name: 'ausgeladen', tone: 'Gelb' }],
  counters: [{ name: 'aufDemFahrzeug', tone: 'Orange', hell: true }],
  fromVehicle: true,
};

export const rowVariants: readonly TourCase<RowVariant>[] = [
  { kind: 'ist_shuttle_tour', phase: 'loading', direction: 'ist_hinfahrt', shown: shuttleOutbound },
  { kind: 'ist_shuttle_tour', phase: 'loading', direction: 'ist_rueckfahrt', shown: shuttleReturn },
  { kind: 'ist_shuttle_tour', phase: 'unloading', shown: unloading },
  { kind: 'ist_auslieferungs_tour', phase: 'loading', shown: delivery },
  { kind: 'ist_auslieferungs_tour', phase: 'unloading', shown: unloading },
];

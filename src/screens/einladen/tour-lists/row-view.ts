/*
 * Turns a customer's group into the plain values that his row displays. The variant decides on the
 * works text, the separator, the orders and the counters; the rest comes from the group itself.
 * The same counting serves the row and its storage places.
 */
import type { ContainerZyklusGruppe, RowCounterName } from '../../../state/selectors';
import { localTime } from '../../elements/local-time';
import type { CounterColumn } from './counter-columns.component';
import type { RowCounter, RowVariant } from './row-variants';

/**
 * What a customer's group and a storage place have in common, so that counted takes either.
 */
type Counts = Record<RowCounterName, { value: number }> & { ist_schmutz_waesche: boolean };

function counted(counters: readonly RowCounter[], counts: Counts): CounterColumn[] {
  const schmutz = counts.ist_schmutz_waesche;
  return counters.map(({ name, tone, hell }) => ({ value: counts[name].value, tone, hell, schmutz }));
}

/** When the customer is due: a pick-up has a time of its own. Without a time the texts are empty. */
function due({ abholung, lieferung_lieferzeit_utc }: ContainerZyklusGruppe, language: string) {
  // A pick-up decides even when its own time is missing; the delivery time does not step in.
  const at = abholung ? abholung.abholung_abholzeit_utc : lieferung_lieferzeit_utc;
  return {
    time: localTime(at, 'HH:mm', language),
    weekday: localTime(at, 'dddd', language),
    date: localTime(at, 'DD.MM.', language),
    shortWeekday: localTime(at, 'dd', language).toUpperCase().replace('.', ''),
  };
}

interface Line {
  id: string;
  name?: string | null;
  counters: readonly CounterColumn[];
}

/**
 * While unloading, a single place without lagerplatz_id and with ausgeladen 1 gives two lines, its
 * own with 1 and the added one with 0. With ausgeladen 0 the filter drops its own and only the
 * added one is left.
 */
function lagerplaetze({ lagerplaetze: all }: ContainerZyklusGruppe, variant: RowVariant): Line[] {
  const lines = all
    .filter((place) => place[variant.lagerplatz].value > 0)
    .map((place) => ({
      id: place.container_zyklus_id,
      name: place.lagerplatz_id,
      counters: counted(variant.lagerplatzCounters, place),
    }));
  // Taken off the vehicle they will have a place: a dot keeps it.
  const none = variant.fromVehicle && all.length === 1 && !all[0].lagerplatz_id;
  // At most one such line is added, so its empty id does not repeat.
  return none ? [...lines, { id: '', counters: [{ tone: 'Gelb', value: 0 }] }] : lines;
}

/** A customer's row as the page shows it. */
export function rowView(row: ContainerZyklusGruppe, variant: RowVariant, language: string) {
  return {
    id: row.letzterContainerScan ? 'letzterScan' : `${row.kunde_id}-${row.werk_id}`,
    due: due(row, language),
    name: row.kunde_bezeichnung,
    werk: variant.werk(row),
    nummern: `${row.kunden_nummer ?? ''}${variant.separator}${row.kunde_interne_nummer ?? ''}`,
    auftraege: variant.lieferauftraege ? row.lieferauftraege : [],
    lagerplaetze: lagerplaetze(row, variant),
    counters: counted(variant.counters, row),
    fromVehicle: !!variant.fromVehicle,
  };
}

/*
 * Turns one container cycle into the texts of its card: four labelled rows, each with a value and
 * notes, and three lines that pair a label with a time. Missing data never drops a row or a line,
 * so each card has the same shape.
 */
import type { ContainerZyklus } from '../../../contract/records';
import { localTime } from '../../elements/local-time';

type Text = string | null | undefined;

interface CardRow {
  label: string;
  value: Text;
  /** How the value stands out; plain text otherwise. */
  look?: 'number' | 'place';
  notes: Text[];
}

/**
 * The order here is the order of the notes. The flags don't exclude each other: a cycle marked as
 * clean and as leasing gets both kinds, the clean one first.
 */
const kinds = [
  ['container_ist_saubere_waesche', 'Saubere-Wäsche-Container'],
  ['container_ist_schmutz_waesche', 'Schmutz-Wäsche-Container'],
  ['container_ist_leer_container', 'Leer-Container'],
  ['container_ist_leasing_waesche', 'Leasing-Wäsche-Container'],
  ['container_ist_neue_waesche', 'Neue-Wäsche-Container'],
] as const;

/**
 * The bar stays when a side is missing, so one can tell which side it was: 'W1' and null give 'W1
 * | '.
 */
const both = (first: Text, second: Text) => `${first ?? ''} | ${second ?? ''}`;

/** What the card of a cycle says. The labels are the same in every language; the weekdays are not. */
export function cardRows(zyklus: ContainerZyklus, language: string): { rows: CardRow[]; times: Text[][] } {
  // Each of the three may be missing, hence the optional access below.
  const { kunde, lieferung, abholung } = zyklus;
  const time = (moment: Text) => localTime(moment, 'ddd DD.MM.YYYY HH:mm', language);
  return {
    rows: [
      {
        label: 'Container',
        value: zyklus.container_nummer,
        look: 'number',
        notes: kinds.filter(([flag]) => zyklus[flag]).map(([, kind]) => kind),
      },
      {
        label: 'Lagerplatz',
        value: zyklus.lagerplatz_id,
        look: 'place',
        notes: [both(zyklus.werk_id, zyklus.standort_id)],
      },
      {
        label: 'Kunde',
        value: kunde?.kunde_bezeichnung,
        notes: [both(kunde?.kunden_nummer, kunde?.kunde_interne_nummer)],
      },
      {
        label: 'Lieferschein',
        value: zyklus.lieferschein_nummer,
        notes: [time(zyklus.lieferschein_zeitpunkt_utc)],
      },
    ],
    times: [
      ['Letze Änderung', time(zyklus.modified_on_utc)],
      ['Lieferung', time(lieferung?.lieferung_lieferzeit_utc)],
      ['Abholung', time(abholung?.abholung_abholzeit_utc)],
    ],
  };
}

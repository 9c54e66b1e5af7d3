/*
 * Turns the selectors' results for a stop into display data: counters for the header and two lists
 * of scans. It keeps no state; the same status counts and the same list of loaded containers feed
 * both. Header and list head take the colour of the first loaded container, while an entry takes
 * that of its own.
 */
import type { Tour } from '../../../contract/records';
import { istBeimKundenConcatString } from '../../../state/container-status';
import type { BeimKundenStatusKopf, TourContainer } from '../../../state/selectors';
import type { Tone } from '../../elements/blocks/counter.component';
import type { HistoryEntry, HistoryView } from '../../elements/blocks/scan-history.component';
import type { HeaderCounter } from '../../elements/header/header-counters.component';

/**
 * Null gives no entries, just like an empty list, but a count taken from it is undefined instead
 * of 0.
 */
type Scanned = readonly TourContainer[] | null;

/** Dirty laundry stays red until the customer's pick-up has been reported finished. */
const loadedTone = (zyklus?: TourContainer): Tone =>
  zyklus?.abholung?.abholung_ist_kunde_fertig ? 'Orange' : 'Rot';

/** What still has to come off, what came off, and what was taken along. */
export function stopCounters(kopf: BeimKundenStatusKopf, eingeladen: Scanned): HeaderCounter[] {
  // With nothing loaded there is no first container, and the last counter falls back to Rot.
  return [
    { value: kopf.gesamt.aufDemFahrzeugSaubereWaesche, tone: 'Hellgruen' },
    {
      value: kopf.ausgeladen?.beimKundenAusgeladenSaubereWaesche,
      tone: 'Gruen',
      large: true,
      apart: true,
    },
    { value: kopf.ausgeladen?.beimKundenAusgeladenLeercontainer, tone: 'Gruen', leercontainer: true },
    {
      value: kopf.eingeladen?.aufDemFahrzeugSchmutzWaesche,
      tone: loadedTone(eingeladen?.[0]),
      hell: true,
      schmutz: true,
      apart: true,
    },
  ];
}

function entries(
  scanned: Scanned,
  tour: Tour | null,
  map: 'beim_kunden_ausgeladen' | 'beim_kunden_eingeladen',
  tone: (zyklus: TourContainer) => Tone,
): HistoryEntry[] {
  // The time is looked up under a key made of tour and customer, because a container can hold
  // scans under several keys. Without a tour no key is built and `at` is null; without a scan
  // under the key it is undefined.
  return (scanned ?? []).map((zyklus) => ({
    number: zyklus.container_nummer,
    at: tour && zyklus[map]?.[istBeimKundenConcatString(tour, zyklus.kunde_id ?? '')]?.zeitpunkt_utc,
    tone: tone(zyklus),
    leercontainer: zyklus.container_ist_leer_container,
  }));
}

/** The two lists of the stop, side by side. */
export function stopHistories(
  tour: Tour | null,
  { ausgeladen: stati }: BeimKundenStatusKopf,
  ausgeladen: Scanned,
  eingeladen: Scanned,
): HistoryView[] {
  // The left counts come from the status, the right one is the length of its own list.
  return [
    {
      title: 'Ausgeladen',
      counts: [
        { value: stati?.beimKundenAusgeladenSaubereWaesche, tone: 'Gruen' },
        { value: stati?.beimKundenAusgeladenLeercontainer, tone: 'Gruen', leercontainer: true },
      ],
      entries: entries(ausgeladen, tour, 'beim_kunden_ausgeladen', () => 'Gruen'),
    },
    {
      title: 'Eingeladen',
      counts: [{ value: eingeladen?.length, tone: loadedTone(eingeladen?.[0]) }],
      entries: entries(eingeladen, tour, 'beim_kunden_eingeladen', loadedTone),
    },
  ];
}

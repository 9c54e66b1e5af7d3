/*
 * Derives the title's text keys from a tour without any state, and copes with a missing tour.
 */
import type { Tour } from '../../../contract/records';

type MaybeTour = Tour | null | undefined;

/**
 * The order here is the order on the screen.
 */
const directionWords = [
  ['ist_hinfahrt', 'Hauptseite_Lbl_Hinfahrt'],
  ['ist_rueckfahrt', 'Hauptseite_Lbl_Rueckfahrt'],
  ['ist_auslieferungs_tour', 'Hauptseite_Lbl_Rundfahrt'],
] as const;

/** Every word whose flag is set: a delivery tour can be an outward trip as well. */
export function directions(tour: MaybeTour): string[] {
  // Without a tour each flag reads as undefined, and the list is empty.
  return directionWords.filter(([flag]) => tour?.[flag]).map(([, key]) => key);
}

const planned = 'Hauptseite_Lbl_GeplanteAbfahrt';
const open = 'Hauptseite_Lbl_NochNichtGestartet';
const started = 'Hauptseite_Lbl_Gestartet';

export const departureKeys = [planned, open, started];

/**
 * The actual start beats the plan: planned 04:30 and started 04:41 gives the started key with
 * 04:41. With neither, time is left out.
 */
export function departure(tour: MaybeTour): { key: string; time?: string } {
  if (tour?.gestartet_zeitpunkt_utc) return { key: started, time: tour.gestartet_zeitpunkt_utc };
  if (tour?.abfahrt_zeit_utc) return { key: planned, time: tour.abfahrt_zeit_utc };
  return { key: open };
}

/*
 * Answers whether a container has passed a given step of a tour, by looking up one entry in the
 * status maps of its cycle record. Each predicate builds the key under which the step is stored
 * and passes it to `stamp`, which decides whether the entry counts. Start and arrival are keyed by
 * the tour, weighing and dispatch by the start site, loading and unloading by a place and the tour
 * together. Nothing here keeps state or changes the record.
 */
import type { ContainerZyklusScan, StatusMap, StatusStamp, Tour } from '../contract/records';

/**
 * The three ids from which all keys are built, so a caller needs no complete `Tour`.
 */
export type Ends = Pick<Tour, 'tour_id' | 'start_standort_id' | 'ziel_standort_id'>;
type MaybeTour = Ends | null | undefined;
type MaybeId = string | null | undefined;

// The steps of a container on a tour. A step counts only when its entry says so: the back end also sends entries
// that are there and not recorded.

export const startStandortConcatString = (tour: Ends) => `${tour.start_standort_id}/${tour.tour_id}`;
/**
 * The place comes first, then the tour: target S2 on tour T1 gives 'S2/T1'. The keys must match
 * those in the maps exactly, as a swapped order finds nothing and reads as "not done".
 */
export const zielStandortConcatString = (tour: Ends) => `${tour.ziel_standort_id}/${tour.tour_id}`;
export const istBeimKundenConcatString = (tour: Ends, kundeId: string) => `${kundeId}/${tour.tour_id}`;

/**
 * A missing map, a missing key and an entry without `hat_wert` all give null. Otherwise the entry
 * itself is returned, so a caller can read more from it than yes or no.
 */
export function stamp(map: StatusMap | null | undefined, key: string): StatusStamp | null {
  const entry = map?.[key];
  return entry?.hat_wert ? entry : null;
}

/**
 * Without a tour the answer is false. The check has to come first, because the key is read from
 * the tour.
 */
export function containerIstGestartet(zyklus: ContainerZyklusScan, tour: MaybeTour): boolean {
  return !!tour && !!stamp(zyklus.tour_gestartet, tour.tour_id);
}

export function containerIstAngekommen(zyklus: ContainerZyklusScan, tour: MaybeTour): boolean {
  return !!tour && !!stamp(zyklus.tour_angekommen, tour.tour_id);
}

/**
 * Keyed by the start site alone: an entry under 'S1' counts for any tour that starts at S1, not
 * just for the one passed in.
 */
export function containerIstGewogen(zyklus: ContainerZyklusScan, tour: MaybeTour): boolean {
  return !!tour && !!stamp(zyklus.gewogen, tour.start_standort_id);
}

export function containerIstExpediert(zyklus: ContainerZyklusScan, tour: MaybeTour): boolean {
  return !!tour && !!stamp(zyklus.expediert, tour.start_standort_id);
}

export function containerIstEingeladenAmStartStandort(zyklus: ContainerZyklusScan, tour: MaybeTour): boolean {
  return !!tour && !!stamp(zyklus.eingeladen, startStandortConcatString(tour));
}

/**
 * Reads the same map as the check for the start site. If a tour starts and ends at the same site,
 * both keys are equal and both functions give the same answer.
 */
export function containerIstEingeladenAmZielStandort(zyklus: ContainerZyklusScan, tour: MaybeTour): boolean {
  return !!tour && !!stamp(zyklus.eingeladen, zielStandortConcatString(tour));
}

export function containerIstAusgeladenAmStartStandort(zyklus: ContainerZyklusScan, tour: MaybeTour): boolean {
  return !!tour && !!stamp(zyklus.ausgeladen, startStandortConcatString(tour));
}

export function containerIstAusgeladenAmZielStandort(zyklus: ContainerZyklusScan, tour: MaybeTour): boolean {
  return !!tour && !!stamp(zyklus.ausgeladen, zielStandortConcatString(tour));
}

/**
 * A missing or empty customer id gives false before a key is built.
 */
export function containerIstAusgeladenBeimKunden(
  zyklus: ContainerZyklusScan,
  tour: MaybeTour,
  kundeId: MaybeId,
): boolean {
  return !!tour && !!kundeId && !!stamp(zyklus.ausgeladen, istBeimKundenConcatString(tour, kundeId));
}

export function containerIstEingeladenBeimKunden(
  zyklus: ContainerZyklusScan,
  tour: MaybeTour,
  kundeId: MaybeId,
): boolean {
  return !!tour && !!kundeId && !!stamp(zyklus.eingeladen, istBeimKundenConcatString(tour, kundeId));
}

// What was loaded or unloaded at the container's own customer. The functions above can't tell: the general maps hold a
// customer's entry also for movements that the back end booked there.

export function containerBeimKundenEingeladen(zyklus: ContainerZyklusScan, tour: Ends): boolean {
  return !!stamp(zyklus.beim_kunden_eingeladen, istBeimKundenConcatString(tour, zyklus.kunde_id ?? ''));
}

export function containerBeimKundenAusgeladen(zyklus: ContainerZyklusScan, tour: Ends): boolean {
  return !!stamp(zyklus.beim_kunden_ausgeladen, istBeimKundenConcatString(tour, zyklus.kunde_id ?? ''));
}

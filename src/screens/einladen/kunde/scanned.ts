/*
 * Turns the scanned containers of a tour into title, count and rows; whether the tour has started
 * decides between loading and unloading throughout.
 */
import type { Tour } from '../../../contract/records';
import { startStandortConcatString, zielStandortConcatString } from '../../../state/container-status';
import type { TourContainer } from '../../../state/selectors';
import type { HistoryView } from '../../elements/blocks/scan-history.component';

/** The containers scanned in the tour's phase, below what happened to them. */
export function scannedView(tour: Tour | null, scanned: readonly TourContainer[] | null): HistoryView {
  const loading = !tour?.ist_gestartet;
  // Times are looked up by site: the start's key for loading, the destination's for unloading.
  const key = tour && (loading ? startStandortConcatString(tour) : zielStandortConcatString(tour));
  const entries = (scanned ?? []).map((zyklus) => ({
    number: zyklus.container_nummer,
    at: key && zyklus[loading ? 'eingeladen' : 'ausgeladen']?.[key]?.zeitpunkt_utc,
    tone: 'Gruen' as const,
  }));
  // A null list has no rows and an undefined count, an empty one counts 0.
  return {
    title: loading ? 'Eingeladen' : 'Ausgeladen',
    counts: [{ value: scanned?.length, tone: 'Gruen' }],
    entries,
  };
}

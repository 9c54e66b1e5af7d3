import type { TourFahrzeug } from '../../../contract/records';

/** Vehicle, driver and direction of a tour, as far as they are known. Empty without a vehicle. */
export function vehicleLine(row: TourFahrzeug): string {
  if (!row.tour_fahrzeug_kennzeichen) return '';
  const parts = [
    row.tour_fahrzeug_kennzeichen,
    row.tour_fahrer_vorname,
    row.tour_ist_rueckfahrt ? 'Rückfahrt' : '',
  ];
  return parts.filter(Boolean).join(' | ');
}

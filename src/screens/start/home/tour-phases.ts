import type { Tour, TourCommands } from '../../../contract/records';
import type { Page } from '../../../state/pages';

export interface PhaseButton {
  text: string;
  opens: Page;
  enabled(tour: Tour, commands: TourCommands | null | undefined): boolean;
}

/** The road of a tour, one button for each step of it. At most loading and starting are open at the same time. */
export const phaseButtons: readonly PhaseButton[] = [
  {
    text: 'Hauptseite_Btn_Einladen',
    opens: 'saubere-waesche/tour',
    enabled: (tour) => !tour.ist_gestartet,
  },
  {
    text: 'Hauptseite_Btn_Starten',
    opens: 'saubere-waesche/dialoge/tour-starten',
    enabled: (tour, commands) =>
      tour.ist_eingeladen && !tour.ist_gestartet && !!commands?.benutzer_kann_starten,
  },
  {
    text: 'Hauptseite_Btn_Gestartet',
    opens: 'saubere-waesche/dialoge/tour-gestartet',
    enabled: (tour, commands) =>
      tour.ist_gestartet && !tour.ist_angekommen && !!commands?.benutzer_kann_ankommen,
  },
  {
    text: 'Hauptseite_Btn_Ausladen',
    opens: 'saubere-waesche/tour',
    enabled: (tour) => tour.ist_gestartet && tour.ist_angekommen && !tour.ist_ausgeladen,
  },
];

export function isDone(tour: Tour | null | undefined): boolean {
  return !!tour?.ist_ausgeladen && !!tour.ist_angekommen;
}

/** How the return trip is offered; null: there is none, or it is too early for it. */
export function returnTrip(tour: Tour | null | undefined): { tour: Tour; enabled: boolean } | null {
  if (!tour?.ist_ausgeladen || !tour.ist_hinfahrt || (tour.rueckfahrt_id ?? null) === null) return null;
  return { tour, enabled: !!tour.ist_gestartet && !!tour.ist_angekommen };
}

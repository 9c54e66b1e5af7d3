/*
 * Picks the driver's notice from three flags, asked in the order of the work: started, arrived,
 * unloaded. Each check relies on the ones before it, so their order must stay.
 */
import type { Tour } from '../../../contract/records';
import type { PanelView } from '../blocks/panel.component';

/** What a started tour's phase tells the driver; none before the start. */
export function tourNotice(tour: Tour | null | undefined): PanelView | null {
  if (!tour?.ist_gestartet) return null;
  if (!tour.ist_angekommen) {
    return {
      icon: 'lkw_raus.svg',
      headline: 'Hauptseite_Lbl_TourGestartet',
      label: 'Hauptseite_Lbl_GestartetInfoText',
    };
  }
  // Arrived but not yet unloaded gives a headline without a label.
  if (!tour.ist_ausgeladen) return { icon: 'lkw_raus.svg', headline: 'Hauptseite_Lbl_TourAngekommen' };
  return {
    icon: 'thumbs_up.svg',
    headline: 'Hauptseite_Lbl_TourAusgeladen',
    label: 'Hauptseite_Lbl_TourAusgeladenInfoText',
  };
}

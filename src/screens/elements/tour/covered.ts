import { createSelector } from '@ngrx/store';
import {
  TourStatusTypes,
  getBenutzerHatBerechtigungen,
  getLogistikZugriff,
  getTour,
  getTourStatus,
} from '../../../state/selectors';

/** Whether the overlay covers the tour page. Nobody has rights for an unloaded tour, nor without one. */
export const getTourCovered = createSelector(
  getBenutzerHatBerechtigungen,
  getTourStatus,
  (berechtigt, status) => !berechtigt || status === TourStatusTypes.UNTERWEGS,
);

/**
 * Whether the scanner has to rest; a new result for every tour or access record that arrives. While one of them is
 * still on its way it goes on: nothing would start it again.
 */
export const getScannerRests = createSelector(
  getTour,
  getLogistikZugriff,
  getTourCovered,
  (tour, zugriff, covered) => ({ rests: !!tour && !!zugriff && covered }),
);

import { createSelector } from '@ngrx/store';
import { getLogistikZugriff, getTour } from './fields';
import { getBenutzerHatBerechtigungen } from './permission';
import { TourStatusTypes, getTourStatus } from './tour';

/**
 * Whether the overlay covers a page: the driver has no rights, the tour is on the road, or it is unloaded and no empty
 * container is left on the vehicle. Nobody has rights without a tour.
 */
export const getTourCovered = createSelector(
  getBenutzerHatBerechtigungen,
  getTourStatus,
  getTour,
  (berechtigt, status, tour) =>
    !berechtigt ||
    status === TourStatusTypes.UNTERWEGS ||
    (!!tour?.ist_ausgeladen && !tour.leer_container_nummern?.length),
);

/**
 * Whether the scanner of such a page has to rest; a new result for every tour or access record that arrives. Null
 * while one of them is still on its way: until then it stays as it is.
 */
export const getScannerRests = createSelector(
  getTour,
  getLogistikZugriff,
  getTourCovered,
  (tour, zugriff, covered) => ({ rests: tour && zugriff ? covered : null }),
);

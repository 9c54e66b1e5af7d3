import { createSelector } from '@ngrx/store';
import { getKundenLoaded, getTour, getTourFahrzeug } from './fields';
import { getBenutzerHatBerechtigungen } from './permission';
import { TourStatusTypes, getTourStatus } from './tour';

/**
 * Whether the phone holds the chosen tour with its containers. Until then nobody can tell what belongs to it: its own
 * containers would be refused as unknown, and a loaded vehicle would count as empty. Loading it anew changes nothing.
 */
export const getTourIsHeld = createSelector(
  getTour,
  getTourFahrzeug,
  // They come with the containers and only with them, while a single container may come earlier.
  getKundenLoaded,
  (tour, chosen, kundenLoaded) => !!tour && tour.tour_id === chosen?.tour_id && kundenLoaded,
);

/**
 * Whether the overlay covers a page: the tour isn't there yet or on the road, or the driver has no rights, as nobody has once all
 * is unloaded at its end. What was unloaded at its start can be loaded again.
 */
export const getTourCovered = createSelector(
  getTourIsHeld,
  getBenutzerHatBerechtigungen,
  getTourStatus,
  (held, berechtigt, status) => !held || !berechtigt || status === TourStatusTypes.UNTERWEGS,
);

/** The page of one customer is covered at the start too, from the last container unloaded until one is loaded again. */
export const getKundeCovered = createSelector(
  getTourCovered,
  getTour,
  (covered, tour) => covered || (!!tour?.ist_ausgeladen && !tour.leer_container_nummern?.length),
);

import { createSelector } from '@ngrx/store';
import type { Tour, Zugriff } from '../../contract/records';
import { getLogistikZugriff, getTour } from './fields';
import { type TourStatus, getTourStatus } from './tour';

/** Absent ids never match: a user without employee id doesn't drive a tour without driver. */
const same = (a: string | null | undefined, b: string | null | undefined) => !!a && a === b;

const mayScan: Record<TourStatus, (user: Zugriff, tour: Tour) => boolean> = {
  EINLADEN: (user, tour) =>
    !!user.ist_fahrer ||
    (!!(user.ist_logistik_mitarbeiter || user.ist_hilfs_fahrer) &&
      same(user.standort_id, tour.start_standort_id)),
  UNTERWEGS: (user, tour) =>
    same(user.mitarbeiter_id, tour.fahrer_id) ||
    (!!user.ist_hilfs_fahrer && same(user.standort_id, tour.start_standort_id)),
  AUSLADEN: (user, tour) =>
    (!!user.ist_logistik_mitarbeiter && same(user.standort_id, tour.ziel_standort_id)) ||
    (!!user.ist_hilfs_fahrer && same(user.standort_id, tour.start_standort_id)) ||
    (!!user.ist_fahrer && same(user.mitarbeiter_id, tour.fahrer_id)),
  AUSGELADEN: () => false,
};

/** Whether the signed-in user may scan for the tour in its present phase. */
export const getBenutzerHatBerechtigungen = createSelector(
  getTour,
  getTourStatus,
  getLogistikZugriff,
  (tour, status, user) => !!tour && !!status && !!user && mayScan[status](user, tour),
);

import type { ContainerZyklusScan, Tour } from '../contract/records';
import { istBeimKundenConcatString, stamp } from '../state/container-status';

// What was loaded or unloaded at the container's own customer. The general maps can't tell: they hold a customer's
// entry also for movements that the back end booked there.

export function containerBeimKundenEingeladen(zyklus: ContainerZyklusScan, tour: Tour): boolean {
  return !!stamp(zyklus.beim_kunden_eingeladen, istBeimKundenConcatString(tour, zyklus.kunde_id ?? ''));
}

export function containerBeimKundenAusgeladen(zyklus: ContainerZyklusScan, tour: Tour): boolean {
  return !!stamp(zyklus.beim_kunden_ausgeladen, istBeimKundenConcatString(tour, zyklus.kunde_id ?? ''));
}

import { type Signal, inject } from '@angular/core';
import { Store, createSelector } from '@ngrx/store';
import { getLastContainerScan, getLastContainerScanNumber } from '../../../state/selectors';
import type { TextValues } from '../text/texts';

const getNames = createSelector(
  getLastContainerScanNumber,
  getLastContainerScan,
  (containerNummer, zyklus): TextValues => ({ containerNummer, kunde: zyklus?.kunde?.kunde_bezeichnung }),
);

/** Number and customer of the container scanned last, as the texts of the dialogs name them. */
export function scannedContainer(): Signal<TextValues> {
  return inject<Store<object>>(Store).selectSignal(getNames);
}

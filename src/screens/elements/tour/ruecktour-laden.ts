import { inject } from '@angular/core';
import { Store } from '@ngrx/store';
import type { Tour } from '../../../contract/records';
import {
  GetContainerScanStandortTourFahrzeugNaechsteUiAction,
  RuecktourLadenAction,
} from '../../../state/actions';

/**
 * For a page's button that loads the return trip of its tour. The next tours are asked for first: the return trip is
 * looked up among them 200 ms later, wherever the driver is by then.
 */
export function ruecktourLaden(): (tour: Tour) => void {
  const store = inject<Store<object>>(Store);
  return ({ rueckfahrt_id }) => {
    store.dispatch(GetContainerScanStandortTourFahrzeugNaechsteUiAction());
    setTimeout(() => store.dispatch(RuecktourLadenAction(rueckfahrt_id ?? '')), 200);
  };
}

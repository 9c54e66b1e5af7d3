import type { DatenState } from './daten';
import type { EntitiesState } from './entities';

export const globalFeatureName = 'GlobalAppState';

export interface GlobalAppState {
  /** The back end's records. */
  api: EntitiesState;
  /** What the driver has chosen and done. */
  daten: DatenState;
}

import type { Action } from '@ngrx/store';
import * as entities from '../state/entities';

/** What the app holds of a tour. Left behind, it would be taken for the next tour's until that one is loaded. */
export const clearTour = (): Action[] => [
  entities.ClearKunde(),
  entities.ClearTour(),
  entities.ClearTourZyklen(),
  entities.ClearTourCommands(),
  entities.ClearSelectKunde(),
  entities.ClearAbholungen(),
  entities.ClearKunden(),
  entities.ClearLieferungen(),
  entities.ClearZyklen(),
];

/** What else goes when no other tour follows at once. */
export const clearScanInfos = (): Action[] => [entities.ClearTourScanInfos(), entities.ClearZyklus()];

import { createAction, props } from '@ngrx/store';
import type {
  CommandFailedNotification,
  CommandSucceededNotification,
  ReadModelUpdatedNotification,
} from '../contract/notifications';

/**
 * What the push hub reports. Nothing here says whom it concerns: every notification becomes its actions, and
 * whoever reads them compares user, tour and entity type.
 */
const readModelChange = () => props<{ payload: ReadModelUpdatedNotification; timestamp_utc: string }>();

/** Follows the action of the change's own kind, for every read model change. */
export const ReadModelAction = createAction('[VEXO] ReadModel Change', readModelChange());
export const ReadModelUpdatedAction = createAction('[VEXO] ReadModel Updated', readModelChange());
export const ReadModelInsertedAction = createAction('[VEXO] ReadModel Inserted', readModelChange());
export const ReadModelDeletedAction = createAction('[VEXO] ReadModel Deleted', readModelChange());

export const CommandSucceededAction = createAction(
  '[VEXO] Command Succeeded',
  props<{ payload: CommandSucceededNotification; timestamp_utc: string }>(),
);
export const CommandFailedAction = createAction(
  '[VEXO] Command Failed',
  props<{ payload: CommandFailedNotification; userId: string | null; timestamp_utc: string }>(),
);
/** Carries the changed user's id, which need not be the signed-in one's. */
export const ZugriffUpdatedAction = createAction(
  '[VEXO] Zugriff Updated',
  props<{ systemBenutzerId: string | null; timestamp_utc: string }>(),
);

import { createAction, createReducer, createSelector, on, props } from '@ngrx/store';

export interface Notification {
  title: string;
  message: string;
  /** Key of a text on the home screen that stands for the message, in the driver's language. */
  homeText?: string;
  /** Only then is the notice shown. */
  show?: boolean;
  content?: unknown;
}

/** The usual notice: a message without a title. */
export function notice(message: string): { notification: Notification } {
  return { notification: { title: '', message, show: true, content: null } };
}

export const NotifyCommandFailedAction = createAction(
  '[Notify] Command failed gemeldet',
  props<{ notification: Notification }>(),
);
export const NotifyInfoAction = createAction('[Notify] Notify Info', props<{ notification: Notification }>());
export const NotifyScanAction = createAction('[Notify] Notify Scan', props<{ notification: Notification }>());
/** Shown in debug builds only. */
export const NotifyDebugAction = createAction(
  '[Notify] Notify DEBUG',
  props<{ notification: Notification }>(),
);

export interface NotifyState {
  commandFails: readonly Notification[];
}

export const initialNotifyState: NotifyState = { commandFails: [] };

export const notifyReducer = createReducer(
  initialNotifyState,
  on(NotifyCommandFailedAction, (state, { notification }) => ({
    ...state,
    commandFails: [...state.commandFails, notification],
  })),
);

export const getNotifyState = (state: object) => (state as { Notify: NotifyState }).Notify;
export const getCommandFails = createSelector(getNotifyState, ({ commandFails }) => commandFails);

import { Injectable, inject } from '@angular/core';
import { type Action, Store } from '@ngrx/store';
import { BehaviorSubject } from 'rxjs';
import {
  BenutzerserviceZugriffNotificationTypes,
  type CommandFailedNotification,
  type CommandSucceededNotification,
  type NotificationMessage,
  NotificationTypes,
  type ReadModelUpdatedNotification,
  type ZugriffUpdatedNotification,
} from '../contract/notifications';
import {
  CommandFailedAction,
  CommandSucceededAction,
  ReadModelAction,
  ReadModelDeletedAction,
  ReadModelInsertedAction,
  ReadModelUpdatedAction,
  ZugriffUpdatedAction,
} from '../state/hub-notifications';
import { parsed, restored } from '../state/readable';
import { WebsocketService } from './hub-connection';

const readModelActions = {
  INSERT: ReadModelInsertedAction,
  UPDATE: ReadModelUpdatedAction,
  DELETE: ReadModelDeletedAction,
};

const kinds = { ...NotificationTypes, ...BenutzerserviceZugriffNotificationTypes };

const outcome: CommandSucceededNotification = { command_type: '', trace_identifier: '', request_id: '' };
const failure: CommandFailedNotification = { ...outcome, object_type: '', error_text: '' };
const readModel: ReadModelUpdatedNotification = { method: '', entity_type: '', reason: '', entity: '{}' };

/**
 * What a notification becomes: nothing, if the app doesn't know its kind. Whatever is missing in it is an empty text from
 * here on: one error in a reducer would end the store, and every later scan would do nothing.
 */
function actionsOf({ notification_type, content, timestamp_utc, user_id }: NotificationMessage): Action[] {
  const type = String(notification_type).toUpperCase();
  const found = parsed(content, type);
  // Of a failed command it is still known whose it was, and his phone shows it as done.
  if (!found && type !== kinds.COMMAND_FAILED_NOTIFICATION) return [];
  const over = <Content>(blank: Content) => restored(blank, found, type) as Content;
  switch (type) {
    case kinds.READ_MODEL_UPDATED_NOTIFICATION: {
      const payload = over(readModel);
      if (!parsed(payload.entity, `${type}/entity`)) payload.entity = readModel.entity;
      const change = { payload, timestamp_utc };
      const ownAction = readModelActions[payload.method.toUpperCase() as keyof typeof readModelActions];
      return [...(ownAction ? [ownAction(change)] : []), ReadModelAction(change)];
    }
    case kinds.COMMAND_SUCCEEDED_NOTIFICATION:
      return [CommandSucceededAction({ payload: over(outcome), timestamp_utc })];
    case kinds.COMMAND_FAILED_NOTIFICATION:
      return [CommandFailedAction({ payload: over(failure), userId: user_id ?? null, timestamp_utc })];
    case kinds.ZUGRIFF_UPDATE_NOTIFICATION: {
      const { system_benutzer_id } = over<Partial<ZugriffUpdatedNotification>>({});
      return [ZugriffUpdatedAction({ systemBenutzerId: system_benutzer_id ?? null, timestamp_utc })];
    }
    default:
      return [];
  }
}

/** Turns what the push hub sends into store actions, at once and in the order of arrival. */
@Injectable({ providedIn: 'root' })
export class AppWebsocketService {
  private readonly store = inject<Store<object>>(Store);

  /** Read by nobody; the hub client complains about messages under a name that nobody has registered. */
  readonly messages$ = new BehaviorSubject('');
  readonly notification$ = new BehaviorSubject<NotificationMessage | null>(null);

  constructor() {
    const hub = inject(WebsocketService);
    hub.register('Message', this.messages$);
    // The back end spells it so.
    hub.register('Notitfy', this.notification$);
    this.notification$.subscribe((message) => {
      for (const action of message ? actionsOf(message) : []) this.store.dispatch(action);
    });
  }
}

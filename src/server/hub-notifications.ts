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
import { WebsocketService } from './hub-connection';

const readModelActions = {
  INSERT: ReadModelInsertedAction,
  UPDATE: ReadModelUpdatedAction,
  DELETE: ReadModelDeletedAction,
};

/** What a notification becomes: nothing, if the app doesn't know its kind. */
function actionsOf({ notification_type, content, timestamp_utc, user_id }: NotificationMessage): Action[] {
  const parsed = <Content>() => JSON.parse(content) as Content;
  switch (notification_type?.toUpperCase()) {
    case NotificationTypes.READ_MODEL_UPDATED_NOTIFICATION: {
      const change = { payload: parsed<ReadModelUpdatedNotification>(), timestamp_utc };
      const method = change.payload.method?.toUpperCase() as keyof typeof readModelActions;
      const ownAction = readModelActions[method]?.(change);
      return [...(ownAction ? [ownAction] : []), ReadModelAction(change)];
    }
    case NotificationTypes.COMMAND_SUCCEEDED_NOTIFICATION:
      return [CommandSucceededAction({ payload: parsed<CommandSucceededNotification>(), timestamp_utc })];
    case NotificationTypes.COMMAND_FAILED_NOTIFICATION: {
      const payload = parsed<CommandFailedNotification>();
      return [CommandFailedAction({ payload, userId: user_id ?? null, timestamp_utc })];
    }
    case BenutzerserviceZugriffNotificationTypes.ZUGRIFF_UPDATE_NOTIFICATION: {
      const { system_benutzer_id } = parsed<ZugriffUpdatedNotification>();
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
      for (const action of this.read(message)) this.store.dispatch(action);
    });
  }

  /** One that can't be read is dropped: those after it still count. */
  private read(message: NotificationMessage | null): Action[] {
    if (message?.content === undefined || message.content === null) return [];
    try {
      return actionsOf(message);
    } catch (error) {
      console.error("AppWebsocketService:: a notification can't be read and is dropped.", error);
      return [];
    }
  }
}

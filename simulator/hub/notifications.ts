import { type NotificationMessage, NotificationTypes } from '../../src/contract/notifications';
import type { Outcome } from '../commands/commands';
import type { Change } from '../commands/order';
import type { Person } from '../identity/people';

const message = (
  notification_type: string,
  content: object,
  timestamp_utc: string,
  who: Person,
): NotificationMessage => ({
  notification_type,
  content: JSON.stringify(content),
  timestamp_utc,
  user_id: who.zugriff.system_benutzer_id ?? '',
});

const changeMessage = ({ entity_type, reason, entity }: Change, time: string, who: Person) =>
  message(
    NotificationTypes.READ_MODEL_UPDATED_NOTIFICATION,
    {
      method: 'UPDATE',
      entity_type,
      reason: `Vexo.Logistik.Messaging.Events.${reason}`,
      entity: JSON.stringify(entity),
    },
    time,
    who,
  );

/**
 * What the phones hear of a command: first how it ended, then what it changed. A change carries the time of its
 * record, by which a phone knows that its own copy is already current.
 */
export function reports(outcome: Outcome, who: Person): NotificationMessage[] {
  const { command_type, trace, refused, changes } = outcome;
  const now = new Date().toISOString();
  const ids = { command_type, trace_identifier: trace, request_id: trace };
  if (refused !== null) {
    const content = { ...ids, object_type: 'VEXO.TOUR', error_text: refused };
    return [message(NotificationTypes.COMMAND_FAILED_NOTIFICATION, content, now, who)];
  }
  return [
    message(NotificationTypes.COMMAND_SUCCEEDED_NOTIFICATION, ids, now, who),
    ...changes.map((one) =>
      changeMessage(one, (one.entity as { modified_on_utc?: string }).modified_on_utc ?? now, who),
    ),
  ];
}

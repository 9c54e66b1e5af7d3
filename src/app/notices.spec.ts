/*
 * Checks which toast, if any, toastFor makes of an action. The table covers the notices, and the
 * last test the failed commands of a debug build.
 */
import { describe, expect, it } from 'vitest';
import { CommandFailedAction } from '../state/hub-notifications';
import {
  NotifyCommandFailedAction,
  NotifyDebugAction,
  NotifyInfoAction,
  NotifyScanAction,
  notice,
} from '../state/notify';
import { toastFor } from './notices';

const refused = CommandFailedAction({
  payload: {
    command_type: 'Starten',
    object_type: 'TOUR',
    error_text: 'schon gestartet',
    trace_identifier: 't',
    request_id: 'r',
  },
  userId: 'driver',
  timestamp_utc: '',
});
/**
 * toastFor puts a blank between title and message, hence the one in front.
 */
const brief = { message: ' Hallo', duration: 3000, position: 'bottom', color: 'primary' };

describe('toastFor', () => {
  // The notice without the show flag runs with debug on: debug does not override the flag.
  it.each([
    ['a scan notice', NotifyScanAction(notice('Hallo')), false, brief],
    ['an info notice', NotifyInfoAction(notice('Hallo')), false, brief],
    ['a refusal, until it is closed', NotifyCommandFailedAction(notice('Hallo')), false, { position: 'top' }],
    ['a trace in a debug build', NotifyDebugAction(notice('Hallo')), true, { color: 'danger' }],
    ['a trace in production', NotifyDebugAction(notice('Hallo')), false, null],
    ['a notice not to be shown', NotifyScanAction({ notification: { title: '', message: 'x' } }), true, null],
    ['a command failure in production', refused, false, null],
  ])('answers %s', (_, action, debug, toast) => {
    const answer = toastFor(action, 'driver', debug);
    // toMatchObject compares just the fields given, so a row names only what matters to it.
    if (toast) expect(answer).toMatchObject(toast);
    else expect(answer).toBeNull();
  });

  it("shows a debug build its own user's failed commands only", () => {
    expect(toastFor(refused, 'driver', true)?.message).toBe(
      '[TESTMODE] CommandType::Starten  ###  EntityTypes::TOUR  ###  ErrorText::schon gestartet',
    );
    // Same action and same debug build; the user id alone decides.
    expect(toastFor(refused, 'somebody else', true)).toBeNull();
  });
});

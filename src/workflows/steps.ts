import type { Action } from '@ngrx/store';
import { environment } from '../environments/environment';
import { NotifyDebugAction, NotifyScanAction, notice } from '../state/notify';
import type { Dialog, Page } from '../state/pages';

/**
 * What a decision wants the phone to do. It is plain data: a decision stays a function whose whole outcome a test
 * can read, and one that fails halfway has not vibrated or opened anything yet.
 */
export type PhoneStep =
  | { readonly phone: 'erfolgreich' | 'fehler' | 'scanStop' }
  | { readonly phone: 'open'; readonly path: readonly [Page, ...ids: string[]]; readonly returnUrl: boolean }
  | {
      readonly phone: 'event';
      readonly name: string;
      readonly properties: Readonly<Record<string, unknown>>;
    }
  | { readonly phone: 'forget'; readonly entries: readonly string[] }
  | { readonly phone: 'later'; readonly delay: number; readonly action: Action };

export type Step = Action | PhoneStep;

export const erfolgreich: PhoneStep = { phone: 'erfolgreich' };
export const fehler: PhoneStep = { phone: 'fehler' };
export const scanStop: PhoneStep = { phone: 'scanStop' };

/** Opens a page that gets the present one as its way back. Ids follow the route one by one. */
export function open(page: Page, ...ids: string[]): PhoneStep {
  return { phone: 'open', path: [page, ...ids], returnUrl: true };
}

/** Opens a page that needs no way back. */
export function go(page: Page): PhoneStep {
  return { phone: 'open', path: [page], returnUrl: false };
}

export function dialog(name: Dialog, ...ids: string[]): PhoneStep {
  return open(`saubere-waesche/dialoge/${name}`, ...ids);
}

/** The driver feels a refusal before he reads it. */
export function refuse(name: Dialog, ...ids: string[]): PhoneStep[] {
  return [fehler, dialog(name, ...ids)];
}

export function event(name: string, properties: Readonly<Record<string, unknown>>): PhoneStep {
  return { phone: 'event', name, properties };
}

/** Removes entries from the phone's local storage. */
export function forget(...entries: string[]): PhoneStep {
  return { phone: 'forget', entries };
}

/** Sends an action once some milliseconds have passed, on whatever page the driver is by then. */
export function later(delay: number, action: Action): PhoneStep {
  return { phone: 'later', delay, action };
}

/** A notice that the driver reads. */
export const tell = (message: string): Action => NotifyScanAction(notice(message));

/** What the home screen says, said once more. */
export const tellHomeText = (homeText: string): Action =>
  NotifyScanAction({ notification: { title: '', message: '', homeText, show: true } });

/** A developer's trace on the screen; nothing in a production build. */
export function debug(
  message: string,
  notify: typeof NotifyDebugAction | typeof NotifyScanAction = NotifyDebugAction,
): Action[] {
  return environment.isDebugMode ? [notify(notice(message))] : [];
}

/** For what a decision can't do without. The action at hand then ends here, and the report names what was missing. */
export function needed<T>(value: T | null | undefined, name: string): T {
  if (value === null || value === undefined) throw new Error(`${name} is missing.`);
  return value;
}

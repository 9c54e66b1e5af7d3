/*
 * Turns notices and failed commands from the store into toasts. The effect at the end picks the
 * actions, toastFor decides without side effects whether and how one is shown, and show loads the
 * Ionic widget and presents it. Failed commands take a path of their own, as they carry a payload
 * and no notification.
 */
import { Injector, inject } from '@angular/core';
import type { ToastOptions } from '@ionic/angular';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { type Action, Store } from '@ngrx/store';
import { tap, withLatestFrom } from 'rxjs';
import { appFile } from '../device/app-files';
import { environment } from '../environments/environment';
import { TextFiles } from '../screens/elements/text/texts';
import { getSystemBenutzerId } from '../session/auth';
import { CommandFailedAction } from '../state/hub-notifications';
import { getCurrentLanguage } from '../state/lang';
import {
  type Notification,
  NotifyCommandFailedAction,
  NotifyDebugAction,
  NotifyInfoAction,
  NotifyScanAction,
} from '../state/notify';

const brief: ToastOptions = { duration: 3000, translucent: true };
/** Stays until the driver closes it. */
const sticky: ToastOptions = { buttons: [{ text: 'X', role: 'cancel' }] };

/**
 * The keys serve twice: they give a notice its look, and the effect listens for exactly these
 * types besides CommandFailedAction. A new kind of notice therefore needs no more than an entry
 * here.
 */
const looks: Record<string, ToastOptions> = {
  [NotifyCommandFailedAction.type]: { ...sticky, position: 'top', color: 'primary' },
  [NotifyInfoAction.type]: { ...brief, position: 'bottom', color: 'primary' },
  [NotifyScanAction.type]: { ...brief, position: 'bottom', color: 'primary' },
  [NotifyDebugAction.type]: { ...brief, position: 'top', color: 'danger' },
};

/** The toast that an action asks for, or null. */
export function toastFor(
  action: Action,
  systemBenutzerId: string | null,
  debug: boolean,
): ToastOptions | null {
  // This has to come first: such an action has no notification, and reading its show flag further
  // down would throw.
  if (action.type === CommandFailedAction.type) {
    const { payload, userId } = action as ReturnType<typeof CommandFailedAction>;
    if (!debug || userId !== systemBenutzerId) return null;
    const message =
      `[TESTMODE] CommandType::${payload.command_type}  ###  EntityTypes::${payload.object_type}` +
      `  ###  ErrorText::${payload.error_text}`;
    return { ...sticky, position: 'bottom', color: 'primary', message };
  }
  const { notification } = action as Action & { notification: Notification };
  if (!notification.show || (action.type === NotifyDebugAction.type && !debug)) return null;
  return { ...looks[action.type], message: `${notification.title} ${notification.message}` };
}

const loadToasts = appFile(() => import('@ionic/angular/toast-controller'));

/** The widget comes with the first notice: no start has to wait for it. */
async function show(
  injector: Injector,
  toast: ToastOptions,
  homeText: string | undefined,
  language: string,
): Promise<void> {
  const { ToastController } = await loadToasts();
  // Without a homeText, or when the file has no such key, message stays empty and the toast keeps
  // its own text.
  const message = homeText && (await injector.get(TextFiles).read('home/', language))[homeText];
  const shown = await injector.get(ToastController).create(message ? { ...toast, message } : toast);
  await shown.present();
}

export const noticeReactions = {
  showNotices: createEffect(
    () => {
      // Taken here because show runs on after an await, where inject() no longer works.
      const injector = inject(Injector);
      const store = inject<Store<object>>(Store);
      return inject(Actions).pipe(
        ofType(CommandFailedAction.type, ...Object.keys(looks)),
        withLatestFrom(store.select(getSystemBenutzerId), store.select(getCurrentLanguage)),
        tap(([action, systemBenutzerId, language]) => {
          const toast = toastFor(action, systemBenutzerId, environment.isDebugMode);
          if (!toast) return;
          // Only the brief toasts have a duration; they are gone after three seconds, and the log
          // keeps their text.
          if (toast.duration) console.log(toast.message);
          const { homeText } = (action as Partial<ReturnType<typeof NotifyScanAction>>).notification ?? {};
          // Not awaited, so a slow widget holds up no later notice, and a failure ends here and
          // not in the stream.
          show(injector, toast, homeText, language).catch((error) =>
            console.error('notices:: a toast could not be shown.', error),
          );
        }),
      );
    },
    { functional: true, dispatch: false },
  ),
};

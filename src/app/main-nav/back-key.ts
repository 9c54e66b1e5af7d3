import { inject } from '@angular/core';
import { Platform } from '@ionic/angular/platform';
import { Navigation } from '../../state/navigation';

type Above = HTMLIonActionSheetElement | HTMLIonModalElement;

/**
 * The phone's back key closes what lies open above the page, and only then leaves the page. Under what has to be answered
 * first it does nothing: the page below would move, start its camera and take scans that nobody sees.
 */
export function followBackKey(): void {
  const { backButton } = inject(Platform);
  const navigation = inject(Navigation);
  // Before Ionic's own handlers, which take a notice for what lies on top and then leave the menu below it alone.
  backButton.subscribeWithPriority(101, (next) => {
    const above = [...document.querySelectorAll<Above>('ion-action-sheet, ion-modal')].at(-1);
    if (!above) next();
    else if (above.backdropDismiss) void above.dismiss();
  });
  // Ionic's key would pop its stack of kept pages, which knows nothing of where the driver can go on.
  backButton.subscribeWithPriority(1, () => void navigation.leave());
}

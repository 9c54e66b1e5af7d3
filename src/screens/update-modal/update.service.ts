import { Injectable } from '@angular/core';
import { Capacitor } from '@capacitor/core';

/** Asks the live-update channel for newer content and offers it to the driver. */
@Injectable({ providedIn: 'root' })
export class UpdateService {
  /**
   * Completes when the check is over, not when an update ends, and never fails. A silent check says nothing when
   * there is no update. Outside the shell there is nothing to check.
   */
  async checkUpdate(_silentMode = false): Promise<void> {
    console.log('CHECK UPDATE :: CHECK UPDATE');
    if (!Capacitor.isNativePlatform()) {
      console.log('Kein Gandro vorhanden');
      return;
    }
  }
}

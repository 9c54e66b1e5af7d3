import { Injectable, inject } from '@angular/core';
import { ModalController } from '@ionic/angular/modal-controller';
import { Store } from '@ngrx/store';
import { FirstScreen } from '../../../device/first-screen';
import { LiveUpdate } from '../../../device/live-update';
import { ScannerService } from '../../../device/scanner/scanner.service';
import { Shell } from '../../../device/shell';
import { AppConfigService } from '../../../state/app-config';
import { NotifyInfoAction, notice } from '../../../state/notify';

/** Asks the live-update channel for newer content and offers it to the driver. */
@Injectable({ providedIn: 'root' })
export class UpdateService {
  private readonly shell = inject(Shell);
  private readonly liveUpdate = inject(LiveUpdate);
  private readonly scanner = inject(ScannerService);
  private readonly firstScreen = inject(FirstScreen);
  private readonly modals = inject(ModalController);
  private readonly store = inject<Store<object>>(Store);
  private readonly config = inject(AppConfigService);
  private offering = false;

  /**
   * Completes when the check is over, not when an update ends, and never fails. A silent check says nothing unless
   * there is an update. Outside the shell there is nothing to check.
   */
  async checkUpdate(silentMode = false): Promise<void> {
    console.log('CHECK UPDATE :: CHECK UPDATE');
    if (!this.shell.inside) {
      console.log('Kein Gandro vorhanden');
      return;
    }
    try {
      const { lumoAppId, lumoChannel } = this.config.getConfig() ?? {};
      await this.liveUpdate.configure({ appId: lumoAppId, channel: lumoChannel });
      if (await this.liveUpdate.isAvailable()) {
        // A first screen that opened later would start its scanner behind the dialog.
        await this.firstScreen.shown;
        this.scanner.scanStop();
        await this.offerUpdate();
      } else if (!silentMode) {
        this.store.dispatch(NotifyInfoAction(notice('Kein Update verfügbar.')));
      }
    } catch (error) {
      console.error('CHECK UPDATE :: the check failed.', error);
      if (!silentMode) {
        this.store.dispatch(NotifyInfoAction(notice('Die Suche nach Updates ist fehlgeschlagen.')));
      }
    }
  }

  /** Every return to the app checks again: a second dialog would lie over a running download. */
  private async offerUpdate(): Promise<void> {
    if (this.offering) return;
    this.offering = true;
    try {
      const { UpdateModalComponent } = await import('./update-modal.component');
      const modal = await this.modals.create({ component: UpdateModalComponent, backdropDismiss: false });
      void modal.onDidDismiss().then(() => (this.offering = false));
      await modal.present();
    } catch (error) {
      this.offering = false;
      throw error;
    }
  }
}

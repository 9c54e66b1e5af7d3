/*
 * Carries out what the menu's buttons ask for, by passing each request on to the store, the
 * navigation, the scanner or the update service. It keeps no state of its own. Whatever restarts
 * the app, looks for an update or changes the login stops the scanner first. Paths that lead to
 * another page or login state also close the menu, by the id that the side menu's template gives
 * it.
 */
import { Injectable, inject } from '@angular/core';
import { MenuController } from '@ionic/angular/menu-controller';
import { Store } from '@ngrx/store';
import { showSplash } from '../../device/display';
import { NetworkService } from '../../device/network';
import { ScannerService } from '../../device/scanner/scanner.service';
import { restartApp } from '../../device/start-page';
import { TempStorageService } from '../../device/temp-storage.service';
import { UpdateService } from '../../screens/start/update-modal/update.service';
import { AuthLoginAction, AuthLogoutAction } from '../../session/auth';
import { SpracheSetzenAction } from '../../state/lang';
import { Navigation } from '../../state/navigation';
import { NotifyInfoAction, notice } from '../../state/notify';

/** What the buttons at the foot of the side menu do. */
@Injectable({ providedIn: 'root' })
export class MenuActions {
  private readonly store = inject<Store<object>>(Store);
  private readonly menu = inject(MenuController);
  private readonly navigation = inject(Navigation);
  private readonly scanner = inject(ScannerService);
  private readonly network = inject(NetworkService);
  private readonly updates = inject(UpdateService);
  private readonly storage = inject(TempStorageService);

  switchLanguage(lang: 'de' | 'pl'): void {
    // The action changes the running app, the stored value keeps the choice under the key 'lang'.
    // The menu stays open.
    this.store.dispatch(SpracheSetzenAction({ lang }));
    this.storage.setValue('lang', lang);
  }

  restartApplication(): void {
    this.scanner.scanStop();
    showSplash();
    // The splash screen is up for five seconds before the restart is called.
    setTimeout(restartApp, 5000);
  }

  async update(): Promise<void> {
    // Refused only if both checks say no: one fast connection of either kind is enough.
    if (!this.network.isNetworkFast() && !this.network.isNetworkMobileFast()) {
      this.store.dispatch(NotifyInfoAction(notice('Internetverbindung ist zu langsam.')));
      return;
    }
    this.scanner.scanStop();
    await this.updates.checkUpdate(false);
  }

  /** Opens a page beside the tour; the page shown now is its way back. */
  open(page: 'admin' | 'container-info' | 'playground'): void {
    // Closing is not awaited, so the page changes while the menu is still moving.
    void this.menu.close('content-menu');
    void this.navigation.open(page);
  }

  logout(): void {
    this.scanner.scanStop();
    void this.menu.close('content-menu');
    this.store.dispatch(AuthLogoutAction());
  }

  login(): void {
    this.scanner.scanStop();
    void this.menu.close('content-menu');
    this.store.dispatch(AuthLoginAction());
  }
}

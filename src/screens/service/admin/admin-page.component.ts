/*
 * Draws a service page with a toggle for the offline tools, a button that resets the app, the
 * names of the stored sign-in entries and a button that deletes the tokens. The toggle's state
 * belongs to MainNavService: the page reads it as a signal and keeps no copy. The two buttons take
 * separate paths, the reset through the store and the sign-in through TokenService. The names are
 * read from localStorage once, when the page is created.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonItem } from '@ionic/angular/ion-item';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { Store } from '@ngrx/store';
import { TokenService } from '../../../session/token.service';
import { AppResetAction } from '../../../state/actions';
import { MainNavService } from '../../../state/main-nav.service';
import { ActionButtonComponent } from '../../elements/blocks/action-button.component';
import { MenuButtonComponent } from '../../elements/header/menu-button.component';
import { TextComponent } from '../../elements/text/text.component';

/** For whoever helps a driver on the phone: shows what waits, and clears what the app holds. */
@Component({
  selector: 'app-admin-page',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    ActionButtonComponent,
    IonContent,
    IonFooter,
    IonHeader,
    IonItem,
    IonToggle,
    IonToolbar,
    MenuButtonComponent,
    TextComponent,
  ],
  template: `<ion-header>
      <ion-toolbar class="TESK-Header-Toolbar">
        <app-menu-button slot="start" icon="cog" />
        <app-text class="TESK-H1 TESK-No-Wrap" key="Page_Admin_Titel" />
        <app-text class="TESK-H2 TESK-No-Wrap" key="Page_Admin_Titel2" />
      </ion-toolbar>
    </ion-header>
    <ion-content>
      <ion-item class="TESK-Toolbar-InnerBottomBorder" lines="none">
        <ion-toggle class="TESK-D3" mode="ios" [checked]="showCache()" (ionChange)="nav.toggleShowCache()">
          Offline-Tools
        </ion-toggle>
      </ion-item>
      <app-action-button key="Btn_AppStateLoeschen" (pressed)="appReset()" />
      @for (name of signIn; track name) {
        <p class="TESK-M5">{{ name }}</p>
      }
      <app-action-button key="Btn_AuthLoeschen" (pressed)="authLoeschen()" />
    </ion-content>
    <ion-footer><ion-toolbar class="TESK-Toolbar-Fuer-Aktionen" /></ion-footer>`,
  styles: `
    ion-content {
      text-align: center;
    }
    ion-item {
      --min-height: var(--touch);
    }
    app-action-button {
      display: block;
      margin: 24px 16px;
    }
  `,
})
export class AdminPageComponent {
  private readonly store = inject<Store<object>>(Store);
  private readonly tokens = inject(TokenService);

  /**
   * Protected, not private, because the template calls toggleShowCache on it. The call passes no
   * value, so the new state is the service's to settle and comes back through showCache.
   */
  protected readonly nav = inject(MainNavService);
  /**
   * With requireSync the observable has to emit at the moment of subscription, or toSignal throws
   * while the page is being created. In return the signal is never undefined and the toggle has
   * its position from the first drawing on.
   */
  protected readonly showCache = toSignal(this.nav.isShowCacheActive(), { requireSync: true });
  /** The names alone: whoever reads a token over the driver's shoulder could work as him. */
  protected readonly signIn = Object.keys(localStorage).filter((name) => name.includes('Authentication'));

  /**
   * Only announces the reset: what is cleared is up to whatever handles the action.
   */
  protected appReset(): void {
    this.store.dispatch(AppResetAction());
  }

  /**
   * The promise is handed on so that a caller could wait for the deletion; the button in the
   * template does not.
   */
  protected authLoeschen(): Promise<void> {
    return this.tokens.deleteFromStorage();
  }
}

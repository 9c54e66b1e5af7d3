/*
 * Builds the side menu out of its three parts, entries, footer and credits, below a header with
 * logo and title. Opening it stops the scanner and resets the credits' tap counters; any
 * navigation that starts closes it. The parts do not know this component: they close the menu
 * through Ionic's MenuController and the shared id.
 */
import { ChangeDetectionStrategy, Component, inject, viewChild } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { NavigationStart, Router } from '@angular/router';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonMenu } from '@ionic/angular/ion-menu';
import { IonMenuToggle } from '@ionic/angular/ion-menu-toggle';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { MenuController } from '@ionic/angular/menu-controller';
import { filter } from 'rxjs';
import { ScannerService } from '../../device/scanner/scanner.service';
import { Names } from '../../screens/elements/text/names';
import { AppConfigService } from '../../state/app-config';
import { MenuCreditsComponent } from './menu-credits.component';
import { MenuEntriesComponent } from './menu-entries.component';
import { MenuFooterComponent } from './menu-footer.component';

/**
 * The id 'content-menu' is repeated as a plain string in the toggle, in the constructor below, in
 * MenuActions and in MenuEntriesComponent, so it can only be changed in all of them together.
 * contentId names an element outside this template, the one the menu moves aside. With the swipe
 * gesture off, the menu opens by a toggle or by code.
 */
@Component({
  selector: 'app-side-menu',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    IonButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonLabel,
    IonMenu,
    IonMenuToggle,
    IonToolbar,
    MenuCreditsComponent,
    MenuEntriesComponent,
    MenuFooterComponent,
  ],
  template: `<ion-menu
    type="reveal"
    side="start"
    menuId="content-menu"
    contentId="content"
    [swipeGesture]="false"
    (ionWillOpen)="opens()"
  >
    <ion-header>
      <ion-toolbar class="TESK-Header-Toolbar">
        <ion-buttons slot="start">
          <ion-menu-toggle menu="content-menu" [autoHide]="false">
            <ion-button><img src="assets/images/logo.svg" [alt]="names.current().menu" /></ion-button>
          </ion-menu-toggle>
        </ion-buttons>
        <ion-label>{{ config()?.Titel }}</ion-label>
      </ion-toolbar>
    </ion-header>
    <ion-content>
      <div>
        <app-menu-entries />
        <app-menu-footer />
        <app-menu-credits />
      </div>
    </ion-content>
  </ion-menu>`,
  styles: `
    :host {
      display: contents;
    }
    /* All of it scrolls: a fixed footer would leave no room for the entries of a phone held sideways. */
    div {
      display: flex;
      flex-direction: column;
      min-height: 100%;
    }
    app-menu-footer {
      margin-top: auto;
    }
    img {
      width: 40px;
      height: 40px;
    }
    ion-label {
      display: block;
      margin-inline-start: 8px;
      font-size: 20px;
      line-height: 1.2;
    }
  `,
})
export class SideMenuComponent {
  private readonly scanner = inject(ScannerService);
  /**
   * Required, so it throws if read before the view exists. opens() reads it on an event of that
   * very view, when it is there.
   */
  private readonly credits = viewChild.required(MenuCreditsComponent);

  protected readonly names = inject(Names);
  /**
   * Undefined until the configuration arrives; the title stays blank until then.
   */
  protected readonly config = toSignal(inject(AppConfigService).appConfig$);

  constructor() {
    // Fetched here and not in the callback, because inject() works only during construction.
    // takeUntilDestroyed() without an argument depends on that too.
    const menu = inject(MenuController);
    // A browser's back button changes the page below the open menu, whose entries the new page's camera would cover.
    inject(Router)
      .events.pipe(
        filter((event) => event instanceof NavigationStart),
        takeUntilDestroyed(),
      )
      .subscribe(() => void menu.close('content-menu'));
  }

  /**
   * Runs on ionWillOpen, before the menu is seen, so the counters already stand at 0 for the first
   * tap.
   */
  protected opens(): void {
    this.scanner.scanStop();
    this.credits().restart();
  }
}

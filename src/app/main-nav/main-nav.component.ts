import { Component, type OnInit, inject, viewChild } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonMenu } from '@ionic/angular/ion-menu';
import { IonMenuToggle } from '@ionic/angular/ion-menu-toggle';
import { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { Store } from '@ngrx/store';
import dayjs from 'dayjs';
import 'dayjs/locale/de';
import 'dayjs/locale/pl';
import { NetworkService } from '../../device/network';
import { ScannerService } from '../../device/scanner/scanner.service';
import { Names } from '../../screens/elements/text/names';
import { WebsocketService } from '../../server/hub-connection';
import { getIsLoggedIn } from '../../session/auth';
import { AppConfigService } from '../../state/app-config';
import { WebsocketStartAction } from '../../state/hub';
import { getCurrentLanguage } from '../../state/lang';
import { UserLoggedInSetzenAction } from '../../state/navi';
import { type TestedScreen, TestingService } from '../testing/testing.service';
import { MainNavService } from './main-nav.service';
import { MenuCreditsComponent } from './menu-credits.component';
import { MenuEntriesComponent } from './menu-entries.component';
import { MenuFooterComponent } from './menu-footer.component';
import { RequestBarComponent } from './request-bar.component';

/** The frame of every page: the side menu, the badges over the pages, and the outlet that shows them. */
@Component({
  selector: 'app-main-nav',
  imports: [
    IonButton,
    IonButtons,
    IonContent,
    IonFooter,
    IonHeader,
    IonLabel,
    IonMenu,
    IonMenuToggle,
    IonRouterOutlet,
    IonToolbar,
    MenuCreditsComponent,
    MenuEntriesComponent,
    MenuFooterComponent,
    RequestBarComponent,
  ],
  templateUrl: './main-nav.component.html',
  styleUrl: './main-nav.component.css',
})
export class MainNavComponent implements OnInit {
  private readonly store = inject<Store<object>>(Store);
  private readonly scanner = inject(ScannerService);
  private readonly testing = inject(TestingService);
  private readonly credits = viewChild.required(MenuCreditsComponent);

  protected readonly names = inject(Names);
  protected readonly config = toSignal(inject(AppConfigService).appConfig$);
  protected readonly online = toSignal(inject(NetworkService).isOnline());
  protected readonly barShown = toSignal(inject(MainNavService).isShowCacheActive());
  protected readonly connected = toSignal(inject(WebsocketService).started$);

  /** Not earlier: the root component hands the menu over first. */
  ngOnInit(): void {
    this.store
      .select(getIsLoggedIn)
      .subscribe((isUserLoggedIn) => this.store.dispatch(UserLoggedInSetzenAction({ isUserLoggedIn })));
    this.store.select(getCurrentLanguage).subscribe((language) => {
      dayjs.locale(language);
      document.documentElement.lang = language;
    });
  }

  protected menuOpens(): void {
    this.scanner.scanStop();
    this.credits().restart();
  }

  protected reconnectWebsocket(): void {
    this.store.dispatch(WebsocketStartAction());
  }

  protected onRouterOutletActivate(page: TestedScreen): void {
    this.testing.publishTest(page);
  }
}

/*
 * Holds the frame around the pages together: it hooks up the back key, has the side menu placed,
 * and carries login state and language from the store to the places that need them. The
 * constructor gives SideMenu a function that places the menu and then calls stand(). That function
 * waits for the first screen, loads the menu's code and creates the component at an anchor in the
 * template. The remaining fields are signals and services for the template to read.
 */
import {
  ChangeDetectionStrategy,
  Component,
  type OnInit,
  ViewContainerRef,
  inject,
  viewChild,
} from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';
import { Store } from '@ngrx/store';
import { appFile, askAgain } from '../../device/app-files';
import { FirstScreen } from '../../device/first-screen';
import { NetworkService } from '../../device/network';
import { SideMenu } from '../../screens/elements/header/side-menu';
import { Names } from '../../screens/elements/text/names';
import { WebsocketService } from '../../server/hub-connection';
import { getIsLoggedIn } from '../../session/auth';
import { AuthService } from '../../session/auth.service';
import { WebsocketStartAction } from '../../state/hub';
import { getCurrentLanguage } from '../../state/lang';
import { MainNavService } from '../../state/main-nav.service';
import { UserLoggedInSetzenAction } from '../../state/navi';
import { type TestedScreen, TestingService } from '../test-harness/testing.service';
import { followBackKey } from './back-key';
import { RequestBarComponent } from './request-bar.component';

/**
 * The dynamic import runs when placeMenu calls this, not when the frame itself is loaded.
 */
const loadMenu = appFile(() => import('./side-menu.component'));

/** The frame of every page: the side menu, the badges over the pages, and the outlet that shows them. */
@Component({
  selector: 'app-main-nav',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [IonRouterOutlet, RequestBarComponent],
  templateUrl: './main-nav.component.html',
  styleUrl: './main-nav.component.css',
})
export class MainNavComponent implements OnInit {
  private readonly store = inject<Store<object>>(Store);
  private readonly testing = inject(TestingService);
  private readonly sideMenu = inject(SideMenu);
  /**
   * Read as a container, because the menu is created here in code. A required query throws if it
   * is read before the view exists, so the constructor must not touch it directly.
   */
  private readonly menu = viewChild.required('menu', { read: ViewContainerRef });

  protected readonly auth = inject(AuthService);
  protected readonly names = inject(Names).current;
  /**
   * Like the two signals below, undefined until its source has sent a first value.
   */
  protected readonly online = toSignal(inject(NetworkService).isOnline());
  protected readonly barShown = toSignal(inject(MainNavService).isShowCacheActive());
  protected readonly connected = toSignal(inject(WebsocketService).started$);

  constructor() {
    // Has to be called while the constructor runs, since it calls inject() itself.
    followBackKey();
    const { shown } = inject(FirstScreen);
    this.sideMenu.place = () => shown.then(() => this.placeMenu());
    void this.sideMenu.stand();
  }

  /** Not earlier: the root component hands the menu over first. */
  ngOnInit(): void {
    // The store sends its present value on subscribing, so the login state is passed on at start
    // too and not only when it changes.
    this.store
      .select(getIsLoggedIn)
      .subscribe((isUserLoggedIn) => this.store.dispatch(UserLoggedInSetzenAction({ isUserLoggedIn })));
    // Dates follow it too.
    this.store.select(getCurrentLanguage).subscribe((language) => (document.documentElement.lang = language));
  }

  protected reconnectWebsocket(): void {
    this.store.dispatch(WebsocketStartAction());
    void askAgain();
  }

  protected onRouterOutletActivate(page: TestedScreen): void {
    this.testing.publishTest(page);
  }

  private async placeMenu(): Promise<void> {
    const { SideMenuComponent } = await loadMenu();
    // Created after an await and outside any template, the menu is rendered here at once instead
    // of at some later pass.
    this.menu().createComponent(SideMenuComponent).changeDetectorRef.detectChanges();
  }
}

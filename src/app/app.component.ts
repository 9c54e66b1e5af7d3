/*
 * Starts the sign-in handling and passes on to the store what happens around the app. Each sign-in
 * sends the menu, the environment flag and the request for the rights. Only within the shell does
 * it also follow pause and resume, look for updates and start the sync. Pause and resume work as a
 * pair: the pause notes whether it counts, and the resume goes by that note.
 */
import { ChangeDetectionStrategy, Component, type OnInit, inject } from '@angular/core';
import { IonApp } from '@ionic/angular/ion-app';
import { Store } from '@ngrx/store';
import { filter, take } from 'rxjs';
import { hideSplash, layOutStatusBar } from '../device/display';
import { NetworkService } from '../device/network';
import { ScannerService } from '../device/scanner/scanner.service';
import { Shell } from '../device/shell';
import { environment } from '../environments/environment';
import { UpdateService } from '../screens/start/update-modal/update.service';
import { getIsLoggedIn } from '../session/auth';
import { AuthService } from '../session/auth.service';
import { ZugriffeLadenAction } from '../session/zugriff';
import { GandroPauseAction, GandroResumeAction } from '../state/actions';
import { AppConfigService } from '../state/app-config';
import { StartSyncAction } from '../state/fenro-manager-actions';
import { EnvironmentDevSetzenAction, NavigationSetzenAction } from '../state/navi';
import { appMenu } from './app.menu';
import { MainNavComponent } from './main-nav/main-nav.component';

/** Ties the app to the phone's shell. */
@Component({
  selector: 'app-root',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [IonApp, MainNavComponent],
  template: `<ion-app><app-main-nav /></ion-app>`,
})
export class AppComponent implements OnInit {
  private readonly store = inject<Store<object>>(Store);
  private readonly network = inject(NetworkService);
  private readonly updates = inject(UpdateService);
  private readonly scanner = inject(ScannerService);
  private readonly shell = inject(Shell);
  /**
   * Read once, so the configuration must be loaded before this component is created; without one,
   * automatic updates are off.
   */
  private readonly autoUpdate = inject(AppConfigService).getConfig()?.lumoAutoUpdate === true;

  constructor() {
    inject(AuthService).handleAuthentication();
    if (this.shell.inside) this.followShell();
  }

  ngOnInit(): void {
    console.log('AppComponent OnInit');
    this.store
      .select(getIsLoggedIn)
      .pipe(filter(Boolean))
      .subscribe(() => {
        // The filter lets only true through: a sign-out sends nothing, and the next sign-in sends
        // all three again.
        this.store.dispatch(NavigationSetzenAction({ menuDefinitions: appMenu }));
        this.store.dispatch(EnvironmentDevSetzenAction({ isDevEnv: !environment.production }));
        this.store.dispatch(ZugriffeLadenAction());
      });
  }

  /**
   * On a slow network this ends without a check and without an error; nothing is tried again until
   * the next call.
   */
  async update(silentMode = false): Promise<void> {
    if (this.network.isNetworkFast()) {
      console.log('CHECK UPDATE1 :: network schnell genug');
      await this.updates.checkUpdate(silentMode);
    } else {
      console.log('CHECK UPDATE1 :: network zu langsam');
    }
  }

  private followShell(): void {
    void layOutStatusBar();
    hideSplash();
    if (this.autoUpdate) {
      // Before the first reading every line counts as slow.
      this.network
        .networkInformations()
        .pipe(filter(Boolean), take(1))
        .subscribe(() => void this.update(true));
    }
    // Android's question for the camera pauses the app: stopped now, the scanner would stay off after "Allow".
    let asked = false;
    // The update check is started but not awaited, so the resume action goes out while it may
    // still be running.
    this.shell.resumed$.subscribe(() => {
      if (asked) return;
      if (this.autoUpdate) void this.update(true);
      else console.log('CHECK UPDATE :: Autoupdate nicht aktiv');
      this.store.dispatch(GandroResumeAction());
    });
    this.shell.paused$.subscribe(() => {
      // Kept from here because the question may be answered by the time the app resumes. It is not
      // reset there; the next pause overwrites it.
      asked = this.scanner.asking;
      if (asked) return;
      // The workflows rely on a stopped scanner when they hear of the pause.
      this.scanner.scanStop();
      this.store.dispatch(GandroPauseAction());
    });
    // Runs once, half a second after the component is created, whether or not anybody is signed
    // in.
    setTimeout(() => this.store.dispatch(StartSyncAction()), 500);
  }
}

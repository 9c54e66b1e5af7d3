/*
 * Puts together everything the app is started with: change detection without zones, routing, HTTP,
 * texts, the store with its reactions, and the work to be done before the first screen. Requests
 * pass through firstScreenFirst and then authInterceptor; responses come back the other way round.
 * Without zones a view is refreshed only when Angular is notified, by a signal or an event in a
 * template for instance, not after just any timer or promise.
 */
import { provideHttpClient, withFetch, withInterceptors } from '@angular/common/http';
import {
  type ApplicationConfig,
  LOCALE_ID,
  inject,
  provideAppInitializer,
  provideZonelessChangeDetection,
} from '@angular/core';
import { RouteReuseStrategy, provideRouter, withPreloading } from '@angular/router';
import { IonicRouteStrategy } from '@ionic/angular/ionic-route-strategy';
import { provideIonicAngular } from '@ionic/angular/provide';
import { provideEffects } from '@ngrx/effects';
import { askForLastingStorage } from '../device/durable-records';
import { registerFirstIcons } from '../screens/elements/first-icons';
import { TextFiles, provideTexts } from '../screens/elements/text/texts';
import { CommandTurn } from '../server/command-turn';
import { fenroManagerReactions } from '../server/fenro-manager-reactions';
import { hubReactions } from '../server/hub-reactions';
import { authReactions, initAuth } from '../session/auth-reactions';
import { authInterceptor } from '../session/auth.interceptor';
import { Auth0ConfigService } from '../session/auth0-config';
import { zugriffReactions } from '../session/zugriff-reactions';
import { AppConfigService } from '../state/app-config';
import { AppStateJournal } from '../state/app-state-journal';
import { keepLanguage } from '../state/lang';
import { routes } from './app.routes';
import { firstScreenFirst } from './first-screen-first';
import { firstTexts } from './first-texts';
import { noticeReactions } from './notices';
import { PreloadLater } from './preload-later';
import { ignoreSecondTaps } from './second-tap';
import { provideStoreFeatures } from './store-features';
import { telemetryReactions } from './telemetry-start';

/**
 * Angular calls the initializers in this order but doesn't wait for one before calling the next,
 * so none may rely on the finished work of an earlier one. The five loads handed to initAuth() run
 * side by side for the same reason. Their inject() calls must stay in the synchronous part: after
 * an await there is no injection context left and they would throw.
 */
export const appConfig: ApplicationConfig = {
  providers: [
    provideZonelessChangeDetection(),
    { provide: LOCALE_ID, useValue: 'de-DE' },
    { provide: RouteReuseStrategy, useClass: IonicRouteStrategy },
    provideIonicAngular({ mode: 'md', animated: false, rippleEffect: false }),
    provideRouter(routes, withPreloading(PreloadLater)),
    provideHttpClient(withFetch(), withInterceptors([firstScreenFirst, authInterceptor])),
    provideTexts('', 'update/', 'dialoge/keine-benutzerrechte/'),

    provideStoreFeatures(),
    // Every action is offered to these in this order, after the reducers have run.
    provideEffects(
      hubReactions,
      telemetryReactions,
      authReactions,
      zugriffReactions,
      noticeReactions,
      fenroManagerReactions,
    ),

    provideAppInitializer(ignoreSecondTaps),
    provideAppInitializer(registerFirstIcons),
    provideAppInitializer(askForLastingStorage),
    provideAppInitializer(() => inject(TextFiles).bring(firstTexts)),
    // The first screen waits for these. One that fails stops the start; `main.ts` reports it.
    provideAppInitializer(() =>
      initAuth(
        Promise.all([
          inject(AppConfigService).loadConfig(),
          inject(Auth0ConfigService).loadConfig(),
          inject(CommandTurn).begin(),
          inject(AppStateJournal).load(),
          keepLanguage(),
        ]),
      ),
    ),
  ],
};

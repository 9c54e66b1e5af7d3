/*
 * Starts a small Angular app with a menu, a header, a button and a footer, against which the real
 * app can be measured. The root component supplies the frame with its router outlet, and the
 * router puts the home component into that outlet at the empty path. Nothing here sends a request,
 * dispatches an action or handles a tap: the providers only bring in the libraries' code and their
 * work at start-up. The text "Bare page" is what measureBytes waits for, so the two have to change
 * together.
 */
import { provideHttpClient, withFetch } from '@angular/common/http';
import { Component, provideZonelessChangeDetection } from '@angular/core';
import { bootstrapApplication } from '@angular/platform-browser';
import { RouteReuseStrategy, provideRouter } from '@angular/router';
import { IonApp } from '@ionic/angular/ion-app';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonMenu } from '@ionic/angular/ion-menu';
import { IonMenuButton } from '@ionic/angular/ion-menu-button';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { IonicRouteStrategy } from '@ionic/angular/ionic-route-strategy';
import { provideIonicAngular } from '@ionic/angular/provide';
import { provideEffects } from '@ngrx/effects';
import { createReducer, provideState, provideStore } from '@ngrx/store';

/**
 * The yardstick: the same widget kit, router and store as the app, with the elements that its frame and its first
 * screen show, and nothing of the app's own. It grows only when the frame needs another element.
 */
@Component({
  selector: 'bare-home',
  imports: [
    IonButton,
    IonButtons,
    IonContent,
    IonFooter,
    IonHeader,
    IonIcon,
    IonLabel,
    IonMenuButton,
    IonRefresher,
    IonRefresherContent,
    IonToolbar,
  ],
  template: `
    <ion-header>
      <ion-toolbar>
        <ion-buttons slot="start"><ion-menu-button /></ion-buttons>
        <ion-label>Bare page</ion-label>
      </ion-toolbar>
    </ion-header>
    <ion-content>
      <ion-refresher slot="fixed"><ion-refresher-content /></ion-refresher>
      <ion-button id="ready"><ion-icon />Tap</ion-button>
    </ion-content>
    <ion-footer><ion-toolbar /></ion-footer>
  `,
})
class BareHomeComponent {}

/**
 * The menu finds the content that it belongs to by contentId, which therefore has to equal the
 * outlet's id. The page must offer an app-root element, or the bootstrap finds no place to render.
 */
@Component({
  selector: 'app-root',
  imports: [IonApp, IonContent, IonItem, IonLabel, IonMenu, IonRouterOutlet, IonToggle],
  template: `
    <ion-app>
      <ion-menu contentId="outlet">
        <ion-content>
          <ion-item><ion-label>Menu</ion-label><ion-toggle /></ion-item>
        </ion-content>
      </ion-menu>
      <ion-router-outlet id="outlet" />
    </ion-app>
  `,
})
class BareComponent {}

// The store begins without reducers; provideState then adds the slice "bare", whose reducer
// handles no action and so keeps its empty object. Transitions and ripples are switched off.
void bootstrapApplication(BareComponent, {
  providers: [
    provideZonelessChangeDetection(),
    { provide: RouteReuseStrategy, useClass: IonicRouteStrategy },
    provideIonicAngular({ mode: 'md', animated: false, rippleEffect: false }),
    provideHttpClient(withFetch()),
    provideRouter([{ path: '', component: BareHomeComponent }]),
    provideStore(),
    provideState('bare', createReducer({})),
    provideEffects(),
  ],
});

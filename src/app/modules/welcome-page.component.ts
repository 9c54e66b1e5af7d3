/*
 * Shows a bare page with the menu button, the title, the scanner band and the scan footer around
 * an empty content area. ScanPage sits on the same element as a host directive, and the component
 * hands it the handlers for scans.
 */
import { Component, inject } from '@angular/core';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonMenuButton } from '@ionic/angular/ion-menu-button';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { ScanFooterComponent } from '../../screens/elements/scan/scan-footer.component';
import { ScanPage } from '../../screens/elements/scan/scan-page';
import { ScannerBandComponent } from '../../screens/elements/scan/scanner-band.component';

/** Stands in for the home screen until that is there. */
@Component({
  selector: 'app-welcome-page',
  hostDirectives: [ScanPage],
  imports: [
    IonButtons,
    IonContent,
    IonHeader,
    IonMenuButton,
    IonTitle,
    IonToolbar,
    ScanFooterComponent,
    ScannerBandComponent,
  ],
  template: `
    <ion-header>
      <ion-toolbar class="TESK-Header-Toolbar">
        <ion-buttons slot="start"><ion-menu-button menu="content-menu" /></ion-buttons>
        <ion-title>Home</ion-title>
      </ion-toolbar>
      <app-scanner-band />
    </ion-header>
    <ion-content />
    <app-scan-footer />
  `,
})
export class WelcomePageComponent {
  /**
   * Angular creates host directives before the component itself, so the ScanPage of this very
   * element can already be injected here.
   */
  constructor() {
    // Both handlers do nothing, so a scan has no effect of its own on this page.
    inject(ScanPage).serve({ onBarcode: () => undefined, onQrCode: () => undefined });
  }
}

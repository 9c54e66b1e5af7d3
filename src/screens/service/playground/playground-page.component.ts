/*
 * Puts the scanner band, the manual entry, the scan button and the navigation tests together on
 * one page, for trying them out by hand. The buttons come from the fixed test data, and
 * NavigationTestsComponent runs them without any help from this page. Scans arrive through
 * ScanPage and end in empty handlers, so they dispatch nothing here.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { MenuButtonComponent } from '../../elements/header/menu-button.component';
import { ManualEntryComponent } from '../../elements/scan/manual-entry.component';
import { ScanButtonComponent } from '../../elements/scan/scan-button.component';
import { ScanPage } from '../../elements/scan/scan-page';
import { ScannerBandComponent } from '../../elements/scan/scanner-band.component';
import { NavigationTestsComponent } from './navigation-tests.component';
import { testPages } from './navigation-tests';

/** Shows in seconds whether navigation and scanner behave on a new phone. What it scans means nothing. */
@Component({
  selector: 'app-playground-page',
  changeDetection: ChangeDetectionStrategy.OnPush,
  hostDirectives: [ScanPage],
  imports: [
    IonContent,
    IonFooter,
    IonHeader,
    IonToolbar,
    ManualEntryComponent,
    MenuButtonComponent,
    NavigationTestsComponent,
    ScanButtonComponent,
    ScannerBandComponent,
  ],
  template: `<ion-header>
      <ion-toolbar class="TESK-Header-Toolbar">
        <app-menu-button slot="start" icon="ios-alert" />
        <span class="TESK-H1 TESK-No-Wrap">{{ page.title }}</span>
      </ion-toolbar>
      <app-scanner-band />
      <app-manual-entry [open]="true" placeholder="Page_ContainerInfo_Containernummer_Placeholder" />
    </ion-header>
    <ion-content><app-navigation-tests [groups]="page.groups" /></ion-content>
    <ion-footer>
      <app-scan-button />
      <ion-toolbar class="TESK-Toolbar-Bottom" />
    </ion-footer>`,
})
export class PlaygroundPageComponent {
  /**
   * Taken straight from the constant, while the info pages get theirs from the route. Its fifth
   * group runs the circle of info, info2 and playground, so a full run ends on this page again.
   */
  protected readonly page = testPages.playground;

  constructor() {
    // The empty handlers accept both kinds of code and drop them.
    inject(ScanPage).serve({ onBarcode: () => undefined, onQrCode: () => undefined });
  }
}

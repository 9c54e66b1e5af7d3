/*
 * Shows a title and test buttons taken from the data of the route it was opened on, so one
 * component serves several addresses that differ only in their TestPage. The refresher gets an
 * empty list of actions and is told to leave the queries alone.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { PictureComponent } from '../../elements/blocks/picture.component';
import { RefresherComponent } from '../../elements/blocks/refresher.component';
import { NavigationTestsComponent } from './navigation-tests.component';
import type { TestPage } from './navigation-tests';

/** Both pages that the playground's buttons lead to, and back from. */
@Component({
  selector: 'app-pg-info-page',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    IonContent,
    IonFooter,
    IonHeader,
    IonToolbar,
    NavigationTestsComponent,
    PictureComponent,
    RefresherComponent,
  ],
  template: `<ion-header>
      <ion-toolbar class="TESK-Header-Toolbar">
        <app-picture slot="start" class="TESK-Icon-Toolbar" name="ios-alert" />
        <span class="TESK-H1 TESK-No-Wrap">{{ page.title }}</span>
      </ion-toolbar>
    </ion-header>
    <ion-content>
      <app-refresher [actions]="[]" [clearsQueries]="false" />
      <app-navigation-tests [groups]="page.groups" />
    </ion-content>
    <ion-footer><ion-toolbar class="TESK-Toolbar-Fuer-Aktionen" /></ion-footer>`,
})
export class PgInfoPageComponent {
  /**
   * Route data is untyped, so the cast is a promise that the route's configuration has to keep: it
   * must hold a title and groups. The snapshot is read once, when the page is created, and later
   * changes to the data are not followed.
   */
  protected readonly page = inject(ActivatedRoute).snapshot.data as TestPage;
}

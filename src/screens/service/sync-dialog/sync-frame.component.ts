/*
 * Lays out a header with titles and a close button, a content area and an empty footer bar, and
 * projects what the using screen puts between its tags into the middle. It holds no state; the
 * heading is the one thing that varies. Its own element has display: contents, so header, content
 * and footer are laid out as if they were direct children of the element around it.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { CloseButtonComponent } from '../../elements/header/close-button.component';
import { TextKeyComponent } from '../../elements/text/text-key.component';

/** Head and foot of the two sync screens. Their texts are the same in every language and stand in no dictionary. */
@Component({
  selector: 'app-sync-frame',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [CloseButtonComponent, IonContent, IonFooter, IonHeader, IonToolbar, TextKeyComponent],
  template: `<ion-header>
      <ion-toolbar class="tesk-modal-header">
        <div class="ion-text-center">
          <h1 class="TESK-D1">{{ name() }}</h1>
          <app-text-key key="Modal_SyncDialog_Titel" />
          <span class="TESK-D2">&nbsp;</span>
          <app-text-key key="Modal_SyncDialog_Titel2" />
        </div>
      </ion-toolbar>
      <app-close-button />
    </ion-header>
    <ion-content><ng-content /></ion-content>
    <ion-footer><ion-toolbar class="tesk-Footer-Modal" /></ion-footer>`,
  styles: `
    :host {
      display: contents;
    }
    h1 {
      /* Below the badge that shows a missing line. */
      margin: 22px 0 0;
    }
    ion-content {
      /* The close button hangs over the page's edge. */
      --padding-top: 24px;
    }
  `,
})
export class SyncFrameComponent {
  /**
   * Required, so a screen that leaves the heading out fails to compile instead of showing an empty
   * one.
   */
  readonly name = input.required<string>();
}

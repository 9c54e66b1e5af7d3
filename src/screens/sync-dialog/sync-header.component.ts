import { Component, input } from '@angular/core';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TextKeyComponent } from '../elements/text/text-key.component';

/** Head of the two sync screens. Their texts are the same in every language and stand in no dictionary. */
@Component({
  selector: 'app-sync-header',
  imports: [IonToolbar, TextKeyComponent],
  template: `<ion-toolbar class="tesk-modal-header">
    <div class="ion-text-center">
      <h1 class="TESK-D1">{{ name() }}</h1>
      <app-text-key key="Modal_SyncDialog_Titel" />
      <span class="TESK-D2">&nbsp;</span>
      <app-text-key key="Modal_SyncDialog_Titel2" />
    </div>
  </ion-toolbar>`,
  styles: `
    h1 {
      margin: 8px 0 0;
    }
  `,
})
export class SyncHeaderComponent {
  readonly name = input.required<string>();
}

/*
 * Renders one request as its time and its whole JSON text inside a sliding item. It changes
 * nothing itself: the option at the start emits send, the one at the end emits remove, and the
 * parent decides what follows. Both texts are computed from the request input.
 */
import { Component, computed, inject, input, output } from '@angular/core';
import { IonItem, IonItemOption, IonItemOptions, IonItemSliding } from '@ionic/angular';
import { Store } from '@ngrx/store';
import type { Request } from '../../state/fenro-manager-requests';
import { getCurrentLanguage } from '../../state/lang';
import { PictureComponent } from '../elements/blocks/picture.component';
import { weekdayTime } from '../elements/local-time';

/** An entry in full; slid aside it offers to send or to delete it. */
@Component({
  selector: 'app-sync-admin-entry',
  imports: [IonItem, IonItemOption, IonItemOptions, IonItemSliding, PictureComponent],
  template: `<ion-item-sliding>
    <ion-item-options side="start">
      <ion-item-option aria-label="Senden" (click)="send.emit()"><app-picture name="play" /></ion-item-option>
    </ion-item-options>
    <ion-item class="TESK-Item" lines="none">
      <div>
        <time>{{ time() }}</time>
        <p>{{ text() }}</p>
      </div>
    </ion-item>
    <ion-item-options side="end">
      <ion-item-option color="danger" aria-label="Löschen" (click)="remove.emit()">
        <app-picture name="trash" />
      </ion-item-option>
    </ion-item-options>
  </ion-item-sliding>`,
  styles: `
    :host {
      display: block;
      content-visibility: auto;
      contain-intrinsic-height: auto 200px;
    }
    div {
      padding: 8px 0;
      font-size: 10px;
      overflow-wrap: anywhere;
    }
    ion-item-option {
      width: 72px;
      font-size: 28px;
    }
  `,
})
export class SyncAdminEntryComponent {
  readonly request = input.required<Request>();
  /**
   * Neither output carries a value, so the parent has to bind the request and its index itself.
   */
  readonly send = output();
  readonly remove = output();

  private readonly language = inject<Store<object>>(Store).selectSignal(getCurrentLanguage);
  /**
   * Reads two signals, so a change of language rewrites the time without a new request.
   */
  protected readonly time = computed(() => weekdayTime(this.request().date, this.language()));
  /**
   * JSON.stringify drops properties that are undefined: a key missing on the screen may still
   * exist on the object.
   */
  protected readonly text = computed(() => JSON.stringify(this.request()));
}

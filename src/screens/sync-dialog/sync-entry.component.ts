/*
 * Turns one request into a single row with an icon, a description worked out from its action and
 * its date formatted for the current language.
 */
import { Component, computed, inject, input } from '@angular/core';
import { IonItem } from '@ionic/angular';
import { Store } from '@ngrx/store';
import type { Request } from '../../state/fenro-manager-requests';
import { getCurrentLanguage } from '../../state/lang';
import { PictureComponent } from '../elements/blocks/picture.component';
import { weekdayTime } from '../elements/local-time';
import { describeCommand } from './description';

/**
 * content-visibility lets the browser skip rows outside the visible area. Until a row has been
 * rendered once, 49px stands for its height, so a change to the row's layout should keep that
 * number close.
 */
@Component({
  selector: 'app-sync-entry',
  imports: [IonItem, PictureComponent],
  template: `<ion-item class="TESK-Item" lines="none">
    <app-picture slot="start" name="ios-log-out" />
    <span class="TESK-T7">{{ description() }}</span>
    <time slot="end" class="TESK-Mono">{{ time() }}</time>
  </ion-item>`,
  styles: `
    :host {
      display: block;
      content-visibility: auto;
      contain-intrinsic-height: auto 49px;
    }
    app-picture {
      color: var(--state-done);
      font-size: 24px;
    }
  `,
})
export class SyncEntryComponent {
  readonly request = input.required<Request>();

  private readonly language = inject<Store<object>>(Store).selectSignal(getCurrentLanguage);
  /**
   * Only the action goes into the description.
   */
  protected readonly description = computed(() => describeCommand(this.request().action));
  protected readonly time = computed(() => weekdayTime(this.request().date, this.language()));
}

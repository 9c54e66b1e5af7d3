/*
 * Draws one unsent request as a line with an icon, a description and a time. The request comes
 * from the parent, and both texts are derived from it, so a line is worked out again when its
 * request or the language changes.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { Store } from '@ngrx/store';
import type { Request } from '../../../state/fenro-manager-requests';
import { getCurrentLanguage } from '../../../state/lang';
import { PictureComponent } from '../../elements/blocks/picture.component';
import { weekdayTime } from '../../elements/local-time';
import { describeCommand } from './description';

/** Plain elements: after a day without a line hundreds of these stand in the list, and it has to open at once. */
@Component({
  selector: 'app-sync-entry',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [PictureComponent],
  template: `<app-picture class="OK2" name="ios-log-out" />
    <span class="TESK-T7">{{ description() }}</span>
    <time class="TESK-Mono">{{ time() }}</time>`,
  host: { class: 'TESK-Item' },
  styles: `
    :host {
      display: flex;
      align-items: center;
      gap: 16px;
      min-height: 48px;
      padding: 4px 16px;
      content-visibility: auto;
      contain-intrinsic-height: auto 49px;
    }
    span {
      flex: 1;
    }
    app-picture {
      font-size: 24px;
    }
  `,
})
export class SyncEntryComponent {
  /**
   * Reading it before the parent has bound it throws; the texts below get by because a computed
   * signal runs when the template first reads it.
   */
  readonly request = input.required<Request>();

  private readonly language = inject<Store<object>>(Store).selectSignal(getCurrentLanguage);
  /**
   * An empty text is a valid result, and the line then shows its icon and time.
   */
  protected readonly description = computed(() => describeCommand(this.request().action));
  protected readonly time = computed(() => weekdayTime(this.request().date, this.language()));
}

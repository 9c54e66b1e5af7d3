/*
 * Shows one request with its time and its full content, and reports through two outputs when it is
 * to be sent or discarded; the parent does the work. A row starts light, and an observer on its
 * own element sets a signal once it comes into view, which tells the template to build the sliding
 * parts.
 */
import { NgTemplateOutlet } from '@angular/common';
import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  ElementRef,
  computed,
  inject,
  input,
  output,
  signal,
} from '@angular/core';
import { IonItem } from '@ionic/angular/ion-item';
import { IonItemOption } from '@ionic/angular/ion-item-option';
import { IonItemOptions } from '@ionic/angular/ion-item-options';
import { IonItemSliding } from '@ionic/angular/ion-item-sliding';
import { Store } from '@ngrx/store';
import type { Request } from '../../../state/fenro-manager-requests';
import { getCurrentLanguage } from '../../../state/lang';
import { PictureComponent } from '../../elements/blocks/picture.component';
import { weekdayTime } from '../../elements/local-time';

/**
 * An entry in full; slid aside it offers to send or to delete it. The parts that slide take long to build, and there
 * may be hundreds of rows: each row gets them when it comes into view.
 */
@Component({
  selector: 'app-sync-admin-entry',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [IonItem, IonItemOption, IonItemOptions, IonItemSliding, NgTemplateOutlet, PictureComponent],
  templateUrl: './sync-admin-entry.component.html',
  host: { class: 'TESK-Item' },
  styles: `
    :host {
      display: block;
      min-height: 48px;
    }
    p {
      padding: 8px 0;
      font-size: 10px;
      overflow-wrap: anywhere;
    }
    :host > p {
      padding: 8px 16px;
    }
    time {
      display: block;
    }
    ion-item-option {
      width: 72px;
      font-size: 28px;
    }
  `,
})
export class SyncAdminEntryComponent {
  readonly request = input.required<Request>();
  readonly send = output();
  readonly discard = output();

  /**
   * Goes from false to true once and never back, so a row that scrolls away keeps what was built.
   */
  protected readonly seen = signal(false);
  private readonly language = inject<Store<object>>(Store).selectSignal(getCurrentLanguage);
  protected readonly time = computed(() => weekdayTime(this.request().date, this.language()));
  protected readonly text = computed(() => JSON.stringify(this.request()));

  constructor() {
    const observer = new IntersectionObserver((changes) => {
      // The browser also reports a row's state right after observing starts, for rows out of view
      // too; those reports end here.
      if (!changes.some((change) => change.isIntersecting)) return;
      this.seen.set(true);
      // One sighting is enough, and hundreds of observers would otherwise go on reporting.
      observer.disconnect();
    });
    // The host's min-height of 48px gives even an unbuilt row some room; without it many more
    // would be in view at once.
    observer.observe(inject<ElementRef<HTMLElement>>(ElementRef).nativeElement);
    // For rows that are removed before they were ever seen; disconnecting a second time does no
    // harm.
    inject(DestroyRef).onDestroy(() => observer.disconnect());
  }
}

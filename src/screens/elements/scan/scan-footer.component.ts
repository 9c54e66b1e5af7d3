/*
 * Puts the scan button and the state of the command queue at the foot of a page. Two counts from
 * the store decide which sync buttons show, and a signal of the journal decides whether the
 * warning stands below them. Clicks go to the page's `ScanPage`, which starts the sending or opens
 * the list.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { Store } from '@ngrx/store';
import { CommandJournal } from '../../../device/command-journal';
import { getCommandFailedCount, getCommandQueueCount } from '../../../state/fenro-manager';
import { PictureComponent } from '../blocks/picture.component';
import { Names } from '../text/names';
import { ScanButtonComponent } from './scan-button.component';
import { ScanPage } from './scan-page';

/** The footer of the scanning pages: scan button, sync buttons and, between the tags, what stands at its end. */
@Component({
  selector: 'app-scan-footer',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [IonFooter, IonToolbar, PictureComponent, ScanButtonComponent],
  template: `<ion-footer>
    <app-scan-button />
    <ion-toolbar class="TESK-Toolbar-Bottom">
      <div slot="start">
        @if (waiting() > 0 || failed() > 0) {
          <button
            type="button"
            class="TESK-Toolbar-Bottom-Button"
            [attr.aria-label]="names().syncList"
            (click)="scan.openSyncDialog()"
          >
            <app-picture name="list" />
          </button>
        }
        @if (waiting() > 0) {
          <button
            type="button"
            class="TESK-Toolbar-Bottom-Button"
            [attr.aria-label]="names().syncSend + ': ' + waiting()"
            (click)="scan.startSync()"
          >
            <app-picture name="arrow-up" />
            {{ waiting() }}
          </button>
        }
      </div>
      <div slot="end"><ng-content /></div>
    </ion-toolbar>
    @if (unsaved()) {
      <p role="alert">{{ names().unsaved }}</p>
    }
  </ion-footer>`,
  styles: `
    :host {
      display: contents;
    }
    p {
      padding: 6px 12px;
      background: var(--error);
      color: var(--on-dark);
      font-size: 14px;
      font-weight: 700;
      text-align: center;
    }
  `,
})
export class ScanFooterComponent {
  private readonly store = inject<Store<object>>(Store);

  /**
   * The same instance that the scan button inside this footer uses, so the page must provide it.
   */
  protected readonly scan = inject(ScanPage);
  protected readonly names = inject(Names).current;
  /**
   * Above zero it shows both buttons, and the send button carries the number. With 0 waiting and 2
   * failed only the list button is left.
   */
  protected readonly waiting = this.store.selectSignal(getCommandQueueCount);
  /**
   * Failed commands alone keep the list within reach; they don't count in the number on the send
   * button.
   */
  protected readonly failed = this.store.selectSignal(getCommandFailedCount);
  /**
   * While this is true the alert stays below the toolbar, whatever the two counts say.
   */
  protected readonly unsaved = inject(CommandJournal).failing;
}

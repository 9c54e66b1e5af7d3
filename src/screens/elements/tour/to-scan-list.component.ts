/*
 * Lists the containers still to scan in a collapsible block, each as a button that hands its
 * number to the page's ScanPage. The numbers come from the store, so the list follows the state
 * without any call from the page. The page decides through an input whether the block is open.
 */
import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { Store } from '@ngrx/store';
import { getZuScannendeContainer } from '../../../state/selectors';
import { CollapsibleComponent } from '../blocks/collapsible.component';
import { ScanPage } from '../scan/scan-page';
import { TextComponent } from '../text/text.component';

/** The numbers of the containers still to scan; in test mode a tap on one counts as its scan. */
@Component({
  selector: 'app-to-scan-list',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [CollapsibleComponent, IonIcon, TextComponent],
  template: `<app-collapsible [open]="open()">
    @if (open() ? containers() : null; as list) {
      <p>
        @for (container of list; track container.container_nummer) {
          <button type="button" (click)="scan.debugScan(container.container_nummer)">
            {{ container.container_nummer }}
          </button>
        } @empty {
          <span class="none">
            <ion-icon name="ios-information-circle-outline" aria-hidden="true" />
            <app-text key="Hauptseite_Lbl_KeineZuScannendenContainer" />
          </span>
        }
      </p>
    }
  </app-collapsible>`,
  styles: `
    :host {
      display: flex;
      flex-direction: column;
      min-height: 0;
    }
    p {
      display: flex;
      flex-wrap: wrap;
      align-items: center;
      gap: 6px;
      padding: 8px 12px;
    }
    .none {
      display: flex;
      align-items: center;
      gap: 6px;
    }
    .none ion-icon {
      flex: none;
    }
    button {
      padding: 4px 8px;
      border-radius: 4px;
      background: var(--ink-soft);
      color: var(--on-dark);
      font-weight: 700;
    }
  `,
  host: { class: 'to-scan-list' },
})
export class ToScanListComponent {
  /**
   * While this is false the template takes null for the list and builds no buttons. An empty list
   * is not null, so an open block without containers shows the hint that there is nothing to scan.
   */
  readonly open = input.required<boolean>();

  /**
   * Comes from the injector around this element and is not optional: where no ScanPage is
   * provided, the list can't be created. The template doesn't ask for the test mode itself, it
   * only passes the number on.
   */
  protected readonly scan = inject(ScanPage);
  protected readonly containers = inject<Store<object>>(Store).selectSignal(getZuScannendeContainer);
}

/*
 * Switches the page's scanner on and off, showing the button that fits the scanner's present
 * state. The state comes from the page's `ScanPage`, so a stop from elsewhere changes the button
 * too. A start from here passes `true`: a QR code still in view counts again.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { PictureComponent } from '../blocks/picture.component';
import { Names } from '../text/names';
import { ScanPage } from './scan-page';

/** The round button on the top edge of the footer; it stands first in the page's `ion-footer`. */
@Component({
  selector: 'app-scan-button',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [PictureComponent],
  template: `@if (scan.scanning()) {
      <button type="button" class="scan stop" [attr.aria-label]="names().scanStop" (click)="scan.scanStop()">
        <app-picture name="scanner_aus.svg" />
      </button>
    } @else {
      <button type="button" class="scan" [attr.aria-label]="names().scanStart" (click)="scan.scanStart(true)">
        <app-picture name="scanner_an.svg" />
      </button>
    }`,
  styleUrl: './scan-button.component.css',
  host: { class: 'scan-button' },
})
export class ScanButtonComponent {
  /**
   * Found through the element's surroundings: the page has to bring `ScanPage` along.
   */
  protected readonly scan = inject(ScanPage);
  protected readonly names = inject(Names).current;
}

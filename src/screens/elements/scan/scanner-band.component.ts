import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { Platform } from '@ionic/angular/platform';
import { Names } from '../text/names';
import { ScanPage } from './scan-page';

/**
 * Keeps the place of the camera picture free, directly below the title bar. Without a picture it says why: a notice over
 * the page would hide the last customer.
 */
@Component({
  selector: 'app-scanner-band',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `@if (scan.cameraPlace()) {
      <div [class]="look"></div>
    } @else if (scan.trouble(); as trouble) {
      <p role="alert">{{ names().trouble[trouble] }}</p>
    }`,
  styles: `
    p {
      padding: 8px 12px;
      background: var(--dark);
      color: var(--on-dark);
      font-size: 14px;
    }
  `,
})
export class ScannerBandComponent {
  protected readonly scan = inject(ScanPage);
  protected readonly names = inject(Names).current;
  protected readonly look = inject(Platform).is('android') ? 'TESK-Scanner-Android' : 'TESK-Scanner-iOS';
}

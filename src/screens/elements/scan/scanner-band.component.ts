import { Component, inject } from '@angular/core';
import { Platform } from '@ionic/angular/platform';
import { ScanPage } from './scan-page';

/** Keeps the place of the camera picture free, directly below the title bar. */
@Component({
  selector: 'app-scanner-band',
  template: `@if (scan.cameraPlace()) {
    <div [class]="look"></div>
  }`,
})
export class ScannerBandComponent {
  protected readonly scan = inject(ScanPage);
  protected readonly look = inject(Platform).is('android') ? 'TESK-Scanner-Android' : 'TESK-Scanner-iOS';
}

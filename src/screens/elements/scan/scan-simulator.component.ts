import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import type { QrCode } from '../../../contract/codes';
import { AppConfigService } from '../../../state/app-config';
import { ScanPage } from './scan-page';

export interface Sample {
  caption: string;
  /** A container number or a QR code, handled as if the camera had read it. */
  code: string | QrCode;
}

/** Made-up scans for demonstration and tests; present only while the configuration's test mode is on. */
@Component({
  selector: 'app-scan-simulator',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [IonButton],
  template: `@if (testMode) {
    <h2>DEBUG SIMULATOR</h2>
    <ng-content />
    @for (sample of samples(); track $index) {
      <ion-button fill="outline" shape="round" (click)="scan.debugScan(sample.code)">
        {{ sample.caption }}
      </ion-button>
    }
    <ng-content select="[last]" />
  }`,
  styleUrl: './scan-simulator.component.css',
})
export class ScanSimulatorComponent {
  readonly samples = input.required<readonly Sample[]>();

  protected readonly scan = inject(ScanPage);
  protected readonly testMode = inject(AppConfigService).getConfig()?.testMode ?? false;
}

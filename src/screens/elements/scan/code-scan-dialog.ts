import { Directive, inject, signal } from '@angular/core';
import {
  type FahrzeugCockpitScan,
  type LagerplatzScan,
  type QrCode,
  type QrCodeType,
  parseQrData,
} from '../../../contract/codes';
import { DialogPage } from '../dialog/dialog-page';
import { ScanPage, type Scans } from './scan-page';

/**
 * A dialog that waits for one kind of QR code. In its page's `hostDirectives` it stands for `DialogPage` and
 * `ScanPage` as well.
 */
@Directive({ hostDirectives: [DialogPage, ScanPage] })
export class CodeScanDialog {
  private readonly scan = inject(ScanPage);

  /** What was wrong with a code, as the end of its text key. It stays until another wrong code says otherwise. */
  readonly error = signal<'KeinQrCode' | 'FalscherQrCode' | null>(null);

  /** `accept` gets the record that a code of the awaited type carries, and the code itself. */
  expect<Code extends LagerplatzScan | FahrzeugCockpitScan>(
    type: QrCodeType,
    accept: (code: Code, qrCode: QrCode) => unknown,
    settings: Pick<Scans, 'autoStartScanner'> = {},
  ): void {
    this.scan.serve({
      ...settings,
      singleScan: true,
      awaited: [type],
      onBarcode: () => this.error.set('KeinQrCode'),
      onQrCode: (qrCode) =>
        qrCode.type === type ? accept(parseQrData<Code>(qrCode), qrCode) : this.error.set('FalscherQrCode'),
    });
  }
}

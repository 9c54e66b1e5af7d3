import { Directive, computed, inject, signal } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { Store } from '@ngrx/store';
import { type QrCode, type QrCodeType, isContainerNumber } from '../../../contract/codes';
import { askAgain } from '../../../device/app-files';
import type { CameraTrouble } from '../../../device/scanner/camera';
import { ScannerService } from '../../../device/scanner/scanner.service';
import { CommandQueueNextAction } from '../../../state/fenro-manager-actions';
import { AppConfigService } from '../../../state/app-config';
import { LastContainerScanContainerClearAction } from '../../../state/actions';
import { Navigation } from '../../../state/navigation';
import { getScanWasInVain } from '../../../state/vain-scan';

export interface Scans {
  /** A container number, scanned or typed. */
  onBarcode: (value: string) => unknown;
  onQrCode: (qrCode: QrCode) => unknown;
  /** The kinds of QR code that the page waits for; none where containers are scanned. */
  awaited?: readonly QrCodeType[];
  /** The scanner stops after one code instead of going on. */
  singleScan?: boolean;
  /** Whether the scanner starts with the page. It does unless told otherwise. */
  autoStartScanner?: () => boolean;
}

/**
 * Scanning on a page; the page names it in its `hostDirectives` and says with `serve` what its scans mean. The
 * scanner starts and stops with the page, and the elements around it (band, button, manual entry) find it here.
 */
@Directive({
  host: {
    '(ionViewWillEnter)': 'entering()',
    '(ionViewDidEnter)': 'entered()',
    '(ionViewWillLeave)': 'leaving()',
  },
})
export class ScanPage {
  private readonly scanner = inject(ScannerService);
  private readonly config = inject(AppConfigService);
  private readonly navigation = inject(Navigation);
  private readonly store = inject<Store<object>>(Store);
  private readonly aboutToScan = signal(false);
  private readonly scannedInVain = this.store.selectSignal(getScanWasInVain);
  private scans?: Scans;

  readonly scanning = toSignal(this.scanner.scanning$, { requireSync: true });
  /**
   * Whether the page keeps a place free for the camera's picture. It does so before the camera starts: what stands below
   * would else jump away from the driver's finger.
   */
  readonly cameraPlace = computed(() => this.scanning() || this.aboutToScan());
  /** Why the last start gave no picture. */
  readonly trouble = signal<CameraTrouble | null>(null);

  constructor() {
    this.scanner.trouble$.pipe(takeUntilDestroyed()).subscribe((trouble) => this.trouble.set(trouble));
  }

  serve(scans: Scans): void {
    this.scans = scans;
    this.entering();
  }

  /** `anew`: the driver has asked for it, so that a QR code in view counts once more. */
  scanStart(anew = false): void {
    const scans = this.scans;
    if (!scans)
      throw new Error('The page has not told what its scans mean: call `serve` in its constructor.');
    this.trouble.set(null);
    this.scanner.setSingleScan(scans.singleScan ?? false);
    this.scanner.onBarcode = scans.onBarcode;
    this.scanner.onQrCode = scans.onQrCode;
    this.scanner.awaited = scans.awaited;
    this.scanner.scanStart(anew);
  }

  scanStop(): void {
    this.scanner.scanStop();
  }

  /** Manual entry: a container number is complete with its sixth digit, and no button has to be found. */
  async containerSuchen(value: string | null | undefined): Promise<void> {
    if (value && isContainerNumber(value)) await this.scans?.onBarcode(value);
  }

  /** Test mode: the code counts as scanned. */
  async debugScan(code: string | QrCode): Promise<void> {
    if (!this.config.getConfig()?.testMode) return;
    await (typeof code === 'string' ? this.scans?.onBarcode(code) : this.scans?.onQrCode(code));
  }

  startSync(): void {
    this.store.dispatch(CommandQueueNextAction());
    // Without the file that renews a sign-in nothing would go out.
    void askAgain();
  }

  openSyncDialog(): Promise<boolean> {
    return this.navigation.open('fenro-manager/sync-dialog');
  }

  protected entering(): void {
    this.aboutToScan.set(this.scans?.autoStartScanner?.() ?? true);
  }

  protected entered(): void {
    // Its dialog is gone, by whichever way, and the driver would wait for what becomes of it.
    if (!this.navigation.asks && this.scannedInVain())
      this.store.dispatch(LastContainerScanContainerClearAction());
    if (this.aboutToScan()) this.scanStart();
    this.aboutToScan.set(false);
  }

  /** The camera's place stays free meanwhile: a list at its end would else move with it, and not move back. */
  protected leaving(): void {
    this.entering();
    this.scanStop();
  }
}

import { EnvironmentInjector, Injectable, inject, runInInjectionContext } from '@angular/core';
import { BehaviorSubject, Subject } from 'rxjs';
import { type QrCode, type QrCodeType, parseQrCode } from '../../contract/codes';
import type { CameraTrouble } from './camera';
import type { ScannedCode } from './code-reader';
import { appFile, askAgain } from '../app-files';
import { FirstScreen } from '../first-screen';
import type { Picker, PickerCallbacks } from './picker';
import type { ScanningPage } from './sightings';

const loadPicker = appFile(() => import('./picker'));

/** Time in which the driver can take the code away before the next one counts. */
const pauseAfterScan = 1000;

/** The one way to the camera: hands every code to the screen that asked for scans last. */
@Injectable({ providedIn: 'root' })
export class ScannerService {
  private readonly injector = inject(EnvironmentInjector);
  private readonly firstScreen = inject(FirstScreen);
  private readonly isScanning = new BehaviorSubject(false);
  private readonly troubles = new Subject<CameraTrouble>();
  private picker?: Picker;
  private singleScan = false;
  /** Each start and stop ends an earlier start that is still loading the camera's code. */
  private turn = 0;

  /** Whether the camera strip stands on the screen. */
  readonly scanning$ = this.isScanning.asObservable();
  /** Emits when a start ended without a picture. */
  readonly trouble$ = this.troubles.asObservable();

  /**
   * The screen's own two handlers, bound to it. Set them before each `scanStart`, and the same ones each time: they
   * tell whether a code that is still in view has been scanned for this screen already.
   */
  onBarcode?: (text: string) => unknown;
  onQrCode?: (code: QrCode) => unknown;
  /** The kinds of QR code that the screen waits for. Missing: it waits for containers, and may want any beside them. */
  awaited?: readonly QrCodeType[];

  /** True: the scanner stops after one code. False: it goes on until `scanStop`. */
  setSingleScan(singleScan: boolean): void {
    this.singleScan = singleScan;
  }

  /** Whether the phone may just be asking the driver for the camera. */
  get asking(): boolean {
    return this.picker?.asking ?? false;
  }

  /** `anew`: the driver has asked for it, so that a QR code in view counts once more. */
  scanStart(anew = false): void {
    if (this.isScanning.value) {
      console.log('Scanner.service :: scanStart() :: Scanner schon gestartet.');
      return;
    }
    this.isScanning.next(true);
    void this.open(++this.turn, anew);
  }

  /** Camera and decoder come after the first screen, which opens before anybody can hold a code up. */
  private async open(turn: number, anew: boolean): Promise<void> {
    await this.firstScreen.shown;
    const code = await loadPicker().catch((error: unknown) => {
      console.error('Scanner.service :: scanStart() :: the code for it could not be loaded.', error);
    });
    if (turn !== this.turn) return;
    if (!code) {
      if (anew) void askAgain();
      this.troubles.next('unloaded');
      this.isScanning.next(false);
      return;
    }
    const callbacks: PickerCallbacks = {
      didScan: (code) => void this.handleScan(picker, code),
      didChangeState: (state) => {
        if (state === 'stopped') this.picker = undefined;
        this.isScanning.next(state !== 'stopped');
      },
      didFail: (trouble) => this.troubles.next(trouble),
    };
    const { awaited } = this;
    const page: ScanningPage = {
      identity: this.onBarcode ?? {},
      asksFor: ({ symbology, data }) =>
        symbology === 'qr' && (!awaited || awaited.some((type) => type === parseQrCode(data).type)),
      awaitsQrCode: !!awaited,
    };
    const picker = runInInjectionContext(this.injector, () => new code.Picker(callbacks, page, anew));
    this.picker = picker;
    picker.start();
  }

  scanStop(): void {
    console.log('scanStop', this.isScanning.value);
    if (!this.isScanning.value) console.log('Scanner.service :: scanStop() :: Scanner schon beendet.');
    this.turn++;
    // Even a picker that has reported nothing yet: its camera would stay on behind the next page.
    this.picker?.cancel();
    this.picker = undefined;
    if (this.isScanning.value) this.isScanning.next(false);
  }

  continueScanning(): void {
    this.picker?.resume();
  }

  private async handleScan(picker: Picker, code: ScannedCode): Promise<void> {
    picker.pause();
    console.log('Scanner.service :: Scan', code.data);
    try {
      if (code.symbology === 'qr') await this.onQrCode?.(parseQrCode(code.data));
      else await this.onBarcode?.(code.data);
    } catch (error) {
      console.error('Scanner.service :: handleScan() :: the scan was not handled.', error);
    }
    // The handler may have led to another screen, whose scanner is none of this scan's business.
    if (picker !== this.picker) return;
    if (this.singleScan) this.scanStop();
    else setTimeout(() => picker.resume(), pauseAfterScan);
  }
}

// @vitest-environment jsdom
import { Component, inject } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Store } from '@ngrx/store';
import { BehaviorSubject, Subject } from 'rxjs';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { type LagerplatzScan, QrCodeTypes, parseQrCode } from '../../../contract/codes';
import { ScannerService } from '../../../device/scanner/scanner.service';
import { AppConfigService } from '../../../state/app-config';
import { CodeScanDialog } from './code-scan-dialog';
import { ScanPage } from './scan-page';
import { ScannerBandComponent } from './scanner-band.component';

/**
 * Collects what the pages below take as scans. The components hold on to this one array, so it is
 * emptied between tests, not replaced.
 */
const scans: unknown[] = [];

@Component({
  selector: 'app-scanning',
  imports: [ScannerBandComponent],
  template: '<app-scanner-band />',
  hostDirectives: [ScanPage],
})
class ScanningComponent {
  readonly scan = inject(ScanPage);

  /**
   * `serve` has to come before the page is entered: starting the scanner without it throws.
   */
  constructor() {
    this.scan.serve({ onBarcode: (value) => scans.push(value), onQrCode: (code) => scans.push(code) });
  }
}

/**
 * `CodeScanDialog` brings `ScanPage` with it, so the page events reach the scanner here as well.
 */
@Component({ selector: 'app-waiting', template: '', hostDirectives: [CodeScanDialog] })
class WaitingComponent {
  readonly code = inject(CodeScanDialog);

  constructor() {
    this.code.expect<LagerplatzScan>(QrCodeTypes.LAGERPLATZ, (place) => scans.push(place.lagerplatz_id));
  }
}

/**
 * `scanning$` needs a value from the start, because `ScanPage` turns it into a signal that must be
 * filled at once. The two callbacks stay undefined until `scanStart` of the page sets them; a test
 * can call them only after the page has been entered.
 */
const scanner = {
  scanning$: new BehaviorSubject(false),
  trouble$: new Subject<string>(),
  setSingleScan: vi.fn(),
  scanStart: vi.fn(),
  scanStop: vi.fn(),
  onBarcode: undefined as unknown as (value: string) => unknown,
  onQrCode: undefined as unknown as (code: object) => unknown,
};
/**
 * Read anew at each `getConfig` call, so a test can switch it halfway.
 */
let testMode = false;

beforeEach(() => {
  scans.length = 0;
  testMode = false;
  // The store answers every selector with "de". For the check on a scan in vain that counts as
  // true, and the action that may follow goes nowhere.
  TestBed.configureTestingModule({
    providers: [
      { provide: ScannerService, useValue: scanner },
      { provide: AppConfigService, useValue: { getConfig: () => ({ testMode }) } },
      { provide: Store, useValue: { selectSignal: () => () => 'de', dispatch: () => undefined } },
    ],
  });
});

/**
 * Stands in for Ionic's page events, to which the directives listen on the host element.
 */
const happens = (page: { nativeElement: HTMLElement }, event: string) =>
  page.nativeElement.dispatchEvent(new Event(event));

describe('a scanning page', () => {
  it('starts the scanner once it has been entered, stops it on leaving, and gets the scans', () => {
    const page = TestBed.createComponent(ScanningComponent);
    expect(scanner.scanStart).not.toHaveBeenCalled();
    happens(page, 'ionViewDidEnter');
    expect(scanner.setSingleScan).toHaveBeenLastCalledWith(false);
    expect(scanner.scanStart).toHaveBeenCalledOnce();
    scanner.onBarcode('012345');
    expect(scans).toEqual(['012345']);
    happens(page, 'ionViewWillLeave');
    expect(scanner.scanStop).toHaveBeenCalledOnce();
  });

  // The place is kept by either of two signals: the scanner runs, or it is about to.
  it('has a place for the camera picture from the start, and gives it up where there is no picture', () => {
    const page = TestBed.createComponent(ScanningComponent);
    const band = () => {
      page.detectChanges();
      return page.nativeElement.querySelector('.TESK-Scanner-iOS') !== null;
    };
    expect(band()).toBe(true);
    // The start reports itself running at once, before the page drops its own "about to scan"; the
    // band has no gap between the two.
    scanner.scanStart.mockImplementationOnce(() => scanner.scanning$.next(true));
    happens(page, 'ionViewDidEnter');
    expect(band()).toBe(true);
    scanner.scanning$.next(false);
    expect(band()).toBe(false);
    // Entering again announces a scan, so the place is back although the scanner still stands
    // still.
    happens(page, 'ionViewWillEnter');
    expect(band()).toBe(true);
  });

  // Seven digits are refused, and so are six characters with a point, a minus or an "e" among
  // them. Going back to five digits and typing another sixth gives a second number.
  it('takes a typed number with its sixth digit, and nothing else', async () => {
    const { scan } = TestBed.createComponent(ScanningComponent).componentInstance;
    for (const typed of [
      '01234',
      '012345',
      '0123456',
      '01234',
      '012349',
      '7000.8',
      '-70008',
      '7e0081',
      '',
      null,
    ]) {
      await scan.containerSuchen(typed);
    }
    expect(scans).toEqual(['012345', '012349']);
  });

  it('takes a made-up scan only in test mode', async () => {
    const { scan } = TestBed.createComponent(ScanningComponent).componentInstance;
    await scan.debugScan('100001');
    expect(scans).toEqual([]);
    testMode = true;
    await scan.debugScan('100001');
    expect(scans).toEqual(['100001']);
  });
});

// Wrong codes only set the error and never reach `accept`.
it('a dialog that waits for a code takes that kind alone and says what was wrong with another', () => {
  const page = TestBed.createComponent(WaitingComponent);
  const { code } = page.componentInstance;
  happens(page, 'ionViewDidEnter');
  expect(scanner.setSingleScan).toHaveBeenLastCalledWith(true);

  scanner.onBarcode('012345');
  expect(code.error()).toBe('KeinQrCode');
  // The type is compared before the data is parsed, so the empty record does no harm here.
  scanner.onQrCode({ type: QrCodeTypes.FAHRZEUG, data: '{}' });
  expect(code.error()).toBe('FalscherQrCode');
  // Sets the error back to the other value, so that the next check proves the web address changed
  // it.
  scanner.onBarcode('012345');
  scanner.onQrCode(parseQrCode('https://example.org'));
  expect(code.error()).toBe('FalscherQrCode');
  expect(scans).toEqual([]);

  // The awaited type is parsed, and `accept` gets the record.
  scanner.onQrCode({ type: QrCodeTypes.LAGERPLATZ, data: '{"lagerplatz_id":"A1"}' });
  expect(scans).toEqual(['A1']);
});

// @vitest-environment jsdom
import { TestBed } from '@angular/core/testing';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { FirstScreen } from '../first-screen';
import type { ScannedCode } from './code-reader';
import type { PickerCallbacks } from './picker';
import { ScannerService } from './scanner.service';

/**
 * `vi.mock` is lifted above the imports, and its factory needs `FakePicker` by then, so class and
 * list are made in `vi.hoisted`. The constructor may name `pickers` before its declaration,
 * because it runs only when a picker is made.
 */
const { pickers, FakePicker } = vi.hoisted(() => {
  class FakePicker {
    readonly calls: string[] = [];
    /**
     * `reports` holds the callbacks that the service passes in. The tests call them to play the
     * picker's part, since the fake reports nothing by itself.
     */
    constructor(readonly reports: PickerCallbacks) {
      pickers.push(this);
    }
    start = () => this.calls.push('start');
    pause = () => this.calls.push('pause');
    resume = () => this.calls.push('resume');
    cancel = () => this.calls.push('cancel');
  }
  const pickers: FakePicker[] = [];
  return { pickers, FakePicker };
});
vi.mock('./picker', () => ({ Picker: FakePicker }));

/**
 * The leading space shows that the text of a bar code reaches its handler untrimmed.
 */
const number: ScannedCode = { symbology: 'code128', data: ' 12345', certainAfter: 2 };
const qr = (data: string): ScannedCode => ({ symbology: 'qr', data, certainAfter: 1 });

let service: ScannerService;
let scanning: boolean[];

/** The picker's code is loaded with the first start. */
async function scanStart() {
  // `scanStart` returns before the picker exists. Waiting for the import lets a test read
  // `pickers` straight afterwards.
  service.scanStart();
  await vi.dynamicImportSettled();
}

beforeEach(async () => {
  // Loads the mocked module while the timers are still real, so that the service's own import
  // finds it ready.
  await import('./picker');
  vi.useFakeTimers();
  vi.spyOn(console, 'log').mockReturnValue();
  vi.spyOn(console, 'error').mockReturnValue();
  // Emptied in place, because `FakePicker` pushes into this very array.
  pickers.length = 0;
  scanning = [];
  TestBed.configureTestingModule({
    providers: [{ provide: FirstScreen, useValue: { shown: Promise.resolve() } }],
  });
  service = TestBed.inject(ScannerService);
  // The subject emits its current value on subscribing, so each list of flags begins with `false`.
  service.scanning$.subscribe((flag) => scanning.push(flag));
});
afterEach(() => vi.useRealTimers());

it('hands a bar code on as printed and a QR code as its record, and waits for the handler', async () => {
  // The handler puts its promise's `resolve` in here, so `finish()` ends the handler whenever the
  // test chooses.
  let finish = () => undefined as void;
  const scans: unknown[] = [];
  service.onBarcode = (text) => {
    scans.push(text);
    return new Promise<void>((resolve) => (finish = resolve));
  };
  service.onQrCode = (code) => scans.push(code);
  await scanStart();
  const [picker] = pickers;

  picker.reports.didScan(number);
  await vi.advanceTimersByTimeAsync(5000);
  expect(picker.calls).toEqual(['start', 'pause']);
  finish();
  // The second's pause starts when the handler ends, not at the scan: 999 ms later nothing has
  // happened, and one more makes the 1000.
  await vi.advanceTimersByTimeAsync(999);
  expect(picker.calls).toEqual(['start', 'pause']);
  await vi.advanceTimersByTimeAsync(1);
  expect(picker.calls).toEqual(['start', 'pause', 'resume']);

  picker.reports.didScan(qr(' {"type":"WERK","data":"{}"}\n'));
  await vi.runAllTimersAsync();
  expect(scans).toEqual([' 12345', { type: 'WERK', data: '{}' }]);
});

/**
 * Thrown directly, or as a rejection from the async row: `handleScan` calls and awaits the handler
 * inside one `try`, which catches both.
 */
const fail = () => {
  throw new Error('the handler failed');
};

it.each<[name: string, code: ScannedCode, handler?: () => unknown]>([
  ['without a handler', number],
  ['when the handler fails', number, fail],
  ['when the handler fails late', number, async () => fail()],
  ['when a QR code is no JSON', qr('Bitte klingeln'), () => undefined],
])('%s the scanner still goes on, or stops after a single scan', async (_name, code, handler) => {
  service.onBarcode = service.onQrCode = handler;
  await scanStart();
  pickers[0].reports.didScan(code);
  await vi.runAllTimersAsync();
  expect(pickers[0].calls.at(-1)).toBe('resume');

  // The flag is read after the handler has ended, so it holds for the next scan without a new
  // start.
  service.setSingleScan(true);
  pickers[0].reports.didScan(code);
  await vi.runAllTimersAsync();
  expect(pickers[0].calls.at(-1)).toBe('cancel');
  expect(scanning).toEqual([false, true, false]);
});

it('starts once, stops a picker that has reported nothing yet, and makes a new one', async () => {
  // This call sets the flag at once, before anything is loaded, so the second start returns early
  // and a single picker is made.
  service.scanStart();
  await scanStart();
  expect(pickers).toHaveLength(1);
  service.scanStop();
  expect(pickers[0].calls).toEqual(['start', 'cancel']);
  await scanStart();
  expect(pickers).toHaveLength(2);
  expect(scanning).toEqual([false, true, false, true]);
});

it('opens no camera behind a page that was left while the code for it was loading', async () => {
  // Not awaited, so the stop comes while the start is still loading. It moves `turn` from 1 to 2,
  // and the start, which holds 1, ends before it makes a picker.
  const started = scanStart();
  service.scanStop();
  await started;
  expect(pickers).toEqual([]);
});

it('follows the states of its picker, and says why there is no picture', async () => {
  const troubles: string[] = [];
  service.trouble$.subscribe((trouble) => troubles.push(trouble));
  await scanStart();
  const { reports } = pickers[0];
  reports.didChangeState('paused');
  expect(scanning.at(-1)).toBe(true);
  // A failure reaches `trouble$` alone; the flag falls with the state 'stopped' that follows.
  reports.didFail('refused');
  reports.didChangeState('stopped');
  expect(scanning.at(-1)).toBe(false);
  expect(troubles).toEqual(['refused']);
});

it("leaves the next page's scanner alone when a handler ends late", async () => {
  let finish = () => undefined as void;
  service.onBarcode = () => new Promise<void>((resolve) => (finish = resolve));
  service.setSingleScan(true);
  await scanStart();
  pickers[0].reports.didScan(number);
  service.scanStop();
  await scanStart();
  // The first picker's handler ends while the second one is current. Without the comparison of
  // pickers in `handleScan`, the single scan would now stop the new page's scanner.
  finish();
  await vi.runAllTimersAsync();
  expect(pickers[1].calls).toEqual(['start']);
  expect(scanning.at(-1)).toBe(true);
});

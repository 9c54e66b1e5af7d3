// @vitest-environment jsdom
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Store } from '@ngrx/store';
import { BehaviorSubject, NEVER, distinctUntilChanged, map } from 'rxjs';
import { expect, it } from 'vitest';
import { ScannerService } from '../../../device/scanner/scanner.service';
import { AppConfigService } from '../../../state/app-config';
import type { TourStatus } from '../../../state/selectors';
import { loaded, stateAfter } from '../../../state/testing/tour';
import { TourScanPage } from './tour-scan-page';

/**
 * An empty component is enough, because the test dispatches Ionic's page event on the host element
 * by hand and looks only at the scanner.
 */
@Component({ selector: 'app-covered', template: '', hostDirectives: [TourScanPage] })
class CoveredComponent {}

const at = (phase: TourStatus) => stateAfter(...loaded('shuttle', phase));

it('lets the scanner rest while the page is covered, and go on only if it had been running', () => {
  const scanning = new BehaviorSubject(false);
  // Starting and stopping move the same subject that scanning$ exposes, so scanning.value always
  // tells what the last of these calls left behind.
  const scanner = {
    scanning$: scanning,
    trouble$: NEVER,
    setSingleScan: () => undefined,
    scanStart: () => scanning.next(true),
    scanStop: () => scanning.next(false),
  };
  const state = new BehaviorSubject<object>(at('UNTERWEGS'));
  const store = {
    // Passes on changed results only. Going from one covered state to another emits nothing; a
    // second covered value would find the scanner already stopped and so forget that it had been
    // running.
    select: (selector: (state: object) => unknown) => state.pipe(map(selector), distinctUntilChanged()),
    selectSignal: () => () => undefined,
  };
  TestBed.configureTestingModule({
    providers: [
      { provide: ScannerService, useValue: scanner },
      { provide: AppConfigService, useValue: {} },
      { provide: Store, useValue: store },
    ],
  });
  const page = TestBed.createComponent(CoveredComponent).nativeElement as HTMLElement;
  const runs = (next: object) => {
    state.next(next);
    return scanning.value;
  };
  page.dispatchEvent(new Event('ionViewDidEnter'));
  expect(scanning.value).toBe(false);
  // Without a tour the page stays covered, AUSLADEN uncovers it and restarts the scanner,
  // AUSGELADEN stops it again and EINLADEN restarts it.
  expect([runs(stateAfter()), runs(at('AUSLADEN')), runs(at('AUSGELADEN')), runs(at('EINLADEN'))]).toEqual([
    false,
    true,
    false,
    true,
  ]);
  // Stopped while the page is open, so the next cover finds nothing to interrupt and uncovering at
  // AUSLADEN leaves the scanner off.
  scanner.scanStop();
  expect([runs(at('UNTERWEGS')), runs(at('AUSLADEN'))]).toEqual([false, false]);
});

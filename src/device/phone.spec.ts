// @vitest-environment jsdom
import { TestBed } from '@angular/core/testing';
import { Haptics } from '@capacitor/haptics';
import { type ConnectionStatus, Network } from '@capacitor/network';
import { describe, expect, it, vi } from 'vitest';
import { FeedbackService } from './feedback';
import { NetworkService } from './network';
import { Shell } from './shell';

// Runs the work at once, so that no test has to wait for a frame.
vi.mock('./after-paint', () => ({ afterPaint: (work: () => void) => work() }));
vi.mock('@capacitor/network', () => ({ Network: { addListener: vi.fn(), getStatus: vi.fn() } }));
vi.mock('@capacitor/haptics', () => ({ Haptics: { vibrate: vi.fn(async () => undefined) } }));

/**
 * Has to run before the service is injected, because the service asks for the shell while it is
 * being created.
 */
const insideShell = (ios = false) =>
  TestBed.configureTestingModule({ providers: [{ provide: Shell, useValue: { inside: true, ios } }] });

describe('NetworkService', () => {
  // Medium from the plugin, speed class from the web view, and what the service makes of both.
  it.each([
    ['wifi', undefined, { online: true, fast: true, mobileFast: false }],
    ['cellular', '4G', { online: true, fast: false, mobileFast: true }],
    ['cellular', '3g', { online: true, fast: false, mobileFast: false }],
    ['cellular', undefined, { online: true, fast: false, mobileFast: true }],
    ['none', undefined, { online: false, fast: false, mobileFast: false }],
  ] as const)('takes a change to %s (%s)', async (connectionType, effectiveType, expected) => {
    vi.spyOn(console, 'log').mockImplementation(() => undefined);
    vi.stubGlobal('navigator', { connection: { effectiveType } });
    vi.mocked(Network.getStatus).mockResolvedValue({ connected: true, connectionType: 'wifi' });
    insideShell();
    const network = TestBed.inject(NetworkService);
    // Leaves a turn for the answer of getStatus. Taken after the change, it would put wifi back.
    await Promise.resolve();
    // The mock may still hold the listeners of earlier rows; the last one belongs to this service.
    const [[, change]] = vi.mocked(Network.addListener).mock.calls.slice(-1);
    (change as (status: ConnectionStatus) => void)({ connected: connectionType !== 'none', connectionType });

    let online: boolean | undefined;
    // The subject emits its current value during the subscription, so online is set before the
    // comparison.
    network.isOnline().subscribe((now) => (online = now));
    expect({ online, fast: network.isNetworkFast(), mobileFast: network.isNetworkMobileFast() }).toEqual(
      expected,
    );
    vi.unstubAllGlobals();
  });
});

describe('FeedbackService', () => {
  // Pairs of start and duration in milliseconds. Android gets the pattern 300, 200, 300, 100, 300,
  // where every second number is a pause: the pulses start at 0, at 300 + 200 = 500 and at 500 +
  // 300 + 100 = 900. iOS gets a single long one.
  it.each([
    ['iOS', true, [[0, 600]]],
    [
      'Android',
      false,
      [
        [0, 300],
        [500, 300],
        [900, 300],
      ],
    ],
  ])('lets an error be felt on %s', (_, ios, expected) => {
    vi.spyOn(console, 'log').mockImplementation(() => undefined);
    // With the clock at 0, the time noted at each pulse is its distance from the call.
    vi.useFakeTimers({ now: 0 });
    const felt: number[][] = [];
    vi.mocked(Haptics.vibrate).mockImplementation(async (options) => {
      felt.push([Date.now(), options!.duration!]);
    });
    insideShell(ios);
    TestBed.inject(FeedbackService).fehler();
    // Even the first pulse is started by a timer, so nothing is felt before this.
    vi.runAllTimers();
    vi.useRealTimers();
    expect(felt).toEqual(expected);
  });
});

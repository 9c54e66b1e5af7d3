// @vitest-environment jsdom
import { TestBed } from '@angular/core/testing';
import { provideEffects } from '@ngrx/effects';
import { Store, createAction, props, provideStore } from '@ngrx/store';
import { describe, expect, it, vi } from 'vitest';
import { FeedbackService } from '../device/feedback';
import { ScannerService } from '../device/scanner/scanner.service';
import { Telemetry } from '../device/telemetry';
import { GlobalStateEffectErrorAction } from '../state/actions';
import { Navigation } from '../state/navigation';
import { reaction } from './reaction';
import { fehler, go, open } from './steps';

const scan = createAction('[ShuttleSauberX] scan', props<{ number: string }>());
const told = createAction('told', props<{ number: string }>());
const first = createAction('first');
const second = createAction('second');

describe('reaction', () => {
  it("takes the phone steps before the actions, outlives a failure, and lets the driver feel his own deed's", () => {
    const log: unknown[] = [];
    vi.spyOn(console, 'error').mockReturnValue();
    const decide = (_: object, { number }: { number: string }) => {
      if (number === 'bad') throw new Error('no cycle');
      return [first(), fehler, open('saubere-waesche/kunde', 'x/y'), second(), go('home')];
    };
    TestBed.configureTestingModule({
      providers: [
        provideStore({ log: (state = 0, action) => (log.push(action), state) }),
        provideEffects({ scan$: reaction('ScanEffects', [scan, told], decide) }),
        { provide: FeedbackService, useValue: { fehler: () => log.push('fehler') } },
        { provide: Navigation, useValue: { address: '/x', open: (...given: unknown[]) => log.push(given) } },
        { provide: ScannerService, useValue: {} },
        { provide: Telemetry, useValue: {} },
      ],
    });
    const store = TestBed.inject(Store);
    log.length = 0;

    const report = GlobalStateEffectErrorAction({ payload: new Error('no cycle'), page: 'ScanEffects' });
    store.dispatch(scan({ number: 'bad' }));
    expect(log.splice(0)).toEqual([scan({ number: 'bad' }), 'fehler', report]);
    store.dispatch(told({ number: 'bad' }));
    expect(log.splice(0)).toEqual([told({ number: 'bad' }), report]);
    store.dispatch(scan({ number: '1' }));
    expect(log).toEqual([
      scan({ number: '1' }),
      'fehler',
      [['saubere-waesche/kunde', 'x/y'], undefined],
      [['home'], null],
      first(),
      second(),
    ]);
  });
});

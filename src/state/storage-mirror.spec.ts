// @vitest-environment jsdom
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { jsonText, mirrored } from './storage-mirror';

interface State {
  daten: { tour: string; werk?: string };
  api: { zyklen: number };
}

/**
 * Only `daten` is mirrored in these tests. `api` is there to show that a slice that isn't named
 * stays out of storage.
 */
const initial: State = { daten: { tour: '' }, api: { zyklen: 0 } };

/**
 * Stored text is read during the first reducer call, which happens in here, so a test has to fill
 * local storage before it calls this. The function returned keeps the state from one action to the
 * next.
 */
function started() {
  const reducer = mirrored<State>(['daten'])((state = initial, action) =>
    action.type === 'tour' ? { ...state, daten: { ...state.daten, tour: 'T1' } } : state,
  );
  let state = reducer(undefined, { type: 'start' });
  return (type: string) => (state = reducer(state, { type }));
}

describe('mirrored', () => {
  let now: number;
  // The clock moves before the timers run, so each callback that falls due sees the time at the
  // end of the step. The two must move together: the timers decide when the mirror looks, and
  // `performance.now` decides whether it writes.
  const pass = (milliseconds: number) => {
    now += milliseconds;
    vi.advanceTimersByTime(milliseconds);
  };

  beforeEach(() => {
    vi.useFakeTimers({ toFake: ['setTimeout', 'requestAnimationFrame'] });
    // Long after the start, during which nothing is written.
    now = 60_000;
    vi.spyOn(performance, 'now').mockImplementation(() => now);
  });
  afterEach(() => {
    vi.useRealTimers();
    localStorage.clear();
  });

  it('lays the stored slice over the initial value, and writes when nothing has happened for a while', () => {
    localStorage.setItem('daten', '{"werk":"W1"}');
    const dispatch = started();
    expect(dispatch('anything').daten).toEqual({ tour: '', werk: 'W1' });
    dispatch('tour');
    pass(800);
    dispatch('anything');
    pass(800);
    // The last action was at 60,800 and it is now 61,600, less than the 1000 ms of quiet. An
    // action that changes nothing puts the write off as well.
    expect(localStorage.getItem('daten')).toBe('{"werk":"W1"}');
    pass(800);
    expect(JSON.parse(localStorage.getItem('daten')!)).toEqual({ tour: 'T1', werk: 'W1' });
    expect(localStorage.getItem('api')).toBeNull();
  });

  it('writes at once when the page is hidden, and again what somebody removed', () => {
    const dispatch = started();
    dispatch('tour');
    dispatchEvent(new Event('pagehide'));
    expect(localStorage.getItem('daten')).toContain('T1');
    // `daten` is still the object that was written last, so comparing values alone would skip it.
    // It is written again because its key is gone from local storage.
    localStorage.removeItem('daten');
    dispatch('anything');
    pass(2000);
    expect(localStorage.getItem('daten')).toContain('T1');
  });

  it('starts with the initial value when the stored text is broken, and survives a refused write', () => {
    const errors = vi.spyOn(console, 'error').mockImplementation(() => undefined);
    localStorage.setItem('daten', '{"werk":');
    const dispatch = started();
    expect(dispatch('anything').daten).toEqual({ tour: '' });
    const full = vi.spyOn(Storage.prototype, 'setItem').mockImplementation(() => {
      throw new DOMException('full', 'QuotaExceededError');
    });
    dispatch('tour');
    pass(2000);
    dispatch('anything');
    pass(2000);
    // One error comes from the broken text at the start, the other from the first refused write.
    // The second refusal in a row isn't reported again.
    expect(errors).toHaveBeenCalledTimes(2);
    full.mockRestore();
    // No further change is needed here: a refused slice isn't noted as written, so the next write
    // tries it again.
    dispatch('anything');
    pass(2000);
    expect(localStorage.getItem('daten')).toContain('T1');
  });

  // Each write takes 40 ms on this clock, so the next may start 1000 times as long after it: the
  // first ends at 62,040, the second has to wait until 102,040. After 30 seconds it is 92,040 and
  // nothing more is written, after another 20 it is 112,040. The second `tour` action is needed
  // because it makes a new `daten` object; an unchanged one might be skipped.
  it('leaves the phone time between long writes', () => {
    const slow = vi.spyOn(Storage.prototype, 'setItem').mockImplementation(() => void (now += 40));
    const dispatch = started();
    dispatch('tour');
    pass(2000);
    dispatch('tour');
    pass(30_000);
    expect(slow).toHaveBeenCalledTimes(1);
    pass(20_000);
    expect(slow).toHaveBeenCalledTimes(2);
  });
});

describe('jsonText', () => {
  it('is the text that JSON writes, before and after a record changes', () => {
    // Holds what JSON treats specially: an undefined field is left out, an undefined list item
    // becomes null, and quotes are escaped.
    const zyklus = { nummer: '1', lagerplatz: undefined, stempel: [undefined, null, { zeit: 'ä"' }] };
    const api = {
      zyklen: { ids: ['1'], entities: { '1': zyklus, '2': undefined }, fehler: false },
      leer: {},
      liste: [zyklus, undefined, { nummer: '2' }],
    };
    expect(jsonText(api, 3)).toBe(JSON.stringify(api));
    // The record lies at the third level and is new here, so it gets a new text, while `liste`
    // still holds the old record and must keep the text remembered for that one.
    const changed = { ...api, zyklen: { ...api.zyklen, entities: { '1': { ...zyklus, nummer: '3' } } } };
    expect(jsonText(changed, 3)).toBe(JSON.stringify(changed));
    // Without levels the whole value goes to `JSON.stringify` at once, which calls `toJSON`
    // itself.
    expect(jsonText({ seit: new Date(0), map: { toJSON: () => 'own' } })).toBe(
      '{"seit":"1970-01-01T00:00:00.000Z","map":"own"}',
    );
  });
});

// @vitest-environment jsdom
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { jsonText, mirrored } from './storage-mirror';

interface State {
  daten: { tour: string; werk?: string };
  api: { zyklen: number };
}

const initial: State = { daten: { tour: '' }, api: { zyklen: 0 } };

function started() {
  const reducer = mirrored<State>('daten')((state = initial, action) =>
    action.type === 'tour' ? { ...state, daten: { ...state.daten, tour: 'T1' } } : state,
  );
  let state = reducer(undefined, { type: 'start' });
  return (type: string) => (state = reducer(state, { type }));
}

describe('mirrored', () => {
  beforeEach(() => vi.useFakeTimers({ toFake: ['setTimeout', 'requestAnimationFrame'] }));
  afterEach(() => {
    vi.useRealTimers();
    localStorage.clear();
  });

  it('lays the stored slice over the initial value and writes only after the frame', () => {
    localStorage.setItem('daten', '{"werk":"W1"}');
    const dispatch = started();
    expect(dispatch('anything').daten).toEqual({ tour: '', werk: 'W1' });
    dispatch('tour');
    expect(localStorage.getItem('daten')).toBe('{"werk":"W1"}');
    vi.runAllTimers();
    expect(JSON.parse(localStorage.getItem('daten')!)).toEqual({ tour: 'T1', werk: 'W1' });
    expect(localStorage.getItem('api')).toBeNull();
  });

  it('writes at once when the page is hidden, and again what somebody removed', () => {
    const dispatch = started();
    dispatch('tour');
    dispatchEvent(new Event('pagehide'));
    expect(localStorage.getItem('daten')).toContain('T1');
    localStorage.removeItem('daten');
    dispatch('anything');
    vi.runAllTimers();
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
    vi.runAllTimers();
    dispatch('anything');
    vi.runAllTimers();
    expect(errors).toHaveBeenCalledTimes(2);
    full.mockRestore();
    dispatch('anything');
    vi.runAllTimers();
    expect(localStorage.getItem('daten')).toContain('T1');
  });

  it('leaves the phone time between long writes', () => {
    // Long after the start, during which nothing is written.
    let now = 60_000;
    vi.spyOn(performance, 'now').mockImplementation(() => now);
    const slow = vi.spyOn(Storage.prototype, 'setItem').mockImplementation(() => void (now += 40));
    const dispatch = started();
    const scan = () => {
      dispatch('tour');
      vi.advanceTimersByTime(100);
    };
    scan();
    scan();
    expect(slow).toHaveBeenCalledTimes(1);
    vi.advanceTimersByTime(400);
    expect(slow).toHaveBeenCalledTimes(2);
  });
});

describe('jsonText', () => {
  it('is the text that JSON writes, before and after a record changes', () => {
    const zyklus = { nummer: '1', lagerplatz: undefined, stempel: [undefined, null, { zeit: 'ä"' }] };
    const api = {
      zyklen: { ids: ['1'], entities: { '1': zyklus, '2': undefined }, fehler: false },
      leer: {},
      liste: [zyklus, undefined, { nummer: '2' }],
    };
    expect(jsonText(api, 3)).toBe(JSON.stringify(api));
    const changed = { ...api, zyklen: { ...api.zyklen, entities: { '1': { ...zyklus, nummer: '3' } } } };
    expect(jsonText(changed, 3)).toBe(JSON.stringify(changed));
    expect(jsonText({ seit: new Date(0), map: { toJSON: () => 'own' } })).toBe(
      '{"seit":"1970-01-01T00:00:00.000Z","map":"own"}',
    );
  });
});

/*
 * Plays two taps through the listener that ignoreSecondTaps registers and counts how many get
 * through.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { ignoreSecondTaps } from './second-tap';

afterEach(() => vi.unstubAllGlobals());

const works = {};
const listed = {};

// Each row overrides fields of a second tap that comes 120 ms later at the same spot on another
// target. So 1400 means 400 ms, beyond the limit of 300, and clientY 200 is 150 pixels away,
// beyond 40.
it.each<[name: string, second: object, passes: boolean]>([
  ['on what has just come under the finger is ignored', {}, false],
  ['on the same button is left to the button', { target: works }, true],
  ['that a label hands on to its switch counts', { timeStamp: 1000 }, true],
  ['of a finger that had time to look counts', { timeStamp: 1400 }, true],
  ['somewhere else counts', { clientY: 200 }, true],
])('a second tap %s', (_, second, passes) => {
  // Only a browser makes events that count as the driver's own.
  let listener = (_event: object) => undefined as void;
  vi.stubGlobal('addEventListener', (_type: string, given: typeof listener) => (listener = given));
  ignoreSecondTaps();
  let passed = 0;
  const tap = ({ target, ...fields }: { target: object; timeStamp: number }) => {
    // Counted in advance; stopImmediatePropagation takes it back.
    passed++;
    const stop = { preventDefault: () => undefined, stopImmediatePropagation: () => passed-- };
    listener({ isTrusted: true, clientX: 50, clientY: 50, composedPath: () => [target], ...stop, ...fields });
  };
  const first = { timeStamp: 1000, target: works };
  tap(first);
  tap({ ...first, timeStamp: 1120, target: listed, ...second });
  expect(passed).toBe(passes ? 2 : 1);
});

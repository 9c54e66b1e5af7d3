import { expect, it } from 'vitest';
import type { ScannedCode } from './code-reader';
import { Sightings } from './sightings';

const bars = (data: string): ScannedCode => ({ symbology: 'code128', data });
const a = bars('111111');
const b = bars('222222');
const qr: ScannedCode = { symbology: 'qr', data: '{}' };

/** Pictures as [time, codes in it]; a number alone is the end of a pause. */
type Film = (readonly [at: number, ...codes: ScannedCode[]] | number)[];

const held = (code: ScannedCode, from: number, to: number): Film =>
  Array.from({ length: (to - from) / 100 + 1 }, (_, index) => [from + index * 100, code] as const);

it.each<[name: string, film: Film, taken: [at: number, data: string][]]>([
  ['a code held for 10 s counts once', held(a, 0, 10_000), [[100, a.data]]],
  [
    'it counts again 5 s after it was last seen, not after it was first seen',
    [...held(a, 0, 3000), [7900, a], [12_800, a], ...held(a, 17_800, 18_000)],
    [
      [100, a.data],
      [17_900, a.data],
    ],
  ],
  [
    'a bar code counts only when the very next reading agrees',
    [
      [0, a],
      [50, b],
      [100, a],
      [1200, a],
    ],
    [],
  ],
  [
    'a misreading now and then adds nothing to a held code',
    [...held(a, 0, 900), [950, a, b], [1000, a], [1050, b], [1100, a]],
    [[100, a.data]],
  ],
  ['a QR code needs no second reading', [[0, qr]], [[0, qr.data]]],
  [
    'of two codes in one picture the second waits for its turn',
    [[0, a, b], [50, a, b], 1100, [1100, a, b], [1150, a, b]],
    [
      [50, a.data],
      [1150, b.data],
    ],
  ],
  [
    'a code that stayed during a long pause is still known',
    [...held(a, 0, 100), 9000, ...held(a, 9100, 9900)],
    [[100, a.data]],
  ],
  [
    'a code that had left before the pause is a new scan right after it',
    [...held(a, 0, 100), 1100, ...held(b, 6000, 6100), 7100, ...held(a, 7200, 7400)],
    [
      [100, a.data],
      [6100, b.data],
      [7300, a.data],
    ],
  ],
  [
    'a container that comes back from the scales is a new scan',
    [...held(a, 0, 100), 60_000, ...held(a, 60_100, 60_300)],
    [
      [100, a.data],
      [60_200, a.data],
    ],
  ],
])('%s', (_name, film, taken) => {
  const sightings = new Sightings();
  const found: unknown[] = [];
  for (const picture of film) {
    if (typeof picture === 'number') {
      sightings.resume(picture);
      continue;
    }
    const [at, ...codes] = picture;
    const code = sightings.take(codes, at);
    if (code) found.push([at, code.data]);
  }
  expect(found).toEqual(taken);
});

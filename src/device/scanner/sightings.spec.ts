/*
 * Plays short films of code readings to a `Sightings` and compares what it takes as new scans with
 * an expected list of times and codes. Time is part of the film, so no clock or fake timer is
 * needed. Pictures go to `take`, the end of a pause goes to `resume`, and a page in the film
 * becomes the one that both are called with from then on.
 */
import { expect, it } from 'vitest';
import type { ScannedCode } from './code-reader';
import { type ScanningPage, Sightings } from './sightings';

const bars = (data: string, certainAfter = 2): ScannedCode => ({ symbology: 'code128', data, certainAfter });
const a = bars('111111');
const b = bars('222222');
const small = bars('333333', 3);
const qr: ScannedCode = { symbology: 'qr', data: '{}', certainAfter: 1 };

/**
 * Each call makes a new `identity`, so two pages that ask for the same code still count as
 * different pages. `asksFor` compares objects, which works because the films reuse the constants
 * above.
 */
const pageFor = (...asked: ScannedCode[]): ScanningPage => ({
  identity: {},
  asksFor: (code) => asked.includes(code),
  awaitsQrCode: true,
});
const home = pageFor(qr);
/**
 * Asks for the same code as `home`, but awaits no QR code, so one stays known for 5000 ms instead
 * of 1000.
 */
const tour: ScanningPage = { ...pageFor(qr), awaitsQrCode: false };

/** Pictures as [time, codes in it]; a number alone is the end of a pause, a page the one that has the camera from then on. */
type Film = (readonly [at: number, ...codes: ScannedCode[]] | number | ScanningPage)[];

/**
 * One picture every 100 ms with both ends included: 0 to 3000 gives 31.
 */
const held = (code: ScannedCode, from: number, to: number): Film =>
  Array.from({ length: (to - from) / 100 + 1 }, (_, index) => [from + index * 100, code] as const);

// In the second row the code is last seen at 3000, then at 7900 and 12,800. Both gaps are 4900 ms,
// short of the 5000 after which it is forgotten, and each sighting starts the time anew. At 17,800
// the gap is exactly 5000, so it is new again, but its earlier readings are too old to count; the
// second reading at 17,900 takes it.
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
  ['a small label needs three readings', [[0, small], [50], [100, small], [900, small]], [[900, small.data]]],
  [
    'a sign at the edge of the picture interrupts the containers once only, and parts no readings',
    [
      tour,
      [0, qr],
      1000,
      ...[2500, 5000].flatMap((at): Film => [
        [at, qr, a],
        [at + 50, qr],
        [at + 100, qr, a],
      ]),
    ],
    [
      [0, qr.data],
      [2600, a.data],
    ],
  ],
  [
    'a misreading now and then adds nothing to a held code',
    [...held(a, 0, 900), [950, a, b], [1000, a], [1050, b], [1100, a]],
    [[100, a.data]],
  ],
  ['a QR code needs no second reading', [[0, qr]], [[0, qr.data]]],
  [
    'it counts again once it has been out of sight for a second, though it had stayed while its page was away',
    [...held(qr, 0, 100), 8000, ...held(qr, 8100, 9500), [10_400, qr], [11_400, qr]],
    [
      [0, qr.data],
      [11_400, qr.data],
    ],
  ],
  [
    'what has led to another page and stays in view is no scan there',
    [...held(qr, 0, 100), ...held(a, 200, 300), pageFor(), 1300, ...held(a, 1400, 2000), [2100, qr, a]],
    [
      [0, qr.data],
      [300, a.data],
    ],
  ],
  [
    'unless the page asks for it, and only once; back on the first page it is still known',
    [...held(qr, 0, 100), pageFor(qr), 600, ...held(qr, 700, 2000), home, 2500, ...held(qr, 2600, 3000)],
    [
      [0, qr.data],
      [700, qr.data],
    ],
  ],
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
  // One instance for the whole film, so what it knows outlasts pauses and changes of page.
  const sightings = new Sightings();
  const found: unknown[] = [];
  let page = home;
  for (const picture of film) {
    // Numbers must be sorted out first, as `in` throws on them. A new page stands before the end
    // of its pause in a film, because `resume` reckons with the page it is given.
    if (typeof picture === 'number') {
      sightings.resume(picture, page);
      continue;
    }
    if ('asksFor' in picture) {
      page = picture;
      continue;
    }
    // A picture such as `[50]` has no codes and is still passed on; it leaves the count of
    // readings as it was.
    const [at, ...codes] = picture;
    const code = sightings.take(codes, at, page);
    if (code) found.push([at, code.data]);
  }
  expect(found).toEqual(taken);
});

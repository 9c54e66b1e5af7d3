import bwipjs from 'bwip-js/node';
import { readFileSync } from 'node:fs';
import { beforeAll, expect, it } from 'vitest';
import { prepareZXingModule } from 'zxing-wasm/reader';
import { CodeFinder } from './code-finder';
import type { ScannedCode } from './code-reader';

const width = 540;
const height = 252;

interface Label {
  text?: string;
  /** Each digit has its own bars, and the label takes more room. */
  oneByOne?: boolean;
  /** Clockwise, from lying flat. */
  degrees?: number;
  /** The thinnest bar, in pixels. */
  bar?: number;
  /** The brightness of paper at this place; ink has a third of it. */
  light?: (x: number) => number;
  noise?: number;
}

/** A container's label as the camera sees it. */
function picture(label: Label): ImageData {
  const { text = '252117', oneByOne, degrees = 0, bar = 3, light = () => 200, noise = 0 } = label;
  const options = oneByOne ? 'newencoder suppressc' : '';
  const [{ sbs }] = bwipjs.raw('code128', text, options) as unknown as { sbs: number[] }[];
  const modules = sbs.flatMap((wide, index) => Array<boolean>(wide).fill(index % 2 === 0));
  const data = new Uint8ClampedArray(4 * width * height);
  const [right, down] = [Math.cos((degrees * Math.PI) / 180), Math.sin((degrees * Math.PI) / 180)];
  let random = 1;
  for (let at = 0; at < width * height; at++) {
    const [x, y] = [(at % width) - width / 2, Math.floor(at / width) - height / 2];
    const along = (right * x + down * y) / bar + modules.length / 2;
    const isLabel = Math.abs(right * y - down * x) < 40;
    // A pixel sees a bit of each bar that it lies on.
    const ink = isLabel
      ? [-0.4, -0.2, 0, 0.2, 0.4].filter((part) => modules[Math.floor(along + part / bar)])
      : [];
    random = (random * 48271) % 2147483647;
    const grain = noise * (random / 2147483647 - 0.5);
    data.fill(light(x) * (1 - (ink.length / 5) * (2 / 3)) + grain, 4 * at, 4 * at + 3);
    data[4 * at + 3] = 255;
  }
  return { data, width, height, colorSpace: 'srgb' };
}

beforeAll(async () => {
  const wasmBinary = readFileSync('node_modules/zxing-wasm/dist/reader/zxing_reader.wasm');
  await prepareZXingModule({ overrides: { wasmBinary: wasmBinary.buffer }, fireImmediately: true });
});

it.each<[name: string, label: Label, pictures: number]>([
  ['in good light', {}, 1],
  ['half in the shadow', { light: (x) => 40 + 160 / (1 + Math.exp(x / 15)) }, 1],
  ['in the dark', { light: () => 60, noise: 30 }, 1],
  ['with its digits one by one', { oneByOne: true, bar: 1.6, degrees: 3 }, 1],
  // Two of three pictures get no second look.
  ['upright', { degrees: 90 }, 4],
  ['turned to the right', { degrees: 22 }, 7],
  ['turned to the left', { degrees: -50 }, 19],
])('reads a label %s, and once more in the next picture', async (_name, label, pictures) => {
  const finder = new CodeFinder();
  const image = picture(label);
  const found: number[] = [];
  for (let count = 1; count <= pictures + 1; count++) {
    const codes = await finder.find(image);
    if (codes.length) found.push(count);
    for (const code of codes) expect(code).toMatchObject({ symbology: 'code128', data: '252117' });
  }
  expect(found).toEqual([pictures, pictures + 1]);
});

it.each<[name: string, label: Label]>([
  ['too small to be told from another', { bar: 1.4 }],
  ['too small for digits one by one', { oneByOne: true, bar: 1.4, degrees: 3 }],
  ['of another length', { text: '2521' }],
  ['with anything but digits', { text: '(77941' }],
])('reads no label %s', async (_name, label) => {
  const finder = new CodeFinder();
  for (let count = 0; count < 6; count++) expect(await finder.find(picture(label))).toEqual([]);
});

it.each<[name: string, label: Label, readings: number]>([
  ['large', { bar: 2 }, 2],
  ['small', { bar: 1.7, degrees: 3 }, 3],
  ['small upright', { bar: 1.7, degrees: 93 }, 3],
  ['small one-by-one', { bar: 1.7, degrees: 3, oneByOne: true }, 3],
])('is certain of a %s label after so many equal readings', async (_name, label, readings) => {
  const finder = new CodeFinder();
  let codes: ScannedCode[] = [];
  for (let count = 0; count < 4 && !codes.length; count++) codes = await finder.find(picture(label));
  expect(codes).toEqual([{ symbology: 'code128', data: '252117', certainAfter: readings }]);
});

it('after an upright label finds the next one without a round of pictures that are looked at only once', async () => {
  const finder = new CodeFinder();
  const [upright, empty] = [picture({ degrees: 90 }), picture({ light: () => 0 })];
  const picturesNeeded = async () => {
    for (let count = 1; ; count++) if ((await finder.find(upright)).length) return count;
  };
  await picturesNeeded();
  for (let count = 0; count < 15; count++) await finder.find(empty);
  expect(await picturesNeeded()).toBeLessThanOrEqual(4);
});

it('reads an upright label though a sign beside it is read in each picture', async () => {
  const [{ pixs, pixx }] = bwipjs.raw('qrcode', 'W10-A1', '') as unknown as {
    pixs: number[];
    pixx: number;
  }[];
  const image = picture({ degrees: 90 });
  const dot = 4;
  for (let at = 0; at < (pixx * dot) ** 2; at++) {
    const [x, y] = [at % (pixx * dot), Math.floor(at / (pixx * dot))];
    const ink = pixs[Math.floor(y / dot) * pixx + Math.floor(x / dot)];
    image.data.fill(ink ? 60 : 200, 4 * ((y + 20) * width + x + 20), 4 * ((y + 20) * width + x + 20) + 3);
  }
  const finder = new CodeFinder();
  const found: string[][] = [];
  for (let count = 0; count < 4; count++) found.push((await finder.find(image)).map(({ data }) => data));
  expect(found).toEqual([['W10-A1'], ['W10-A1'], ['W10-A1'], ['W10-A1', '252117']]);
});

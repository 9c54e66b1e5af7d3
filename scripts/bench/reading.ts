import { readFileSync } from 'node:fs';
import { prepareZXingModule, readBarcodes } from 'zxing-wasm/reader';
import { CodeFinder } from '../../src/device/scanner/code-finder';
import { type Figure, atBest } from './figures';

const width = 1080;
const height = 504;
/** The scanner looks closer at some of them only, and each time in another direction: so many are a round. */
const pictures = 24;
const rounds = 30;

/** A floor: lighter and darker spots, and the camera's grain. */
function floor(brightness: number, grain: number): ImageData {
  const data = new Uint8ClampedArray(4 * width * height);
  let random = 1;
  for (let at = 0; at < width * height; at++) {
    const spots = 1 + 0.4 * Math.sin((at % width) / 90) * Math.cos(at / width / 70);
    random = (random * 48271) % 2147483647;
    data.fill(brightness * spots + grain * (random / 2147483647 - 0.5), 4 * at, 4 * at + 3);
    data[4 * at + 3] = 255;
  }
  return { data, width, height, colorSpace: 'srgb' };
}

/** The processor's time: other work on the machine doesn't count. */
async function worked(read: () => Promise<unknown[]>): Promise<number> {
  const before = process.cpuUsage();
  for (let picture = 0; picture < pictures; picture++)
    if ((await read()).length) throw new Error('There is no code in this picture.');
  const { user, system } = process.cpuUsage(before);
  return (user + system) / 1000 / pictures;
}

/** The camera sees no code for most of the day, and the worker looks at some twelve pictures a second. */
export async function* measureReading(): AsyncGenerator<Figure> {
  const wasmBinary = readFileSync('node_modules/zxing-wasm/dist/reader/zxing_reader.wasm');
  await prepareZXingModule({ overrides: { wasmBinary: wasmBinary.buffer }, fireImmediately: true });
  for (const [light, image] of [
    ['light', floor(140, 8)],
    ['dark', floor(35, 30)],
  ] as const) {
    const finder = new CodeFinder();
    const searches: number[] = [];
    const plain: number[] = [];
    for (let round = 0; round < rounds; round++) {
      searches.push(await worked(() => finder.find(image)));
      plain.push(
        await worked(() =>
          readBarcodes(image, {
            formats: ['Code128', 'QRCode'],
            tryInvert: false,
            tryRotate: false,
            tryDownscale: false,
          }),
        ),
      );
    }
    yield {
      name: `a picture without a code in the ${light}, against the decoder's own reading`,
      measured: atBest(searches),
      yardstick: atBest(plain),
      unit: 'ms',
      atMost: 1.3,
    };
  }
}

import { type ReadResult, ZXING_WASM_SHA256, prepareZXingModule, readBarcodes } from 'zxing-wasm/reader';
import type { Reading } from './code-reader';

const containerNumberLength = 6;

// The decoder comes from the app's own files: cellars have no line. The mark keeps an older file, cached before an
// update, from meeting the newer script.
prepareZXingModule({
  overrides: {
    locateFile: (file: string) =>
      new URL(`assets/scanner/${file}?${ZXING_WASM_SHA256.slice(0, 8)}`, location.href).href,
  },
  fireImmediately: true,
}).catch(() => undefined);

let canvas: OffscreenCanvas | undefined;
let pictures = 0;

function pixels(picture: ImageBitmap): ImageData {
  const { width, height } = picture;
  if (canvas?.width !== width || canvas.height !== height) canvas = new OffscreenCanvas(width, height);
  const context = canvas.getContext('2d', { willReadFrequently: true })!;
  context.drawImage(picture, 0, 0);
  picture.close();
  return context.getImageData(0, 0, width, height);
}

function distanceFromMiddle({ position }: ReadResult, { width, height }: ImageData): number {
  const { topLeft, bottomRight } = position;
  return Math.hypot(topLeft.x + bottomRight.x - width, topLeft.y + bottomRight.y - height);
}

async function read(picture: ImageBitmap): Promise<Reading> {
  const image = pixels(picture);
  const found = await readBarcodes(image, {
    formats: ['Code128', 'QRCode'],
    textMode: 'Plain',
    tryInvert: false,
    // Upright bar codes are rare, and looking for them more than doubles the work.
    tryRotate: pictures++ % 3 === 0,
    maxNumberOfSymbols: 8,
  });
  return {
    codes: found
      .sort((one, other) => distanceFromMiddle(one, image) - distanceFromMiddle(other, image))
      .map(
        ({ format, text }) => ({ symbology: format === 'Code128' ? 'code128' : 'qr', data: text }) as const,
      )
      .filter(({ symbology, data }) => symbology === 'qr' || data.length === containerNumberLength),
  };
}

addEventListener('message', ({ data }: MessageEvent<ImageBitmap>) => {
  read(data)
    .catch((error) => ({ error: String(error) }))
    .then((reading) => postMessage(reading));
});

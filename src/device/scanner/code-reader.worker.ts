import { type ReadResult, ZXING_WASM_SHA256, prepareZXingModule, readBarcodes } from 'zxing-wasm/reader';
import type { Reading } from './code-reader';
import type { Picture } from './picture';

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

function drawn(picture: ImageBitmap): ImageData {
  const { width, height } = picture;
  if (canvas?.width !== width || canvas.height !== height) canvas = new OffscreenCanvas(width, height);
  const context = canvas.getContext('2d', { willReadFrequently: true })!;
  context.drawImage(picture, 0, 0);
  picture.close();
  return context.getImageData(0, 0, width, height);
}

/** Takes half as long as drawing. */
async function copied({ frame, rect }: Exclude<Picture, ImageBitmap>): Promise<ImageData> {
  const image = new ImageData(rect.width, rect.height);
  const options = { rect, format: 'RGBA' as const };
  try {
    // Web views that can't turn the colours into ours copy them as they are, and say so only here.
    if (frame.allocationSize(options) !== image.data.length)
      throw new Error('The picture has other colours.');
    await frame.copyTo(image.data, options);
  } finally {
    // The camera has only a few of them.
    frame.close();
  }
  return image;
}

function distanceFromMiddle({ position }: ReadResult, { width, height }: ImageData): number {
  const { topLeft, bottomRight } = position;
  return Math.hypot(topLeft.x + bottomRight.x - width, topLeft.y + bottomRight.y - height);
}

async function read(picture: Picture): Promise<Reading> {
  const image = 'frame' in picture ? await copied(picture) : drawn(picture);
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

addEventListener('message', ({ data }: MessageEvent<Picture>) => {
  read(data)
    .catch((error) => ({ error: String(error) }))
    .then((reading) => postMessage(reading));
});

import { ZXING_WASM_SHA256, prepareZXingModule } from 'zxing-wasm/reader';
import { CodeFinder } from './code-finder';
import type { Reading } from './code-reader';
import type { Picture } from './picture';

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
const finder = new CodeFinder();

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

async function read(picture: Picture): Promise<Reading> {
  return { codes: await finder.find('frame' in picture ? await copied(picture) : drawn(picture)) };
}

addEventListener('message', ({ data }: MessageEvent<Picture>) => {
  read(data)
    .catch((error) => ({ error: String(error) }))
    .then((reading) => postMessage(reading));
});

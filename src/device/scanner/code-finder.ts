import { type ReadInputBarcodeFormat, readBarcodes } from 'zxing-wasm/reader';
import { barRows, rowDistance } from './bar-rows';
import type { ScannedCode } from './code-reader';

const containerNumberLength = 6;
/**
 * From the first to the last bar of a container number, whose thinnest one is a 68th of it. With less than 1.5 pixels for
 * that a number can be read as another one, time and again: somebody else's container. The driver comes closer.
 */
const narrowest = 68 * 1.5;

/** In which the bars of a label may stand side by side, in degrees. Most lie flat, and some hang upright. */
const directions = [0, 90, 45, 0, 90, 135];

/** The codes that count, the one nearest the picture's middle first. `rowHeight` is in the camera's pixels. */
async function decode(
  image: ImageData,
  formats: ReadInputBarcodeFormat[],
  rowHeight = 1,
): Promise<ScannedCode[]> {
  const found = await readBarcodes(image, {
    formats,
    textMode: 'Plain',
    tryInvert: false,
    tryRotate: false,
    // A smaller copy of the picture has too few pixels for small bars.
    tryDownscale: false,
    maxNumberOfSymbols: 8,
  });
  return found
    .map(({ format, text, position: { topLeft, topRight, bottomRight } }) => ({
      code: { symbology: format === 'Code128' ? 'code128' : 'qr', data: text } as const,
      width: Math.hypot(topRight.x - topLeft.x, rowHeight * (topRight.y - topLeft.y)),
      fromMiddle: Math.hypot(
        topLeft.x + bottomRight.x - image.width,
        rowHeight * (topLeft.y + bottomRight.y - image.height),
      ),
    }))
    .filter(
      ({ code, width }) =>
        code.symbology === 'qr' || (code.data.length === containerNumberLength && width >= narrowest),
    )
    .sort((one, other) => one.fromMiddle - other.fromMiddle)
    .map(({ code }) => code);
}

/** Finds the codes in the camera's pictures, one after another. */
export class CodeFinder {
  private turn = 0;

  async find(image: ImageData): Promise<ScannedCode[]> {
    const plain = await decode(image, ['Code128', 'QRCode']);
    if (plain.length) return plain;
    // The same picture once more, as a plain label must not wait for the next one.
    const rows = barRows(image, directions[this.turn]);
    const codes = await decode(rows, ['Code128'], rowDistance);
    // Two readings have to agree: a direction that finds a code has the next picture too.
    if (!codes.length) this.turn = (this.turn + 1) % directions.length;
    return codes;
  }
}

import { type ReadInputBarcodeFormat, readBarcodes } from 'zxing-wasm/reader';
import { countBars } from './bar-count';
import { barRows, rowDistance } from './bar-rows';
import type { ScannedCode } from './code-reader';

const containerNumberLength = 6;
/**
 * Pixels for the thinnest bar. With less a number can be read as another one, time and again: somebody else's container.
 * The driver comes closer.
 */
const thinnest = 1.5;
/**
 * A container number whose digits are printed in pairs has 37 bars and spaces, and is 68 times as wide as its thinnest bar.
 * One by one they make 55, and 101 times. The number read doesn't tell.
 */
const narrowest = { inPairs: 68 * thinnest, oneByOne: 101 * thinnest };
/** Nearer to 37, as blur hides bars. */
const mostInPairs = 41;

/**
 * In which the bars of a label may stand side by side, in degrees. One that is turned by up to 17 more is read too. Most lie
 * flat, and some hang upright.
 */
const directions = [0, 90, 30, 60, 0, 90, 120, 150];
/**
 * One picture in so many is looked at twice: a second look at each would heat the phone, all day long. With fewer, a round
 * through the directions would take longer than anybody holds a phone over a label.
 */
const picturesPerLook = 3;
/** Two readings have to agree, within a second. Where the first was luck, each of so many pictures may bring the other. */
const picturesAfterFind = 10;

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
    .filter(({ format, text, position }) => {
      if (format !== 'Code128') return true;
      const { topLeft, topRight } = position;
      const width = Math.hypot(topRight.x - topLeft.x, rowHeight * (topRight.y - topLeft.y));
      if (text.length !== containerNumberLength || width < narrowest.inPairs) return false;
      return width >= narrowest.oneByOne || countBars(image, position) <= mostInPairs;
    })
    .map(({ format, text, position: { topLeft, bottomRight } }) => ({
      code: { symbology: format === 'Code128' ? 'code128' : 'qr', data: text } as const,
      fromMiddle: Math.hypot(
        topLeft.x + bottomRight.x - image.width,
        rowHeight * (topLeft.y + bottomRight.y - image.height),
      ),
    }))
    .sort((one, other) => one.fromMiddle - other.fromMiddle)
    .map(({ code }) => code);
}

/** Finds the codes in the camera's pictures, one after another. */
export class CodeFinder {
  private turn = 0;
  private picture = -1;
  private foundIn = -Infinity;

  async find(image: ImageData): Promise<ScannedCode[]> {
    this.picture++;
    const plain = await decode(image, ['Code128', 'QRCode']);
    if (plain.length) {
      this.foundIn = this.picture;
      // The label lies flat.
      this.turn = 0;
      return plain;
    }
    const foundLately = this.picture - this.foundIn <= picturesAfterFind;
    if (!foundLately && this.picture % picturesPerLook) return [];
    // The same picture once more, as a plain label must not wait for the next one.
    const codes = await decode(barRows(image, directions[this.turn]), ['Code128'], rowDistance);
    if (codes.length) this.foundIn = this.picture;
    else if (!foundLately) this.turn = (this.turn + 1) % directions.length;
    return codes;
  }
}

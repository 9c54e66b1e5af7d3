import { type ReadInputBarcodeFormat, type ReadResult, readBarcodes } from 'zxing-wasm/reader';
import { isContainerNumber } from '../../contract/codes';
import { countBars } from './bar-count';
import { barRows, rowDistance } from './bar-rows';
import type { ScannedCode } from './code-reader';

/**
 * Pixels for the thinnest bar. With less a number can be read as another one, time and again: somebody else's container.
 * The driver comes closer.
 */
const thinnest = 1.5;
/** Up to here the same wrong number still comes twice in a row now and then. */
const thin = 1.8;
/**
 * A container number whose digits are printed in pairs has 37 bars and spaces, and is 68 times as wide as its thinnest bar.
 * One by one they make 55, and 101 times. The number read doesn't tell.
 */
const widths = { inPairs: 68, oneByOne: 101 };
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
/** Several readings have to agree, a second apart at most. Where the first was luck, each of so many pictures may bring the next. */
const picturesAfterFind = 10;
/**
 * A label that needed the second look stands among others like it: in a dark lorry, or printed upright. So many pictures get
 * it each time, some 15 seconds' worth, until the next container is before the camera. More would only heat the phone.
 */
const picturesAfterLook = 200;

/** Infinity for what is no container's number, or too small ever to be sure of. `rowHeight` is in the camera's pixels. */
function readingsNeeded(image: ImageData, { format, text, position }: ReadResult, rowHeight: number): number {
  // It corrects itself.
  if (format === 'QRCode') return 1;
  if (!isContainerNumber(text)) return Infinity;
  const { topLeft, topRight } = position;
  const width = Math.hypot(topRight.x - topLeft.x, rowHeight * (topRight.y - topLeft.y));
  const bar = width / (countBars(image, position) > mostInPairs ? widths.oneByOne : widths.inPairs);
  if (bar < thinnest) return Infinity;
  // The one check digit lets about one misreading in a thousand through when the label is creased or blurred.
  return bar < thin ? 3 : 2;
}

/** The codes that count, the one nearest the picture's middle first. */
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
    .map((result) => {
      const { topLeft, bottomRight } = result.position;
      const code: ScannedCode = {
        symbology: result.format === 'QRCode' ? 'qr' : 'code128',
        data: result.text,
        certainAfter: readingsNeeded(image, result, rowHeight),
      };
      const fromMiddle = Math.hypot(
        topLeft.x + bottomRight.x - image.width,
        rowHeight * (topLeft.y + bottomRight.y - image.height),
      );
      return { code, fromMiddle };
    })
    .filter(({ code }) => code.certainAfter < Infinity)
    .sort((one, other) => one.fromMiddle - other.fromMiddle)
    .map(({ code }) => code);
}

/** Finds the codes in the camera's pictures, one after another. */
export class CodeFinder {
  private turn = 0;
  private picture = -1;
  private foundIn = -Infinity;
  private neededLookIn = -Infinity;

  async find(image: ImageData): Promise<ScannedCode[]> {
    this.picture++;
    const plain = await decode(image, ['Code128', 'QRCode']);
    // A storage place's sign beside a container doesn't tell how its label hangs.
    if (plain.some(({ symbology }) => symbology === 'code128')) {
      this.foundIn = this.picture;
      // The label lies flat.
      this.turn = 0;
      return plain;
    }
    const foundLately = this.picture - this.foundIn <= picturesAfterFind;
    const neededLately = this.picture - this.neededLookIn <= picturesAfterLook;
    if (!foundLately && !neededLately && this.picture % picturesPerLook) return plain;
    // The same picture once more, as a plain label must not wait for the next one.
    const codes = await decode(barRows(image, directions[this.turn]), ['Code128'], rowDistance);
    if (codes.length) this.foundIn = this.neededLookIn = this.picture;
    else if (!foundLately) this.turn = (this.turn + 1) % directions.length;
    return [...plain, ...codes];
  }
}

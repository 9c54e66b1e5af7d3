/** In the dark a camera's pixels differ more from each other than paper from ink. The mean of a few doesn't. */
const linesInRow = 4;
/** Pixels from one row to the next. Bars are long: more rows would only heat the phone. */
export const rowDistance = 8;
/** To each side of a pixel: wide enough for a few bars, too narrow for the edge of a shadow to hide them. */
const neighbours = 45;

/**
 * The picture as rows that run through it in this direction, clockwise from the right. Each pixel is black or white: darker
 * than its neighbours in the row, or not. So bars come out even where half of them lies in the shadow.
 */
export function barRows({ data, width, height }: ImageData, degrees: number): ImageData {
  const right = Math.cos((degrees * Math.PI) / 180);
  const down = Math.sin((degrees * Math.PI) / 180);
  const length = Math.round(Math.abs(right) * width + Math.abs(down) * height);
  const rows = Math.floor((Math.abs(down) * width + Math.abs(right) * height) / rowDistance);
  const pixels = new Uint32Array(length * rows);
  // With room for the neighbours of its ends.
  const row = new Uint16Array(length + 2 * neighbours);
  for (let index = 0; index < rows; index++) {
    row.fill(0);
    for (let line = 0; line < linesInRow; line++) {
      const fromMiddle = (index - rows / 2) * rowDistance + line + 0.5;
      let x = width / 2 - down * fromMiddle - (right * (length - 1)) / 2;
      let y = height / 2 + right * fromMiddle - (down * (length - 1)) / 2;
      for (let at = 0; at < length; at++, x += right, y += down) {
        // Green alone tells paper from ink.
        if (x >= 0 && y >= 0 && x < width && y < height)
          row[at + neighbours] += data[4 * ((y | 0) * width + (x | 0)) + 1];
      }
    }
    let sum = 0;
    for (let at = 0; at < 2 * neighbours; at++) sum += row[at];
    for (let at = 0; at < length; at++) {
      sum += row[at + 2 * neighbours];
      const bright = row[at + neighbours] * (2 * neighbours + 1) > sum;
      pixels[index * length + at] = bright ? 0xffffffff : 0xff000000;
      sum -= row[at];
    }
  }
  return { data: new Uint8ClampedArray(pixels.buffer), width: length, height: rows, colorSpace: 'srgb' };
}

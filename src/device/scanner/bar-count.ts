import type { Position } from 'zxing-wasm/reader';

/** Their mean is free of the grain that would count as bars. */
const lines = 9;
/** The part of the code's contrast that makes a bar or a space. */
const leastChange = 0.1;

/** How many bars and spaces a code has: from one to the next it gets darker, or brighter. */
export function countBars({ data, width }: ImageData, position: Position): number {
  const { topLeft, topRight, bottomRight, bottomLeft } = position;
  const steps = Math.ceil(2 * Math.hypot(topRight.x - topLeft.x, topRight.y - topLeft.y));
  const profile = new Uint16Array(steps + 1);
  for (let line = 0; line < lines; line++) {
    const down = (line + 0.5) / lines;
    for (let step = 0; step <= steps; step++) {
      const along = step / steps;
      const at = (axis: 'x' | 'y') =>
        Math.round(
          (1 - down) * ((1 - along) * topLeft[axis] + along * topRight[axis]) +
            down * ((1 - along) * bottomLeft[axis] + along * bottomRight[axis]),
        );
      profile[step] += data[4 * (at('y') * width + at('x')) + 1];
    }
  }
  const least = leastChange * (Math.max(...profile) - Math.min(...profile));
  let count = 0;
  let rising = true;
  let turn = profile[0];
  for (const value of profile) {
    if (rising ? value > turn : value < turn) turn = value;
    else if (Math.abs(value - turn) > least) {
      rising = !rising;
      turn = value;
      count++;
    }
  }
  return count;
}

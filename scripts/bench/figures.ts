/** One promise of the app: what was measured beside its yardstick. */
export interface Figure {
  name: string;
  measured: number;
  yardstick: number;
  unit: string;
  /** The ratio that it may reach at most, or for counts at least. */
  atMost?: number;
  atLeast?: number;
}

export function median(values: readonly number[]): number {
  const sorted = [...values].sort((a, b) => a - b);
  return sorted[Math.floor(sorted.length / 2)];
}

/** What the fastest quarter of the runs took: whatever else a machine does makes a run longer, never shorter. */
export function atBest(values: readonly number[]): number {
  const sorted = [...values].sort((a, b) => a - b);
  return median(sorted.slice(0, Math.ceil(sorted.length / 4)));
}

const short = (value: number) => Number(value.toPrecision(3));

/** Prints the figure as soon as it is there, and tells whether its goal is met. */
export function report({ name, measured, yardstick, unit, atMost, atLeast }: Figure): boolean {
  const ratio = measured / yardstick;
  // A figure that could not be measured misses its goal.
  const met = atLeast === undefined ? ratio <= atMost! : ratio >= atLeast;
  const goal = atLeast === undefined ? `at most ${atMost}` : `at least ${atLeast}`;
  console.log(
    `${met ? 'met   ' : 'MISSED'}  ${name}: ${short(ratio)}, goal ${goal} (${short(measured)} to ${short(yardstick)} ${unit})`,
  );
  return met;
}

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

const short = (value: number) => Number(value.toPrecision(3));

/** Prints the figures and tells whether all goals are met. */
export function report(figures: readonly Figure[]): boolean {
  const rows = figures.map(({ name, measured, yardstick, unit, atMost, atLeast }) => {
    const ratio = measured / yardstick;
    // A figure that could not be measured misses its goal.
    const met = atLeast === undefined ? ratio <= atMost! : ratio >= atLeast;
    const goal = atLeast === undefined ? `≤ ${atMost}` : `≥ ${atLeast}`;
    return {
      name,
      row: { measured: short(measured), yardstick: short(yardstick), unit, ratio: short(ratio), goal, met },
    };
  });
  console.table(Object.fromEntries(rows.map(({ name, row }) => [name, row])));
  return rows.every(({ row }) => row.met);
}

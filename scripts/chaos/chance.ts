/** The same chances again for the same seed. */
export class Chance {
  constructor(private state: number) {}

  /** From 0 up to, but without, 1. */
  next(): number {
    // Wraps to 32 bits, so the state stays an exact integer after any number of draws.
    this.state = (this.state + 0x6d2b79f5) | 0;
    let value = Math.imul(this.state ^ (this.state >>> 15), 1 | this.state);
    value = (value + Math.imul(value ^ (value >>> 7), 61 | value)) ^ value;
    return ((value ^ (value >>> 14)) >>> 0) / 2 ** 32;
  }

  below(limit: number): number {
    return Math.floor(this.next() * limit);
  }

  /**
   * An empty list gives undefined, yet still uses up a draw.
   */
  pick<Item>(items: readonly Item[]): Item {
    return items[this.below(items.length)];
  }

  /**
   * Draws once per item and leaves the given list as it was.
   */
  shuffled<Item>(items: readonly Item[]): Item[] {
    return items
      .map((item) => ({ item, place: this.next() }))
      .sort((a, b) => a.place - b.place)
      .map(({ item }) => item);
  }
}

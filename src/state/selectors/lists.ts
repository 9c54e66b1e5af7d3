type Text = string | null | undefined;

/** Ascending by the keys in turn, compared by character code; what is missing comes last. */
export function compareBy<T>(...keys: ((item: T) => Text)[]) {
  return (a: T, b: T): number => {
    for (const key of keys) {
      const left = key(a) ?? null;
      const right = key(b) ?? null;
      if (left === right) continue;
      if (left === null) return 1;
      return right === null || left < right ? -1 : 1;
    }
    return 0;
  };
}

/**
 * The latest time first; what has none comes before. The app writes milliseconds, the back end may leave them out:
 * without the closing letter both forms sort by time.
 */
export function latestFirst<T>(time: (item: T) => Text) {
  const key = (item: T) => time(item)?.replace('Z', '');
  const ascending = compareBy(key);
  return (a: T, b: T): number => ascending(b, a);
}

/** Groups in the order of their first member. An object would put keys that look like numbers first. */
export function groupBy<T>(items: readonly T[], key: (item: T) => string): T[][] {
  const groups = new Map<string, T[]>();
  for (const item of items) {
    const id = key(item);
    const group = groups.get(id);
    if (group) group.push(item);
    else groups.set(id, [item]);
  }
  return [...groups.values()];
}

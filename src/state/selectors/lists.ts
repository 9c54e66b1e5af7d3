type Text = string | null | undefined;

/** One text that sorts as the texts in turn do; what is missing comes last. */
export function sortKey(texts: Text[]): string {
  return texts.map((text) => text ?? '\uffff').join('\0');
}

/**
 * A copy with the latest time first and what has none last. The app writes milliseconds, the back end may leave them
 * out: without the closing letter both forms sort by time.
 */
export function latestFirst<T>(items: readonly T[], time: (item: T) => Text): T[] {
  return items
    .map((item) => ({ item, key: time(item)?.replace('Z', '') ?? '' }))
    .sort((a, b) => (a.key === b.key ? 0 : a.key < b.key ? 1 : -1))
    .map(({ item }) => item);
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

/** Ascending by character code; equals keep their order. Sorting them as one keeps a long list's cost in line. */
export function sortedBy<T>(items: readonly T[], key: (item: T) => string): T[] {
  return groupBy(items, key)
    .sort(([a], [b]) => (key(a) < key(b) ? -1 : 1))
    .flat();
}

/** What is computed from a record alone, kept as long as the record lives. */
export function perRecord<T extends object, Value>(compute: (record: T) => Value): (record: T) => Value {
  const known = new WeakMap<T, Value>();
  return (record) => {
    if (!known.has(record)) known.set(record, compute(record));
    return known.get(record)!;
  };
}

function sameItems(a: readonly unknown[], b: readonly unknown[]): boolean {
  return a.length === b.length && a.every((item, index) => item === b[index]);
}

/**
 * Builds the rows of a page. A row whose parts are the same as last time is handed on as the same object, and so is
 * the list: the page then redraws only what a scan has changed.
 */
export function rowBuilder<Value>() {
  let known = new Map<string, { parts: readonly unknown[]; value: Value }>();
  let list: Value[] = [];
  return (rows: { key: string; parts: readonly unknown[]; build: () => Value }[]): Value[] => {
    const next: typeof known = new Map();
    const values = rows.map(({ key, parts, build }) => {
      const last = known.get(key);
      const row = last && sameItems(last.parts, parts) ? last : { parts, value: build() };
      next.set(key, row);
      return row.value;
    });
    known = next;
    if (!sameItems(list, values)) list = values;
    return list;
  };
}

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

/**
 * What is computed from a record in some context, kept as long as both stay the same. Where only the context has changed,
 * the last value comes along: as often as not it still holds.
 */
export function perRecord<T extends object, Context, Value>(
  compute: (record: T, context: Context, last?: Value) => Value,
): (record: T, context: Context) => Value {
  const known = new WeakMap<T, { context: Context; value: Value }>();
  return (record, context) => {
    const last = known.get(record);
    if (last && last.context === context) return last.value;
    const value = compute(record, context, last?.value);
    known.set(record, { context, value });
    return value;
  };
}

function sameItems<T>(a: readonly T[], b: readonly T[], same: (a: T, b: T) => boolean = Object.is): boolean {
  return a.length === b.length && a.every((item, index) => same(item, b[index]));
}

/** What is computed from a list, kept as long as its items say the same. */
export function perList<T, Value>(
  compute: (items: readonly T[]) => Value,
  same: (a: T, b: T) => boolean,
): (items: readonly T[]) => Value {
  let last: { items: readonly T[]; value: Value } | undefined;
  return (items) => {
    if (!last || !sameItems(last.items, items, same)) last = { items, value: compute(items) };
    return last.value;
  };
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

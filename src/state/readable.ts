/**
 * Stored texts and the back end's answers come from outside, and may hold anything. What can't be read in them is left out
 * here, at the door: further in it would stop the store, at every start anew. No record is looked into.
 */
function leaveOut(name: string, reason: unknown): void {
  console.error(`readable:: "${name}" can't be read and is left out.`, reason);
}

function isRecord(value: unknown): value is Record<string, unknown> {
  return typeof value === 'object' && value !== null && !Array.isArray(value);
}

export function parsed(text: string | null, name: string): unknown {
  try {
    return JSON.parse(text ?? 'null');
  } catch (error) {
    leaveOut(name, error);
    return null;
  }
}

function withoutGaps(list: readonly unknown[], name: string): readonly unknown[] {
  const found = list.filter((item) => item !== null);
  if (found.length === list.length) return list;
  leaveOut(name, 'It has empty places.');
  return found;
}

/** An answer of the back end: a list, or a record that may hold some. */
export function readable(answer: unknown, name: string): unknown {
  if (Array.isArray(answer)) return withoutGaps(answer, name);
  if (!isRecord(answer)) return answer;
  for (const [field, value] of Object.entries(answer))
    if (Array.isArray(value)) answer[field] = withoutGaps(value, `${name}/${field}`);
  return answer;
}

/** A stored value over the initial one, wherever it is of the same kind. */
export function restored(initial: unknown, stored: unknown, name: string): unknown {
  if (Array.isArray(initial) && Array.isArray(stored)) return withoutGaps(stored, name);
  if (isRecord(initial) && isRecord(stored)) {
    const fields = { ...initial, ...stored };
    for (const field of Object.keys(initial))
      if (field in stored) fields[field] = restored(initial[field], stored[field], `${name}/${field}`);
    return fields;
  }
  const isPlain = typeof initial !== 'object' && typeof initial === typeof stored;
  if (isPlain || initial === null || initial === undefined) return stored;
  leaveOut(name, stored);
  return initial;
}

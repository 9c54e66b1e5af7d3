import type { Action } from '@ngrx/store';

/** Stored entries carry these numbers. */
export enum RequestMethod {
  QUERY = 0,
  COMMAND = 1,
}

export enum RequestType {
  Anfrage = 0,
  Erfolgreich = 1,
  Fehler = 2,
}

/** The request manager's bookkeeping; it travels on every request action under `fenroManager`. */
export interface FenroManagerConfig {
  traceId?: string;
  firstRequest?: string;
  lastRequest?: string;
  failedRequests?: number;
  useCache: boolean;
  errorStatus?: number;
  error?: RequestError;
}

/** Plain copy of an HTTP failure: the original is frozen by the store's checks and then breaks when read. */
export interface HttpErrorRecord {
  status?: number;
  statusText?: string;
  url?: string | null;
  message: string;
  error?: unknown;
}

export type RequestError = HttpErrorRecord | string;

/** A binding's request action: plain data that can be dispatched again hours later. */
export type RequestAction = Action & { fenroManager?: FenroManagerConfig | null };

/** Names a request through all its attempts; a key is shared by all commands of a kind. */
export function traceOf(action: RequestAction): string | undefined {
  return action.fenroManager?.traceId;
}

/** One entry of the request manager's lists. Stored text and administration screen show this field order. */
export interface Request {
  key: string;
  method: RequestMethod;
  type: RequestType;
  action: RequestAction;
  error: RequestError | null;
  /** When the entry was made, ISO 8601 in UTC; it keeps this time when it moves to another list. */
  date: string | null;
}

/** A dictionary as it lies in the store and in the stored text. Only `_values` counts when it is read. */
export interface StoredDictionary<Value> {
  readonly _keys?: readonly string[];
  readonly _values: readonly Value[];
}

/** Map that keeps the order of insertion. A key that is present keeps its first value and its place. */
export class Dictionary<Value> implements StoredDictionary<Value> {
  readonly _keys: string[] = [];
  readonly _values: Value[] = [];

  constructor(pairs: Iterable<readonly [string, Value]> = []) {
    for (const [key, value] of pairs) this.add(key, value);
  }

  add(key: string, value: Value): void {
    if (this.containsKey(key)) return;
    this._keys.push(key);
    this._values.push(value);
  }

  remove(key: string): void {
    const index = this._keys.indexOf(key);
    if (index < 0) return;
    this._keys.splice(index, 1);
    this._values.splice(index, 1);
  }

  item(key: string): Value | undefined {
    return this._values[this._keys.indexOf(key)];
  }

  containsKey(key: string): boolean {
    return this._keys.includes(key);
  }

  keys(): readonly string[] {
    return this._keys;
  }

  values(): readonly Value[] {
    return this._values;
  }
}

export function byKey(requests: readonly Request[]): Dictionary<Request> {
  return new Dictionary(requests.map((request) => [request.key, request] as const));
}

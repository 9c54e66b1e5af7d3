/** One request that reached the server, in the order of arrival. */
export interface LogEntry {
  nr: number;
  at: string;
  method: string;
  path: string;
  query: string;
  /** Parsed where it is JSON. */
  body: unknown;
  /** Key of the person whose token came along. */
  who: string | null;
  /** "open" until it is answered; "cut": the phone got no answer. */
  outcome: 'open' | 'answered' | 'cut';
  status: number | null;
  answeredAt: string | null;
  /** Commands: it changed the world, now and by this request. */
  applied: boolean;
  /** Commands: it had been carried out before. */
  repeated: boolean;
}

export function parsed(text: string): unknown {
  try {
    return text ? JSON.parse(text) : null;
  } catch {
    return text;
  }
}

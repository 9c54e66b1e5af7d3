import { setTimeout as wait } from 'node:timers/promises';
import { type Reply, json } from '../http';

/** What the line or the back end does to requests whose path contains the given text. */
export interface Fault {
  path: string;
  method?: 'GET' | 'POST';
  /** So many requests, then no more; without it until the faults are cleared. */
  times?: number;
  /** Milliseconds before the request gets through. */
  delay?: number;
  /** Milliseconds that the answer takes, which shows what the back end held before. */
  transfer?: number;
  /**
   * Until released: "before" keeps the request from the back end, "after" keeps the answer back. A request whose
   * phone is gone by then never arrives.
   */
  hold?: 'before' | 'after';
  /** The line breaks: "before" nothing arrived, "after" the back end has done its work and nobody hears of it. */
  cut?: 'before' | 'after';
  /** The back end does nothing and answers with this status and reason … */
  status?: number;
  reason?: string;
  /** … or with this record, whatever it is. */
  answer?: unknown;
  /** A command is accepted, comes to nothing, and the hub reports it as failed with this text. */
  fail?: string;
}

export class Faults {
  private faults: (Fault & { left: number })[] = [];
  private held: { path: string; release: () => void }[] = [];

  add(fault: Fault): void {
    this.faults.push({ ...fault, left: fault.times ?? Infinity });
  }

  /** The first that fits; it counts as used. */
  take(method: string, path: string): Fault | null {
    const found = this.faults.find(
      (one) => one.left > 0 && path.includes(one.path) && (one.method ?? method) === method,
    );
    if (found) found.left--;
    return found ?? null;
  }

  hold(path: string): Promise<void> {
    return new Promise((release) => this.held.push({ path, release }));
  }

  /** Lets go what is held on these paths, and holds nothing further there. Gives the number let go. */
  release(path = ''): number {
    this.faults = this.faults.filter((one) => !(one.hold && one.path.includes(path)));
    const free = this.held.filter((one) => one.path.includes(path));
    this.held = this.held.filter((one) => !free.includes(one));
    for (const one of free) one.release();
    return free.length;
  }

  clear(): void {
    this.faults = [];
    this.release();
  }
}

/** What stands in for the back end's own answer, if anything does. */
export function standIn(fault: Fault | null): Reply | null {
  if (!fault || (fault.status === undefined && fault.answer === undefined)) return null;
  const { status = 200, reason = 'Disturbed', answer = { error: reason } } = fault;
  return json(answer, status);
}

export const pause = (milliseconds: number) => wait(milliseconds, undefined, { ref: false });

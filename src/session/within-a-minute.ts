import { firstValueFrom, from, timeout } from 'rxjs';

/** A connection that broke off in a cellar can stay silent for a quarter of an hour, and every request with it. */
const longest = 60_000;

/** Gives up for good what takes longer, by the signal. */
export async function withinAMinute<Result>(run: (signal: AbortSignal) => Promise<Result>): Promise<Result> {
  const attempt = new AbortController();
  try {
    return await firstValueFrom(from(run(attempt.signal)).pipe(timeout(longest)));
  } finally {
    attempt.abort();
  }
}

import type { Browser, CDPSession } from '@playwright/test';

interface TraceEvent {
  name: string;
  pid: number;
  tid: number;
  /** Microseconds: begin, length, and the processor's share of it. */
  ts: number;
  dur?: number;
  tdur?: number;
}

const categories = ['toplevel', 'blink.user_timing'];

/**
 * What a thread really worked, by the processor's own clock: on a busy machine the clock on the wall tells mostly
 * how long others had the processor.
 */
export class ProcessorTime {
  private readonly events: TraceEvent[] = [];

  private constructor(private readonly session: CDPSession) {
    session.on('Tracing.dataCollected', ({ value }) =>
      this.events.push(...(value as unknown as TraceEvent[])),
    );
  }

  static async record(browser: Browser): Promise<ProcessorTime> {
    const session = await browser.newBrowserCDPSession();
    const time = new ProcessorTime(session);
    const traceConfig = { includedCategories: categories };
    await session.send('Tracing.start', { transferMode: 'ReportEvents', traceConfig });
    return time;
  }

  async stop(): Promise<void> {
    const complete = new Promise((resolve) => this.session.once('Tracing.tracingComplete', resolve));
    await this.session.send('Tracing.end');
    await complete;
  }

  /**
   * Milliseconds that the page's main thread worked between each pair of `performance.mark(name + '-begin')` and `… '-end'`.
   * The tasks that set the marks count as a whole.
   */
  between(name: string): number[] {
    const begins = this.events.filter((event) => event.name === `${name}-begin`);
    const ends = this.events.filter((event) => event.name === `${name}-end`);
    return begins.map(({ ts, pid, tid }, index) => {
      const tasks = this.events.filter(
        (event) =>
          event.name === 'ThreadControllerImpl::RunTask' &&
          event.pid === pid &&
          event.tid === tid &&
          event.ts + event.dur! > ts &&
          event.ts < ends[index].ts,
      );
      return tasks.reduce((sum, task) => sum + (task.tdur ?? 0), 0) / 1000;
    });
  }
}

// @vitest-environment jsdom
import { TestBed } from '@angular/core/testing';
import { of } from 'rxjs';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { FirstScreen } from '../device/first-screen';
import { TokenRenewal } from '../session/token-renewal';
import { WebsocketService } from './hub-connection';

/** The hub client's side: each connection that was built, with the levers of the network. */
class FakeConnection {
  static readonly built: FakeConnection[] = [];
  static refuse = false;
  /** Milliseconds until a connection stands. */
  static takes = 0;
  running = false;
  token?: string;
  /**
   * Set by onclose to the service's handler; a test calls it to break the line.
   */
  close!: (error?: Error) => void;

  constructor(private readonly tokenFactory: () => Promise<string>) {
    FakeConnection.built.push(this);
  }

  on = () => undefined;
  onclose = (close: () => void) => (this.close = close);
  start = async () => {
    // Fetched before the refusal, so a failed attempt also shows which token it used.
    this.token = await this.tokenFactory();
    if (FakeConnection.refuse) throw new Error('offline');
    // The duration is read when the attempt starts; a later change counts for later attempts only.
    if (FakeConnection.takes) await new Promise((resolve) => setTimeout(resolve, FakeConnection.takes));
    this.running = true;
  };
  stop = async () => {
    this.running = false;
    // The real client tells of a close that the app asked for as well, and later.
    setTimeout(() => this.close(), 10);
  };
}

// Vitest moves this call above the imports. That works because FakeConnection is touched only in
// build, when the class exists.
vi.mock('@microsoft/signalr', () => ({
  HttpTransportType: { WebSockets: 1 },
  LogLevel: { Warning: 3 },
  HubConnectionBuilder: class {
    private tokenFactory!: () => Promise<string>;
    withUrl(_url: string, options: { accessTokenFactory: () => Promise<string> }) {
      this.tokenFactory = options.accessTokenFactory;
      return this;
    }
    configureLogging = () => this;
    build = () => new FakeConnection(this.tokenFactory);
  },
}));

describe('WebsocketService', () => {
  const { built } = FakeConnection;
  let hub: WebsocketService;
  let token: string;
  let started: boolean[];
  // Also lets pending promises run, so after(0) is enough for a connection that takes no time.
  const after = (milliseconds: number) => vi.advanceTimersByTimeAsync(milliseconds);

  beforeEach(async () => {
    // Loaded while the timers are still real, so that loading uses up none of the fake time.
    await import('@microsoft/signalr');
    vi.useFakeTimers();
    for (const write of ['log', 'warn', 'error'] as const) vi.spyOn(console, write).mockReturnValue();
    // Emptied in place, as built and FakeConnection.built are the same array.
    built.length = 0;
    FakeConnection.refuse = false;
    FakeConnection.takes = 0;
    TestBed.configureTestingModule({
      providers: [
        { provide: FirstScreen, useValue: { shown: Promise.resolve() } },
        { provide: TokenRenewal, useValue: { usableToken: () => of(token), accept: () => undefined } },
      ],
    });
    token = 'first';
    hub = TestBed.inject(WebsocketService);
    // The path must contain 'auth': without it the service passes no token factory, and the fake's
    // start calls one each time.
    hub.wsPath = 'https://backend.test/notifications/auth';
    started = [];
    // The subject gives its current value on subscribing, hence the false at the head of each
    // expected list.
    hub.started$.subscribe((value) => started.push(value));
  });
  afterEach(() => void vi.useRealTimers());

  it('connects anew every 5 s after a close nobody asked for, with the token then held', async () => {
    hub.start();
    await after(0);
    FakeConnection.refuse = true;
    built[0].close(new Error('line lost'));
    // The stub reads the variable on each call, so the next attempt already gets this one.
    token = 'second';
    await after(4999);
    expect(built).toHaveLength(1);
    // The second attempt comes at 5000 ms and the third at 10,000, both refused; the fourth stands
    // at 15,000.
    await after(1);
    await after(5000);
    FakeConnection.refuse = false;
    await after(5000);
    expect(built.map(({ token }) => token)).toEqual(['first', 'second', 'second', 'second']);
    await after(60_000);
    expect(built).toHaveLength(4);
    // Refused attempts emit nothing: the value is false already since the close.
    expect(started).toEqual([false, true, false, true]);
  });

  it('replaces a connection without being disturbed by the end of the old one', async () => {
    hub.start();
    await after(0);
    hub.start();
    // The old connection reports its close 10 ms after the stop. Taken for a lost line, it would
    // lead to a third connection.
    await after(60_000);
    expect(built.map(({ running }) => running)).toEqual([false, true]);
    expect(started).toEqual([false, true, false, true]);
  });

  it('keeps trying when the first connection fails, and when one that replaces another does', async () => {
    // Each round builds three: refused at 0 and at 5000 ms, standing at 10,000. The second round
    // replaces the connection of the first, which makes six.
    for (const attempts of [3, 6]) {
      FakeConnection.refuse = true;
      hub.start();
      await after(5000);
      FakeConnection.refuse = false;
      await after(5000);
      expect(built).toHaveLength(attempts);
      expect(started.at(-1)).toBe(true);
    }
  });

  it('gives a slow line the time to connect, and a dead one another try', async () => {
    hub.start();
    await after(0);
    FakeConnection.takes = 8000;
    built[0].close();
    // The pause, then 8 s of connecting, which stays below the limit of 15 s for an attempt.
    await after(5000 + 8000);
    expect(started).toEqual([false, true, false, true]);
    expect(built).toHaveLength(2);

    FakeConnection.takes = 100_000;
    built[1].close();
    // The third attempt begins after the pause of 5 s and is given up 15 s later. The fourth
    // follows in the same millisecond, because a timeout is not followed by another pause.
    await after(5000 + 14_999);
    expect(built).toHaveLength(3);
    await after(1);
    expect(built).toHaveLength(4);
  });

  it('gives a first try on a dead line no more time than a later one', async () => {
    FakeConnection.takes = 100_000;
    hub.start();
    await after(14_999);
    expect(built).toHaveLength(1);
    // Too late for the attempt under way, which keeps its 100 s; the next one stands at once.
    FakeConnection.takes = 0;
    await after(1);
    expect(built).toHaveLength(2);
    expect(started).toEqual([false, true]);
  });

  it.each(['connected', 'retrying', 'connecting'])('stays closed after a stop while %s', async (state) => {
    hub.start();
    // Without this step stop comes before the first screen's promise has resolved, so nothing has
    // been built and attempts is 0.
    if (state !== 'connecting') await after(0);
    // Leaves the loop in its pause of 5 s, whose timer the stop has to cancel.
    if (state === 'retrying') built[0].close();
    hub.stop();
    const attempts = built.length;
    await after(60_000);
    expect(built.filter(({ running }) => running)).toEqual([]);
    expect(built).toHaveLength(attempts);
    expect(started.at(-1)).toBe(false);
  });
});

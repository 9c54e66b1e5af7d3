/*
 * Plays random days of a driver who scans in several browser windows, on fake timers and from a
 * seed, so that each day can be repeated. The windows share one Browser: its queue for the lock,
 * its disk and the state mirrored last. A Window stubs the globals just before it builds its
 * Phone, so the app inside talks to this window's lock and channel. A day fails when a command
 * arrives ahead of an earlier one, when two windows have one on its way, or when a scan has not
 * arrived by the end.
 */
import { afterEach, beforeEach, it, vi } from 'vitest';
import type { JournalRecord } from '../device/command-journal';
import { PostContainerImWerkEinladenAction } from '../state/binding-actions';
import { initialFenroManagerState } from '../state/fenro-manager';
import { type Command, Dice, Phone, numberOf } from './testing/phone';

type Hold = (lock: object | null) => Promise<void>;

/** What a browser gives to its windows. */
class Browser {
  readonly windows: Window[] = [];
  readonly disk = new Map<string, JournalRecord>();
  /**
   * The state that any window mirrored last; the next one opened starts from a copy of it.
   */
  stored = initialFenroManagerState;
  private holder?: Window;
  private waiting: { window: Window; hold: Hold }[] = [];

  /**
   * With onlyIfFree a taken lock answers null at once instead of queueing. Looking at the holder
   * is enough, because grant runs after every change: while nobody holds the lock, nobody waits
   * for it.
   */
  request(window: Window, onlyIfFree: boolean, hold: Hold): void {
    if (!this.windows.includes(window)) return;
    if (onlyIfFree && this.holder) void hold(null);
    else this.waiting.push({ window, hold });
    this.grant();
  }

  close(window: Window): void {
    this.windows.splice(this.windows.indexOf(window), 1);
    // Before the lock is freed, or grant could hand it to a request of the window just closed.
    this.waiting = this.waiting.filter((one) => one.window !== window);
    window.phone.dispatch = () => undefined;
    this.free(window);
  }

  private grant(): void {
    const next = this.holder ? undefined : this.waiting.shift();
    if (!next) return;
    this.holder = next.window;
    void next.hold({}).then(() => this.free(next.window));
  }

  private free(window: Window): void {
    // A closed window's hold may still end later. By then another can be the holder and must keep
    // the lock.
    if (this.holder === window) this.holder = undefined;
    this.grant();
  }
}

class Window {
  readonly phone: Phone;
  focus = () => undefined as void;
  /** The command on its way. */
  sent: number | null = null;
  readonly failing = () => false;
  private readonly unwritten = new Map<string, JournalRecord>();

  constructor(
    private readonly browser: Browser,
    dice: Dice,
    arrive: (number: number) => void,
  ) {
    const channel = { onmessage: () => undefined as void, postMessage: () => this.ask() };
    // Looks the handler up on each message, since begin sets it only after this constructor has
    // run.
    this.hear = () => channel.onmessage();
    // No arrow function: it is called with new, and the object it returns takes the place of the
    // instance.
    vi.stubGlobal('BroadcastChannel', function () {
      return channel;
    });
    vi.stubGlobal('addEventListener', (_: string, focus: () => void) => (this.focus = focus));
    vi.stubGlobal('navigator', {
      locks: {
        // Options come only with three arguments, so a third one stands for ifAvailable.
        request: async (_: string, given: Hold | object, then?: Hold) =>
          browser.request(this, !!then, then ?? (given as Hold)),
      },
    });
    const send = (command: Command, answer: (status: number) => void) => {
      const number = numberOf({ action: command });
      const fate = dice.pick(200, 200, 0, 503);
      this.sent = number;
      this.phone.manager.settledElsewhere$(command).subscribe(() => (this.sent = null));
      // The back end has the command at once, but the answer takes 10 to 5000 ms. If the window
      // closes in between, its successor may send the same command again.
      if (fate === 200) arrive(number);
      setTimeout(
        () => {
          if (!this.isOpen) return;
          this.sent = null;
          answer(fate);
        },
        dice.pick(10, 200, 5000),
      );
    };
    // After the stubs, because CommandTurn reads navigator.locks and opens its channel when it is
    // created. The JSON round trip keeps windows from sharing objects.
    this.phone = new Phone(JSON.parse(JSON.stringify(browser.stored)), this, send, false);
    // Has to happen before begin: request ignores a window that is not listed, and begin would
    // wait for ever.
    browser.windows.push(this);
  }

  hear: () => void;

  get isOpen(): boolean {
    return this.browser.windows.includes(this);
  }

  write(record: JournalRecord): void {
    this.unwritten.set(record.id, record);
    // A window closed within these 5 ms loses the record, as flush then writes nothing.
    setTimeout(() => this.flush(), 5);
  }

  mirror(state: typeof initialFenroManagerState): void {
    this.browser.stored = state;
  }

  async read(): Promise<JournalRecord[]> {
    return [...this.browser.disk.values()];
  }

  get writing(): Promise<void> {
    // One millisecond longer than a flush takes, so what was written before is on the disk by
    // then.
    return new Promise((resolve) => setTimeout(resolve, 6));
  }

  private flush(): void {
    if (!this.isOpen) return;
    for (const [id, record] of this.unwritten) this.browser.disk.set(id, record);
    this.unwritten.clear();
  }

  private ask(): void {
    for (const other of this.browser.windows) if (other !== this) setTimeout(() => other.hear(), 1);
  }
}

/** A day on which the driver scans now in this window and now in that one, and closes some. */
async function day(seed: number): Promise<void> {
  const dice = new Dice(seed);
  const browser = new Browser();
  const scans: { arrived: boolean; at: number }[] = [];
  const arrive = (number: number) => {
    // With 0 and 1 arrived and 2 missing, 3 throws, while a second arrival of 1 passes: repeats
    // are allowed, overtaking is not.
    const overtaken = scans.findIndex(({ arrived }, at) => !arrived && at < number);
    if (overtaken >= 0) throw new Error(`${number} overtakes ${overtaken}`);
    scans[number].arrived = true;
  };
  const open = async () => {
    const window = new Window(browser, dice, arrive);
    await window.phone.turn.begin();
    window.phone.loadFirstScreen();
  };
  const scan = () => {
    // Read before the push, so the number is the scan's index, which arrive relies on.
    const containerScanRequest = { container_nummer: String(scans.length) } as never;
    scans.push({ arrived: false, at: Date.now() });
    dice.pick(...browser.windows).phone.dispatch(PostContainerImWerkEinladenAction({ containerScanRequest }));
  };
  // The last window stays open, or nobody could send what is left.
  const close = () => void (browser.windows.length > 1 && browser.close(dice.pick(...browser.windows)));
  const events = [
    ...[scan, scan, scan, open, close],
    () => dice.pick(...browser.windows).focus(),
    () => dice.pick(...browser.windows).phone.manager.clearQueries(),
  ];
  await open();
  for (let step = 0; step < 40; step++) {
    await dice.pick(...events)();
    // 50 ms is less than the pause before the next command (100), and 8000 covers the slowest
    // answer (5000) plus the retry delay (3000).
    await vi.advanceTimersByTimeAsync(dice.pick(50, 200, 3000, 8000));
    const underway = browser.windows.filter(({ sent }) => sent !== null);
    if (underway.length > 1) throw new Error(`Two windows send: ${underway.map(({ sent }) => sent)}`);
  }
  // Nearly 17 minutes without events, for the remaining windows to work off the queue with all its
  // retries.
  await vi.advanceTimersByTimeAsync(1_000_000);
  const lost = scans.findIndex(({ arrived }) => !arrived);
  if (lost >= 0) throw new Error(`${lost} is lost`);
}

beforeEach(() => void vi.useFakeTimers({ toFake: ['setTimeout', 'Date'] }));
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

it('sends from one window at a time, in the order of the scans, and takes over from a closed one', async () => {
  for (let seed = 1; seed <= 500; seed++) {
    await day(seed).catch((error) => {
      throw new Error(`Day ${seed}: ${(error as Error).message}`, { cause: error });
    });
    // Timers left over from this day would otherwise fire during the next one.
    vi.clearAllTimers();
  }
}, 60_000);

/*
 * Plays a thousand random working days against a simulated phone and checks that each scan reaches
 * the back end once it can, in the order of scanning. `day` draws the events from a `Dice`, `Disk`
 * decides what survives a switch-off, and `send` stands in for line and back end. All of them meet
 * in `scans`, where the container number is the index. Order is checked at each sending,
 * duplicates after each step, and losses only at the end, after the line has turned good and the
 * queue has had time to empty.
 */
import { afterEach, beforeEach, it, vi } from 'vitest';
import type { JournalRecord } from '../device/command-journal';
import {
  PostContainerImWerkAusladenAction,
  PostContainerImWerkEinladenAction,
} from '../state/binding-actions';
import { type FenroManagerState, initialFenroManagerState } from '../state/fenro-manager';
import * as actions from '../state/fenro-manager-actions';
import { type Command, Dice, Phone, numberOf } from './testing/phone';

const commandLists = ['commandStack', 'commandQueue', 'commandFailed'] as const;

/** What a phone finds again after it was switched off: finished journal writes, and local storage of old. */
class Disk {
  /**
   * Only writes that were finished at a switch-off get here; younger ones wait in `turn` and
   * `writes`.
   */
  private readonly records = new Map<string, JournalRecord>();
  private turn = { at: 0, records: new Map<string, JournalRecord>() };
  private writes: (typeof this.turn)[] = [];
  /**
   * The entry at time 0 makes sure that there is always a state to fall back on.
   */
  private texts = [{ at: 0, state: initialFenroManagerState }];

  constructor(private readonly dice: Dice) {}

  /**
   * Records written in the same millisecond form one turn, which survives or is lost as a whole.
   */
  write(record: JournalRecord): void {
    if (this.turn.at !== Date.now()) {
      this.writes.push(this.turn);
      this.turn = { at: Date.now(), records: new Map() };
    }
    this.turn.records.set(record.id, record);
  }

  mirror(state: FenroManagerState): void {
    this.texts.push({ at: Date.now(), state });
  }

  switchOff(): FenroManagerState {
    // Turns are applied from old to new, so the latest finished record of an id wins.
    for (const { at, records } of [...this.writes, this.turn]) {
      // A write takes 40 ms: one begun 39 ms before the switch-off is lost, one begun 40 ms before
      // is kept.
      if (at + 40 <= Date.now()) for (const [id, record] of records) this.records.set(id, record);
    }
    this.writes = [];
    this.turn = { at: 0, records: new Map() };
    // Local storage lags behind by up to 3 s, so the state found again may be older than the
    // journal.
    const flushed = Date.now() - this.dice.below(3000);
    this.texts = [this.texts.findLast(({ at }) => at <= flushed) ?? this.texts[0]];
    // The detour through text drops what JSON can't hold and cuts every reference to the old
    // phone's objects.
    return JSON.parse(JSON.stringify(this.texts[0].state));
  }

  async read(): Promise<JournalRecord[]> {
    return [...this.records.values()].sort((a, b) => (a.id < b.id ? -1 : 1));
  }

  forget(id: string): void {
    this.records.delete(id);
  }
}

/** One working day on a bad line, with impatient fingers and a phone that is switched off now and then. */
async function day(seed: number): Promise<void> {
  const dice = new Dice(seed);
  const disk = new Disk(dice);
  // `settled` means that the back end has dealt with the scan, even if the phone doesn't know it.
  // `excepted` scans are exempt from the checks of order and loss.
  const scans: { at: number; settled: boolean; refused: boolean; excepted: boolean }[] = [];
  let lineIsGood = false;

  const send = (command: Command, answer: (status: number) => void) => {
    const number = numberOf({ action: command });
    // Sending 3 while 2 is unsettled is an error, unless either of them is excepted.
    const overtaken = scans.findIndex((scan, at) => at < number && !scan.settled && !scan.excepted);
    if (overtaken >= 0 && !scans[number].excepted) throw new Error(`${number} overtakes ${overtaken}`);
    const fate = lineIsGood ? 'answered' : dice.pick('answered', 'answered', 'lost', 'answer lost', 'busy');
    // With 'answer lost' the scan has arrived and only the reply is missing, so the phone will
    // send it again.
    if (fate !== 'lost' && fate !== 'busy') scans[number].settled = true;
    const status = fate === 'busy' ? 503 : fate !== 'answered' ? 0 : scans[number].refused ? 400 : 200;
    // A call that hangs is given up after a minute.
    setTimeout(
      () => answer(status),
      status ? 20 + dice.below(lineIsGood ? 50 : 9000) : dice.pick(10, 60_000),
    );
  };
  const start = async (state: FenroManagerState) => {
    phone = new Phone(state, disk, send);
    await phone.turn.begin();
    // The phone's shell starts the sync whether or not the first screen is there.
    const inShell = dice.below(2) === 0;
    if (inShell) phone.dispatch(actions.StartSyncAction());
    vi.advanceTimersByTime(dice.pick(0, 500));
    phone.loadFirstScreen();
    return inShell;
  };
  // `start` assigns this variable and therefore must not be called any earlier.
  let phone!: Phone;
  await start(initialFenroManagerState);

  const scan = () => {
    const body = { containerScanRequest: { container_nummer: String(scans.length) } } as never;
    // The entry has to exist before the dispatch, since `send` looks it up by number. While the
    // service is off, scans bypass the lists, so nothing is promised for them.
    scans.push({ at: Date.now(), settled: false, refused: dice.below(8) === 0, excepted: isOff });
    phone.dispatch(dice.pick(PostContainerImWerkEinladenAction, PostContainerImWerkAusladenAction)(body));
  };
  let isOff = false;
  let standsStill = false;
  const switchOff = async () => {
    const now = Date.now();
    // Answers still under way and planned repeats die with the old phone.
    vi.clearAllTimers();
    // Clearing has turned the clock back as well.
    vi.setSystemTime(now);
    standsStill = !(await start(disk.switchOff()));
    // A scan this young may not have been written yet; the 50 ms leave a margin over the 40 that
    // `Disk` needs.
    for (const scan of scans) scan.excepted ||= scan.at > now - 50;
    isOff = false;
  };
  const administrate = () => {
    const list = dice.pick(...commandLists);
    const request = dice.pick(...phone.lists.get(list));
    // The chosen list may be empty.
    if (!request) return;
    const deletes = dice.below(2) === 1;
    const { send, discard } = actions.listActions[list];
    const press = deletes ? discard : send;
    // What the administrator sends or deletes out of turn has no place in the driver's order any more.
    if (deletes || list !== 'commandStack') scans[numberOf(request)].excepted = true;
    standsStill ||= deletes;
    // Gloves tap twice.
    for (let taps = dice.pick(1, 2); taps > 0; taps--) phone.dispatch(press({ request, index: 0 }));
  };
  // Five of the twelve entries are scans. The switch for the service has to stay last, because the
  // end of the day calls it by that position.
  const events = [
    ...[scan, scan, scan, scan, scan],
    switchOff,
    administrate,
    () => phone.manager.clearQueries(),
    () => phone.dispatch(actions.CommandQueueNextAction()),
    () => phone.dispatch(actions.StartSyncAction()),
    () => {
      phone.dispatch(actions.StopSyncAction());
      standsStill = true;
    },
    () => {
      isOff = !isOff;
      if (isOff) phone.manager.disableService();
      else phone.manager.enableService();
    },
  ];
  for (let step = 0; step < 30; step++) {
    await dice.pick(...events)();
    // The short steps fall within an unfinished journal write, the long ones span several repeats.
    vi.advanceTimersByTime(dice.pick(0, 10, 90, 500, 3000, 8000));
    const held = commandLists.flatMap((list) => phone.lists.get(list)).map(numberOf);
    // A command held twice could also be sent twice.
    if (new Set(held).size < held.length) throw new Error(`A command stands in two places: ${held}`);
  }
  lineIsGood = true;
  if (isOff) events.at(-1)!();
  // After a start in a browser, a stop and a deletion nothing moves before the next scan or tap.
  if (standsStill) dice.pick(scan, () => phone.dispatch(actions.CommandQueueNextAction()))();
  // Outlasts a call that began to hang just before the line turned good, which takes a minute, and
  // the wait for its repeat.
  vi.advanceTimersByTime(70_000);
  for (let rest = 0; rest < scans.length; rest++) vi.advanceTimersByTime(4000);

  const left = [...phone.lists.get('commandStack'), ...phone.lists.get('commandQueue')].map(numberOf);
  if (left.length) throw new Error(`The queue stands still: ${left}`);
  const failed = phone.lists.get('commandFailed').map(numberOf);
  scans.forEach(({ excepted, settled, refused }, number) => {
    if (excepted) return;
    if (!settled) throw new Error(`${number} is lost`);
    // Refused scans have to be on the failed list and accepted ones must not be: if 4 was refused
    // but is missing there, the message reads "4 is not on the list".
    if (refused !== failed.includes(number))
      throw new Error(`${number} is ${refused ? 'not ' : ''}on the list`);
  });
}

// Promises stay real, so `await` works while the clock stands still.
beforeEach(() => void vi.useFakeTimers({ toFake: ['setTimeout', 'Date'] }));
afterEach(() => void vi.useRealTimers());

it('loses no command and lets none overtake another, whatever happens to line and phone', async () => {
  for (let seed = 1; seed <= 1000; seed++) {
    try {
      await day(seed);
    } catch (error) {
      // The seed in the message tells which day to play again.
      throw new Error(`Day ${seed}: ${(error as Error).message}`, { cause: error });
    }
    // Timers left over from this day would otherwise go off in the next one.
    vi.clearAllTimers();
  }
}, 30_000);

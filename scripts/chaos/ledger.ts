import { setTimeout as wait } from 'node:timers/promises';
import { subject } from '../../e2e/driver';
import type { LogEntry } from '../../simulator/switches/log';
import { clocks } from '../../e2e/clock';

/** A touch of the driver that calls for a command. */
interface Deed {
  /** End of the path and what it is about: "container/werk/einladen 100001", "abholungen/kunde/fertig K1001/3". */
  command: string;
  /** What the driver has chosen. */
  tour: Chosen;
  begun: number;
  /** When the app's handler got it; without it the phone was off before. */
  touched?: number;
  /** When the driver read that the container had been unloaded already. */
  refused?: number;
}

/** Swaps vehicles behind the driver's back. */
export const office = 'hilfsfahrer';

/** The last milliseconds before a phone's end, from which it may lose what the driver did. */
const unsafe = 50;

interface Chosen {
  id: string;
  vehicle: string;
}

interface Body {
  timestamp_utc: string;
  tour_id: string;
  fahrzeug_id?: string;
}

/** As a deed names it. */
const commandOf = ({ path, body }: LogEntry) => `${path.split('/command/')[1]} ${subject(body)}`;

const clock = (at: number) => new Date(at).toISOString().slice(14, 23);

/** Everything that happened on one day, and whether the app has kept its promises. */
export class Ledger {
  readonly deeds: Deed[] = [];
  /** Those that are on disk, if the app has written them at once. A busy machine takes longer than promised. */
  readonly safe = new Set<Deed>();
  readonly kills: number[] = [];
  /** How many of the commands touched until `since` have not arrived, at most, by what the driver reads. */
  readonly statements: { at: number; since: number; missing: number }[] = [];
  /** Where the phone went on differing from the back end although all was quiet. */
  readonly differences: string[] = [];
  /** Why the driver could not go on. */
  readonly stuck: string[] = [];
  /** In the evening: the back end's requests, and the phone's own lists as text. */
  log: LogEntry[] = [];
  waiting = '';
  refused = '';

  private readonly events: { at: number; text: string }[] = [];
  /** Several, if one touch calls for several commands. */
  private open: Deed[] = [];
  private latestTouch = 0;

  note(text: string, at = Date.now()): void {
    this.events.push({ at, text });
  }

  /** The first touch in `act` calls for these commands. */
  async expect(tour: Chosen, commands: string[], act: () => Promise<unknown>): Promise<void> {
    const begun = Date.now();
    this.open = commands.map((command) => ({ command, tour, begun }));
    this.deeds.push(...this.open);
    try {
      await act();
      // The page's word of the touch may come later than the end of the act; or never, if something has covered the button
      // in that very moment.
      for (const end = Date.now() + 10_000; this.open.length; await wait(1))
        if (Date.now() > end) throw new Error('The touch has reached nothing.');
    } finally {
      this.open = [];
    }
  }

  touch(at: number): void {
    this.latestTouch = at;
    for (const deed of this.open) {
      deed.touched = at;
      this.note(`driver: ${deed.command}`, at);
    }
    this.open = [];
  }

  /** What the driver reads instead of going on. It is about his latest touch, which may have called for no command. */
  refuse(text: string): void {
    const deed = this.deeds.at(-1);
    if (!deed || deed.touched !== this.latestTouch || !text.includes(deed.command.split(' ')[1])) return;
    deed.refused = Date.now();
    this.note(`driver: is refused ${deed.command}`);
  }

  /** A record of this moment is on disk. */
  secure(moment: number): void {
    for (const deed of this.deeds) if (deed.touched! <= moment) this.safe.add(deed);
  }

  kill(): void {
    const at = Date.now();
    this.open = [];
    this.kills.push(at);
    this.note('switched off', at);
  }

  /** For whoever looks for the cause. */
  story(): string {
    const requests = this.commands().map(({ command, begun, outcome, accepted }) => ({
      at: begun,
      text: `    back end: ${command}: ${outcome}${accepted ? ', accepted' : ''}`,
    }));
    return [...this.events, ...requests]
      .sort((a, b) => a.at - b.at)
      .map(({ at, text }) => `${clock(at)} ${text}`)
      .join('\n');
  }

  /** What broke each promise. */
  judge(): Record<string, string[]> {
    const commands = this.commands();
    const accepted = commands.filter((one) => one.accepted);
    const arrival = new Map(accepted.map(({ deed, begun }) => [deed, begun]));
    const listed = (text: string) =>
      new Set([...text.matchAll(/"timestamp_utc":"([^"]+)"/g)].flatMap(([, stamp]) => this.deedsAt(stamp)));
    const refused = listed(this.refused);
    const waiting = listed(this.waiting);
    const owed = [...this.safe].filter(
      (deed) =>
        !this.kills.some((kill) => kill >= deed.touched! && kill - deed.touched! <= unsafe) &&
        !this.isForestalled(deed),
    );
    const names = (deeds: Iterable<Deed | undefined>) =>
      [...deeds].map((deed) => deed?.command ?? 'a command');

    const hidden = this.statements.flatMap(({ at, since, missing }) => {
      const absent = owed.filter(
        (deed) => deed.touched! <= since && !refused.has(deed) && !(arrival.get(deed)! <= at),
      );
      if (absent.length <= missing) return [];
      return [`${clock(at)} at most ${missing} by the screen, but: ${names(absent).join(', ')}`];
    });

    return {
      'every scan arrives': names(
        owed.filter((deed) => !arrival.has(deed) && !refused.has(deed) && !waiting.has(deed)),
      ),
      "in the driver's order": accepted.flatMap(({ command, deed }, index) => {
        if (!deed) return [`${command}: the driver has not called for it`];
        const later = accepted.slice(0, index).find((one) => one.deed && one.deed.begun > deed.begun);
        return later ? [`${command} after ${later.command}`] : [];
      }),
      'booked on the tour and vehicle that the driver has chosen': commands.flatMap(
        ({ command, deed, tour }) =>
          !deed || (tour.id === deed.tour.id && (tour.vehicle ?? deed.tour.vehicle) === deed.tour.vehicle)
            ? []
            : [
                `${command} on ${tour.id} with ${tour.vehicle}, not on ${deed.tour.id} with ${deed.tour.vehicle}`,
              ],
      ),
      'what is booked is not asked for again': this.bookedTwice(),
      'one command at a time': commands.flatMap((one, index) =>
        commands
          .slice(0, index)
          .filter((other) => other.identity !== one.identity && other.ended > one.begun)
          .map((other) => `${one.command} while ${other.command} was on its way`),
      ),
      'nothing waits for ever': [...this.stuck, ...names(waiting)],
      'the screen hides nothing that is missing': hidden,
      'when all is quiet, the phone shows what the back end holds': this.differences,
    };
  }

  /**
   * What the driver has moved once more because the phone showed it as still to be moved. Of a scan in its last moment it may
   * know nothing, though the command has got through.
   */
  private bookedTwice(): string[] {
    const latest = new Map<string, LogEntry>();
    const isMovement = ({ applied, path }: LogEntry) => applied && path.includes('/command/container/');
    return this.log.filter(isMovement).flatMap((entry) => {
      const { path, who, body } = entry;
      const container = `${(body as Body).tour_id} ${subject(body)}`;
      const before = latest.get(container);
      latest.set(container, entry);
      const isForgotten = this.kills.some((kill) => Math.abs(Date.parse(before?.at ?? '') - kill) <= unsafe);
      const isAgain = who !== office && before?.who === who && before.path === path && !isForgotten;
      return isAgain ? [commandOf(entry)] : [];
    });
  }

  /**
   * The container had been moved just so before, and the app has told the driver: there is nothing to send. Be it by a colleague,
   * or by his own scan in the phone's last moment, of which he thought that it was lost.
   */
  private isForestalled({ command, refused }: Deed): boolean {
    if (!refused) return false;
    const before = this.log.findLast(
      (entry) =>
        entry.applied &&
        entry.path.includes('/command/container/') &&
        subject(entry.body) === command.split(' ')[1] &&
        Date.parse(entry.at) <= refused,
    );
    return !!before && commandOf(before) === command;
  }

  /** A record holds the moment of the touch that called for it. */
  private deedsAt(stamp: string): Deed[] {
    const first = this.deeds[0]?.begun;
    const times = clocks.map((minutes) => Date.parse(stamp) - minutes * 60_000);
    // By any other clock it would be a time before the day, or long after it.
    const at = times.filter((time) => time >= first).at(-1) ?? 0;
    const last = this.deeds.findLast(({ begun }) => begun < at);
    return this.deeds.filter(({ begun }) => begun === last?.begun);
  }

  /** The requests that carried a command, in the order of their arrival. */
  private commands() {
    return this.log
      .filter(({ path, who }) => path.includes('/command/') && who !== office)
      .map((entry) => {
        const { path, body, at, answeredAt, applied, status, outcome } = entry;
        const { timestamp_utc, tour_id, fahrzeug_id } = body as Body;
        const command = commandOf(entry);
        return {
          command,
          deed: this.deedsAt(timestamp_utc).find((deed) => deed.command === command),
          tour: { id: tour_id, vehicle: fahrzeug_id },
          identity: path + JSON.stringify(body),
          begun: Date.parse(at),
          ended: answeredAt ? Date.parse(answeredAt) : Infinity,
          accepted: applied,
          outcome: status ?? outcome,
        };
      });
  }
}

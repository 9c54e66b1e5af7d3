import type { commands, containerscanQueries } from '../src/contract/operations';
import type { Zugriff } from '../src/contract/records';
import { type Outcome, answer, commandDesk } from './commands/commands';
import { reports } from './hub/notifications';
import { type Hub, hubPath } from './hub/hub';
import { type Call, type Reply, bearerToken, json } from './http';
import type { Person } from './identity/people';
import type { Tokens } from './identity/tokens';
import { containerscan } from './queries/containerscan';
import { type Lookup, shared, stamm, zugriff } from './queries/master-data';
import { findOperation } from './queries/routes';
import type { Fault } from './switches/faults';
import type { LogEntry } from './switches/log';
import { morning } from './world/morning';
import type { World } from './world/world';

const lookups: Record<'stamm' | 'zugriff' | 'shared', Record<string, Lookup>> = { stamm, zugriff, shared };

/** How long after a command's answer the hub reports on it. */
const reportAfter = 40;

const copied = (world: World): World => ({
  ...world,
  touren: new Map(world.touren),
  lieferungen: new Map(world.lieferungen),
  abholungen: new Map(world.abholungen),
  zyklen: new Map(world.zyklen),
});

/** The 88 operations over today's world. */
export class BackEnd {
  world = morning();
  /** So many milliseconds pass until the answers to queries know of an accepted command, and the hub of its changes. */
  lag = 0;
  private desk = commandDesk();
  /** The world after each change, for as long as an answer may still show it. */
  private versions = [{ at: 0, world: copied(this.world) }];

  constructor(
    private readonly tokens: Tokens,
    private readonly hub: Hub,
  ) {}

  /** Changes of access records, by person. */
  private readonly rights = new Map<string, Zugriff>();

  reset(): void {
    this.rights.clear();
    this.lag = 0;
    this.world = morning();
    this.versions = [{ at: 0, world: copied(this.world) }];
    this.desk = commandDesk();
  }

  /** The world as the answers to queries show it. */
  private get shown(): World {
    const latest = this.versions.findLastIndex(({ at }) => at <= Date.now() - this.lag);
    this.versions.splice(0, latest);
    return this.versions[0].world;
  }

  /** Tells the phones how a command ended, and what it changed once the answers show it. */
  report(outcome: Outcome, who: Person): void {
    const [verdict, ...changes] = reports(outcome, who);
    if (changes.length) this.versions.push({ at: Date.now(), world: copied(this.world) });
    setTimeout(() => this.hub.push(verdict), reportAfter).unref();
    setTimeout(() => changes.forEach((one) => this.hub.push(one)), reportAfter + this.lag).unref();
  }

  changeRights(who: Person, change: Zugriff): void {
    this.rights.set(who.key, { ...this.rights.get(who.key), ...change });
  }

  answer(call: Call, entry: LogEntry, fault: Fault | null): Reply | null {
    if (call.path === `${hubPath}/negotiate`) return this.hub.negotiate(call);
    const found = findOperation(call.method, call.path);
    if (!found) return null;
    const holder = this.tokens.holder(bearerToken(call.headers));
    const who = holder && { ...holder, zugriff: { ...holder.zugriff, ...this.rights.get(holder.key) } };
    if (!who) return json({ error: 'The access token is missing or no longer valid.' }, 401);
    const { operation, ids } = found;
    if (operation.record) {
      const name = operation.name as keyof typeof commands;
      const outcome =
        fault?.fail === undefined
          ? this.desk(this.world, name, call.body, who)
          : this.failing(name, fault.fail);
      entry.applied = outcome.refused === null && !outcome.repeated;
      entry.repeated = outcome.repeated;
      this.report(outcome, who);
      const refusedNow = outcome.refused !== null && fault?.fail === undefined;
      return json(answer(outcome), refusedNow ? 400 : 200);
    }
    const world = this.shown;
    if (operation.package === 'containerscan') {
      const result = containerscan[operation.name as keyof typeof containerscanQueries](world, ids[0], who);
      return result ? json(result) : json({ error: 'No such record.' }, 404);
    }
    const query = lookups[operation.package as keyof typeof lookups][operation.name];
    return json(query({ world, who, ids, query: call.query }));
  }

  private failing(name: string, reason: string): Outcome {
    const trace = crypto.randomUUID();
    const command_type = `${name.slice('Post'.length)}Command`;
    return { command_type, trace, refused: reason, repeated: false, changes: [] };
  }
}

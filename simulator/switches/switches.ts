/*
 * Lets a test or a demonstration steer the running simulator by HTTP. The name after `/switches/`
 * picks a function from a table, the JSON body becomes its one argument, and its result goes back
 * as JSON. The functions keep nothing themselves: they change the back end, hub, faults, tokens,
 * log and identity provider handed in, so an order takes effect on the same objects the caller
 * holds. Whatever a function throws becomes an answer with status 400.
 */
import {
  BenutzerserviceZugriffNotificationTypes,
  type NotificationMessage,
} from '../../src/contract/notifications';
import type { ContainerZyklusScan, Tour, Zugriff } from '../../src/contract/records';
import type { BackEnd } from '../back-end';
import type { Hub, HubState } from '../hub/hub';
import { type Call, type Reply, json } from '../http';
import { type Person, findPerson } from '../identity/people';
import type { identityProvider } from '../identity/provider';
import type { Tokens } from '../identity/tokens';
import { type Abholung, type Lieferung, currentCycle, mark } from '../world/world';
import { saveCycle } from '../commands/order';
import type { Fault, Faults } from './faults';
import type { LogEntry } from './log';

/**
 * Lists rather than the back end's keyed collections, because the view travels as JSON.
 */
export interface WorldView {
  touren: Tour[];
  zyklen: ContainerZyklusScan[];
  lieferungen: Lieferung[];
  abholungen: Abholung[];
}

interface Rooms {
  backEnd: BackEnd;
  hub: Hub;
  faults: Faults;
  tokens: Tokens;
  log: LogEntry[];
  identity: ReturnType<typeof identityProvider>;
}

/**
 * Throws for an unknown name, so a switch that calls it first changes nothing in that case.
 */
function named(person: string): Person {
  const who = findPerson(person);
  if (!who) throw new Error(`Nobody is called ${person}.`);
  return who;
}

/**
 * Switches for tests and demonstrations: POST /switches/NAME with a JSON record, answered with a JSON record.
 * `Switches` in `client.ts` is their typed client.
 */
export function switchboard({ backEnd, hub, faults, tokens, log, identity }: Rooms) {
  const switches = {
    /** The same morning again; the people stay signed in. */
    reset: () => {
      faults.clear();
      hub.state = 'up';
      backEnd.reset();
      // Emptied in place: whoever was given this array goes on using it, which a new array would
      // break.
      log.length = 0;
    },
    disturb: (fault: Fault) => faults.add(fault),
    // Without a path `Faults.release` falls back to '', which every path contains, so everything
    // held is let go.
    release: ({ path }: { path?: string }) => ({ released: faults.release(path) }),
    calm: () => faults.clear(),
    log: () => log,
    lag: ({ milliseconds }: { milliseconds: number }) => {
      backEnd.lag = milliseconds;
    },
    notify: (notification: NotificationMessage) => hub.push(notification),
    hub: ({ state, drop }: { state?: HubState; drop?: boolean }) => {
      hub.state = state ?? hub.state;
      // `drop` alone breaks the connections and leaves the state as it was; "down" must also break
      // those that already exist. The count below is read after that.
      if (drop || state === 'down') hub.drop();
      return { connected: hub.connected };
    },
    /** `seconds`: how long tokens are valid from now on. `expire`: those issued so far are refused. */
    tokens: ({
      seconds,
      expire,
      endSession,
    }: {
      seconds?: number;
      expire?: boolean;
      endSession?: boolean;
    }) => {
      tokens.seconds = seconds ?? tokens.seconds;
      if (expire) tokens.expireAll();
      if (endSession) identity.endSessions();
    },
    token: ({ person, seconds }: { person: string; seconds?: number }) => {
      const who = named(person);
      const session = identity.openSession(who);
      const refresh_token = identity.newRefreshToken(who);
      return { ...tokens.issue(who, null, seconds), refresh_token, profile: who.profile, session };
    },
    /** Changes somebody's access record, and tells the phones. */
    rights: ({ person, change }: { person: string; change: Zugriff }) => {
      const who = named(person);
      // The record changes before the hub speaks. The message carries just the id, not the new
      // rights.
      backEnd.changeRights(who, change);
      hub.push({
        notification_type: BenutzerserviceZugriffNotificationTypes.ZUGRIFF_UPDATE_NOTIFICATION,
        content: JSON.stringify({ system_benutzer_id: who.zugriff.system_benutzer_id }),
        timestamp_utc: new Date().toISOString(),
        user_id: '',
      });
    },
    /** Somebody puts the container on the scales. */
    weigh: ({ container }: { container: string }) => {
      const { world } = backEnd;
      const cycle = currentCycle(world, container);
      // The cycle's place is needed as well as the cycle, since the weighing is marked under it.
      if (!cycle?.standort_id) throw new Error(`There is nothing to weigh in ${container}.`);
      const at = new Date().toISOString();
      const who = findPerson('logistik')!;
      const weighed = { ...cycle, gewogen: mark(cycle.gewogen, cycle.standort_id, at) };
      // No phone sent a command here, so `record` is null, and the outcome reported below is put
      // together by hand.
      const changes = [saveCycle({ world, record: null, who, at }, weighed, 'ContainerGewogenEvent')];
      const outcome = { command_type: 'ContainerWiegenCommand', trace: '', refused: null, repeated: false };
      backEnd.report({ ...outcome, changes }, who);
    },
    world: (): WorldView => ({
      touren: [...backEnd.world.touren.values()],
      zyklen: [...backEnd.world.zyklen.values()],
      lieferungen: [...backEnd.world.lieferungen.values()],
      abholungen: [...backEnd.world.abholungen.values()],
    }),
  };
  return ({ path, body }: Call): Reply => {
    const name = path.slice('/switches/'.length);
    // Own names only: an inherited one such as `toString` would otherwise be found and called.
    if (!Object.hasOwn(switches, name)) return json({ error: `There is no switch "${name}".` }, 404);
    try {
      const turn = switches[name as keyof typeof switches] as (order: object) => unknown;
      // An empty body counts as {}, so the switches can take their argument apart; one that
      // returns nothing answers {}, which the client can still parse. Broken JSON also ends in the
      // 400 below.
      return json(turn(JSON.parse(body || '{}')) ?? {});
    } catch (error) {
      return json({ error: String(error) }, 400);
    }
  };
}

import type { NotificationMessage } from '../../src/contract/notifications';
import type { Zugriff } from '../../src/contract/records';
import type { HubState } from '../hub/hub';
import type { PersonKey } from '../identity/people';
import type { IssuedTokens } from '../identity/tokens';
import type { Fault } from './faults';
import type { LogEntry } from './log';
import type { WorldView } from './switches';

/**
 * Orders to the simulator. They go over HTTP, so they also reach one that runs in another process:
 * `new Switches('http://127.0.0.1:4201')`.
 */
export class Switches {
  constructor(private readonly serverUrl: string) {}

  private async order<Answer>(name: string, body: object = {}): Promise<Answer> {
    const response = await fetch(`${this.serverUrl}/switches/${name}`, {
      method: 'POST',
      body: JSON.stringify(body),
    });
    if (!response.ok) throw new Error(`switch ${name}: ${response.status} ${await response.text()}`);
    return response.json() as Promise<Answer>;
  }

  /** The same morning again: world, log and faults. The people stay signed in. */
  reset = () => this.order('reset');

  /**
   * Delays, holds, cuts or refuses requests whose path contains `path`, for instance
   * `disturb({ path: 'container/werk/einladen', cut: 'after', times: 1 })`; every field: `Fault`.
   */
  disturb = (fault: Fault) => this.order('disturb', fault);
  /** Lets go what is held on these paths and holds nothing further there. */
  release = async (path = '') => (await this.order<{ released: number }>('release', { path })).released;
  /** Ends every disturbance. */
  calm = () => this.order('calm');

  /** For so long the answers to queries, and the hub's word of changes, don't know of an accepted command. */
  lag = (milliseconds: number) => this.order('lag', { milliseconds });

  /** The requests that reached the server, in their order; all, or those whose path contains `path`. */
  log = async (path = '') => (await this.order<LogEntry[]>('log')).filter((one) => one.path.includes(path));
  /** The commands of the log, by the end of their path and in their order: what arrived at the back end. */
  commands = async () =>
    (await this.log('/logistik/command/')).map((one) => ({ ...one, path: one.path.split('/command/')[1] }));

  /** Whatever the hub may say to all phones. */
  notify = (notification: Partial<NotificationMessage> & { notification_type: string }) =>
    this.order('notify', {
      content: '{}',
      timestamp_utc: new Date().toISOString(),
      user_id: '',
      ...notification,
    });
  /** Breaks the hub's connections; they may come back at once. */
  dropHub = () => this.order('hub', { drop: true });
  /** "quiet": connected, but nothing gets through; "down": nobody gets a connection; "silent": one gets no answer. */
  hub = (state: HubState) => this.order<{ connected: number }>('hub', { state });

  /** The server refuses all tokens issued so far, whatever the phones believe. */
  expireTokens = () => this.order('tokens', { expire: true });
  /** How long the tokens issued from now on are valid. */
  tokenSeconds = (seconds: number) => this.order('tokens', { seconds });
  /** Every renewal is refused from now on: nobody is signed in at the identity provider. */
  endSessions = () => this.order('tokens', { endSession: true });
  token = (person: PersonKey, seconds?: number) =>
    this.order<IssuedTokens & { refresh_token: string; profile: Record<string, string>; session: string }>(
      'token',
      { person, seconds },
    );

  /** Gives or takes rights, and the hub tells: `rights('gast', { ist_fahrer: true })`. */
  rights = (person: PersonKey, change: Zugriff) => this.order('rights', { person, change });
  /** Somebody puts the container on the scales. */
  weigh = (container: string) => this.order('weigh', { container });
  /** The back end's own view of tours, cycles, deliveries and pick-ups. */
  world = () => this.order<WorldView>('world');

  /** Sends a command from another phone: `commandAs('hilfsfahrer', 'container/werk/einladen', { … })`. */
  async commandAs(person: PersonKey, path: string, record: object): Promise<number> {
    const { access_token } = await this.token(person);
    const response = await fetch(`${this.serverUrl}/vexo/api/logistik/command/${path}`, {
      method: 'POST',
      headers: { Authorization: `Bearer ${access_token}`, 'X-Undisturbed': 'yes' },
      body: JSON.stringify({ timestamp_utc: new Date().toISOString(), ...record }),
    });
    return response.status;
  }
}

import { Injectable, inject } from '@angular/core';
import type { HubConnection } from '@microsoft/signalr';
import { BehaviorSubject, type Subject, firstValueFrom } from 'rxjs';
import { FirstScreen } from '../device/first-screen';
import { Telemetry } from '../device/telemetry';
import { TokenRenewal } from '../session/token-renewal';

type SignalR = typeof import('@microsoft/signalr');

const retryInterval = 5000;
/** On a slow line connecting takes longer than the interval: if each retry ended the one before, none would succeed. */
const longestAttempt = 15_000;

/**
 * Keeps the app connected to the back end's push hub and knows nothing of what the hub sends. After a close that
 * nobody asked for, and after a failed start, it connects anew every 5 s until a connection stands.
 */
@Injectable({ providedIn: 'root' })
export class WebsocketService {
  private readonly renewal = inject(TokenRenewal);
  private readonly telemetry = inject(Telemetry);
  private readonly firstScreen = inject(FirstScreen);
  private readonly started = new BehaviorSubject(false);
  private readonly registrations: { on: string; take: (message: never) => void }[] = [];
  private connection: HubConnection | null = null;
  /** Only the latest counts: what an earlier one still reports must not disturb the connection that stands. */
  private attempt = 0;
  /** Until then retries leave the present attempt alone; 0 when there is none. */
  private attemptEnds = 0;
  private retryTimer?: ReturnType<typeof setInterval>;

  /** Whether a connection stands. */
  readonly started$ = this.started.asObservable();

  /** The hub's address. */
  wsPath?: string | null;

  /** Hands what the hub sends under the name to the subject, from the next connection on. */
  register<Message>(on: string, subject: Subject<Message>): void {
    this.registrations.push({ on, take: (message) => subject.next(message) });
  }

  /** Connects. A connection that stands is dropped for the new one. */
  start(): void {
    console.log('WebsocketService:: start hub connection');
    if (this.wsPath === null) throw new Error('WebsocketService:: Kein WS PATH gesetzt');
    if (this.connection) {
      this.drop().catch(() => undefined);
      this.report('Succeeded', 'Stop Websocket', 'start');
    }
    void this.connect();
  }

  /** Closes the connection for good. */
  stop(): void {
    console.log('WebsocketService:: stop hub connection');
    this.endRetries();
    this.drop().catch(() => undefined);
  }

  private async connect(): Promise<void> {
    console.log('WebsocketService:: start internal ');
    if (!this.wsPath) {
      console.log('Kein WS möglich, da der wsPath ist nicht gesetzt!!');
      return;
    }
    const attempt = ++this.attempt;
    const isLatest = () => attempt === this.attempt;
    this.attemptEnds = Date.now() + longestAttempt;
    try {
      await this.firstScreen.shown;
      const signalR = await import('@microsoft/signalr');
      if (!isLatest()) return;
      const connection = this.build(signalR, this.wsPath);
      this.connection = connection;
      connection.onclose((error) => isLatest() && this.closed(error));
      await connection.start();
    } catch (error) {
      if (!isLatest()) return;
      this.attemptEnds = 0;
      console.error('WebsocketService:: SignalR connection not established. ', error);
      this.report('Failed', 'SignalR connection not established.', undefined, error);
      // The client tells the status in its words only.
      if (String(error).includes("'401'")) this.renewal.refuse();
      // Also after the first attempt: whoever starts the app in a cellar would wait all day for the back end's word
      // that his tour is loaded.
      if (!this.retryTimer) this.retry();
      return;
    }
    if (!isLatest()) return;
    this.attemptEnds = 0;
    console.log('WebsocketService:: SignalR connection established.');
    this.report('Succeeded', 'SignalR connection established.');
    this.renewal.accept();
    this.endRetries();
    this.started.next(true);
  }

  private build({ HttpTransportType, HubConnectionBuilder, LogLevel }: SignalR, path: string): HubConnection {
    const withToken = path.includes('auth');
    if (withToken) {
      console.log('WebsocketService:: Creating HubConnection with token');
      this.report('Log', 'Creating HubConnection with token', 'startInternal');
    }
    const connection = new HubConnectionBuilder()
      .withUrl(path, {
        transport: HttpTransportType.WebSockets,
        ...(withToken ? { accessTokenFactory: () => firstValueFrom(this.renewal.usableToken()) } : {}),
      })
      // By default the client prints the address, and the token stands in it.
      .configureLogging(LogLevel.Warning)
      .build();
    for (const { on, take } of this.registrations) connection.on(on, take);
    return connection;
  }

  private closed(error?: Error): void {
    this.started.next(false);
    const description = 'hub connected ohne zutun des benutzers, starte erneut';
    console.warn(`WebsocketService:: ${description}`, error);
    this.report('Log', description);
    this.retry();
  }

  private retry(): void {
    this.endRetries();
    this.retryTimer = setInterval(() => {
      if (Date.now() < this.attemptEnds) return;
      console.log('WebsocketService:: try reconnect hub');
      this.drop().then(
        () => this.report('Succeeded', 'stop websocket succeeded', 'restartAfterClosed'),
        () => this.report('Failed', 'stop websocket failed', 'restartAfterClosed'),
      );
      void this.connect();
    }, retryInterval);
  }

  private endRetries(): void {
    clearInterval(this.retryTimer);
    this.retryTimer = undefined;
  }

  private async drop(): Promise<void> {
    const { connection } = this;
    this.attempt++;
    this.connection = null;
    if (this.started.value) this.started.next(false);
    await connection?.stop();
  }

  private report(type: string, description: string, caller?: string, error?: unknown): void {
    this.telemetry.event('WebsocketService', {
      file: 'WebsocketService',
      ...(caller ? { function: caller } : {}),
      type,
      description,
      fehler: error ? String(error) : null,
    });
  }
}

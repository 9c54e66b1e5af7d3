import { Injectable, inject } from '@angular/core';
import type { HubConnection } from '@microsoft/signalr';
import {
  BehaviorSubject,
  Observable,
  type Subject,
  type Subscription,
  TimeoutError,
  firstValueFrom,
  from,
  of,
  repeat,
  retry,
  switchMap,
  tap,
  timeout,
  timer,
} from 'rxjs';
import { appFile } from '../device/app-files';
import { FirstScreen } from '../device/first-screen';
import { Telemetry } from '../device/telemetry';
import { TokenRenewal } from '../session/token-renewal';

type SignalR = typeof import('@microsoft/signalr');
const loadSignalR = appFile(() => import('@microsoft/signalr'));

const retryInterval = 5000;
/** A dead line can leave an attempt without an answer for minutes. A slow one needs more time than the pause. */
const longestAttempt = 15_000;

/**
 * Keeps the app connected to the back end's push hub and knows nothing of what the hub sends: it connects, waits for
 * the end, pauses, and begins anew.
 */
@Injectable({ providedIn: 'root' })
export class WebsocketService {
  private readonly renewal = inject(TokenRenewal);
  private readonly telemetry = inject(Telemetry);
  private readonly firstScreen = inject(FirstScreen);
  private readonly started = new BehaviorSubject(false);
  private readonly registrations: { on: string; take: (message: never) => void }[] = [];
  private loop?: Subscription;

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
    const path = this.wsPath;
    if (path === null) throw new Error('WebsocketService:: Kein WS PATH gesetzt');
    if (this.loop) this.report('Succeeded', 'Stop Websocket', 'start');
    this.end();
    if (!path) {
      console.log('Kein WS möglich, da der wsPath ist nicht gesetzt!!');
      return;
    }
    this.loop = from(this.firstScreen.shown)
      .pipe(
        switchMap(() => this.connection(path).pipe(timeout({ first: longestAttempt }))),
        tap({ next: () => this.stands(), error: (error) => this.failed(error) }),
        retry({ delay: (error) => this.pause(error) }),
        repeat({ delay: () => this.pause() }),
      )
      .subscribe();
  }

  /** Closes the connection for good. */
  stop(): void {
    console.log('WebsocketService:: stop hub connection');
    this.end();
  }

  private end(): void {
    this.loop?.unsubscribe();
    this.loop = undefined;
    if (this.started.value) this.started.next(false);
  }

  /** Tells when it stands, and completes when it is closed. Whoever unsubscribes closes it. */
  private connection(path: string): Observable<void> {
    return new Observable((subscriber) => {
      console.log('WebsocketService:: start internal ');
      const connect = async () => {
        const signalR = await loadSignalR();
        if (subscriber.closed) return;
        const connection = this.build(signalR, path, subscriber);
        subscriber.add(() => this.drop(connection));
        connection.onclose((error) => {
          if (subscriber.closed) return;
          this.closed(error);
          subscriber.complete();
        });
        await connection.start();
        subscriber.next();
      };
      connect().catch((error) => subscriber.error(error));
    });
  }

  private build(
    { HttpTransportType, HubConnectionBuilder, LogLevel }: SignalR,
    path: string,
    attempt: Subscription,
  ): HubConnection {
    const withToken = path.includes('auth');
    if (withToken) {
      console.log('WebsocketService:: Creating HubConnection with token');
      this.report('Log', 'Creating HubConnection with token', 'startInternal');
    }
    const options = {
      transport: HttpTransportType.WebSockets,
      // The client's own limit lets so many silent requests gather that no command gets a connection any more.
      timeout: longestAttempt,
      // The client leaves a socket open that gets no answer, and until it is closed the browser lets no other through. Its
      // types keep quiet about this option.
      WebSocket: class extends WebSocket {
        constructor(...given: ConstructorParameters<typeof WebSocket>) {
          super(...given);
          attempt.add(() => this.readyState === WebSocket.CONNECTING && this.close());
        }
      },
      ...(withToken ? { accessTokenFactory: () => firstValueFrom(this.renewal.usableToken()) } : {}),
    };
    const connection = new HubConnectionBuilder()
      .withUrl(path, options)
      // By default the client prints the address, and the token stands in it.
      .configureLogging(LogLevel.Warning)
      .build();
    for (const { on, take } of this.registrations) connection.on(on, take);
    return connection;
  }

  private stands(): void {
    console.log('WebsocketService:: SignalR connection established.');
    this.report('Succeeded', 'SignalR connection established.');
    this.renewal.accept();
    this.started.next(true);
  }

  private failed(error: unknown): void {
    console.error('WebsocketService:: SignalR connection not established. ', error);
    this.report('Failed', 'SignalR connection not established.', undefined, error);
    // The client tells the status in its words only.
    if (String(error).includes("'401'")) this.renewal.refuse();
  }

  private closed(error?: Error): void {
    this.started.next(false);
    const description = 'hub connected ohne zutun des benutzers, starte erneut';
    console.warn(`WebsocketService:: ${description}`, error);
    this.report('Log', description);
  }

  /** After an attempt that got no answer there has been waiting enough. */
  private pause(error?: unknown): Observable<unknown> {
    const end = error instanceof TimeoutError ? of(0) : timer(retryInterval);
    return end.pipe(tap(() => console.log('WebsocketService:: try reconnect hub')));
  }

  private drop(connection: HubConnection): void {
    const isForGood = !!this.loop?.closed;
    connection.stop().then(
      () => isForGood || this.report('Succeeded', 'stop websocket succeeded', 'restartAfterClosed'),
      () => isForGood || this.report('Failed', 'stop websocket failed', 'restartAfterClosed'),
    );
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

import type { IncomingMessage } from 'node:http';
import type { Duplex } from 'node:stream';
import { randomUUID } from 'node:crypto';
import { type WebSocket, WebSocketServer } from 'ws';
import type { NotificationMessage } from '../../src/contract/notifications';
import { type Call, type Reply, bearerToken, json } from '../http';

export const hubPath = '/vexo/api/shared/notifications/auth';

// Ends every message of the protocol, also a single one.
const end = '\u001e';
const message = (value: object) => JSON.stringify(value) + end;
const types = { invocation: 1, completion: 3, ping: 6, close: 7 } as const;

/**
 * "quiet": connected, but no notification gets through; "down": nobody gets a connection; "silent": the next phone gets no
 * answer at all, the one after it finds the hub up.
 */
export type HubState = 'up' | 'quiet' | 'down' | 'silent';

/** The notification hub, speaking the JSON protocol over web sockets. */
export class Hub {
  state: HubState = 'up';
  private readonly server = new WebSocketServer({ noServer: true });
  private readonly phones = new Set<WebSocket>();
  private unanswered?: Duplex;
  // The phones give a silent hub up after 30 s.
  private readonly pulse = setInterval(() => this.broadcast({ type: types.ping }), 10_000).unref();

  constructor(private readonly mayEnter: (token: string | undefined | null) => boolean) {}

  negotiate({ headers }: Call): Reply {
    if (this.state === 'down') return json({ error: 'Hub not available' }, 503);
    if (!this.mayEnter(bearerToken(headers))) return json({}, 401);
    const connectionId = randomUUID();
    return json({
      negotiateVersion: 1,
      connectionId,
      connectionToken: connectionId,
      availableTransports: [{ transport: 'WebSockets', transferFormats: ['Text'] }],
    });
  }

  upgrade(request: IncomingMessage, socket: Duplex, head: Buffer): void {
    // A phone that no longer waits for its refusal would end the simulator.
    socket.on('error', () => socket.destroy());
    const { pathname, searchParams } = new URL(request.url ?? '/', 'http://hub');
    // A browser can't set headers on a web socket and puts the token into the address.
    const token = searchParams.get('access_token') ?? bearerToken(request.headers);
    const refusal =
      pathname !== hubPath
        ? '404 Not Found'
        : this.state === 'down'
          ? '503 Service Unavailable'
          : !this.mayEnter(token) && '401 Unauthorized';
    if (refusal) {
      socket.end(`HTTP/1.1 ${refusal}\r\nConnection: close\r\nContent-Length: 0\r\n\r\n`);
      return;
    }
    if (this.state === 'silent') {
      this.state = 'up';
      this.unanswered = socket;
      return;
    }
    this.server.handleUpgrade(request, socket, head, (phone) => this.greet(phone));
  }

  private greet(phone: WebSocket): void {
    let introduced = false;
    phone.on('error', () => phone.terminate());
    phone.on('close', () => this.phones.delete(phone));
    phone.on('message', (data) => {
      for (const text of String(data).split(end).filter(Boolean)) {
        const received = JSON.parse(text) as { protocol?: string; type?: number; invocationId?: string };
        if (!introduced) {
          const known = received.protocol === 'json';
          phone.send(
            message(known ? {} : { error: `The protocol '${received.protocol}' is not supported.` }),
          );
          if (!known) return phone.close();
          introduced = true;
          this.phones.add(phone);
        } else if (received.type === types.invocation && received.invocationId) {
          const error = 'The hub has no methods to call.';
          phone.send(message({ type: types.completion, invocationId: received.invocationId, error }));
        }
      }
    });
  }

  private broadcast(value: object): void {
    for (const phone of this.phones) phone.send(message(value));
  }

  /** The name of the client method is spelled so on the wire. */
  push(notification: NotificationMessage): void {
    if (this.state === 'up')
      this.broadcast({ type: types.invocation, target: 'Notitfy', arguments: [notification] });
  }

  get connected(): number {
    return this.phones.size;
  }

  /** As when the line breaks: no word of farewell. */
  drop(): void {
    for (const phone of this.phones) phone.terminate();
  }

  close(): void {
    clearInterval(this.pulse);
    this.broadcast({ type: types.close });
    this.drop();
    this.unanswered?.destroy();
    this.server.close();
  }
}

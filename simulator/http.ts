/*
 * Stands between Node's HTTP server and the code that answers. `readCall` turns a request into a
 * plain `Call`, and `send` writes a `Reply` back with the CORS headers added, so handlers needn't
 * know of either. The listener given to `listen` has to answer by itself; what it throws is caught
 * there and, if possible, becomes a 500.
 */
import {
  createServer,
  type IncomingHttpHeaders,
  type IncomingMessage,
  type Server,
  type ServerResponse,
} from 'node:http';
import type { AddressInfo } from 'node:net';

export interface Call {
  method: string;
  path: string;
  query: URLSearchParams;
  headers: IncomingHttpHeaders;
  body: string;
}

/**
 * Without a `type` no content type is sent, as for a redirect.
 */
export interface Reply {
  status: number;
  type?: string;
  headers?: Record<string, string>;
  body?: string;
}

export const json = (value: unknown, status = 200): Reply => ({
  status,
  type: 'application/json; charset=utf-8',
  body: JSON.stringify(value),
});

export const html = (text: string, status = 200): Reply => ({
  status,
  type: 'text/html; charset=utf-8',
  body: text,
});

export const redirect = (location: string, headers = {}): Reply => ({
  status: 302,
  headers: { location, ...headers },
});

export async function readCall(request: IncomingMessage): Promise<Call> {
  const chunks: Buffer[] = [];
  // The bytes are joined before they are decoded: a character such as `ü` takes two bytes, which
  // may arrive in different chunks.
  for await (const chunk of request) chunks.push(chunk as Buffer);
  // `request.url` holds only path and query, so the parser needs some base; its host is not used.
  const { pathname, searchParams } = new URL(request.url ?? '/', 'http://simulator');
  return {
    method: request.method ?? 'GET',
    path: pathname,
    query: searchParams,
    headers: request.headers,
    body: Buffer.concat(chunks).toString('utf8'),
  };
}

export const bearerToken = (headers: IncomingHttpHeaders): string | undefined =>
  headers.authorization?.replace('Bearer ', '');

/** The app comes from another origin: the browser hides every answer that does not name it. */
const corsHeaders = (request: IncomingMessage) => ({
  'access-control-allow-origin': request.headers.origin ?? '*',
  'access-control-allow-credentials': 'true',
  vary: 'Origin',
});

export function answerPreflight(request: IncomingMessage, response: ServerResponse): boolean {
  // False tells the caller that the request still needs an answer.
  if (request.method !== 'OPTIONS') return false;
  // The requested headers are echoed because browsers don't take `*` as a wildcard for requests
  // with credentials. They may keep this answer for 600 seconds.
  response.writeHead(204, {
    ...corsHeaders(request),
    'access-control-allow-methods': 'GET, POST',
    'access-control-allow-headers': request.headers['access-control-request-headers'] ?? '*',
    'access-control-max-age': '600',
  });
  response.end();
  return true;
}

export function send(request: IncomingMessage, response: ServerResponse, reply: Reply): void {
  // Later entries win, so a reply's own headers can replace the ones before them.
  response.writeHead(reply.status, {
    ...corsHeaders(request),
    'cache-control': 'no-store',
    ...(reply.type && { 'content-type': reply.type }),
    ...reply.headers,
  });
  response.end(reply.body);
}

/** Only on loopback: whoever reaches the simulator may sign in as anybody and change everything. */
export async function listen(
  listener: (request: IncomingMessage, response: ServerResponse) => unknown,
  port: number,
): Promise<{ server: Server; url: string }> {
  // Node doesn't wait for the promise of this function, so a rejection has to be caught inside.
  const server = createServer(async (request, response) => {
    try {
      await listener(request, response);
    } catch (error) {
      // One phone that hangs up in the middle of a request would end the day of all others.
      if (request.socket.destroyed) return;
      console.error(`${request.method} ${request.url}`, error);
      // Once headers are out, a second `writeHead` would throw; the error is then only logged.
      if (!response.headersSent) send(request, response, json({ error: String(error) }, 500));
    }
  });
  await new Promise<void>((resolve, reject) => {
    server.once('error', reject);
    server.listen(port, '127.0.0.1', resolve);
  });
  // Read from the server because port 0 lets the system choose a free one.
  return { server, url: `http://127.0.0.1:${(server.address() as AddressInfo).port}` };
}

export function shut(server: Server): Promise<void> {
  return new Promise((resolve) => {
    // `close` waits for open connections, so they are cut right after it. Sockets upgraded to web
    // sockets are not among them.
    server.close(() => resolve());
    server.closeAllConnections();
  });
}

import type { IncomingMessage, ServerResponse } from 'node:http';
import { BackEnd } from './back-end';
import { deploymentFiles } from './deployment';
import { type Call, answerPreflight, bearerToken, html, json, listen, readCall, send, shut } from './http';
import { Hub } from './hub/hub';
import { identityProvider } from './identity/provider';
import { Tokens, signingKey } from './identity/tokens';
import { appPages } from './pages/app';
import { codesPage } from './pages/codes';
import { Faults, pause, standIn } from './switches/faults';
import { type LogEntry, parsed } from './switches/log';
import { switchboard } from './switches/switches';

export interface Simulator {
  /** Where the app is served. */
  appUrl: string;
  /** Back end, push hub, identity provider and switches; another origin than the app's, as in real life. */
  serverUrl: string;
  close(): Promise<void>;
}

export interface SimulatorOptions {
  /** 0 takes any free ports; another one is the app's, and the server takes the next. */
  port?: number;
  /** The address of a development server that serves the app and asks here for the deployment's files alone. */
  appUrl?: string;
  /** The screens offer made-up scans, for people without a camera. */
  testMode?: boolean;
  /** Keeps the identity provider's key, so that browsers stay signed in when the simulator starts again. */
  keyFile?: string;
}

export async function startSimulator(options: SimulatorOptions = {}): Promise<Simulator> {
  const { port = 0, testMode = false, keyFile } = options;
  const appUrl = () => options.appUrl ?? app.url;
  let files: Record<string, unknown> = {};
  const app = await listen(
    appPages(appUrl, () => files),
    port,
  );
  const tokens = new Tokens(signingKey(keyFile));
  const hub = new Hub((token) => !!tokens.holder(token));
  const backEnd = new BackEnd(tokens, hub);
  const identity = identityProvider(tokens, appUrl);
  const faults = new Faults();
  const log: LogEntry[] = [];
  const turnSwitch = switchboard({ backEnd, hub, faults, tokens, log, identity });

  async function answerObserved(call: Call, request: IncomingMessage, response: ServerResponse) {
    const entry: LogEntry = {
      nr: log.length + 1,
      at: new Date().toISOString(),
      method: call.method,
      path: call.path,
      query: call.query.toString(),
      body: parsed(call.body),
      who: tokens.holder(bearerToken(call.headers))?.key ?? null,
      outcome: 'open',
      status: null,
      answeredAt: null,
      applied: false,
      repeated: false,
    };
    log.push(entry);
    const close = (outcome: LogEntry['outcome'], status: number | null) => {
      if (entry.outcome === 'open')
        Object.assign(entry, { outcome, status, answeredAt: new Date().toISOString() });
    };
    // Also while the request is held: nobody waits for its answer any more.
    request.socket.once('close', () => close('cut', null));
    const cut = () => {
      close('cut', null);
      request.socket.destroy();
    };
    // The disturbed line is that of the phone under test.
    const fault = request.headers['x-undisturbed'] ? null : faults.take(call.method, call.path);
    if (fault?.delay) await pause(fault.delay);
    if (fault?.hold === 'before') await faults.hold(call.path);
    if (fault?.cut === 'before' || request.socket.destroyed) return cut();
    const reply =
      standIn(fault) ??
      backEnd.answer(call, entry, fault) ??
      identity.answer(call) ??
      json({ error: 'Not found' }, 404);
    if (fault?.transfer) await pause(fault.transfer);
    if (fault?.hold === 'after') await faults.hold(call.path);
    if (fault?.cut === 'after' || request.socket.destroyed) return cut();
    close('answered', reply.status);
    send(request, response, reply);
  }

  const server = await listen(
    async (request, response) => {
      // A browser sends a request again by itself when a connection that it used before breaks. The app would not
      // notice the fault, and the log would count one request too many.
      response.shouldKeepAlive = false;
      if (answerPreflight(request, response)) return;
      const call = await readCall(request);
      if (call.path === '/codes') return send(request, response, html(codesPage(backEnd.world)));
      if (call.path.startsWith('/switches/')) return send(request, response, turnSwitch(call));
      await answerObserved(call, request, response);
    },
    port && port + 1,
  ).catch(async (error) => {
    await shut(app.server);
    throw error;
  });
  server.server.on('upgrade', (request, socket, head) => hub.upgrade(request, socket, head));
  tokens.issuer = `${server.url}/`;
  files = deploymentFiles(appUrl(), server.url, testMode);

  return {
    appUrl: appUrl(),
    serverUrl: server.url,
    close: async () => {
      hub.close();
      await Promise.all([shut(app.server), shut(server.server)]);
    },
  };
}

import { audience, clientId, deploymentFiles } from './deployment';
import { answerPreflight, json, listen, readBody, send, shut } from './http';
import { findPerson } from './identity/people';
import { issueTokens } from './identity/tokens';
import { appPages } from './pages/app';

export interface Simulator {
  /** Where the app is served. */
  appUrl: string;
  /** Back end, push hub, identity provider and switches; another origin than the app's, as in real life. */
  serverUrl: string;
  close(): Promise<void>;
}

/** Port 0 takes any free ports; another one is the app's, and the server takes the next. */
export async function startSimulator({ port = 0 } = {}): Promise<Simulator> {
  let files: Record<string, unknown> = {};
  const app = await listen(
    appPages(() => files),
    port,
  );
  const server = await listen(
    async (request, response) => {
      if (answerPreflight(request, response)) return;
      const body = await readBody(request);
      if (request.url === '/switches/token') {
        const { person, seconds = 86400 } = JSON.parse(body);
        const who = findPerson(person);
        if (!who) return send(request, response, json({ error: 'unknown person' }, 400));
        const tokens = issueTokens(who, { issuer: `${server.url}/`, clientId, audience, seconds });
        return send(request, response, json({ ...tokens, profile: who.profile }));
      }
      if (request.url === '/vexo/api/logistik-stamm/query/zugriff') {
        const token = request.headers.authorization?.split('.')[1] ?? '';
        const { sub } = JSON.parse(Buffer.from(token, 'base64url').toString() || '{}');
        return send(request, response, json(findPerson(String(sub).replace('auth0|', ''))?.zugriff ?? null));
      }
      send(request, response, json({ error: 'not there yet' }, 404));
    },
    port && port + 1,
  );
  files = deploymentFiles(app.url, server.url);
  return {
    appUrl: app.url,
    serverUrl: server.url,
    close: async () => {
      await Promise.all([shut(app.server), shut(server.server)]);
    },
  };
}

import type { RequestListener } from 'node:http';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';
import sirv from 'sirv';
import { json, send } from '../http';

const build = join(fileURLToPath(import.meta.url), '../../../dist/browser');

/** The built app, with the deployment files of this simulator in place of the shipped ones. */
export function appPages(deployment: () => Record<string, unknown>): RequestListener {
  const files = sirv(build, { dev: true, single: true });
  return (request, response) => {
    const own = deployment()[new URL(request.url ?? '/', 'http://app').pathname];
    if (own) return send(request, response, json(own));
    files(request, response, () => send(request, response, { status: 404 }));
  };
}

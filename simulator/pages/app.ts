import type { RequestListener } from 'node:http';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';
import sirv from 'sirv';
import { json, redirect, send } from '../http';

const build = join(fileURLToPath(import.meta.url), '../../../dist/browser');

/** A build's files. Those named after their content are kept by the browser, as on a phone, where they lie in the app. */
export const builtFiles = (folder: string) =>
  sirv(folder, {
    dev: true,
    etag: true,
    single: true,
    setHeaders: (response, path) => {
      if (/-[\w-]{8}\.(js|css)$/.test(path))
        response.setHeader('Cache-Control', 'public, max-age=31536000, immutable');
    },
  });

/** The built app, with the deployment files of this simulator in place of the shipped ones. */
export function appPages(appUrl: () => string, deployment: () => Record<string, unknown>): RequestListener {
  const files = builtFiles(build);
  return (request, response) => {
    // The sign-in comes back to this address. Begun at another one ("localhost"), it would find nobody waiting for it.
    if (request.headers.host !== new URL(appUrl()).host)
      return send(request, response, redirect(appUrl() + request.url));
    const own = deployment()[new URL(request.url ?? '/', 'http://app').pathname];
    if (own) return send(request, response, json(own));
    files(request, response, () => send(request, response, { status: 404 }));
  };
}

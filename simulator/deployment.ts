import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';

export const clientId = 'simulator0simulator0simulator000';
export const audience = 'https://vexo.example/api';
/** The app's own, or a sign-in would not find back into the app on a phone. */
export const { packageIdentifier }: { packageIdentifier: string } = JSON.parse(
  readFileSync(join(fileURLToPath(import.meta.url), '../../public/assets/config/auth0.json'), 'utf8'),
);

/** What a deployment writes into the two files that the app reads before its first screen. */
export function deploymentFiles(
  appUrl: string,
  serverUrl: string,
  testMode: boolean,
): Record<string, unknown> {
  return {
    '/assets/config/app.json': {
      Titel: 'Vexo',
      apiUrl: serverUrl,
      wsEndpoint: `${serverUrl}/vexo/api/shared/notifications/auth`,
      appInsightsInstrumentationKey: '',
      testMode,
      lumoAppId: '',
      lumoChannel: '',
      lumoUpdateMethod: 'none',
      lumoAutoUpdate: false,
    },
    '/assets/config/auth0.json': {
      domain: serverUrl,
      audience,
      clientID: clientId,
      packageIdentifier,
      redirectUri: `${appUrl}/`,
      logoutUri: `${serverUrl}/v2/logout`,
      responseType: 'token id_token',
      scope: 'openid profile offline_access',
    },
  };
}

export const clientId = 'simulator0simulator0simulator000';
export const audience = 'https://vexo.example/api';
export const packageIdentifier = 'vexo.container.mobile.prod';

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

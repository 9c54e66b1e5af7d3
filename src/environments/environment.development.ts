export { appVersion } from './version';

/**
 * Debug mode is on here, in contrast to the production values.
 */
export const environment = {
  name: 'dev',
  production: false,
  isDebugMode: true,
  enableRouterTracing: false,
};

export { appVersion } from './version';

/**
 * Has the same keys as the development values.
 */
export const environment = {
  name: 'prod',
  production: true,
  isDebugMode: false,
  enableRouterTracing: false,
};

export { appVersion } from './environment';

export const environment = {
  name: 'dev',
  production: false,
  isDebugMode: true,
  enableRouterTracing: false,
};

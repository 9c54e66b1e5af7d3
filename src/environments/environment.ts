export const environment = {
  name: 'prod',
  production: true,
  isDebugMode: false,
  enableRouterTracing: false,
};

export const appVersion = '1.0.159';

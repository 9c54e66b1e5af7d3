import type { CapacitorConfig } from '@capacitor/cli';
import app from './public/assets/config/app.json';
import auth0 from './public/assets/config/auth0.json';
import { appVersion } from './src/environments/version';

const config: CapacitorConfig & { version: string } = {
  appId: auth0.packageIdentifier,
  appName: app.Titel,
  version: appVersion,
  webDir: 'dist/browser',
  plugins: {
    LiveUpdate: {
      // Without it here the shell refuses every check for an update, whatever it is told later.
      appId: app.lumoAppId,
      // An update that doesn't start would leave the driver without an app: the shell goes back to its own files.
      readyTimeout: 10_000,
    },
    // Left to itself the shell draws the phone's keys dark on their black bar.
    SystemBars: { style: 'DARK' },
  },
};

export default config;

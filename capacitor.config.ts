import type { CapacitorConfig } from '@capacitor/cli';
import { readFileSync } from 'node:fs';
import { appVersion } from './src/environments/version';

const webDir = 'dist/browser';
/** As it goes into the app: a deployment may have put its own files there after the build. */
const deployed = (name: string) => JSON.parse(readFileSync(`${webDir}/assets/config/${name}.json`, 'utf8'));
const app = deployed('app');

const config: CapacitorConfig & { version: string } = {
  appId: deployed('auth0').packageIdentifier,
  appName: app.Titel,
  version: appVersion,
  webDir,
  // What the build is made for. An older web view would show nothing at all.
  android: { minWebViewVersion: 111 },
  server: { errorPath: 'web-view-too-old.html' },
  plugins: {
    LiveUpdate: {
      // Without it here the shell refuses every check for an update, whatever it is told later.
      appId: app.lumoAppId,
      // An empty key would refuse every update.
      publicKey: app.lumoPublicKey || undefined,
      // An update that doesn't start would leave the driver without an app: the shell goes back to its own files.
      readyTimeout: 10_000,
    },
    // Left to itself the shell draws the phone's keys dark on their black bar.
    SystemBars: { style: 'DARK' },
  },
};

export default config;

// Called by every `cap sync`. Xcode can't read the app's settings, only a file of its own kind.
import { readFileSync, writeFileSync } from 'node:fs';

const { appId, appName, version } = JSON.parse(process.env.CAPACITOR_CONFIG);
writeFileSync(
  'ios/app.xcconfig',
  `PRODUCT_BUNDLE_IDENTIFIER = ${appId}
APP_NAME = ${appName}
MARKETING_VERSION = ${version}
CURRENT_PROJECT_VERSION = ${version}
`,
);

// An iPhone shows the page for errors after every navigation that is broken off, a reload included. Only Android needs it.
if (process.env.CAPACITOR_PLATFORM_NAME === 'ios') {
  const file = 'ios/App/App/capacitor.config.json';
  const settings = JSON.parse(readFileSync(file, 'utf8'));
  delete settings.server.errorPath;
  writeFileSync(file, JSON.stringify(settings, null, 2));
}

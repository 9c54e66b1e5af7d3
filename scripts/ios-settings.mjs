// Called by every `cap sync`. Xcode can't read the app's settings, only a file of its own kind.
import { writeFileSync } from 'node:fs';

const { appId, appName, version } = JSON.parse(process.env.CAPACITOR_CONFIG);
writeFileSync(
  'ios/app.xcconfig',
  `PRODUCT_BUNDLE_IDENTIFIER = ${appId}
APP_NAME = ${appName}
MARKETING_VERSION = ${version}
CURRENT_PROJECT_VERSION = ${version}
`,
);

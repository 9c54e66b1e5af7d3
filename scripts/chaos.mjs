// Whether a scan can get lost: npm run chaos [seed] [number of kills]. Fails where a promise is broken.
import { build, findBrowser, installPackages, run } from './set-up.mjs';

installPackages();
process.env.CHROMIUM = findBrowser();
if (!build()) process.exit(1);
const options = process.argv.slice(2);
process.exit(run('npx', ['--no-install', 'tsx', 'scripts/chaos/main.ts', ...options]) ? 0 : 1);

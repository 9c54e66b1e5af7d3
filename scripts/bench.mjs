// Whether the app is as fast as it promises: each figure beside its yardstick. Fails where a goal is missed.
import { build, findBrowser, installPackages, run } from './set-up.mjs';

installPackages();
process.env.CHROMIUM = findBrowser();
if (!build() || !build('bare-page')) process.exit(1);
process.exit(run('npx', ['--no-install', 'tsx', 'scripts/bench/main.ts']) ? 0 : 1);

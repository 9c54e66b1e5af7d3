// What a scan costs on the screen, for small and large tours side by side.
import { installPackages, run } from './set-up.mjs';

installPackages();
process.exit(run('npx', ['--no-install', 'tsx', 'scripts/bench/main.ts']) ? 0 : 1);

// Builds the app and lives a working day with it: the simulator is its back end and serves it.
import { build, installPackages, run } from './set-up.mjs';

installPackages();
if (!build()) process.exit(1);
run('npx', ['--no-install', 'tsx', 'simulator/main.ts']);

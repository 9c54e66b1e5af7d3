import { installPackages, run } from './set-up.mjs';

installPackages();
process.exit(run('npx', ['--no-install', 'ng', 'build']) ? 0 : 1);

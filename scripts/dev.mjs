// Lives a working day with the development build, which follows each edit of a file.
import { spawn } from 'node:child_process';
import { installPackages, run } from './set-up.mjs';

installPackages();
const simulator = ['--import', 'tsx', 'simulator/main.ts', 'http://127.0.0.1:4200'];
const day = spawn(process.execPath, simulator, { stdio: 'inherit' });
run('npx', ['--no-install', 'ng', 'serve']);
day.kill();

// Everything that has to hold before a change lands. Ends with one line that counts all tests. Given a file, its tests alone.
import { existsSync, mkdirSync, readFileSync, rmSync } from 'node:fs';
import { build, findBrowser, installPackages, installWebKitDriver, run } from './set-up.mjs';

installPackages();
const npx =
  (...command) =>
  () =>
    run('npx', ['--no-install', ...command]);

const files = process.argv.slice(2);
if (files.length) {
  const needBrowser = files[0].startsWith('e2e/');
  if (needBrowser) process.env.CHROMIUM = findBrowser();
  const test = needBrowser ? npx('playwright', 'test', ...files) : npx('vitest', 'run', ...files);
  process.exit((!needBrowser || build()) && test() ? 0 : 1);
}

process.env.CHROMIUM = findBrowser();
installWebKitDriver();
// The counts of an earlier run must not pass for this one's.
rmSync('test-results', { recursive: true, force: true });
mkdirSync('test-results');

const steps = [
  ['format', npx('prettier', '--check', '--log-level', 'warn', '.')],
  ['lint', npx('eslint', '.')],
  ['types', npx('tsc', '--noEmit')],
  ['rooms', npx('sheriff', 'verify')],
  [
    'unit tests',
    npx('vitest', 'run', '--reporter=default', '--reporter=json', '--outputFile=test-results/unit.json'),
  ],
  ['production build', build],
  ['end-to-end tests', npx('playwright', 'test')],
  ['working days with sudden ends', npx('tsx', 'scripts/chaos/main.ts', '1', '20')],
];

const failed = [];
for (const [name, act] of steps) {
  console.log(`\n== ${name}`);
  const start = Date.now();
  if (!act()) failed.push(name);
  console.log(`== ${name}: ${((Date.now() - start) / 1000).toFixed(1)} s`);
  // Without a build there is nothing to drive.
  if (failed.includes('production build')) break;
}

const report = (file) => (existsSync(file) ? JSON.parse(readFileSync(file, 'utf8')) : null);
const unit = report('test-results/unit.json');
const endToEnd = report('test-results/e2e.json');
const promises = report('test-results/chaos.json');
const passed =
  (unit?.numPassedTests ?? 0) +
  (endToEnd?.stats.expected ?? 0) +
  (endToEnd?.stats.flaky ?? 0) +
  (promises?.kept ?? 0);
const broken = (unit?.numFailedTests ?? 0) + (endToEnd?.stats.unexpected ?? 0) + (promises?.broken ?? 0);
if (failed.length) console.error(`\nFailed: ${failed.join(', ')}`);
console.log(`\n${passed} passed, ${broken} failed`);
process.exit(failed.length ? 1 : 0);

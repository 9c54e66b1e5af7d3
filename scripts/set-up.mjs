// What a fresh machine lacks: the packages, and for the tests a browser. Plain Node, as nothing is there yet.
import { execFileSync, spawnSync } from 'node:child_process';
import { existsSync, readFileSync, writeFileSync } from 'node:fs';
import { createHash } from 'node:crypto';

const stamp = 'node_modules/.installed';

export function run(command, args, options = {}) {
  const { status, error } = spawnSync(command, args, { stdio: 'inherit', ...options });
  if (error) throw error;
  return status === 0;
}

function giveUp(reason) {
  console.error(reason);
  process.exit(1);
}

/** Installs the packages unless those of this very lock file are there. */
export function installPackages() {
  const [major, minor] = process.versions.node.split('.').map(Number);
  const fits = major === 20 ? minor >= 19 : major > 22 || (major === 22 && minor >= 12);
  if (!fits) giveUp(`Node 20.19, 22.12 or newer is needed; this is ${process.version}.`);
  const wanted = createHash('sha256').update(readFileSync('package-lock.json')).digest('hex');
  if (existsSync(stamp) && readFileSync(stamp, 'utf8') === wanted) return;
  console.log('Installing the packages …');
  // Without a network npm would be silent for over a minute and end in a stack trace.
  const { error, stderr } = spawnSync('npm', ['ping', '--fetch-retries=0'], {
    encoding: 'utf8',
    timeout: 30_000,
  });
  if (error?.code === 'ETIMEDOUT' || stderr?.includes('error syscall'))
    giveUp("npm can't reach its registry. Is there a network, and does it need a proxy?");
  // Its warnings are about Node 20, on which all that is used here works.
  if (!run('npm', ['ci', '--loglevel=error'])) process.exit(1);
  writeFileSync(stamp, wanted);
}

/**
 * The production build. The builder cuts the first screen's code into some thirty files unless it may merge them
 * again; compressed one by one they are a tenth larger, and the phone asks for each.
 */
export function build(...options) {
  const env = { ...process.env, NG_BUILD_OPTIMIZE_CHUNKS: '1' };
  return run('npx', ['--no-install', 'ng', 'build', ...options], { env });
}

/** The shell kit's command line. Its own start refuses Node 20, on which everything behind it works. */
export function cap(args, options) {
  return run('node', ['-e', "require('@capacitor/cli').run()", 'cap', ...args], options);
}

function onPath(name) {
  try {
    return execFileSync('sh', ['-c', `command -v ${name}`], { encoding: 'utf8' }).trim();
  } catch {
    return null;
  }
}

/** Installs what is missing where Debian has it and this user may. */
function installed(what, find, ...packages) {
  const found = find();
  if (found || !onPath('apt-get') || process.getuid?.() !== 0) return found;
  console.log(`Installing Debian's ${what} …`);
  const quiet = { env: { ...process.env, DEBIAN_FRONTEND: 'noninteractive' } };
  run('apt-get', ['update', '-qq'], quiet);
  run('apt-get', ['install', '-y', '-qq', ...packages], quiet);
  return find();
}

/** The browser for the end-to-end tests: the one that CHROMIUM names, one on PATH, or Debian's own. */
export function findBrowser() {
  const given = process.env.CHROMIUM;
  if (given) {
    if (existsSync(given)) return given;
    giveUp(`CHROMIUM names ${given}, which is not there.`);
  }
  const find = () => ['chromium', 'chromium-browser', 'google-chrome'].map(onPath).find(Boolean);
  return (
    installed('chromium', find, 'chromium') ??
    giveUp('The tests need a Chromium: install one, or name it in the setting CHROMIUM=/path/to/chromium.')
  );
}

/** The command that drives the iPhone's engine, or null: Safari's own on a Mac, Debian's on a screen that nobody sees. */
export function findWebKitDriver() {
  if (onPath('safaridriver')) return ['safaridriver'];
  const isThere = ['WebKitWebDriver', 'xvfb-run'].every(onPath);
  return isThere ? ['xvfb-run', '-a', 'WebKitWebDriver'] : null;
}

/** The tests that need it are left out where it can't be had. */
export function installWebKitDriver() {
  if (installed('WebKit', findWebKitDriver, 'webkit2gtk-driver', 'xvfb', 'xauth')) return;
  console.warn("No WebKitWebDriver and no safaridriver: nothing is tested in the iPhone's engine.");
}

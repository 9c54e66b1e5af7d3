/*
 * Checks the Android and iOS projects as files on disk, without opening a page. The first test
 * runs a Capacitor sync, which copies the web build and the settings into both projects; the later
 * ones read these copies together with the committed manifests and project files. A finished build
 * in `dist/browser` and installed packages are needed even to load the tests, because the package
 * identifier and the plugin list are read at the top.
 */
import { execFileSync } from 'node:child_process';
import { existsSync, readFileSync } from 'node:fs';
import { getSupportedBrowsers } from '@angular/build/private';
import { expect, test } from '@playwright/test';
// @ts-expect-error It has no types.
import { JSDOM } from 'jsdom';
// @ts-expect-error It has no types.
import xcode from 'xcode';
// @ts-expect-error A plain script has no types.
import { cap } from '../scripts/set-up.mjs';
import { appVersion } from '../src/environments/version';

const android = 'android/app/src/main';
const ios = 'ios/App';
const read = (path: string) => readFileSync(path, 'utf8');
const json = (path: string) => JSON.parse(read(path));
const markup = (path: string): Document => new JSDOM(read(path), { contentType: 'text/xml' }).window.document;
const { packageIdentifier } = json('dist/browser/assets/config/auth0.json');
/**
 * A dependency counts as a plugin if its own package.json has a `capacitor` entry, so a newly
 * installed plugin is checked without being named here.
 */
const plugins = Object.keys(json('package.json').dependencies).filter(
  (name) => json(`node_modules/${name}/package.json`).capacitor,
);

// The later tests look at what the first one has brought.
test.describe.configure({ mode: 'serial' });

test('a sync brings the app and every plugin into both projects, and changes no committed file', () => {
  const committed = () => {
    // Lists tracked files and also new ones that git doesn't ignore, so a file that the sync adds
    // shows up as a difference.
    const files = execFileSync('git', ['ls-files', '-co', '--exclude-standard', 'android', 'ios']);
    // Git still lists a tracked file that has been deleted from the disk, and reading it would
    // throw.
    const present = files.toString().trim().split('\n').filter(existsSync);
    return Object.fromEntries(present.map((file) => [file, read(file)]));
  };
  const before = committed();
  expect(cap(['sync'], { stdio: 'ignore' })).toBe(true);
  expect(committed()).toEqual(before);

  expect(plugins).toContain('@capacitor/app');
  for (const plugin of plugins) {
    expect(read('android/capacitor.settings.gradle')).toContain(`/node_modules/${plugin}/android'`);
    expect(read(`${ios}/CapApp-SPM/Package.swift`)).toContain(`/node_modules/${plugin}"`);
  }
  for (const copy of [`${android}/assets/public`, `${ios}/App/public`])
    expect(read(`${copy}/index.html`)).toBe(read('dist/browser/index.html'));
});

test('the Android app asks for what it needs, takes the sign-in back and leaves nothing to a backup', () => {
  const manifest = markup(`${android}/AndroidManifest.xml`);
  const manifests = plugins.map((name) =>
    markup(`node_modules/${name}/android/src/main/AndroidManifest.xml`),
  );
  // The plugins' manifests are merged into the app's when it is built, so their permissions count
  // as well. Duplicates are kept: a permission declared in two manifests breaks the comparison
  // below.
  const permissions = [manifest, ...manifests].flatMap((one) => [...one.querySelectorAll('uses-permission')]);
  expect(permissions.map((one) => one.getAttribute('android:name')!.split('.').at(-1)).sort()).toEqual([
    'ACCESS_NETWORK_STATE',
    'CAMERA',
    'INTERNET',
    'VIBRATE',
  ]);

  const settings = json(`${android}/assets/capacitor.config.json`);
  expect(settings).toMatchObject({ appId: packageIdentifier, version: appVersion });
  // Single quotes are meant here: the manifest holds this placeholder literally, and Gradle puts
  // the application id in its place.
  expect(manifest.querySelector('data')!.getAttribute('android:scheme')).toBe('${applicationId}');

  expect(manifest.querySelector('application')!.getAttribute('android:allowBackup')).toBe('false');
  const kept = [...markup(`${android}/res/xml/data_extraction_rules.xml`).querySelectorAll('exclude')];
  expect(kept.map((one) => one.getAttribute('domain'))).toContain('root');
  expect(read(`${android}/res/xml/network_security_config.xml`)).not.toContain('"true"');
});

test('the iOS project finds its files, explains the camera and takes the sign-in back', () => {
  const { PBXFileReference: files } = xcode.project(`${ios}/App.xcodeproj/project.pbxproj`).parseSync().hash
    .project.objects;
  // The parser leaves the quotes in the values, hence the quoted key. Files of other source trees,
  // such as build products, have no folder here and are skipped.
  const folders: Record<string, string> = { '"<group>"': `${ios}/App`, SOURCE_ROOT: ios };
  const missing = (Object.values(files) as { path?: string; sourceTree: string }[])
    .filter(({ path, sourceTree }) => path && folders[sourceTree])
    .map(({ path, sourceTree }) => `${folders[sourceTree]}/${path}`)
    .filter((path) => !existsSync(path));
  expect(missing).toEqual([]);

  const keys = [...markup(`${ios}/App/Info.plist`).querySelectorAll('key')];
  const asked = keys.filter((key) => key.textContent!.endsWith('UsageDescription'));
  expect(asked.map((key) => key.textContent)).toEqual(['NSCameraUsageDescription']);
  expect(read(`${ios}/App/pl.lproj/InfoPlist.strings`)).toContain('"NSCameraUsageDescription" = ');

  // In a plist the value is the element after its key. Here it is the array, whose whole text must
  // be the one placeholder, so a second scheme would fail.
  const scheme = keys.find((key) => key.textContent === 'CFBundleURLSchemes')!.nextElementSibling!;
  expect(scheme.textContent!.trim()).toBe('$(PRODUCT_BUNDLE_IDENTIFIER)');
  const settings = read('ios/app.xcconfig');
  // The line break ends the value; without it 1.2 would also be found in 1.20.
  expect(settings).toContain(`PRODUCT_BUNDLE_IDENTIFIER = ${packageIdentifier}\n`);
  expect(settings).toContain(`MARKETING_VERSION = ${appVersion}\n`);
});

test('no phone installs an app that it can not start, and an old Android web view says so', () => {
  const browsers = getSupportedBrowsers('.', console as never);
  // An entry can be a range: "ios_saf 16.4-16.5" counts as 16.4. With no entry for the name the
  // result is Infinity, which fails the comparisons.
  const lowest = (name: string) =>
    Math.min(
      ...browsers.filter((one) => one.startsWith(`${name} `)).map((one) => parseFloat(one.split(' ')[1])),
    );
  const targets = read(`${ios}/App.xcodeproj/project.pbxproj`).match(
    /(?<=IPHONEOS_DEPLOYMENT_TARGET = )[\d.]+/g,
  );
  // Each build configuration names its own target, and the set folds equal ones into one. The
  // comparison is by text: a lowest version of 17.0 becomes "17", so the project has to write it
  // that way.
  expect(new Set(targets)).toEqual(new Set([`${lowest('ios_saf')}`]));

  const settings = json(`${android}/assets/capacitor.config.json`);
  expect(settings.android.minWebViewVersion).toBe(lowest('chrome'));
  expect(existsSync(`${android}/assets/public/${settings.server.errorPath}`)).toBe(true);
  expect(json(`${ios}/App/capacitor.config.json`).server.errorPath).toBeUndefined();
});

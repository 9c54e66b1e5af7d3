// Draws the pictures of the phone's projects anew, from the app's icon.
import { readFileSync, writeFileSync } from 'node:fs';
import { chromium } from '@playwright/test';
import { findBrowser, run } from './set-up.mjs';

const icon = 'public/assets/images/icon.svg';
const android = 'android/app/src/main/res';
const ios = 'ios/App/App/Assets.xcassets';

const drawing = readFileSync(icon, 'utf8');
const ground = /fill="(#\w+)"/.exec(drawing)[1];

run('npx', ['--yes', 'svg2vectordrawable@2.9.1', '-i', icon, '-o', `${android}/drawable/icon.xml`]);
writeFileSync(
  `${android}/values/colors.xml`,
  `<resources>\n    <color name="icon_ground">${ground}</color>\n</resources>\n`,
);

const browser = await chromium.launch({ executablePath: findBrowser() });
const page = await browser.newPage();
async function draw(size, background, path) {
  await page.setViewportSize({ width: size, height: size });
  await page.setContent(`<body style="margin: 0; background: ${background}">${drawing}`);
  await page.screenshot({ path });
}
// The phone rounds the corners itself.
await draw(1024, ground, `${ios}/AppIcon.appiconset/icon.png`);
await draw(3 * 96, '#fff', `${ios}/Splash.imageset/icon.png`);
await browser.close();

import { test as base, type Locator, type Page } from '@playwright/test';
import { mkdirSync } from 'node:fs';
import bwipjs from 'bwip-js/node';
import type { PersonKey as Person } from '../simulator/identity/people';
import { type Simulator, startSimulator } from '../simulator/simulator';
import { symbology } from '../simulator/pages/printed';
import { Switches } from '../simulator/switches/client';

export { expect } from '@playwright/test';
export type { Person };
export { Switches };
/** Texts of the printed QR codes, for `holdCode`; a container's code is its number. */
export { cockpitCode, placeCode, vehicleCode } from '../simulator/pages/printed';

/** Leaves a valid sign-in in the phone's storage, as one of an earlier run, before the app loads. */
export async function storeSignIn(
  page: Page,
  simulator: Simulator,
  person: Person,
  seconds?: number,
): Promise<void> {
  const issued = await new Switches(simulator.serverUrl).token(person, seconds);
  const { access_token, refresh_token, id_token, expires_in, profile, session } = issued;
  // The provider knows the person too, or the silent renewal would fail.
  await page.context().addCookies([{ name: 'session', value: session, url: simulator.serverUrl }]);
  const entries = {
    AccessToken: access_token,
    RefreshToken: refresh_token,
    IdToken: id_token,
    TokenExpiresAt: Date.now() + expires_in * 1000,
    UserId: profile['user_id'],
    Username: profile['username'],
    UserInfo: JSON.stringify({
      displayName: profile['name'],
      email: profile['email'],
      firstName: profile['given_name'],
      lastName: profile['family_name'],
      nickName: profile['nickname'],
      picture: profile['picture'],
    }),
  };
  // Any file of the app's origin will do to reach its storage without starting the app.
  await page.goto(`${simulator.appUrl}/assets/config/app.json`);
  await page.evaluate((values) => {
    for (const [name, value] of Object.entries(values))
      localStorage.setItem(`vexo/vexo/Authentication::${name}`, JSON.stringify(value));
    // What an earlier run has put there would count more.
    indexedDB.deleteDatabase('signIn');
  }, entries);
}

/** An entry of the phone's storage, as it lies there when the driver puts the phone away. */
export async function stored<Entry = Record<string, unknown>>(page: Page, entry: string): Promise<Entry> {
  return page.evaluate((name) => {
    dispatchEvent(new Event('pagehide'));
    return JSON.parse(localStorage.getItem(name) ?? '{}');
  }, entry);
}

/** Changes the deployment's settings for the app. To be called before it loads. */
export async function configure(page: Page, settings: object): Promise<void> {
  await page.route('**/assets/config/app.json', async (route) => {
    const response = await route.fetch();
    await route.fulfill({ json: { ...(await response.json()), ...settings } });
  });
}

/** The long way: chooses the person on the identity provider's page, which the app has opened. */
export async function chooseAtProvider(page: Page, person: Person): Promise<void> {
  await page.locator(`button[name="person"][value="${person}"]`).click();
}

/** The page that the driver sees. The frame keeps the earlier ones, hidden. */
export const shownPage = (page: Page): Locator => page.locator('.ion-page:not(.ion-page-hidden)').last();

/**
 * The tests tap faster than any finger, and the app would take two taps in one place for a glove's double tap. So that
 * it sees a driver's pace, each tap seems to come a second later than it does. To be called before the app loads.
 */
export async function tapLikeDriver(page: Page): Promise<void> {
  await page.addInitScript(() => {
    let later = 0;
    addEventListener('pointerdown', () => (later += 1000), { capture: true });
    addEventListener(
      'click',
      (event) => Object.defineProperty(event, 'timeStamp', { value: event.timeStamp + later }),
      { capture: true },
    );
  });
}

/** Puts a camera before the app that shows what `holdCode` holds up. To be called before the app loads. */
export async function installCamera(page: Page): Promise<void> {
  await page.addInitScript(() => {
    const canvas = document.createElement('canvas');
    canvas.width = 640;
    canvas.height = 480;
    const context = canvas.getContext('2d')!;
    let held: ImageBitmap | null = null;
    let spoilt: Spoilt = {};
    const draw = () => {
      context.fillStyle = '#bbb';
      context.fillRect(0, 0, 640, 480);
      if (held) {
        const left = (640 - held.width) / 2;
        context.filter = `blur(${spoilt.blurred ?? 0}px)`;
        context.drawImage(held, left, (480 - held.height) / 2 + (spoilt.lowered ?? 0));
        context.filter = 'none';
        context.fillRect(left, 0, held.width * (spoilt.covered ?? 0), 480);
      }
      // A canvas hands out a frame only when something on it has changed.
      context.fillRect(0, 0, 1 + (Date.now() % 2), 1);
    };
    const camera = {
      stream: null as MediaStream | null,
      async hold(png: string | null, how: Spoilt) {
        const bytes = png && Uint8Array.from(atob(png), (char) => char.charCodeAt(0));
        held = bytes ? await createImageBitmap(new Blob([bytes], { type: 'image/png' })) : null;
        spoilt = how;
        draw();
      },
    };
    Object.assign(window, { testCamera: camera });
    let timer: ReturnType<typeof setInterval> | undefined;
    Object.defineProperty(navigator, 'mediaDevices', {
      value: {
        getUserMedia: async () => {
          clearInterval(timer);
          timer = setInterval(draw, 50);
          camera.stream = canvas.captureStream(20);
          return camera.stream;
        },
        enumerateDevices: async () => [{ kind: 'videoinput', deviceId: 'test', groupId: '', label: 'Test' }],
        getSupportedConstraints: () => ({ facingMode: true }),
        addEventListener: () => undefined,
        removeEventListener: () => undefined,
      },
    });
  });
}

/** How badly a code can be seen. */
export interface Spoilt {
  /** The part of its width under a thumb. */
  covered?: number;
  /** In pixels. */
  blurred?: number;
  /** Pixels below the middle: from 240 on it lies outside the strip that the driver sees. */
  lowered?: number;
}

/** Holds a printed code before the camera until the next call; null takes it away. */
export async function holdCode(page: Page, text: string | null, spoilt: Spoilt = {}): Promise<void> {
  const png = text && (await bwipjs.toBuffer({ text, ...looks[symbology(text)] })).toString('base64');
  await page.evaluate(
    ([data, how]) =>
      (
        window as never as { testCamera: { hold(png: string | null, how: Spoilt): Promise<void> } }
      ).testCamera.hold(data, how),
    [png, spoilt] as const,
  );
}

const paper = { backgroundcolor: 'FFFFFF', padding: 10 };
const looks = {
  code128: { bcid: 'code128', scale: 2, height: 25, ...paper },
  // The longest, a storage place's, has to fit into the strip that the scanner looks at.
  qrcode: { bcid: 'qrcode', scale: 2, ...paper },
};

const sizes = { small: { width: 360, height: 640 }, large: { width: 412, height: 915 } };

/** A phone-sized picture below test-results/pictures, to be looked at. */
export async function picture(page: Page, name: string, size: keyof typeof sizes = 'large'): Promise<void> {
  mkdirSync('test-results/pictures', { recursive: true });
  await page.setViewportSize(sizes[size]);
  await page.screenshot({ path: `test-results/pictures/${name}.png` });
}

interface Fixtures {
  /** A back end of this test's own, with a fresh morning. */
  simulator: Simulator;
  switches: Switches;
  /** Opens the app as somebody with a stored sign-in, a test camera before it. */
  openAs: (person: Person, path?: string) => Promise<void>;
}

export const test = base.extend<Fixtures>({
  page: async ({ page }, use) => {
    await tapLikeDriver(page);
    await use(page);
  },
  simulator: async ({}, use) => {
    const simulator = await startSimulator({ port: 0 });
    await use(simulator);
    await simulator.close();
  },
  switches: async ({ simulator }, use) => use(new Switches(simulator.serverUrl)),
  openAs: async ({ page, simulator }, use) => {
    await use(async (person, path = '/') => {
      await installCamera(page);
      await storeSignIn(page, simulator, person);
      await page.goto(simulator.appUrl + path);
    });
  },
});

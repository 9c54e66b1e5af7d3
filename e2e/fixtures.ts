import { test as base, type Locator, type Page } from '@playwright/test';
import { mkdirSync } from 'node:fs';
import bwipjs from 'bwip-js/node';
import { type Simulator, startSimulator } from '../simulator/simulator';

export { expect } from '@playwright/test';

export type Person = 'fahrer' | 'hilfsfahrer' | 'logistik' | 'gast';

/** Orders to the simulator, over HTTP, so that they also work on one that runs elsewhere. */
export class Switches {
  constructor(private readonly serverUrl: string) {}

  private async order<Answer>(name: string, body: object): Promise<Answer> {
    const response = await fetch(`${this.serverUrl}/switches/${name}`, {
      method: 'POST',
      body: JSON.stringify(body),
    });
    if (!response.ok) throw new Error(`switch ${name}: ${response.status} ${await response.text()}`);
    return response.json() as Promise<Answer>;
  }

  token(person: Person, seconds = 86_400) {
    return this.order<{
      access_token: string;
      id_token: string;
      expires_in: number;
      profile: Record<string, string>;
    }>('token', { person, seconds });
  }
}

/** Leaves a valid sign-in in the phone's storage, as one of an earlier run, before the app loads. */
export async function storeSignIn(page: Page, simulator: Simulator, person: Person): Promise<void> {
  const { access_token, id_token, expires_in, profile } = await new Switches(simulator.serverUrl).token(
    person,
  );
  const entries = {
    AccessToken: access_token,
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
  }, entries);
}

/** The page that the driver sees. The frame keeps the earlier ones, hidden. */
export const shownPage = (page: Page): Locator => page.locator('.ion-page:not(.ion-page-hidden)').last();

/** Puts a camera before the app that shows what `holdCode` holds up. To be called before the app loads. */
export async function installCamera(page: Page): Promise<void> {
  await page.addInitScript(() => {
    const canvas = document.createElement('canvas');
    canvas.width = 640;
    canvas.height = 480;
    const context = canvas.getContext('2d')!;
    let held: ImageBitmap | null = null;
    const draw = () => {
      context.fillStyle = '#bbb';
      context.fillRect(0, 0, 640, 480);
      if (held) context.drawImage(held, (640 - held.width) / 2, (480 - held.height) / 2);
      // A canvas hands out a frame only when something on it has changed.
      context.fillRect(0, 0, 1 + (Date.now() % 2), 1);
    };
    const camera = {
      async hold(png: string | null) {
        held = png ? await createImageBitmap(await (await fetch(png)).blob()) : null;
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
          return canvas.captureStream(20);
        },
        enumerateDevices: async () => [{ kind: 'videoinput', deviceId: 'test', groupId: '', label: 'Test' }],
        getSupportedConstraints: () => ({ facingMode: true }),
        addEventListener: () => undefined,
        removeEventListener: () => undefined,
      },
    });
  });
}

/** Holds a printed code before the camera until the next call; null takes it away. */
export async function holdCode(page: Page, text: string | null, kind: 'code128' | 'qrcode' = 'code128') {
  const png =
    text === null
      ? null
      : await bwipjs.toBuffer({
          bcid: kind,
          text,
          scale: 2,
          ...(kind === 'code128' ? { height: 25 } : {}),
          backgroundcolor: 'FFFFFF',
          padding: 10,
        });
  await page.evaluate(
    (data) =>
      (window as never as { testCamera: { hold(png: string | null): Promise<void> } }).testCamera.hold(data),
    png && `data:image/png;base64,${png.toString('base64')}`,
  );
}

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

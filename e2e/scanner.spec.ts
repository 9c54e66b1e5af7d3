import type { Page } from '@playwright/test';
import { keepTour, loadTour, speakPolish, tap } from './driver';
import { type Spoilt, expect, holdCode, picture, placeCode, shownPage, test, vehicleCode } from './fixtures';
import { putRecordingShell } from './recording-shell';

/** A code that leads to no other page. */
const cockpit = (id: string) =>
  JSON.stringify({ type: 'FAHRZEUG-COCKPIT', data: JSON.stringify({ fahrzeug_id: id }) });

/** What the scanner has handed on, in its order. */
function scansOf(page: Page): string[] {
  const scans: string[] = [];
  page.on('console', (message) => {
    const [, scan] = /^Scanner.service :: Scan (.*)/s.exec(message.text()) ?? [];
    if (scan) scans.push(scan);
  });
  return scans;
}

const cameraRuns = (page: Page) =>
  page.evaluate(() => (window as never as { testCamera: { stream: MediaStream } }).testCamera.stream.active);

const button = (page: Page, name: string | RegExp) => shownPage(page).getByRole('button', { name });

test('two codes in quick succession come in their order, and one held for 10 s comes once', async ({
  page,
  openAs,
}) => {
  const scans = scansOf(page);
  await openAs('fahrer');
  await holdCode(page, cockpit('1'));
  await expect.poll(() => scans, { intervals: [50] }).toHaveLength(1);
  // The scanner still rests after the first one.
  await holdCode(page, cockpit('2'));
  await page.waitForTimeout(10_000);
  expect(scans).toEqual([cockpit('1'), cockpit('2')]);
});

test("after its list of tours was closed a vehicle's code counts once it was away, or when the driver taps the button", async ({
  page,
  openAs,
}) => {
  await openAs('fahrer');
  await holdCode(page, placeCode('W10-A1'));
  await expect(shownPage(page).getByText('scanne den Fahrzeug QR-Code')).toBeVisible();
  await holdCode(page, vehicleCode('HH-WX 105'));
  const closeList = async () => {
    await page.waitForURL(/dialoge\/fahrzeug/);
    await page.goBack();
    await expect(button(page, 'Scanner stoppen')).toBeVisible();
    // The code is still before the camera.
    await page.waitForTimeout(2000);
    await expect(page).toHaveURL(/\/home$/);
  };
  await closeList();
  await holdCode(page, null);
  await page.waitForTimeout(1500);
  await holdCode(page, vehicleCode('HH-WX 105'));
  await closeList();
  await button(page, 'Scanner stoppen').click();
  await button(page, 'Scanner starten').click();
  await page.waitForURL(/dialoge\/fahrzeug/);
});

test("the vehicle's code that has led to the question for a storage place is no wrong answer to it", async ({
  page,
  openAs,
  switches,
}) => {
  await loadTour(switches, 'T100');
  await switches.commandAs('fahrer', 'touren/starten', { tour_id: 'T100' });
  await switches.commandAs('fahrer', 'touren/ankommen', { tour_id: 'T100', standort_id: 'HL' });
  await keepTour(page, switches, {
    tourFahrzeug: { tour_id: 'T100' },
    werk: { standortId: 'HL', werkId: 'L21' },
  });
  await openAs('fahrer');
  await holdCode(page, vehicleCode('HH-WX 101'));
  await button(page, /Shuttle Lübeck/).click();
  await page.waitForURL(/kein-lagerplatz-gescannt/);
  await expect(button(page, 'Scanner stoppen')).toBeVisible();
  await page.waitForTimeout(2000);
  await expect(shownPage(page).getByRole('alert')).toHaveCount(0);
  await holdCode(page, placeCode('L21-01'));
  await tap(page, 'Weiter');
});

test('a code under a thumb, out of focus, out of sight or of another length gives no number', async ({
  page,
  openAs,
}) => {
  const scans = scansOf(page);
  await openAs('fahrer');
  await expect(button(page, 'Scanner stoppen')).toBeVisible();
  // Before the first tap browsers play silent films only; the test's own access to the page counts as a tap.
  await expect(page.locator('app-camera-strip video')).toHaveJSProperty('muted', true);
  const held: [number: string, spoilt: Spoilt][] = [
    ['100001', { covered: 0.5 }],
    ['100001', { covered: 0.2 }],
    ['100001', { blurred: 6 }],
    ['100001', { lowered: 240 }],
    ['10000', {}],
    ['1000011', {}],
  ];
  for (const [number, spoilt] of held) {
    await holdCode(page, number, spoilt);
    await page.waitForTimeout(1000);
  }
  expect(scans).toEqual([]);
  await holdCode(page, '100001');
  await expect.poll(() => scans).toEqual(['100001']);
});

test("a phone that can't hand the camera's pictures to another thread still reads codes", async ({
  page,
  openAs,
}) => {
  await page.addInitScript(() => {
    const { postMessage } = Worker.prototype;
    Worker.prototype.postMessage = function (message: object, ...rest: never[]) {
      if ('frame' in message) throw new DOMException('It could not be cloned.', 'DataCloneError');
      postMessage.call(this, message, ...rest);
    };
  });
  const scans = scansOf(page);
  await openAs('fahrer');
  await holdCode(page, '100001');
  await expect.poll(() => scans).toEqual(['100001']);
});

test('the camera comes back when it was taken away and after the background', async ({ page, openAs }) => {
  const scans = scansOf(page);
  await openAs('fahrer');
  await holdCode(page, cockpit('1'));
  await expect.poll(() => scans).toHaveLength(1);

  await page.evaluate(() => {
    const { stream } = (window as never as { testCamera: { stream: MediaStream } }).testCamera;
    for (const track of stream.getTracks()) {
      track.stop();
      // A track that the app itself stops says nothing.
      track.dispatchEvent(new Event('ended'));
    }
  });
  await holdCode(page, cockpit('2'));
  // Sooner than a camera that has stopped sending pictures is given up.
  await expect.poll(() => scans, { timeout: 3500 }).toHaveLength(2);

  const hide = (hidden: boolean) =>
    page.evaluate((value) => {
      Object.defineProperty(document, 'hidden', { value, configurable: true });
      document.dispatchEvent(new Event('visibilitychange'));
    }, hidden);
  await hide(true);
  expect(await cameraRuns(page)).toBe(false);
  await hide(false);
  await holdCode(page, cockpit('3'));
  await expect.poll(() => scans).toHaveLength(3);
});

test('the light is offered where the camera has one, and a stopped scanner puts the camera away', async ({
  page,
  openAs,
}) => {
  await page.addInitScript(() => {
    const lit: unknown[] = [];
    Object.assign(window, { lit });
    Object.assign(MediaStreamTrack.prototype, {
      getCapabilities: () => ({ torch: true }),
      applyConstraints: async ({ advanced }: MediaTrackConstraints) => void lit.push(advanced),
    });
  });
  await openAs('fahrer');
  const light = page.getByRole('button', { name: 'Licht' });
  await light.click();
  await expect(light).toHaveAttribute('aria-pressed', 'true');
  expect(await page.evaluate(() => (window as never as { lit: unknown[] }).lit)).toEqual([[{ torch: true }]]);
  await picture(page, 'scanner-light', 'small');

  await button(page, 'Scanner stoppen').click();
  await expect(page.locator('app-camera-strip')).toHaveCount(0);
  await expect.poll(() => cameraRuns(page)).toBe(false);
  await button(page, 'Scanner starten').click();
  await expect.poll(() => cameraRuns(page)).toBe(true);
});

test('a refused camera is explained in the language of the driver', async ({ page, openAs }) => {
  await page.addInitScript(() => {
    const refuse = async () => {
      throw new DOMException('Permission denied', 'NotAllowedError');
    };
    addEventListener('DOMContentLoaded', () =>
      Object.assign(navigator.mediaDevices, { getUserMedia: refuse }),
    );
  });
  await openAs('fahrer');
  await expect(shownPage(page).getByRole('alert')).toContainText('Die Kamera ist gesperrt.');
  await expect(button(page, 'Scanner starten')).toBeVisible();
  await expect(page.locator('app-camera-strip')).toHaveCount(0);

  await speakPolish(page);
  await button(page, 'Włącz skaner').click();
  await expect(shownPage(page).getByRole('alert')).toContainText('Aparat jest zablokowany.');
});

test('a camera that shows its picture and hands none to the scanner is no secret', async ({
  page,
  openAs,
}) => {
  await page.addInitScript(() => {
    const createImageBitmap = () =>
      Promise.reject(new DOMException('There is no frame.', 'InvalidStateError'));
    Object.assign(window, { VideoFrame: undefined, createImageBitmap });
  });
  await openAs('fahrer');
  const reason = shownPage(page).getByRole('alert');
  await expect(reason).toContainText('Die Kamera startet nicht.', { timeout: 15_000 });
  await expect(button(page, 'Scanner starten')).toBeVisible();
});

test('after "Allow" the scanner reads codes, though the question has paused the app', async ({
  page,
  openAs,
}) => {
  const scans = scansOf(page);
  const shell = await putRecordingShell(page);
  await page.addInitScript(() => {
    const allowed = new Promise((allow) => Object.assign(window, { allow }));
    addEventListener('DOMContentLoaded', () => {
      const { getUserMedia } = navigator.mediaDevices;
      Object.assign(navigator.mediaDevices, { getUserMedia: () => allowed.then(() => getUserMedia()) });
    });
  });
  await openAs('fahrer');
  await page.locator('app-camera-strip').waitFor();
  await shell.pause();
  await page.evaluate(() => (window as never as { allow(): void }).allow());
  await shell.resume();
  await holdCode(page, cockpit('1'));
  await expect.poll(() => scans).toEqual([cockpit('1')]);
});

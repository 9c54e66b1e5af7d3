/*
 * Tests the tools that other tests build on: the served app with its second origin, the test
 * camera, the page of codes and the fault that cuts a line. Pictures are taken in the browser and
 * decoded here in Node, so the app's own scanner has no part in the result.
 */
import { readFileSync } from 'node:fs';
import { prepareZXingModule, readBarcodes } from 'zxing-wasm/reader';
import { expect, holdCode, placeCode, test } from './fixtures';

test('serves the app with its own deployment files, and another origin answers', async ({
  page,
  simulator,
  openAs,
}) => {
  await openAs('fahrer', '/some/deep/page');
  await expect(page).toHaveTitle('Vexo Container');
  const zugriff = await page.evaluate(async () => {
    // The token is stored as JSON and has to be parsed before it goes into the header. An
    // Authorization header to another origin makes the browser ask for permission first, so this
    // fails if that origin doesn't grant it.
    const { apiUrl } = await (await fetch('/assets/config/app.json')).json();
    const token = JSON.parse(localStorage.getItem('vexo/vexo/Authentication::AccessToken')!);
    const headers = { Authorization: `Bearer ${token}` };
    return (await fetch(`${apiUrl}/vexo/api/logistik-stamm/query/zugriff`, { headers })).json();
  });
  expect(simulator.serverUrl).not.toBe(simulator.appUrl);
  expect(zugriff).toMatchObject({ ist_fahrer: true, mitarbeiter_vorname: 'Jonas' });
});

// Runs before the tests, as the first readBarcodes needs the module. Without the binary from the
// disk the library would load it over the network.
prepareZXingModule({
  overrides: {
    wasmBinary: readFileSync('node_modules/zxing-wasm/dist/reader/zxing_reader.wasm').buffer as ArrayBuffer,
  },
});

test('the test camera shows a held code so that the decoder reads it', async ({ page, openAs }) => {
  await openAs('fahrer');
  const frame = () =>
    page.evaluate(async () => {
      const video = document.createElement('video');
      video.srcObject = await navigator.mediaDevices.getUserMedia({ video: true });
      await video.play();
      // Drawing before a frame has been presented could give an empty canvas.
      await new Promise((resolve) => video.requestVideoFrameCallback(resolve));
      const canvas = new OffscreenCanvas(video.videoWidth, video.videoHeight);
      canvas.getContext('2d')!.drawImage(video, 0, 0);
      const bytes = await (await canvas.convertToBlob()).arrayBuffer();
      // The result of evaluate is serialised on its way to Node, so the bytes travel as plain
      // numbers and are packed again in read.
      return [...new Uint8Array(bytes)];
    });
  const read = async () =>
    (await readBarcodes(new Uint8Array(await frame()))).map((code) => `${code.format} ${code.text}`);

  // Nothing is read before a code is held, so the results below come from holdCode. Digits appear
  // as a bar code with their leading zeros, JSON as a QR code.
  expect(await read()).toEqual([]);
  await holdCode(page, '00012345');
  expect(await read()).toEqual(['Code128 00012345']);
  await holdCode(page, '{"type":"WERK","data":"{}"}');
  expect(await read()).toEqual(['QRCode {"type":"WERK","data":"{}"}']);
});

test('a bar code and a QR code of the page of codes can be read from the screen', async ({
  page,
  simulator,
}) => {
  await page.setViewportSize({ width: 1000, height: 1000 });
  await page.goto(`${simulator.serverUrl}/codes`);
  const read = async (tile: string) => {
    await page.getByText(tile, { exact: true }).click();
    const codes = await readBarcodes(new Uint8Array(await page.screenshot()));
    // The second click takes back the first, so the next tile starts from the same view.
    await page.getByText(tile, { exact: true }).click();
    return codes.map((code) => code.text);
  };
  expect(await read('100001')).toEqual(['100001']);
  expect(await read('W10-A1')).toEqual([placeCode('W10-A1')]);
});

test('a line that breaks after the work is done looks broken to the app, and is one request', async ({
  page,
  simulator,
  switches,
}) => {
  // A plain file of the app's origin: the app doesn't start, and no commands of its own get into
  // the log.
  await page.goto(`${simulator.appUrl}/assets/config/app.json`);
  const { access_token } = await switches.token('fahrer');
  // fetch rejects when the line breaks but not for an error status, so 'no answer' can't be
  // mistaken for a refusal by the server.
  const post = (path: string) =>
    page.evaluate(
      ([url, token]) =>
        fetch(url, { method: 'POST', headers: { Authorization: `Bearer ${token}` }, body: '{}' }).then(
          (response) => response.status,
          () => 'no answer',
        ),
      [`${simulator.serverUrl}/vexo/api/logistik/command/${path}`, access_token],
    );
  // The fault is used up by one request. If the browser repeated it, the repetition would be a
  // further entry in the log, for which the wait of 500 ms leaves time.
  await switches.disturb({ path: 'touren/check', cut: 'after', times: 1 });

  expect(await post('touren/bemerkung')).toBe(200);
  expect(await post('touren/check')).toBe('no answer');
  await page.waitForTimeout(500);
  expect((await switches.commands()).map(({ path, outcome }) => `${path} ${outcome}`)).toEqual([
    'touren/bemerkung answered',
    'touren/check cut',
  ]);
});

/*
 * Plays the driver who looks for an app update, against a recorded phone shell whose LiveUpdate
 * answers the tests script. An update reaches the dialog either from the menu or, with
 * `lumoAutoUpdate`, right at the start. The tests then compare what the driver sees with the
 * plugin calls that the shell has recorded. The shell and the configuration are put in before
 * `openAs`, since the shell has to be there when the app loads, while `shell.answer` changes an
 * answer later in the running app.
 */
import type { Page } from '@playwright/test';
import { backKey } from './driver';
import { configure, expect, picture, shownPage, test } from './fixtures';
import { putRecordingShell } from './recording-shell';

const dialog = (page: Page) => page.locator('app-update-modal');
const button = (page: Page, name: string) => dialog(page).getByRole('button', { name });

async function lookForUpdates(page: Page) {
  await shownPage(page).getByRole('button', { name: 'Menü' }).click();
  await page.getByRole('navigation').getByRole('button', { name: 'Nach Updates suchen' }).click();
}

test('the driver hears that there is no update, and that the check failed', async ({ page, openAs }) => {
  const shell = await putRecordingShell(page);
  await openAs('fahrer');
  await lookForUpdates(page);
  await expect(page.locator('ion-toast')).toContainText('Kein Update verfügbar.');
  // Waits until the first toast has gone. Otherwise two toasts could stand side by side, and the
  // locator below would no longer match a single element.
  await expect(page.locator('ion-toast')).toHaveCount(0);
  await shell.answer('LiveUpdate.fetchLatestBundle', 'failure');
  await page.getByRole('navigation').getByRole('button', { name: 'Nach Updates suchen' }).click();
  await expect(page.locator('ion-toast')).toContainText('Die Suche nach Updates ist fehlgeschlagen.');
  await expect(dialog(page)).toHaveCount(0);
});

test('an update that waits at the start is offered in place of scanning', async ({ page, openAs }) => {
  await putRecordingShell(page, 'android', {
    'LiveUpdate.getCurrentBundle': { bundleId: 'now' },
    'LiveUpdate.fetchLatestBundle': { bundleId: 'new' },
  });
  await configure(page, { lumoAutoUpdate: true });
  await openAs('fahrer');
  await expect(button(page, 'Ok, Update starten')).toBeVisible({ timeout: 15_000 });
  // Time for a camera that nobody has stopped.
  await page.waitForTimeout(1000);
  await expect(page.locator('app-camera-strip')).toHaveCount(0);
});

test('an update is downloaded after a first failure, and the app starts on it', async ({ page, openAs }) => {
  const latest = { bundleId: 'new', downloadUrl: 'https://updates.example/new', signature: 'signed' };
  const shell = await putRecordingShell(page, 'android', {
    'LiveUpdate.getCurrentBundle': { bundleId: 'now' },
    'LiveUpdate.getDownloadedBundles': { bundleIds: ['old', 'now'] },
    'LiveUpdate.fetchLatestBundle': latest,
    'LiveUpdate.downloadBundle': 'pending',
  });
  // Keeps the calls that change something. The pattern is case-sensitive, so
  // `getDownloadedBundles` with its capital D is left out.
  const calls = async () =>
    (await shell.calls()).filter(({ method }) => /deleteB|downloadB|setNext|reload/.test(method));
  await openAs('fahrer', '/container-info');
  await lookForUpdates(page);
  await expect(dialog(page)).toContainText('Es steht ein neues Update zur Verfügung.');
  await picture(page, 'update-offered');
  // The offer has no "no": the driver presses the phone's back key, and not only once.
  await backKey(page);
  await backKey(page);
  // Time for a page that would open below it, with its camera.
  await page.waitForTimeout(1000);
  await expect(page).toHaveURL(/container-info$/);
  await expect(page.locator('app-camera-strip')).toHaveCount(0);

  await button(page, 'Ok, Update starten').click();
  await expect(dialog(page)).toContainText('Die App wird heruntergeladen');
  // The plugin reports a fraction: 0.424 is 42.4 percent, and the dialog shows 42%.
  await shell.downloaded(0.424);
  await expect(dialog(page)).toContainText('42%');
  await picture(page, 'update-downloading');
  // The download call is still waiting and looks at its answer again every 20 ms, so this makes
  // the call already under way fail.
  await shell.answer('LiveUpdate.downloadBundle', 'failure');
  await expect(dialog(page).getByRole('alert')).toContainText('Das Update hat nicht geklappt.');
  await picture(page, 'update-failed', 'small');
  await backKey(page);
  await expect(dialog(page)).toHaveCount(0);
  const search = page.getByRole('navigation').getByRole('button', { name: 'Nach Updates suchen' });
  // The answer is still "failure", so this second attempt fails as well; it is closed with the
  // button instead of the back key.
  await search.click();
  await button(page, 'Ok, Update starten').click();
  await button(page, 'Schließen').click();
  await expect(dialog(page)).toHaveCount(0);
  expect((await calls()).map(({ method }) => method)).not.toContain('LiveUpdate.setNextBundle');

  await shell.answer('LiveUpdate.downloadBundle', {});
  await search.click();
  await button(page, 'Ok, Update starten').click();
  await expect(dialog(page)).toHaveCount(0);
  const { bundleId, downloadUrl: url, signature } = latest;
  // The failed attempts have left calls too, so the last four are compared. Of the downloaded
  // bundles "old" is deleted while the running one, "now", stays, and `reload` comes after the new
  // bundle has been set as the next one.
  expect((await calls()).slice(-4)).toEqual([
    { method: 'LiveUpdate.deleteBundle', options: { bundleId: 'old' } },
    { method: 'LiveUpdate.downloadBundle', options: { bundleId, url, signature } },
    { method: 'LiveUpdate.setNextBundle', options: { bundleId } },
    { method: 'LiveUpdate.reload', options: {} },
  ]);
});

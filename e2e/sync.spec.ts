/*
 * Puts commands into the app's storage before it starts and compares what reaches the server with
 * what the screens show. The first test has the queue sent through a row of faults, each ended by
 * switching the phone off, so the queue must survive in storage. The second starts with commands
 * that have already failed and works on them by hand. In both, the log of the switches is the
 * measure of what was sent.
 */
import type { Page } from '@playwright/test';
import type { Fault } from '../simulator/switches/faults';
import { expect, shownPage, test } from './fixtures';
import { Phone, store, waiting } from './phone';

const syncDialog = '/fenro-manager/sync-dialog?returnUrl=%2Fhome';
const adminDialog = '/fenro-manager/sync-admin-dialog?returnUrl=%2Fhome';

const scan = (container_nummer: string, rest = {}) => ({
  containerScanRequest: { container_nummer, ...rest },
});

test('after an evening of faults and dead batteries every command has arrived, in the order of the scans', async ({
  simulator,
  switches,
}) => {
  test.setTimeout(120_000);
  const moved = Array.from({ length: 8 }, (_, number) =>
    waiting('PostContainerZyklusUmlagernMulti', { containerZyklusStandortMultiRequest: { number } }, number),
  );
  // Queued behind the first three, so the order is 0, 1, 2, this one, 3 to 7. Its refusal must not
  // keep the later ones from being sent.
  const refused = waiting('PostContainerImWerkEinladen', scan('999999'), 20);
  const phone = new Phone(simulator);
  try {
    await phone.switchOn();
    await store(phone.page, { commandQueue: [...moved.slice(0, 3), refused, ...moved.slice(3)] });

    const path = 'container/umlagern/multi';
    // Each fault comes with the time from the first new command in the log until the phone goes
    // off. With 'before' the work is not done; with 'after' it is done, but the app doesn't learn
    // of it and has to send the command again.
    const evening: [Fault, milliseconds: number][] = [
      [{ path, cut: 'before', times: 1 }, 0],
      [{ path, cut: 'after', times: 1 }, 50],
      [{ path, hold: 'after', times: 1 }, 200],
      [{ path, status: 503, times: 1 }, 3100],
    ];
    for (const [fault, milliseconds] of evening) {
      await switches.disturb(fault);
      // Counted before the page opens, because opening it starts the sending. The poll then makes
      // sure that the fault has met a command before the phone goes off.
      const sent = (await switches.commands()).length;
      await phone.page.goto(simulator.appUrl + syncDialog);
      await expect.poll(async () => (await switches.commands()).length).toBeGreaterThan(sent);
      await phone.page.waitForTimeout(milliseconds);
      await phone.switchOff();
      await switches.calm();
      await phone.switchOn();
    }

    await phone.page.goto(simulator.appUrl + syncDialog);
    await expect(phone.page.getByText('Keine Daten zum Abgleich vorhanden.')).toBeVisible({
      timeout: 20_000,
    });
    // Attempts that changed nothing are left out. A command applied twice would show its number
    // twice, such as 0, 0, 1, and a lost one would leave a gap.
    const arrived = (await switches.commands()).filter(({ applied }) => applied);
    expect(arrived.map(({ body }) => (body as { number: number }).number)).toEqual([0, 1, 2, 3, 4, 5, 6, 7]);
    await phone.page.goto(simulator.appUrl + adminDialog);
    await expect(phone.page.locator('app-sync-admin-entry')).toContainText('ist unbekannt.');
  } finally {
    await phone.throwAway();
  }
});

/** Slides a row of the administration screen aside and presses what comes out: to the right send, to the left delete. */
async function slide(page: Page, text: string, towards: 'right' | 'left'): Promise<void> {
  const row = page.locator('app-sync-admin-entry', { hasText: text });
  const box = (await row.boundingBox())!;
  const [x, y] = [box.x + box.width / 2, box.y + box.height / 2];
  await page.mouse.move(x, y);
  await page.mouse.down();
  // Moved in steps, as a drag is recognised by its movement. From the middle of a row 400 wide, at
  // 200, it ends at 320 or at 80.
  await page.mouse.move(x + (towards === 'right' ? 120 : -120), y, { steps: 8 });
  await page.mouse.up();
  await row.getByLabel(towards === 'right' ? 'Senden' : 'Löschen').click();
}

test('the administrator sends a refused command again, deletes another, and stops the sync', async ({
  page,
  openAs,
  switches,
}) => {
  const commandFailed = ['100001', '100002'].map((number, at) =>
    waiting('PostContainerImWerkEinladen', scan(number, { tour_id: 'T100', standort_id: 'HH' }), at),
  );
  await page.addInitScript((text) => {
    // The script runs at every load of a page. Without this check a reload would bring back
    // commands already deleted or sent.
    if (!localStorage.getItem('fenroManager')) localStorage.setItem('fenroManager', text);
  }, JSON.stringify({ commandFailed }));
  await openAs('fahrer', adminDialog);
  const screen = shownPage(page);
  await expect(screen.locator('app-sync-admin-entry')).toHaveCount(2);

  await slide(page, '100001', 'left');
  await expect(screen.locator('app-sync-admin-entry')).toHaveCount(1);
  await slide(page, '100002', 'right');
  await expect(screen.locator('app-sync-admin-entry')).toHaveCount(0);
  const sent = (await switches.commands()).map(({ body }) => body as { container_nummer: string });
  // Only the second number may arrive: the first was deleted, and sending one must not take the
  // other along.
  expect(sent.map(({ container_nummer }) => container_nummer)).toEqual(['100002']);

  await screen.getByText('Sync Stop').click();
  await expect(screen.getByText('Sync Start')).toBeVisible();
  await screen.getByLabel('Schließen').click();
  await expect(page).toHaveURL(/\/home$/);
});

/*
 * Checks that the list of containers still to scan follows the actual events, although the phone's
 * clock is wrong, its push line breaks and its own command is held up. One test covers a container
 * loaded by somebody else and then one loaded on this phone.
 */
import { setClock } from './clock';
import { choose, chooseTour, enter } from './driver';
import { expect, shownPage, test } from './fixtures';

test('what the phone shows follows from what happened, not from its clock or its push line', async ({
  page,
  openAs,
  switches,
}) => {
  await setClock(page, -30);
  await openAs('fahrer');
  await chooseTour(page, 'W10-A1', 'HH-WX 101');
  const listed = (number: string) => shownPage(page).locator('app-to-scan-list').getByText(number);
  await choose(page, 'Container Liste einblenden');
  await expect(listed('100002')).toBeVisible();

  await switches.hub('down');
  const container = { container_nummer: '100002', tour_id: 'T100', standort_id: 'HH', werk_id: 'W10' };
  // Loaded by the other driver while the push line is down, so the phone has to catch up after it
  // returns.
  await switches.commandAs('hilfsfahrer', 'container/werk/einladen', container);
  await page.waitForTimeout(200);
  await switches.hub('up');
  await expect(listed('100002')).toBeHidden({ timeout: 15_000 });

  // By the phone's clock it will be loaded long before.
  await switches.weigh('100001');
  await switches.disturb({ path: '/command/', hold: 'before' });
  await choose(page, 'Manuelle Eingabe einblenden');
  await enter(page, '100001');
  await expect(listed('100001')).toBeHidden();
  const answers = async () => (await switches.log('/dataset')).filter(({ status }) => status === 200).length;
  const before = await answers();
  await page.reload();
  // Waits for new data from the server after the reload, so that the list isn't judged by stored
  // data alone.
  await expect.poll(answers).toBeGreaterThan(before);
  await choose(page, 'Container Liste einblenden');
  // Shows that the list is drawn; on an empty page the next check would prove nothing.
  await expect(listed('100003')).toBeVisible();
  await expect(listed('100001')).toBeHidden();
});

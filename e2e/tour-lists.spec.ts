/*
 * Checks two lists on the page of a tour being loaded: the customers with their counts of
 * containers, and the panel of empty containers above them. Both tests open the same tour as the
 * same driver, then feed in numbers, one by a held code and the other by hand. What they expect is
 * read from the page alone, from counters told apart by their tone classes.
 */
import { choose, chooseTour, enter, tap } from './driver';
import { expect, holdCode, shownPage, test } from './fixtures';

test('a scan moves a container to the loaded ones and redraws no row but its own', async ({
  page,
  openAs,
}) => {
  await openAs('fahrer');
  await chooseTour(page, 'W10-A1', 'HH-WX 101');
  const rows = shownPage(page).locator('app-kunden-zeile');
  const row = rows.filter({ hasText: 'Hotel Ahrensburger Schloss' });
  const counts = (tone: string) => row.locator(`.TESK-${tone}`);
  // On the way: weighed, with a delivery note, dispatched; nothing loaded yet.
  await expect(counts('Orange-BG')).toHaveText('2');
  await expect(counts('Kritisch')).toHaveCount(0);
  // Watching begins after the counts above have settled, so the first drawing isn't recorded. The
  // set hangs on the window because a later evaluate has to find it again.
  await rows.first().evaluate((element) => {
    const changed = new Set<string>();
    Object.assign(window, { changed });
    new MutationObserver((records) => {
      for (const { target } of records) {
        // A change of text reports the text node, which has no closest(), so the search starts at
        // its parent. A change outside any row, such as a row added or taken away, is noted as
        // 'list'.
        const parent = target instanceof Element ? target : target.parentElement;
        changed.add(parent?.closest('app-kunden-zeile')?.querySelector('.name')?.textContent ?? 'list');
      }
    }).observe(element.parentElement!, {
      subtree: true,
      childList: true,
      attributes: true,
      characterData: true,
    });
  });

  await holdCode(page, '100001');
  await expect(counts('Kritisch')).toHaveText('1');
  await expect(counts('Orange-BG')).toHaveText('1');
  // A set doesn't survive the way out of the page, so it is spread into an array.
  expect(await page.evaluate(() => [...(window as never as { changed: Set<string> }).changed])).toEqual([
    'Hotel Ahrensburger Schloss',
  ]);
});

test('empty containers are counted above the customers and unfold to their numbers', async ({
  page,
  openAs,
}) => {
  await openAs('fahrer');
  await chooseTour(page, 'W10-A1', 'HH-WX 101');
  const panel = shownPage(page).locator('app-leercontainer-panel');
  await expect(panel.getByRole('button')).toHaveCount(0);
  await choose(page, 'Manuelle Eingabe einblenden');
  for (const number of ['800001', '800002']) {
    await enter(page, number);
    await tap(page, 'Leercontainer');
  }
  await expect(panel.locator('.TESK-Gruen-BG')).toHaveText(['2']);
  await panel.getByRole('button').click();
  // The sum stays first and the unfolded numbers carry the same class, so one locator reads both.
  await expect(panel.locator('.TESK-Gruen-BG')).toHaveText(['2', '800001', '800002']);
  await shownPage(page).locator('app-kunden-zeile').last().scrollIntoViewIfNeeded();
  await expect(panel.getByText('800002')).toBeInViewport();
  await panel.getByText('800002').click();
  await expect(panel.locator('.TESK-Gruen-BG')).toHaveText(['2']);
});

/*
 * Takes the one right of 'gast' away and gives it back through the switches, and follows the
 * address as it changes.
 */
import { expect, shownPage, test } from './fixtures';

test('who has no rights waits on a page that comes and goes with them', async ({
  page,
  openAs,
  switches,
}) => {
  await openAs('gast');
  await expect(shownPage(page).getByText('Fehlende Berechtigungen')).toBeVisible();

  const asked = async () => (await switches.log('query/zugriff')).length;
  const pull = async () => {
    // Counted before the pull, so that only a request logged after it can end the wait below.
    const before = await asked();
    await expect(shownPage(page).locator('ion-refresher')).not.toHaveClass(/refresher-active/);
    // Beside the texts: a mouse would select and then drag them.
    await page.mouse.move(8, 120);
    await page.mouse.down();
    await page.mouse.move(8, 420, { steps: 10 });
    await page.mouse.up();
    await expect.poll(asked).toBeGreaterThan(before);
  };
  await pull();
  await expect(page).toHaveURL(/keine-benutzerrechte$/);
  await switches.rights('gast', { ist_fahrer: true });
  await pull();
  await expect(page).toHaveURL(/\/home$/);
  // No pull follows here: the address has to change without one.
  await switches.rights('gast', { ist_fahrer: false });
  await expect(page).toHaveURL(/keine-benutzerrechte$/);
});

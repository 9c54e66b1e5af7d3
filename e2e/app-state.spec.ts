/*
 * Starts the app on a storage where `api` and `daten` hold one entry each, and expects both to
 * grow to 19 entries with the old values kept.
 */
import { expect, stored, test } from './fixtures';

test('the app comes back where the driver left it, also from the copy of an older version', async ({
  page,
  openAs,
}) => {
  const daten = { werk: { werkId: 'W1', standortId: 'S1' } };
  const kunden = { ids: ['20'], entities: { '20': { kunde_id: '20' } }, selectedId: '20' };
  await page.addInitScript(
    ([api, daten]) => {
      localStorage.setItem('api', api);
      localStorage.setItem('daten', daten);
    },
    [JSON.stringify({ kunden }), JSON.stringify(daten)],
  );
  await openAs('fahrer');

  // `stored` fires `pagehide` at each poll, which makes the app write down its state.
  await expect.poll(async () => Object.keys(await stored(page, 'daten')).length).toBe(19);
  expect(await stored(page, 'daten')).toMatchObject(daten);
  const api = await stored(page, 'api');
  expect(Object.keys(api)).toHaveLength(19);
  expect(api.kunden).toMatchObject(kunden);
});

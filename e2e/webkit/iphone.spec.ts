import { done, keptTour } from '../driver';
import { expect, placeCode, test as base } from '../fixtures';
import { Iphone, canBeDriven } from './iphone';

const test = base.extend<{ iphone: Iphone }>({
  /** In the driver's hand, on the page of his tour, with the field for numbers open. */
  iphone: async ({ simulator, switches }, use) => {
    const iphone = await Iphone.switchOn();
    const tour = await keptTour(switches, {
      werk: { werkId: 'W10', standortId: 'HH' },
      lagerplatz: JSON.parse(JSON.parse(placeCode('W10-A1')).data),
      tourFahrzeug: { tour_id: 'T100', tour_fahrzeug_id: 'F101', tour_fahrzeug_kennzeichen: 'HH-WX 101' },
    });
    await iphone.open(`${simulator.appUrl}/assets/config/app.json`);
    await iphone.run((entries) => {
      for (const [name, value] of Object.entries(entries)) localStorage.setItem(name, JSON.stringify(value));
    }, tour);
    await iphone.open(simulator.appUrl);
    await iphone.tap('Jonas BergerFahrer, Hamburg');
    await iphone.tap('Einladen');
    await iphone.tap('Funktionen');
    await iphone.tap('Manuelle Eingabe einblenden');
    await use(iphone);
    await iphone.switchOff();
  },
});

// Safari lets itself be driven by one at a time.
test.describe.configure({ mode: 'default' });
test.skip(!canBeDriven, 'There is no WebKitWebDriver and no safaridriver.');

const field = 'app-manual-entry input';

test('numbers typed one after the other are booked as they were typed', async ({ iphone, switches }) => {
  const numbers = ['100001', '100002', '100003'];
  for (const number of numbers) await iphone.type(field, number);
  await expect.poll(() => done(switches)).toEqual(numbers.map((one) => `container/werk/einladen ${one}`));
});

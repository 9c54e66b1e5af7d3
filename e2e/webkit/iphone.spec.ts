import { done, keptTour } from '../driver';
import { expect, placeCode, test as base } from '../fixtures';
import { Iphone, canBeDriven } from './iphone';

const test = base.extend<{ iphone: Iphone }>({
  /** In the driver's hand, on the page of his tour, with the field for numbers open. */
  iphone: async ({ simulator, switches }, use) => {
    const iphone = await Iphone.switchOn();
    try {
      const tour = await keptTour(switches, {
        werk: { werkId: 'W10', standortId: 'HH' },
        lagerplatz: JSON.parse(JSON.parse(placeCode('W10-A1')).data),
        tourFahrzeug: { tour_id: 'T100', tour_fahrzeug_id: 'F101', tour_fahrzeug_kennzeichen: 'HH-WX 101' },
      });
      // Any file of the app's origin will do to reach its storage without starting the app.
      await iphone.open(`${simulator.appUrl}/assets/config/app.json`);
      await iphone.run((entries) => {
        for (const [name, value] of Object.entries(entries))
          localStorage.setItem(name, JSON.stringify(value));
      }, tour);
      await iphone.open(simulator.appUrl);
      await iphone.tap('Jonas BergerFahrer, Hamburg');
      // It takes the place of the camera's picture, and moves the buttons below it.
      await iphone.see('Kamera');
      await iphone.tap('Einladen');
      await iphone.tap('Funktionen');
      await iphone.tap('Manuelle Eingabe einblenden');
      await use(iphone);
    } finally {
      await iphone.switchOff();
    }
  },
});

// Safari lets itself be driven by one at a time.
test.describe.configure({ mode: 'default' });
test.skip(!canBeDriven, 'There is no WebKitWebDriver and no safaridriver.');

const field = 'app-manual-entry input';

test('numbers typed one after the other are booked as they were meant', async ({ iphone, switches }) => {
  const typed = ['100001', '1000.02', '-100003.', '100005'];
  for (const number of typed) await iphone.type(field, number);
  const meant = typed.map((number) => number.replace(/\D/g, ''));
  await expect.poll(() => done(switches)).toEqual(meant.map((one) => `container/werk/einladen ${one}`));
});

test('a scan gets to disk although the process that serves the databases has ended', async ({
  iphone,
  simulator,
  switches,
}) => {
  test.skip(process.platform === 'darwin', 'There it belongs to the system, not to the driver.');
  await switches.disturb({ path: '/vexo/', cut: 'before' });
  // The engine's driver ends with that process. So the page goes on by itself, and tells the simulator what it finds.
  await iphone.run(
    async (input, server) => {
      const open = (source: IDBFactory, name: string) =>
        new Promise<IDBDatabase>((opened) => {
          const request = source.open(name);
          request.onsuccess = () => opened(request.result);
        });
      const look = async () => {
        const frame = document.body.appendChild(document.createElement('iframe'));
        const source = frame.contentWindow!.indexedDB;
        if ((await source.databases()).some(({ name }) => name === 'fenroManager')) {
          const database = await open(source, 'fenroManager');
          const reading = database.transaction('commands').objectStore('commands').getAll();
          reading.onsuccess = () => fetch(`${server}/on-disk?${JSON.stringify(reading.result)}`);
        }
        setTimeout(look, 500);
      };
      (await open(indexedDB, 'witness')).onclose = () => {
        const field = document.querySelector<HTMLInputElement>(input)!;
        field.value = '100001';
        field.dispatchEvent(new Event('input', { bubbles: true }));
        void look();
      };
    },
    field,
    simulator.serverUrl,
  );
  iphone.endDatabaseProcess();
  const found = async () => (await switches.log('/on-disk')).at(-1)?.query;
  await expect.poll(found).toContain('100001');
});

import { setTimeout as wait } from 'node:timers/promises';
import { Switches, installCamera, shownPage } from '../../e2e/fixtures';
import { Phone } from '../../e2e/phone';
import { startSimulator } from '../../simulator/simulator';
import type { ContainerZyklusScan } from '../../src/contract/records';
import { Chance } from './chance';
import { Driver, type Scan } from './driver';
import { Ledger } from './ledger';
import { weathers } from './weather';
import { watch } from './witness';

/** So often the driver tries in vain; the app gives up an answer that never comes after a minute. */
const patience = 20;
const scansOfTour = 22;

function scan({ container_nummer: number, eingeladen, gewogen, tour_id_liste }: ContainerZyklusScan): Scan {
  // A delivery tour takes them unweighed.
  if (!gewogen && tour_id_liste.includes('T100')) return { number, answer: 'OK' };
  if (!eingeladen) return { number, command: `container/werk/einladen ${number}` };
  return { number, answer: 'Ausladen', command: `container/werk/ausladen ${number}` };
}

const unplanned: Scan[] = [
  ...['800001', '800002', '800003', '800004'].map((number) => ({ number, answer: 'Leercontainer' })),
  ...['900001', '900002'].map((number) => ({ number, answer: 'Sauber einladen' })),
].map((one) => ({ ...one, command: `container/werk/einladen ${one.number}` }));

/** One driver's day, on which the phone's battery fails so many times, and all that was seen of it. */
export async function liveDay(seed: number, kills: number): Promise<Ledger> {
  const simulator = await startSimulator();
  const switches = new Switches(simulator.serverUrl);
  const { zyklen } = await switches.world();
  const phone = new Phone(simulator);
  const ledger = new Ledger();
  const chance = new Chance(seed);
  const tours = [
    { id: 'T100', vehicle: 'HH-WX 101' },
    { id: 'T200', vehicle: 'HH-WX 102' },
  ].map((tour, index) => {
    const planned = zyklen.filter(({ tour_id_liste }) => tour_id_liste.includes(tour.id)).map(scan);
    const others = unplanned.filter((_, place) => place % 2 === index);
    return { ...tour, scans: chance.shuffled([...planned, ...others]).slice(0, scansOfTour) };
  });
  const lives = Array.from({ length: kills }, () => ({
    weather: chance.pick(Object.keys(weathers)),
    // After so many further ones the phone dies; after none while the app starts.
    commands: chance.below(6),
    // In the same moment as the last command, as soon as that has to be safe, or any time later.
    rest: chance.pick([0, 51, 51, 200, 2000]) + chance.next() * 50,
  }));
  const evening = chance.pick(Object.keys(weathers));
  const driver = new Driver(tours, chance, ledger);

  async function startApp(weather: string): Promise<void> {
    // The day begins with the sign-in.
    await phone.switchOn(ledger.kills.length > 0);
    await switches.calm();
    for (const fault of weathers[weather]) await switches.disturb(fault);
    ledger.note(`== ${weather}`);
    phone.page.setDefaultTimeout(5000);
    await watch(phone.page, ledger);
    await installCamera(phone.page);
    await phone.page.goto(simulator.appUrl, { waitUntil: 'commit', timeout: 30_000 });
  }

  /** Until everything is done or the phone is off. What the page refuses the driver he tries again. */
  async function work(): Promise<void> {
    const life = ledger.kills.length;
    let failures = 0;
    while (!driver.isDone && failures < patience) {
      const done = ledger.safe.size;
      try {
        await driver.act(phone.page);
      } catch (error) {
        if (ledger.kills.length > life) return;
        failures++;
        const text = `${new URL(phone.page.url()).pathname}: ${(error as Error).message.split('\n')[0]}`;
        ledger.note(`driver: tries again at ${text}`);
        if (failures === patience) ledger.stuck.push(text);
      }
      if (ledger.safe.size > done) failures = 0;
    }
  }

  async function killAfter(commands: number, rest: number): Promise<void> {
    const wanted = ledger.safe.size + commands;
    const begun = Date.now();
    while (ledger.safe.size < wanted && Date.now() - begun < 20_000) await wait(1);
    const last = commands ? [...ledger.safe].at(-1)?.touched : undefined;
    await wait((last ?? Date.now()) + rest - Date.now());
    ledger.kill();
    await phone.switchOff();
  }

  /** The phone's own lists, once they are empty. A fresh start might wake up what has fallen asleep. */
  async function readLists(): Promise<void> {
    const lists = shownPage(phone.page).locator('ion-content');
    const failed = lists.getByText('COMMAND FAILED');
    // Again, if the app was just on its way to another page.
    for (let tries = 0; tries < patience && !(await failed.isVisible()); tries++) {
      await phone.page.evaluate(() => {
        history.pushState(null, '', '/fenro-manager/sync-admin-dialog');
        dispatchEvent(new PopStateEvent('popstate'));
      });
      await wait(1000);
    }
    for (let looks = 0; looks < patience * 50; looks++) {
      const [waiting, rest] = (await lists.innerText()).split('COMMAND FAILED');
      ledger.waiting = waiting;
      ledger.refused = rest.split('QUERY STACK')[0];
      if (!waiting.includes('{')) return;
      await wait(100);
    }
  }

  try {
    for (const { weather, commands, rest } of lives) {
      await startApp(weather);
      await Promise.all([work(), killAfter(commands, rest)]);
    }
    await startApp(evening);
    await work();
    await readLists();
  } catch (error) {
    ledger.stuck.push(String(error));
  } finally {
    await phone.throwAway();
    ledger.log = await switches.log();
    await simulator.close();
  }
  return ledger;
}

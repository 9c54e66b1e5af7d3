import { setTimeout as wait } from 'node:timers/promises';
import { clocks, correctClock, setClock } from '../../e2e/clock';
import { Switches, installCamera, shownPage } from '../../e2e/fixtures';
import { Phone } from '../../e2e/phone';
import { putRecordingShell } from '../../e2e/recording-shell';
import { SystemBrowser } from '../../e2e/system-browser';
import { startSimulator } from '../../simulator/simulator';
import { Chance } from './chance';
import { help } from './colleagues';
import { Driver } from './driver';
import { Ledger } from './ledger';
import { dirtyLaundry, planDay } from './plan';
import { differences, isIdle } from './quiet';
import { weathers } from './weather';
import { watch } from './witness';

/** So long the driver tries in vain. The app gives up an answer that never comes after a minute. */
const patience = 300_000;

/** So long the phone may need, once the line is up again, until it shows what the back end holds. */
const settling = 30_000;

/** One driver's day, on which the phone's battery fails so many times, and all that was seen of it. */
export async function liveDay(seed: number, kills: number): Promise<Ledger> {
  const simulator = await startSimulator();
  const switches = new Switches(simulator.serverUrl);
  const { zyklen } = await switches.world();
  const phone = new Phone(simulator);
  const ledger = new Ledger();
  const chance = new Chance(seed);
  const tours = planDay(zyklen, chance);
  const lives = Array.from({ length: kills }, () => ({
    weather: chance.pick(Object.keys(weathers)),
    // After so many further ones the phone dies; after none while the app starts.
    commands: chance.below(20),
    // Or as soon as the driver has chosen a tour, whose data are then still on their way.
    atChoice: chance.below(3) === 0,
    // In the same moment as the last command, as soon as that has to be safe, or any time later.
    rest: chance.pick([0, 51, 51, 200, 2000]) + chance.next() * 50,
    clock: chance.pick(clocks),
    // After so many commands the driver has a break, if his phone lives on.
    work: chance.below(30),
  }));
  const evening = {
    weather: chance.pick(Object.keys(weathers)),
    clock: chance.pick(clocks),
    work: chance.below(15),
  };
  const driver = new Driver(tours, dirtyLaundry(zyklen), chance, ledger, switches);

  /** How often the driver has tried in vain since his last command. */
  let vain = 0;

  async function startApp({ weather, clock }: typeof evening): Promise<void> {
    await phone.switchOn(false);
    await switches.calm();
    await switches.hub('up');
    await switches.lag(1000 + chance.below(1000));
    for (const fault of weathers[weather]) await switches.disturb(fault);
    ledger.note(`== ${weather}, the clock ${clock} minutes off`);
    // After the night, or hours in the cab, the phone's access token is worth nothing.
    await switches.expireTokens();
    await watch(phone.page, ledger);
    await setClock(phone.page, clock);
    driver.browser = new SystemBrowser(await putRecordingShell(phone.page));
    await installCamera(phone.page);
    await phone.page.goto(simulator.appUrl, { waitUntil: 'commit', timeout: 120_000 });
    vain = 0;
  }

  const query = async <Answer>(path: string): Promise<Answer> => {
    const { access_token } = await switches.token('fahrer');
    const headers = { Authorization: `Bearer ${access_token}` };
    const address = `${simulator.serverUrl}/vexo/api/logistik/query/containerscan/${path}`;
    return (await fetch(address, { headers })).json() as Promise<Answer>;
  };

  /** Nothing disturbs the line any more, and the driver does no more than sign in where he is asked to. */
  async function compare(): Promise<void> {
    await switches.calm();
    await switches.hub('up');
    // Until the back end's answers know of everything.
    await wait(2000);
    ledger.note('all is quiet');
    let found: string[] = [];
    for (const since = Date.now(); Date.now() - since < settling; await wait(200)) {
      await driver.signIn(phone.page);
      found = await differences(phone.page, query);
      const underway = (await switches.log('/vexo/')).some(({ outcome }) => outcome === 'open');
      if (!found.length && !underway && (await isIdle(phone.page))) return;
    }
    if (found.length) ledger.note(`the phone differs: ${found.join('; ')}`);
    ledger.differences.push(...found);
  }

  /** While the driver has a break, his colleagues go on, and perhaps the push line alone is down. */
  async function haveBreak(): Promise<void> {
    ledger.note('driver: has a break');
    if (chance.below(2)) await switches.hub('down');
    if (!driver.isDone) await help(switches, tours[0], chance, ledger);
    if (chance.below(3) === 0) await correctClock(phone.page);
    await compare();
  }

  /** Until everything is done or the phone is off. What the page refuses the driver he tries again. */
  async function work(commands: number): Promise<void> {
    const life = ledger.kills.length;
    let breakAt = ledger.safe.size + commands;
    let done = -1;
    for (let since = Date.now(); !driver.isDone;) {
      if (ledger.safe.size > done) {
        since = Date.now();
        vain = 0;
      }
      done = ledger.safe.size;
      // A busy machine gets more time with each try.
      phone.page.setDefaultTimeout(3000 * 2 ** vain);
      const { pathname } = new URL(phone.page.url());
      try {
        if (ledger.safe.size >= breakAt) {
          breakAt = Infinity;
          await haveBreak();
        }
        await driver.act(phone.page, vain > 0);
      } catch (error) {
        if (ledger.kills.length > life) return;
        vain++;
        ledger.note(`driver: tries again at ${pathname}: ${(error as Error).message.split('\n')[0]}`);
      }
      if (Date.now() - since > patience) {
        ledger.note(`the page says: ${JSON.stringify(await shownPage(phone.page).innerText())}`);
        return void ledger.stuck.push(`nothing goes on at ${pathname}`);
      }
    }
  }

  async function kill({ commands, atChoice, rest }: (typeof lives)[number]): Promise<void> {
    const wanted = ledger.safe.size + commands;
    const { choices } = driver;
    const hasChosen = () => atChoice && driver.choices > choices;
    const goesOn = () => vain < 4 && !driver.isDone && !ledger.stuck.length;
    while (ledger.safe.size < wanted && !hasChosen() && goesOn()) await wait(1);
    const last = commands && !hasChosen() ? [...ledger.safe].at(-1)?.touched : undefined;
    await wait((last ?? Date.now()) + rest - Date.now());
    ledger.kill();
    await phone.switchOff();
  }

  /** The phone's own lists, once they are empty. A fresh start might wake up what has fallen asleep. */
  async function readLists(): Promise<void> {
    const lists = shownPage(phone.page).locator('ion-content');
    const failed = lists.getByText('COMMAND FAILED');
    // Again, if the app was just on its way to another page.
    for (let tries = 0; tries < 20 && !(await failed.isVisible()); tries++) {
      await phone.page.evaluate(() => {
        history.pushState(null, '', '/fenro-manager/sync-admin-dialog');
        dispatchEvent(new PopStateEvent('popstate'));
      });
      await wait(1000);
    }
    for (let looks = 0; looks < 1000; looks++) {
      const [waiting, rest] = (await lists.innerText()).split('COMMAND FAILED');
      ledger.waiting = waiting;
      ledger.refused = rest.split('QUERY STACK')[0];
      if (!waiting.includes('{')) return;
      await wait(100);
    }
  }

  try {
    for (const life of lives) {
      await startApp(life);
      await Promise.all([work(life.work), kill(life)]);
    }
    await startApp(evening);
    await work(evening.work);
    await compare();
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

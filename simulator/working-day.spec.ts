// @vitest-environment jsdom
import { provideHttpClient, withFetch, withInterceptors } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { Router, provideRouter } from '@angular/router';
import { provideEffects } from '@ngrx/effects';
import { type Action, Store } from '@ngrx/store';
import { beforeEach, expect, it, vi } from 'vitest';
import { WebSocket } from 'ws';
import { provideScreenModule } from '../src/app/screen-module';
import { provideStoreFeatures } from '../src/app/store-features';
import { type LagerplatzScan, parseQrCode, parseQrData } from '../src/contract/codes';
import type { ContainerScanRequest } from '../src/contract/records';
import { CommandJournal } from '../src/device/command-journal';
import { FirstScreen } from '../src/device/first-screen';
import { FeedbackService } from '../src/device/feedback';
import { ScannerService } from '../src/device/scanner/scanner.service';
import { fenroManagerReactions } from '../src/server/fenro-manager-reactions';
import { hubReactions } from '../src/server/hub-reactions';
import { RequestLists } from '../src/server/request-lists';
import { AuthLoginErfolgreichAction } from '../src/session/auth';
import { authInterceptor } from '../src/session/auth.interceptor';
import { TokenService } from '../src/session/token.service';
import { zugriffReactions } from '../src/session/zugriff-reactions';
import * as app from '../src/state/actions';
import { AppConfigGeladenAction } from '../src/state/app-config';
import { SelectKunde } from '../src/state/entities';
import { getCommandQueueCount, getCommandStackCount } from '../src/state/fenro-manager';
import * as known from '../src/state/selectors';
import { placeCode, vehicleCode } from './pages/printed';
import { type Simulator, startSimulator } from './simulator';
import { Switches } from './switches/client';
import type { LogEntry } from './switches/log';

// Only the app's own waits between commands, before a repeat and before the hub's return pass faster. The HTTP client's
// limits stay as they are, or a busy machine would look like a bad line.
const waits = [100, 200, 3000, 5000];
/**
 * Divides the listed waits by 100, so 3000 becomes 30 and 100 becomes 1; 250 stays 250. It goes by
 * length alone, so any timer of a listed length is hastened, whoever sets it.
 */
const hasten = (wait = 0) => (waits.includes(wait) ? wait / 100 : wait);

let simulator: Simulator;
let switches: Switches;

beforeEach(async () => {
  for (const name of ['log', 'warn', 'error'] as const) vi.spyOn(console, name).mockReturnValue();
  // Taken before the stubs below replace them. The stubs call these two; through the global names
  // they would call themselves without end.
  const { setTimeout, setInterval } = globalThis;
  simulator = await startSimulator();
  switches = new Switches(simulator.serverUrl);
  // Stored is only what a test has stored.
  localStorage.clear();
  // Callbacks given to it never run.
  vi.stubGlobal('requestAnimationFrame', () => 0);
  // Outside a browser the hub's client sends the token in a header, which the simulated browser's own can't.
  vi.stubGlobal('WebSocket', WebSocket);
  vi.stubGlobal('setTimeout', (run: () => void, wait?: number, ...given: []) =>
    setTimeout(run, hasten(wait), ...given),
  );
  vi.stubGlobal('setInterval', (run: () => void, wait?: number, ...given: []) =>
    setInterval(run, hasten(wait), ...given),
  );
  // Vitest runs the returned function after each test. The app goes first and the server last, so
  // that the app isn't left running against a closed server.
  return async () => {
    TestBed.resetTestingModule();
    vi.unstubAllGlobals();
    await simulator.close();
  };
});

/** The whole app but its screens, with a driver signed in. */
async function startApp() {
  // Feedback to the driver in the order it was given; the tests compare it with what they
  // provoked.
  const felt: string[] = [];
  // The journal reads as empty and drops what is written, so nothing that is there after a restart
  // can come from it.
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(withFetch(), withInterceptors([authInterceptor])),
      provideRouter([{ path: '**', component: class {} }]),
      provideStoreFeatures(),
      provideEffects(hubReactions, zugriffReactions, fenroManagerReactions),
      provideScreenModule(),
      { provide: CommandJournal, useValue: { read: async () => [], write: () => undefined } },
      { provide: FirstScreen, useValue: { shown: Promise.resolve(), waitFor: () => undefined } },
      { provide: ScannerService, useValue: { scanStop: () => undefined } },
      {
        provide: FeedbackService,
        useValue: { fehler: () => felt.push('fehler'), erfolgreich: () => felt.push('erfolgreich') },
      },
    ],
  });
  const store = TestBed.inject<Store<object>>(Store);
  await TestBed.inject(RequestLists).restore();
  const config = await (await fetch(`${simulator.appUrl}/assets/config/app.json`)).json();
  store.dispatch(AppConfigGeladenAction({ payload: config }));
  // The token is in place before the sign-in is announced, so that whatever starts on that action
  // finds one. It comes by way of a switch, not by a login.
  TestBed.inject(TokenService).setLoadedToken(await switches.token('fahrer'));
  store.dispatch(AuthLoginErfolgreichAction());
  return { store, felt, router: TestBed.inject(Router) };
}

/** Scans and taps as the screens hand them on, and notes which commands they call for. */
async function startDriver(called: string[] = []) {
  // `called` may come from an earlier start, so that one list of expected commands runs on across
  // restarts; `refused` and `felt` begin anew.
  const { store, felt, router } = await startApp();
  const refused: string[] = [];
  // Gives the value of this moment; to see a later one, read again.
  const read = <T>(selector: (state: object) => T) => store.selectSignal(selector)();
  // Repeats the check until it holds, for 40 seconds at most. On failure the message shows the
  // source of the check and the page the app was on.
  const until = (check: () => unknown) =>
    vi.waitFor(() => expect(check(), `${check} on ${router.url}`).toBeTruthy(), 40_000);
  const tourIsLoaded = (tourId: string, number: string) =>
    until(() => read(known.getTour)?.tour_id === tourId && read(known.getZyklen)[number]);
  // Both counts have to be zero: a command may have left the one and still be counted in the
  // other.
  const allIsSent = () => until(() => !read(getCommandQueueCount) && !read(getCommandStackCount));
  // Compares the end of the address without its query, so `tour-starten` fits whatever stands
  // before it.
  const page = (name: string) => until(() => router.url.split('?')[0].endsWith(name));
  // Notes the expected commands before the action goes out. An action passed without any is
  // thereby claimed to cause none, and the comparison with the server's log at the end of a test
  // would show an extra one.
  const tap = (action: Action, ...commands: string[]) => {
    called.push(...commands);
    store.dispatch(action);
  };

  return {
    called,
    refused,
    felt,
    read,
    until,
    page,
    tap,
    allIsSent,
    /** At the works, with the shuttle tour chosen by its vehicle. */
    beginDay: async () => {
      await router.navigateByUrl('/home');
      tap(app.AppInitAction());
      tap(app.HomeQrCodeScanUiAction({ payload: parseQrCode(placeCode('W10-A1')) }));
      // The vehicle can be scanned only once the tours on offer have arrived, which the scan of
      // the place sets off.
      await until(() => read(known.getTourFahrzeugNaechste).length);
      tap(app.HomeQrCodeScanUiAction({ payload: parseQrCode(vehicleCode('HH-WX 101')) }));
      await tourIsLoaded('T100', '100001');
    },
    tourIsLoaded,
    /** The same command for each of the containers. */
    scan: (command: string, ...numbers: string[]) => {
      // Notes one entry for each scan, for instance `container/werk/einladen 100001`, the form
      // that `inShort` gives the log. It doesn't wait for an answer, so scans can pile up behind a
      // slow or broken line.
      for (const payload of numbers) tap(app.ContainerScanUiAction({ payload }), `${command} ${payload}`);
    },
    // A scan that the app itself turns down: no command is noted, and a dialog has to open
    // instead.
    refuse: async (number: string, dialog: string) => {
      refused.push(number);
      tap(app.ContainerScanUiAction({ payload: number }));
      await page(dialog);
    },
    startTour: async () => {
      tap(app.ShuttleSauberTourEinladenFertigAction({ payload: false }), 'touren/einladenfertig');
      await page('tour-starten');
      // The tour is asked for only after the loading commands are through, since the back end
      // decides from them whether it may start.
      await allIsSent();
      // As the dialog does: the message that the tour may start gets lost where the line comes and goes.
      tap(app.GetTourUiAction());
      await until(() => read(known.getTourCommands)?.benutzer_kann_starten);
      const vehicle = { fahrzeugId: 'F101', kennzeichen: 'HH-WX 101' };
      tap(app.ShuttleSauberEinladenTourStartenAction(vehicle), 'touren/starten');
    },
    // Selecting comes first because the next action carries the whole customer record, read back
    // from the store. Arriving notes no command.
    arriveAt: async (kundeId: string) => {
      tap(SelectKunde({ payload: { kundeId } }));
      const kunde = read(known.getKundenSelected)!;
      tap(app.ShuttleSauberUnterwegsBeimKundenAngekommenAction({ kunde }));
      await page(`beim-kunden/${kundeId}`);
    },
    // Deliveries before pick-ups: the log is compared in order, so swapping these two would fail
    // the test.
    finish: async (kundeId: string) => {
      const commands = [`lieferungen/kunde/fertig ${kundeId}`, `abholungen/kunde/fertig ${kundeId}`];
      tap(app.ShuttleSauberUnterwegsBeimKundenFertigAction(), ...commands);
      await page('tour-gestartet');
    },
    endDrive: (place: string) => {
      const payload = parseQrData<LagerplatzScan>(parseQrCode(placeCode(place)));
      tap(app.ShuttleSauberEinladenTourAngekommenAction({ payload }), 'touren/ankommen');
    },
  };
}

/**
 * Brings a log entry into the form of `called`: path, then container number or else customer id.
 * With neither, the empty list vanishes in `flat`, so `touren/starten` stays without a trailing
 * space.
 */
function inShort({ path, body }: LogEntry): string {
  const { container_nummer, kunde_id } = body as ContainerScanRequest;
  return [path, container_nummer ?? kunde_id ?? []].flat().join(' ');
}

// Tour T100 goes from the works by way of two customers to the place L21-01, and T101 comes back.
// `called` collects what the taps should cause and is compared at the end with what the back end
// carried out.
it("sends what a day's scans call for and nothing else, in their order, on a line that breaks", async () => {
  const driver = await startDriver();
  const { tap, scan, refuse, read, until } = driver;

  await driver.beginDay();
  scan('container/werk/einladen', '100001', '100002', '100005', '100006');
  await until(() => read(known.getLastContainerScanCommandSucceeded));
  await refuse('100004', 'container-muss-erst-gewogen-werden');
  await refuse('100002', 'container-schon-eingeladen');
  tap(app.ShuttleSauberEinladenContainerWiederAusladenAction(), 'container/werk/ausladen 100002');
  await refuse('800001', 'einladen-unbekannter-container');
  tap(app.ShuttleSauberEinladenLeercontainerAction(), 'container/werk/einladen 800001');
  await refuse('900001', 'einladen-unbekannter-container');
  // The action that follows carries no number, so the container just scanned must be in the store
  // first.
  await until(() => read(known.getContainerZyklenAll)[0]?.container_nummer === '900001');
  const loadUnplanned = app.ShuttleSauberEinladenTourUnbekanntenContainerEinladenAction();
  tap(loadUnplanned, 'container/werk/einladen 900001');
  await driver.startTour();

  await driver.arriveAt('K1026');
  scan('container/kunde/ausladen', '100001', '800001');
  scan('container/kunde/einladen', '700001');
  await driver.finish('K1026');

  // One answer gets lost, then the line is gone: in the next customer's cellar and up to the ramp at the destination.
  await switches.disturb({ path: '/command/', cut: 'after', times: 1 });
  // The order of the two faults matters, as the first that fits is taken. The next command meets
  // "after" and is carried out unheard; that uses the fault up, and from then on this one keeps
  // everything away. The other way round it would catch that command too.
  await switches.disturb({ path: '/vexo/', cut: 'before' });
  await switches.hub('down');
  await driver.arriveAt('K1027');
  scan('container/kunde/ausladen', '100005', '100006');
  scan('container/kunde/einladen', '700011');
  await driver.finish('K1027');
  driver.endDrive('L21-01');
  scan('container/lager/ausladen', '700001', '100018');
  // Two minutes, with an attempt every three seconds.
  const isCut = ({ outcome }: LogEntry) => outcome === 'cut';
  // More than 40 attempts at three seconds each make the two minutes; hastened to 30 milliseconds
  // they take little over a second. The test's own orders go to `/switches/`, which neither fault
  // matches.
  await vi.waitFor(
    async () => expect((await switches.commands()).filter(isCut).length).toBeGreaterThan(40),
    40_000,
  );
  // The faults end before the hub returns, so that requests made on its return get through.
  await switches.calm();
  await switches.hub('up');
  // These join the scans made without a line and must arrive after them.
  scan('container/lager/ausladen', '700011', '100020', '900001');
  await driver.allIsSent();

  tap(app.ShuttleSauberAusladenAllesAusgeladenAction());
  await driver.page('alles-ausgeladen');
  tap(app.ShuttleSauberTourAusladenFertigAction());
  await driver.tourIsLoaded('T101', '101001');
  // 700001, picked up at the first customer and unloaded from T100, now travels on to the works.
  scan('container/lager/einladen', '101001', '101002', '700001');
  await driver.startTour();
  driver.endDrive('W10-A1');
  scan('container/werk/ausladen', '700001', '101001', '101002');
  await driver.allIsSent();

  const log = await switches.commands();
  // Equal lists rule out a command that is missing, added, swapped or carried out twice, including
  // the one whose answer was lost.
  expect(log.filter(({ applied }) => applied).map(inShort)).toEqual(driver.called);
  expect(log.filter(({ status }) => status === 400)).toEqual([]);
  // One error signal for each of the four refused scans, and none from the broken line.
  expect(driver.felt.filter((one) => one === 'fehler')).toHaveLength(driver.refused.length);
  const { touren } = await switches.world();
  const unloaded = touren.filter((tour) => tour.ist_ausgeladen).map((tour) => tour.tour_id);
  expect(unloaded).toEqual(['T100', 'T101']);
});

it('goes on where it was after a restart in each phase, the road without a line', async () => {
  // Each restart replaces the driver, so its functions are always reached through `driver`; taken
  // out once, they would still act on the app that is gone. `called` is the one list they share.
  let driver = await startDriver();
  const { called } = driver;
  const restart = async () => {
    // Sent while the old app still listens, as the browser does when a page goes away. The
    // simulator and `localStorage` live on through the restart.
    dispatchEvent(new Event('pagehide'));
    TestBed.resetTestingModule();
    driver = await startDriver(called);
  };
  await driver.beginDay();
  driver.scan('container/werk/einladen', '100001', '100005');
  await restart();
  driver.scan('container/werk/einladen', '100006');
  await driver.startTour();
  await switches.disturb({ path: '/vexo/', cut: 'before' });
  // Starting works even now, because configuration and token don't come from under `/vexo/`. The
  // tour does, so the app has to know it from before.
  await restart();
  await driver.arriveAt('K1026');
  driver.scan('container/kunde/ausladen', '100001');
  await restart();
  driver.scan('container/kunde/einladen', '700001');
  await driver.finish('K1026');
  driver.endDrive('L21-01');
  await restart();
  driver.scan('container/lager/ausladen', '700001', '100005');
  // The line returns between two groups of scans: the first two wait from before, the other three
  // follow them.
  await switches.calm();
  driver.scan('container/lager/ausladen', '100006', '100018', '100020');
  await driver.allIsSent();

  expect((await switches.commands()).filter(({ applied }) => applied).map(inShort)).toEqual(called);
  const { touren } = await switches.world();
  expect(touren.find((tour) => tour.tour_id === 'T100')?.ist_ausgeladen).toBe(true);
});

// The same refusal by two ways: as status 400 in the answer, or accepted first and then reported
// as failed by the hub.
it.each([
  ['at once', { status: 400 }],
  ['later', { fail: 'Der Container ist gesperrt.' }],
])('takes back a container that the back end refuses %s', async (_, refusal) => {
  const driver = await startDriver();
  const { read, scan, until } = driver;
  const isLoaded = (number: string) => !!read(known.getZyklen)[number]?.eingeladen?.['HH/T100'];
  await driver.beginDay();

  // With `times: 1` the fault hits just the first command, that of 100001, and 100002 gets
  // through.
  await switches.disturb({ path: '/werk/einladen', times: 1, ...refusal });
  scan('container/werk/einladen', '100001', '100002');
  // Nothing is awaited since the scans, so both show as loaded before any answer can have come.
  expect(['100001', '100002'].map(isLoaded)).toEqual([true, true]);
  await until(() => !isLoaded('100001'));
  await driver.allIsSent();
  expect(isLoaded('100002')).toBe(true);
  // Both scans are confirmed at once; the error comes after them, when the refusal arrives.
  expect(driver.felt).toEqual(['erfolgreich', 'erfolgreich', 'fehler']);
});

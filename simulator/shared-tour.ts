/*
 * Puts one tour on two sides in a single process: the app's store with its effects, and a back end
 * that is called directly. What the driver does is dispatched to the store and reaches the back
 * end through an HTTP interceptor with random delays and losses. The others' commands reach it at
 * once, and the phone is told of them by notifications only while it is connected. The delays are
 * timers, so fake timers must be on before shareTour() is called, and the caller has to advance
 * them. At the end both sides are boiled down to a string each for comparison.
 */
import {
  HttpErrorResponse,
  type HttpInterceptorFn,
  HttpResponse,
  provideHttpClient,
  withInterceptors,
} from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { provideEffects } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { vi } from 'vitest';
import { map, switchMap, timer } from 'rxjs';
import type { Chance } from '../scripts/chaos/chance';
import { provideScreenModule } from '../src/app/screen-module';
import { provideStoreFeatures } from '../src/app/store-features';
import type { ContainerZyklusScan, Tour } from '../src/contract/records';
import { CommandJournal } from '../src/device/command-journal';
import { FeedbackService } from '../src/device/feedback';
import { fenroManagerReactions } from '../src/server/fenro-manager-reactions';
import { AppWebsocketService } from '../src/server/hub-notifications';
import { ZugriffeLadenAction } from '../src/session/zugriff';
import { zugriffReactions } from '../src/session/zugriff-reactions';
import {
  GetSaubereWaescheUiAction,
  GlobalTourFahrzeugSetzenUiAction,
  HomeQrCodeFahrzeugSetzenUiAction,
} from '../src/state/actions';
import * as binding from '../src/state/binding-actions';
import { WebsocketVerbundenAction } from '../src/state/hub';
import { getTour, getTourCommands, getTourFahrzeug, getZyklenAll } from '../src/state/selectors';
import { BackEnd } from './back-end';
import { type PersonKey, people } from './identity/people';
import { cyclesOfTour, isOnBoard } from './world/world';
import { tourCommands } from './commands/tours';

const tour_id = 'T100';
const tour_bezeichnung = 'Shuttle Lübeck';
/**
 * A leading 8 makes a container an empty one in the code below: it is tracked by number on the
 * tour, the others by their cycle.
 */
const numbers = ['100001', '100002', '100005', '800001'];
const vehicles = ['HH-WX 101', 'HH-WX 102', 'HH-WX 104'];
/**
 * The id is F and the last three characters: "HH-WX 101" gives "F101".
 */
const vehicleOf = (kennzeichen: string) => `F${kennzeichen.slice(-3)}`;

/** Where the tour is loaded and unloaded. */
const ramps = {
  start: {
    place: { standort_id: 'HH', werk_id: 'W10', lagerplatz_id: 'W10-A1' },
    room: 'werk',
    load: binding.PostContainerImWerkEinladenAction,
    unload: binding.PostContainerImWerkAusladenAction,
  },
  destination: {
    place: { standort_id: 'HL', werk_id: 'L21', lagerplatz_id: 'L21-01' },
    room: 'lager',
    load: binding.PostContainerImLagerEinladenAction,
    unload: binding.PostContainerImLagerAusladenAction,
  },
};

/** A phone with the tour loaded, on a line with any delays, and what driver, colleagues and the office may do. */
export function shareTour(chance: Chance, name: keyof typeof ramps, refuses = true) {
  // Stays false during the set-up, because pushing would inject a service, and the testing module
  // can't be configured any more once something was injected.
  let isConnected = false;
  const holder = (who: PersonKey) => people[who];
  const push = (message: never) => {
    if (isConnected) TestBed.inject(AppWebsocketService).notification$.next(message);
  };
  // The bearer token is simply the person's key, so holder() finds the person without any signed
  // token.
  const backEnd = new BackEnd({ holder } as never, { push } as never);
  // A fault is drawn only if both refuses and mayFail are set, and then when below(15) gives 0.
  // The phone's requests leave mayFail at true, so they take part in the draw.
  const answer = (who: PersonKey, method: string, path: string, body: unknown, mayFail = true) => {
    const call = { method, path, headers: { authorization: `Bearer ${who}` }, body: JSON.stringify(body) };
    // Accepted, it may still come to nothing.
    const fault =
      refuses && mayFail && !chance.below(15) ? { path, fail: 'Der Container ist gesperrt.' } : null;
    return backEnd.answer(call as never, {} as never, fault)!;
  };
  // Set-up commands keep mayFail at false, since a refused one would leave the tour in a state
  // that the rest doesn't expect.
  const command = (who: PersonKey, path: string, record: object, mayFail = false) =>
    answer(who, 'POST', `/vexo/api/logistik/command/${path}`, { tour_id, ...record }, mayFail);
  const theTour = () => backEnd.world.touren.get(tour_id)!;
  const theZyklen = () => cyclesOfTour(backEnd.world, tour_id);

  const { place, room, load, unload } = ramps[name];
  // For the destination the tour is first driven there on the back end alone: loaded, finished,
  // started and arrived, in this order. The phone does not exist yet and later loads the result.
  if (name === 'destination') {
    const at = ramps.start.place;
    for (const container_nummer of numbers) {
      const ist_leercontainer = container_nummer.startsWith('8');
      command('fahrer', 'container/werk/einladen', { ...at, container_nummer, ist_leercontainer });
    }
    for (const step of ['einladenfertig', 'starten']) command('fahrer', `touren/${step}`, at);
    command('fahrer', 'touren/ankommen', place);
    // Cycles that numbers doesn't list are unloaded right away, which leaves on board what move()
    // picks from.
    for (const { container_nummer } of theZyklen())
      if (!numbers.includes(container_nummer))
        command('fahrer', 'container/lager/ausladen', { ...place, container_nummer });
    // Until every answer knows of all that.
    vi.advanceTimersByTime(3000);
  }

  isConnected = true;
  backEnd.lag = chance.below(2000);
  // One slowness holds for the whole run, and each request draws its delays below it. With 500, a
  // whole tour's request takes up to 500 ms to get there and its answer up to 2000 ms to come
  // back.
  const slowness = chance.pick([50, 500, 3000]);
  let wholeTours = 0;
  // Never hands the request on, so nothing touches a network. The back end acts between the two
  // delays, and since each request draws its own, answers may overtake one another.
  const line: HttpInterceptorFn = ({ method, url, body }) => {
    const isWholeTour = url.endsWith('/dataset');
    if (isWholeTour) wholeTours++;
    return timer(chance.below(slowness)).pipe(
      map(() => answer('fahrer', method, new URL(url, 'http://x').pathname, body)),
      // What a whole tour's answer says is seconds old when it has arrived.
      switchMap((reply) => timer(chance.below(isWholeTour ? 4 * slowness : slowness)).pipe(map(() => reply))),
      map(({ status, body: text }) => {
        // An answer can get lost after the back end has carried out the command. Status 0 is what
        // Angular reports for a broken connection, so the phone can't tell whether its command
        // counted.
        if (status !== 200 || chance.below(20) === 0)
          throw new HttpErrorResponse({ status: status === 200 ? 0 : status });
        return new HttpResponse({ status, body: JSON.parse(text!) });
      }),
    );
  };
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(withInterceptors([line])),
      provideRouter([{ path: '**', component: class {} }]),
      provideStoreFeatures(),
      provideEffects(zugriffReactions, fenroManagerReactions),
      provideScreenModule(),
      { provide: FeedbackService, useValue: { erfolgreich: () => undefined, fehler: () => undefined } },
      { provide: CommandJournal, useValue: { read: async () => [], write: () => undefined } },
    ],
  });
  const store = TestBed.inject<Store<object>>(Store);
  const read = <T>(selector: (state: object) => T) => store.selectSignal(selector)();
  vi.advanceTimersByTime(100);
  store.dispatch(ZugriffeLadenAction());
  store.dispatch(binding.GetFahrzeugeAction());
  // The first vehicle and F101 in the row belong together, as vehicleOf() would pair them.
  const [tour_fahrzeug_kennzeichen] = vehicles;
  const row = { tour_id, tour_bezeichnung, tour_fahrzeug_id: 'F101', tour_fahrzeug_kennzeichen };
  store.dispatch(GlobalTourFahrzeugSetzenUiAction({ payload: row as never }));
  // However often the line fails.
  while (!read(getZyklenAll).length || !read(getTour)) vi.advanceTimersByTime(1000);
  const story: string[] = [];
  // The phone's clock may be wrong by up to an hour either way. With -120 it is two minutes slow,
  // so a driver's later command can bear an earlier time than a colleague's.
  const clock = chance.pick([-3600, -120, 0, 120, 3600]) * 1000;
  const note = (text: string) => story.push(`${Math.round(performance.now())} ${text}`);
  const time = (who: PersonKey) => ({
    timestamp_utc: new Date(Date.now() + (who === 'fahrer' ? clock : 0)).toISOString(),
  });

  // Loads what is off the vehicle and unloads what is on it, as far as the person knows. The
  // driver goes by the phone's state, which may be behind, the others by the back end's, so the
  // driver may well load what a colleague has just loaded.
  function move(who: PersonKey, container_nummer = chance.pick(numbers)) {
    const isEmpty = container_nummer.startsWith('8');
    const isDriver = who === 'fahrer';
    const tour = isDriver ? read(getTour)! : theTour();
    const zyklus = (isDriver ? read(getZyklenAll) : theZyklen()).find(
      (one) => one.container_nummer === container_nummer,
    );
    // Only an empty container can do without a cycle. Any other number must belong to a cycle of
    // the tour, or isOnBoard() gets undefined.
    const isOn = isEmpty ? tour.leer_container_nummern.includes(container_nummer) : isOnBoard(zyklus!, tour);
    const containerScanRequest = {
      ...{ ...place, tour_id, fahrzeug_id: 'F101', container_nummer, ...time(who) },
      ...(isEmpty ? { ist_leercontainer: true } : { container_zyklus_id: zyklus!.container_zyklus_id }),
    };
    note(`${who} ${isOn ? 'unloads' : 'loads'} ${container_nummer}`);
    if (isDriver) store.dispatch((isOn ? unload : load)({ containerScanRequest } as never));
    else command(who, `container/${room}/${isOn ? 'ausladen' : 'einladen'}`, containerScanRequest, true);
  }
  function assign(who: PersonKey) {
    const kennzeichen = chance.pick(vehicles);
    const fahrzeug_id = vehicleOf(kennzeichen);
    const tourFahrzeugRequest = { tour_id, fahrzeug_id, ...time(who) };
    note(`${who} assigns ${kennzeichen}`);
    // Others have no phone here: their command goes straight to the back end and may be refused.
    if (who !== 'fahrer') return void command(who, 'touren/fahrzeug/zuordnen', tourFahrzeugRequest, true);
    // The three dispatches follow each other without a pause, so no timer can fire while the
    // scanned vehicle is set.
    store.dispatch(HomeQrCodeFahrzeugSetzenUiAction({ payload: { kennzeichen, fahrzeug_id } }));
    store.dispatch(binding.PostTourFahrzeugZuordnenAction({ tourFahrzeugRequest }));
    store.dispatch(HomeQrCodeFahrzeugSetzenUiAction({ payload: null }));
  }
  const finishLoading = () => {
    note('fahrer has loaded all');
    const tourTransportlisteRequest = { tour_id, ...time('fahrer') };
    store.dispatch(binding.PostTourEinladenFertigAction({ tourTransportlisteRequest } as never));
  };
  // Notifications sent while the line is down are dropped, not kept for later. The store hears
  // only of the return, from which it has to catch up.
  const connect = () => {
    isConnected = !isConnected;
    note(isConnected ? 'connected' : 'disconnected');
    if (isConnected) store.dispatch(WebsocketVerbundenAction());
  };
  /** As each of its pages does when it opens. */
  const reload = () => store.dispatch(GetSaubereWaescheUiAction());
  // Gives a line such as "F101 open false 100001 100002 800001". The loaded numbers are sorted, so
  // that the order of the cycles makes no difference; the empty ones keep the tour's order.
  const shown = (tour: Tour, zyklen: readonly ContainerZyklusScan[], vehicle: string, mayStart: boolean) => {
    const full = zyklen.filter((one) => isOnBoard(one, tour)).map((one) => one.container_nummer);
    const state = tour.ist_ausgeladen ? 'unloaded' : 'open';
    return [vehicle, state, mayStart, ...full.sort(), ...tour.leer_container_nummern].join(' ');
  };

  // The driver's move stands twice among the deeds to be drawn more often. Assigning a vehicle and
  // finishing the loading are on offer only at the start.
  return {
    story,
    move,
    connect,
    reload,
    deeds: [
      () => move('fahrer'),
      () => move('fahrer'),
      () => move('hilfsfahrer'),
      reload,
      connect,
      ...(name === 'start' ? [() => assign('fahrer'), () => assign('hilfsfahrer'), finishLoading] : []),
    ],
    // A getter, because a plain property would keep the value from the moment of the return; the
    // same goes for wholeTours.
    get isConnected() {
      return isConnected;
    },
    get wholeTours() {
      return wholeTours;
    },
    /** What the driver goes by, as his phone has it and as the back end does. */
    get views() {
      // Needs a tour that the phone has loaded. Whether the driver may start is worked out anew
      // for the back end's side, while the phone's side gives what its own state says.
      const tour = theTour();
      const { benutzer_kann_starten } = tourCommands(tour, people.fahrer);
      return {
        phone: shown(
          read(getTour)!,
          read(getZyklenAll),
          read(getTourFahrzeug)!.tour_fahrzeug_id!,
          !!read(getTourCommands)?.benutzer_kann_starten,
        ),
        backEnd: shown(tour, theZyklen(), vehicleOf(tour.fahrzeug_kennzeichen!), benutzer_kann_starten),
      };
    },
  };
}

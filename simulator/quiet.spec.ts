// @vitest-environment jsdom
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
import { expect, it, vi } from 'vitest';
import { map, switchMap, timer } from 'rxjs';
import { Chance } from '../scripts/chaos/chance';
import { provideScreenModule } from '../src/app/screen-module';
import { provideStoreFeatures } from '../src/app/store-features';
import type { ContainerZyklusScan } from '../src/contract/records';
import { CommandJournal } from '../src/device/command-journal';
import { FeedbackService } from '../src/device/feedback';
import { fenroManagerReactions } from '../src/server/fenro-manager-reactions';
import { AppWebsocketService } from '../src/server/hub-notifications';
import { ZugriffeLadenAction } from '../src/session/zugriff';
import { zugriffReactions } from '../src/session/zugriff-reactions';
import { GetSaubereWaescheUiAction, GlobalTourFahrzeugSetzenUiAction } from '../src/state/actions';
import * as binding from '../src/state/binding-actions';
import { WebsocketVerbundenAction } from '../src/state/hub';
import { getTour, getZyklenAll } from '../src/state/selectors';
import { BackEnd } from './back-end';
import { type PersonKey, people } from './identity/people';
import { cyclesOfTour } from './world/world';

const tour_id = 'T100';
const place = { tour_id, standort_id: 'HH', werk_id: 'W10', fahrzeug_id: 'F101' };
const key = `HH/${tour_id}`;
const isLoaded = ({ eingeladen, ausgeladen }: ContainerZyklusScan) =>
  !!eingeladen?.[key]?.hat_wert && !ausgeladen?.[key]?.hat_wert;
const loaded = (zyklen: readonly ContainerZyklusScan[], empties: readonly string[] = []) =>
  [...zyklen.filter(isLoaded).map((zyklus) => zyklus.container_nummer), ...empties].sort();

/** Driver and colleagues load and unload the same containers, on a line with any delays. */
function live(seed: number) {
  const chance = new Chance(seed);
  let isConnected = true;
  const holder = (who: PersonKey) => people[who];
  const push = (message: never) => {
    if (isConnected) TestBed.inject(AppWebsocketService).notification$.next(message);
  };
  const backEnd = new BackEnd({ holder } as never, { push } as never);
  backEnd.lag = chance.below(2000);
  const answer = (who: PersonKey, method: string, path: string, body: unknown) => {
    const call = { method, path, headers: { authorization: `Bearer ${who}` }, body: JSON.stringify(body) };
    // Accepted, it may still come to nothing.
    const fault = chance.below(15) ? null : { path, fail: 'Der Container ist gesperrt.' };
    return backEnd.answer(call as never, {} as never, fault)!;
  };
  const slowness = chance.pick([50, 500, 3000]);
  const line: HttpInterceptorFn = ({ method, url, body }) =>
    timer(chance.below(slowness)).pipe(
      map(() => answer('fahrer', method, new URL(url, 'http://x').pathname, body)),
      // What a whole tour's answer says is seconds old when it has arrived.
      switchMap((reply) =>
        timer(chance.below(url.endsWith('/dataset') ? 4 * slowness : slowness)).pipe(map(() => reply)),
      ),
      map(({ status, body: text }) => {
        if (status !== 200 || chance.below(20) === 0)
          throw new HttpErrorResponse({ status: status === 200 ? 0 : status });
        return new HttpResponse({ status, body: JSON.parse(text!) });
      }),
    );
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
  store.dispatch(
    GlobalTourFahrzeugSetzenUiAction({ payload: { tour_id, tour_fahrzeug_id: 'F101' } as never }),
  );
  // However often the line fails.
  while (!read(getZyklenAll).length || !read(getTour)) vi.advanceTimersByTime(1000);
  const numbers = ['100001', '100002', '100005', '800001'];
  const story: string[] = [];
  const clock = chance.pick([-3600, -120, 0, 120, 3600]) * 1000;
  const note = (text: string) => story.push(`${Math.round(performance.now())} ${text}`);

  function move(who: PersonKey) {
    const container_nummer = chance.pick(numbers);
    const isEmpty = container_nummer.startsWith('8');
    const theirs = who === 'fahrer' ? read(getZyklenAll) : cyclesOfTour(backEnd.world, tour_id);
    const tour = who === 'fahrer' ? read(getTour)! : backEnd.world.touren.get(tour_id)!;
    const zyklus = theirs.find((one) => one.container_nummer === container_nummer);
    const isOn = isEmpty ? tour.leer_container_nummern.includes(container_nummer) : isLoaded(zyklus!);
    const time = Date.now() + (who === 'fahrer' ? clock : 0);
    const containerScanRequest = {
      ...{ ...place, container_nummer, timestamp_utc: new Date(time).toISOString(), lagerplatz_id: 'W10-A1' },
      ...(isEmpty ? { ist_leercontainer: true } : { container_zyklus_id: zyklus!.container_zyklus_id }),
    };
    note(`${who} ${isOn ? 'unloads' : 'loads'} ${container_nummer}`);
    const path = `/vexo/api/logistik/command/container/werk/${isOn ? 'ausladen' : 'einladen'}`;
    if (who !== 'fahrer') return void answer(who, 'POST', path, containerScanRequest);
    const command = isOn
      ? binding.PostContainerImWerkAusladenAction
      : binding.PostContainerImWerkEinladenAction;
    store.dispatch(command({ containerScanRequest } as never));
  }
  const deeds = [
    () => move('fahrer'),
    () => move('fahrer'),
    () => move('hilfsfahrer'),
    () => store.dispatch(GetSaubereWaescheUiAction()),
    () => {
      isConnected = !isConnected;
      note(isConnected ? 'connected' : 'disconnected');
      if (isConnected) store.dispatch(WebsocketVerbundenAction());
    },
  ];
  for (let deed = 0; deed < 15; deed++) {
    chance.pick(deeds)();
    vi.advanceTimersByTime(chance.below(chance.pick([100, 1000, 5000])));
  }
  if (!isConnected) deeds[4]();
  vi.advanceTimersByTime(120_000);
  const { leer_container_nummern } = backEnd.world.touren.get(tour_id)!;
  return {
    story: story.join('\n'),
    phone: loaded(read(getZyklenAll), read(getTour)!.leer_container_nummern),
    backEnd: loaded(cyclesOfTour(backEnd.world, tour_id), leer_container_nummern),
  };
}

it('shows what the back end holds once all is quiet, whoever was at work', () => {
  vi.useFakeTimers();
  for (const name of ['log', 'warn', 'error'] as const) vi.spyOn(console, name).mockReturnValue();
  // A wider search: SEED=1000 DAYS=500 npx vitest run simulator/quiet.spec.ts
  const first = Number(process.env['SEED'] ?? 1);
  const count = Number(process.env['DAYS'] ?? 30);
  const failed = [];
  for (let seed = first; seed < first + count; seed++) {
    TestBed.resetTestingModule();
    localStorage.clear();
    const { story, phone, backEnd } = live(seed);
    if (`${phone}` !== `${backEnd}`) failed.push({ seed, phone: `${phone}`, backEnd: `${backEnd}`, story });
  }
  vi.useRealTimers();
  expect(failed).toEqual([]);
}, 600_000);

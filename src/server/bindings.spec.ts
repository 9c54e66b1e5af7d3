// @vitest-environment jsdom
import { HttpErrorResponse, HttpEventType, provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import type { EnvironmentProviders } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Actions, provideEffects } from '@ngrx/effects';
import { type Action, Store, provideState, provideStore } from '@ngrx/store';
import { beforeEach, expect, it, vi } from 'vitest';
import { CommandJournal } from '../device/command-journal';
import { AuthLogoutAction } from '../session/auth';
import { ZugriffeLadenAction } from '../session/zugriff';
import { zugriffReactions } from '../session/zugriff-reactions';
import {
  acceptedCommandsFeature,
  acceptedCommandsReducer,
  getAcceptedMeanwhile,
} from '../state/accepted-commands';
import { GlobalTourFahrzeugSetzenUiAction } from '../state/actions';
import { globalFeatureName } from '../state/app-state';
import { configReducer } from '../state/app-config';
import * as bindings from '../state/binding-actions';
import {
  TeskFenroManagerFeature,
  getCommandFailed,
  getCommandQueueCount,
  getCommandStackState,
  getFenroManagerState,
  getQueryFailed,
  initialFenroManagerState,
  reducers,
} from '../state/fenro-manager';
import {
  ClearRequestsAction,
  QueryQueueNextAction,
  QueryStackCleanUpAction,
  StartSyncAction,
  StopSyncAction,
} from '../state/fenro-manager-actions';
import { RequestMethod, RequestType } from '../state/fenro-manager-requests';
import { appStateReducer } from '../state/global-app-state';
import { accessBinding, storeBindings } from './bindings';
import { fenroManagerReactions } from './fenro-manager-reactions';
import { FenroManagerService } from './fenro-manager.service';

const refused = { status: 400, statusText: 'Bad Request' };
/**
 * After this status a command is sent again, whereas `refused` ends its attempts and puts it on
 * the failed list.
 */
const busy = { status: 503, statusText: 'Service Unavailable' };
/**
 * The number doubles as the label under which `calls` reports the command.
 */
const load = (nummer: string) =>
  bindings.PostContainerImWerkEinladenAction({ containerScanRequest: { container_nummer: nummer } as never });

/**
 * `start` replaces all three, so a test that starts the app a second time talks to the new app and
 * not to the one from `beforeEach`.
 */
let backEnd: HttpTestingController;
let store: Store<object>;
let seen: Action[];

/**
 * The value is a snapshot of this moment; after a further action or tick it has to be read again.
 */
const read = <T>(selector: (state: object) => T) => store.selectSignal(selector)();
/** The calls that have reached the back end since the last look, by the end of their address or their body. */
const calls = () =>
  backEnd
    .match(() => true)
    .map((call) => ({
      call,
      what: call.request.body?.container_nummer ?? call.request.url.split('/').at(-1),
    }));
/**
 * Reading empties `seen`, so each look covers only what was dispatched since the one before.
 */
const outcomes = () => seen.splice(0).filter(({ type }) => /erfolgreich$|Ladefehler$/.test(type));

/** The app with what an earlier run left in its lists. */
function start(fenroManager = initialFenroManagerState, ...more: EnvironmentProviders[]): void {
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(),
      provideHttpClientTesting(),
      { provide: CommandJournal, useValue: { write: () => undefined } },
      provideStore(),
      provideState('AppConfig', configReducer),
      provideState(TeskFenroManagerFeature, reducers, { initialState: { fenroManager } }),
      provideState(acceptedCommandsFeature, acceptedCommandsReducer),
      ...more,
      provideEffects(zugriffReactions, fenroManagerReactions, storeBindings, accessBinding),
    ],
  });
  store = TestBed.inject<Store<object>>(Store);
  backEnd = TestBed.inject(HttpTestingController);
  seen = [];
  TestBed.inject(Actions).subscribe((action: Action) => seen.push(action));
  // This tick fires the `timer(0)` of `openQueues$`, so that every test begins with the queues
  // open.
  vi.advanceTimersByTime(1);
}

beforeEach(() => {
  // The clock has to be fake before `start`, which already sets a timer. RxJS schedules with
  // `setInterval`, and the binding stamps each query with `performance.now()`, so both have to
  // follow the same clock.
  vi.useFakeTimers({
    toFake: ['setTimeout', 'setInterval', 'Date', 'performance', 'clearTimeout', 'clearInterval'],
  });
  // The binding logs each failure, and most tests provoke some.
  for (const level of ['error', 'warn', 'log'] as const) vi.spyOn(console, level).mockReturnValue();
  start();
  // Vitest runs the function returned here as the cleanup after each test.
  return () => vi.useRealTimers();
});

it('posts a command and hands its record and context back with the answer', () => {
  const tourStandortRequest = { tour_id: 'T1' } as never;
  store.dispatch(bindings.PostTourAnkommenAction({ tourStandortRequest, optPayload: 'place' }));
  const [{ call }] = calls();
  // Identity is checked, not equality: the record goes out as it was handed in, without being
  // rebuilt from its fields.
  expect(call.request.body).toBe(tourStandortRequest);
  expect(read(getCommandStackState)[0].action.fenroManager).toMatchObject({
    failedRequests: 0,
    useCache: true,
  });
  call.flush({ properties: {} });
  const [answer] = outcomes();
  expect(answer).toEqual(
    bindings.PostTourAnkommenErfolgreichAction({
      messageResponse: { properties: {} } as never,
      tourStandortRequest,
      optPayload: 'place',
    }),
  );
  // An answered command leaves no trace in any list.
  expect(read(getFenroManagerState)).toEqual(initialFenroManagerState);
});

it('sends a failed command again after 3 s each time, before those behind it, with its trace', () => {
  store.dispatch(load('1'));
  store.dispatch(load('2'));
  // Both values are noted before the first failure, since the repeats have to carry them on
  // unchanged.
  const { traceId, firstRequest } = read(getCommandStackState)[0].action.fenroManager!;
  let [{ call, what }] = calls();
  // `entries()` yields 0 with 503 and 1 with 401, so `before + 1` is the number of failures so
  // far: 1, then 2.
  for (const [before, status] of [503, 401].entries()) {
    call.flush(null, { status, statusText: 'No' });
    // Every failed attempt is reported, not just the last, and without the manager's own data: the
    // binding sets `fenroManager` to null in its answers.
    expect(outcomes()).toMatchObject([{ payload: { status }, containerScanRequest: {}, fenroManager: null }]);
    // One millisecond before the 3 s are over nothing may go out, neither the repeat nor the
    // command waiting behind it.
    vi.advanceTimersByTime(2999);
    expect(calls()).toEqual([]);
    vi.advanceTimersByTime(1);
    [{ call, what }] = calls();
    expect(what).toBe('1');
    expect(read(getCommandStackState)[0].action.fenroManager).toMatchObject({
      traceId,
      firstRequest,
      failedRequests: before + 1,
      errorStatus: status,
    });
  }
  call.flush({});
  // The next command follows its predecessor's answer after a short pause, not in the same tick.
  vi.advanceTimersByTime(100);
  expect(calls().map(({ what }) => what)).toEqual(['2']);
});

it('sends what the last run has left, also if the driver does nothing more', () => {
  // `beforeEach` has already started an app with empty lists, and a test module can't be
  // configured again once it is in use.
  TestBed.resetTestingModule();
  const request = {
    key: 'x',
    method: RequestMethod.COMMAND,
    type: RequestType.Anfrage,
    error: null,
    date: null,
  };
  // The command lies in the queue, not the stack, and nothing is dispatched afterwards: only
  // `openQueues$` can set it going.
  start({ ...initialFenroManagerState, commandQueue: [{ ...request, action: load('1') }] });
  vi.advanceTimersByTime(100);
  expect(calls().map(({ what }) => what)).toEqual(['1']);
});

it('lists a refused command with the reason and goes on with the next', () => {
  store.dispatch(load('1'));
  store.dispatch(load('2'));
  // The date is read while the command is still on its way, to show below that the move to the
  // failed list keeps it.
  const [{ date }] = read(getCommandStackState);
  calls()[0].call.flush({ error: 'unbekannt' }, refused);
  // This is longer than the 3 s before a repeat, so a second attempt at the refused command would
  // show up in the next look.
  vi.advanceTimersByTime(3100);
  expect(calls().map(({ what }) => what)).toEqual(['2']);
  expect(read(getCommandFailed)).toMatchObject([
    {
      date,
      error: { status: 400, error: { error: 'unbekannt' } },
      action: { fenroManager: { errorStatus: 400 } },
    },
  ]);
  // The HTTP client's own record breaks once the store has frozen it.
  expect(read(getCommandFailed)[0].error).not.toBeInstanceOf(HttpErrorResponse);
});

// The container number and the tour id are both '1', so the same expectation fits the command and
// the query.
it.each([load('1'), bindings.GetTourAction({ tourId: '1' })])(
  'gives a call up that is silent for a minute, and sends it again: $type',
  (action) => {
    store.dispatch(action);
    const [{ call }] = calls();
    vi.advanceTimersByTime(59_000);
    // A sign of life starts the minute anew. The call is 118 s old at the next check and still
    // open, as only 59 s of silence have passed; one more second makes 60, and it is cancelled.
    call.event({ type: HttpEventType.DownloadProgress, loaded: 1 });
    vi.advanceTimersByTime(59_000);
    expect(call.cancelled).toBe(false);
    vi.advanceTimersByTime(1000);
    expect(call.cancelled).toBe(true);
    vi.advanceTimersByTime(3000);
    expect(calls().map(({ what }) => what)).toEqual(['1']);
    const { commandStack, queryStack } = read(getFenroManagerState);
    // The command waits in one stack and the query in the other; joined, they yield the single
    // entry in either case.
    const [{ fenroManager }] = [...commandStack._values, ...queryStack._values].map((one) => one.action);
    // A timeout is no HTTP answer, so `plainError` passes on just a message, and there is no
    // status to record.
    expect(fenroManager).toMatchObject({ failedRequests: 1, errorStatus: undefined });
  },
);

// Each row brings a second command onto the way while the first call is still open. The late
// failure of that call must not be booked on the newcomer.
it.each([
  [
    'was sent again',
    () => {
      vi.advanceTimersByTime(10);
      TestBed.inject(FenroManagerService).clearQueries();
      vi.advanceTimersByTime(100);
    },
  ],
  [
    'was cleared, and another sent,',
    () => {
      store.dispatch(ClearRequestsAction());
      store.dispatch(load('2'));
    },
  ],
])('leaves the command on its way alone when a call fails whose command %s meanwhile', (_, goOn) => {
  store.dispatch(load('1'));
  const [{ call }] = calls();
  goOn();
  // This look also takes the newer call off the list, so the one after the failure would show
  // nothing but an unwanted repeat.
  expect(calls()).toHaveLength(1);
  call.flush(null, busy);
  vi.advanceTimersByTime(3000);
  expect(calls()).toEqual([]);
  // The newer command is still waiting for its own answer.
  expect(read(getCommandStackState)).toHaveLength(1);
});

it('lets no call that hangs arrive after the commands behind it', () => {
  store.dispatch(load('1'));
  store.dispatch(load('2'));
  const [{ call: hanging }] = calls();
  // This sends the first command again although its first attempt is still open, so two calls now
  // carry the same scan.
  TestBed.inject(FenroManagerService).clearQueries();
  vi.advanceTimersByTime(100);
  calls()[0].call.flush({});
  // The answer to the second attempt settles the command, and `settledElsewhere$` ends the first.
  // Left open, it could reach the back end after command 2.
  expect(hanging.cancelled).toBe(true);
  vi.advanceTimersByTime(100);
  expect(calls().map(({ what }) => what)).toEqual(['2']);
});

it('sends identical queries once, keeps one more for later and drops the others', () => {
  for (const tourId of ['T1', 'T1', 'T1', 'T2']) store.dispatch(bindings.GetTourAction({ tourId }));
  const sent = calls();
  // Different queries travel side by side, unlike commands, which go one after the other.
  expect(sent.map(({ what }) => what)).toEqual(['T1', 'T2']);
  // The key is the action type followed by the parameter values, and this is what makes two
  // queries identical.
  expect(read(getFenroManagerState).queryStack._values.map(({ key }) => key)).toEqual([
    '[LogistikContainerscanModul] GetTour ladenT1',
    '[LogistikContainerscanModul] GetTour ladenT2',
  ]);
  sent[0].call.flush({ tour_id: 'T1' });
  expect(outcomes()).toMatchObject([{ tour: { tour_id: 'T1' }, tourId: 'T1' }]);
  // The waiting query goes out as soon as the first is answered, without a tick of the clock.
  // `others` is empty because the third was dropped.
  const [again, ...others] = calls();
  expect([again.what, others]).toEqual(['T1', []]);
  again.call.flush(null, refused);
  vi.advanceTimersByTime(3000);
  // A refused query is listed as failed and, as the wait of 3 s shows, not repeated.
  expect(read(getQueryFailed)).toHaveLength(1);
  expect(calls()).toEqual([]);
});

it('asks ever more rarely for a tour that is gone, and no more once another one is chosen', () => {
  TestBed.resetTestingModule();
  // The chosen tour lives in this feature, which the other tests do without.
  start(initialFenroManagerState, provideState(globalFeatureName, appStateReducer));
  const choose = (tour_id: string) =>
    store.dispatch(GlobalTourFahrzeugSetzenUiAction({ payload: { tour_id } as never }));
  // Answers whatever has arrived once per simulated second and returns how many calls there were.
  // The waiting times carry on from one round to the next.
  const refuseFor = (seconds: number, status: number) => {
    let count = 0;
    for (let second = 0; second < seconds; second++) {
      for (const { call } of calls()) {
        count++;
        call.flush(null, { status, statusText: 'No' });
      }
      vi.advanceTimersByTime(1000);
    }
    return count;
  };
  choose('T1');
  store.dispatch(bindings.GetTourAction({ tourId: 'T1' }));
  // Five calls in the first 90 s, then ten in 600 s, about one a minute. At the usual 3 s it would
  // be some 200.
  expect([refuseFor(90, 404), refuseFor(600, 404)]).toEqual([5, 10]);
  choose('T2');
  store.dispatch(bindings.GetTourAction({ tourId: 'T1' }));
  // The status is now one that would otherwise be repeated every 3 s, so it is the change of tour
  // that ends the repeats.
  expect(refuseFor(600, 503)).toBeLessThan(3);
});

it('tells which commands an answer may not know of, however often the query is asked for', () => {
  const missed: (number | string)[] = [];
  // NgRx emits an action here after the reducers have run, so the selector already sees the state
  // that belongs to the answer.
  TestBed.inject(Actions).subscribe(({ type }) => {
    if (type === bindings.GetTourErfolgreichAction.type)
      missed.push(getAcceptedMeanwhile(read((s) => s)).length);
  });
  const ask = (tourId = 'T1') => store.dispatch(bindings.GetTourAction({ tourId }));
  const accept = () => {
    store.dispatch(load('1'));
    // `calls` hands out each call just once, so a query that is still needed has to be fetched
    // before this runs.
    calls().at(-1)!.call.flush({});
  };
  ask();
  const [{ call }] = calls();
  accept();
  vi.advanceTimersByTime(5000);
  // The same query is still in flight, so this one waits and goes out only after the answer below.
  // Its `asked` is therefore later than the first command.
  ask();
  call.flush({});
  const [next] = calls();
  accept();
  // The answer about another tour comes first.
  ask('T2');
  calls()[0].call.flush({});
  next.call.flush({});
  // The first answer comes when one command has been accepted. By the last there are two, but the
  // first of them was accepted before that query was sent.
  expect(missed).toEqual([1, 1, 1]);
});

it('takes back what is in flight while sync is off, and then sends each query once', () => {
  store.dispatch(load('1'));
  for (const tourId of ['T1', 'T1', 'T2']) store.dispatch(bindings.GetTourAction({ tourId }));
  calls();
  store.dispatch(StopSyncAction());
  expect(read(getCommandQueueCount)).toBe(1);
  // Even an explicit push sends nothing while sync is off.
  store.dispatch(QueryQueueNextAction());
  expect(calls()).toEqual([]);

  store.dispatch(StartSyncAction());
  const sent: string[] = [];
  // Only the first call of each look is answered, so the list below is complete only if the
  // queries go out one after the other.
  for (let [next] = calls(); next; [next] = calls()) {
    sent.push(next.what);
    next.call.flush({});
  }
  // T1 was both in flight and waiting, and still goes out just once.
  expect(sent).toEqual(['T1', 'T2']);
});

it.each([StartSyncAction(), QueryStackCleanUpAction()])(
  'forgets the queries that were in flight when the last run ended: $type',
  (action) => {
    // These entries look as if they were on their way, but the calls behind them ended with the
    // last run and no answer will ever come.
    const left = ['T1', 'T2'].map((tourId) => {
      const request = bindings.GetTourAction({ tourId, fenroManager: { traceId: tourId, useCache: true } });
      return { key: request.type + tourId, method: 0, type: 0, action: request, error: null, date: null };
    });
    TestBed.resetTestingModule();
    start({ ...initialFenroManagerState, queryStack: { _values: left } });
    store.dispatch(bindings.GetTourAction({ tourId: 'T1' }));
    // The leftover with the same key doesn't hold the new query back.
    expect(calls().map(({ what }) => what)).toEqual(['T1']);
    store.dispatch(action);
    const { queryStack, queryQueue } = read(getFenroManagerState);
    // What remains is the T1 just sent, which has the same key as its leftover; T2 was never asked
    // for in this run.
    expect([...queryStack._values, ...queryQueue._values].map(({ key }) => key)).toEqual([left[0].key]);
  },
);

it('answers a query without its parameter by a failure, and never sends or keeps it', () => {
  // The client throws on the missing parameter before the manager is told, so there is no entry
  // that could be repeated.
  store.dispatch(bindings.GetTourAction({ tourId: null as never }));
  expect(outcomes()).toMatchObject([
    { payload: { message: 'Required parameter tourId was null or undefined when calling getTour.' } },
  ]);
  vi.advanceTimersByTime(10_000);
  expect(calls()).toEqual([]);
  expect(read(getFenroManagerState)).toEqual(initialFenroManagerState);
});

it('lets the access query past its lists, and new requests while it is switched off', () => {
  store.dispatch(ZugriffeLadenAction());
  store.dispatch(ZugriffeLadenAction());
  TestBed.inject(FenroManagerService).disableService();
  store.dispatch(load('1'));
  store.dispatch(load('2'));
  const sent = calls();
  // The access query appears twice, though identical ones are otherwise held back, and command 2
  // doesn't wait for command 1.
  expect(sent.map(({ what }) => what)).toEqual(['zugriff', 'zugriff', '1', '2']);
  // `pop` takes command 2, which succeeds; the two access queries and command 1 fail with a status
  // that would normally bring a repeat.
  sent.pop()!.call.flush({});
  for (const { call } of sent) call.flush(null, busy);
  vi.advanceTimersByTime(10_000);
  expect(calls()).toEqual([]);
  expect(read(getCommandQueueCount)).toBe(0);
});

it('takes no rights any more for a user who has signed out', () => {
  store.dispatch(ZugriffeLadenAction());
  const [{ call }] = calls();
  store.dispatch(AuthLogoutAction());
  expect(call.cancelled).toBe(true);
  // The sign-out ends the open call but not the effect, which goes on listening for the next user.
  store.dispatch(ZugriffeLadenAction());
  calls()[0].call.flush({ ist_fahrer: true });
  expect(outcomes()).toMatchObject([{ zugriff: { ist_fahrer: true } }]);
});

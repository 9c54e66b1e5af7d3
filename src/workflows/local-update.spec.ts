/*
 * Plays a driver's commands against an in-memory store and checks that the phone's records and the
 * state the back end reports end up telling the same story. Commands go through updateLocally,
 * waiting ones are replayed by catchUp, and each back end answer is reduced into the store before
 * completeAnswer is asked what it lacks. The steps that come back are split: store actions are
 * reduced into the next state, the others are read as short words such as "erfolgreich". Which
 * commands count as waiting or accepted is set by swapping two slices of the state, so the order
 * is to build the records first, then the queue, then the answer.
 */
import type { Action } from '@ngrx/store';
import { describe, expect, it, vi } from 'vitest';
import type { ContainerScanRequest, ContainerZyklusScan, StatusMap, Tour } from '../contract/records';
import { acceptedCommandsReducer } from '../state/accepted-commands';
import { ContainerScanUiAction } from '../state/actions';
import * as binding from '../state/binding-actions';
import { SelectKunde } from '../state/entities';
import { type FenroManagerState, initialFenroManagerState } from '../state/fenro-manager';
import { type Request, RequestMethod, RequestType } from '../state/fenro-manager-requests';
import { CommandFailedAction } from '../state/hub-notifications';
import {
  type TourStatus,
  getKundenSelectedId,
  getLastContainerScanNumber,
  getLastScan,
  getTour,
  getTourCommands,
  getTourStatus,
  getZyklen,
} from '../state/selectors';
import { after, loaded, stateAfter, testDataSet, testTour } from '../state/testing/tour';
import type { LocalCommand } from './local-commands';
import { catchUp, completeAnswer, updateLocally } from './local-update';
import type { Step } from './steps';
import { told } from './testing/told';

type State = ReturnType<typeof stateAfter>;

/**
 * A step is either a store action or something for the phone itself, which carries the key
 * "phone". Only the former may be handed to the reducers.
 */
const isAction = (step: Step): step is Action => !('phone' in step);
/**
 * The minute is padded because the stamps are compared and sorted as text: at(1) gives 05:01,
 * which sorts before 05:20. It holds for minutes 0 to 59.
 */
const at = (minute: number) => `2026-03-02T05:${String(minute).padStart(2, '0')}:00.000Z`;
/**
 * The trace id is what makes updateLocally take a command for a repeated one: it then replays it
 * along with the waiting ones and gives no tone and no scan feedback.
 */
const again = (action: LocalCommand): LocalCommand => ({
  ...action,
  fenroManager: { traceId: action.type, useCache: true },
});

/** The latest answer knows of none of these commands: the first were accepted meanwhile, the others still wait. */
function withWaiting(state: State, all: LocalCommand[], accepted = 0): State {
  // The list is cut in two at the given count: with 15 commands and accepted = 14, fourteen count
  // as accepted and only the last still waits. The end of time as "until" keeps an accepted
  // command from running out during a test.
  const commands = all.slice(accepted);
  const AcceptedCommands = {
    commands: all.slice(0, accepted).map((command) => ({ ...command, until: Infinity })),
    answers: [],
  };
  // The queued action carries a trace id, as one that has already had its first pass.
  const commandQueue = commands.map((action): Request => ({
    key: action.type,
    method: RequestMethod.COMMAND,
    type: RequestType.Anfrage,
    action: again(action),
    error: null,
    date: null,
  }));
  const fenroManager: FenroManagerState = { ...initialFenroManagerState, commandQueue };
  // Both slices are replaced, not merged. A test that needs its own AcceptedCommands has to set
  // them after this call.
  return { ...state, AcceptedCommands, TeskFenroManager: { fenroManager } } as State;
}

/**
 * One command's whole effect: the steps are worked out on the old state, then their actions are
 * reduced in the order given. What the driver hears or feels is kept apart, since it leaves
 * nothing in the store.
 */
function pass(state: State, action: LocalCommand) {
  const steps = updateLocally(state, action);
  return {
    felt: told(steps.filter((step) => !isAction(step))),
    state: after(state, ...steps.filter(isAction)),
  };
}

const tourLoaded = (tourId: string, tour: Tour) => binding.GetTourErfolgreichAction({ tourId, tour });
const atSite = { tour_id: 'T1', standort_id: 'S1', werk_id: 'W1' };
/**
 * It has no standort_id, so that the same place can serve as a foreign site or as the tour's own
 * start.
 */
const atZiel = { tour_id: 'T1', werk_id: 'W3', lagerplatz_id: 'P9' };
/**
 * The extra fields are spread last and so win over the place, the number and the time.
 */
const scan = (place: object, container_nummer: string, minute: number, more: object = {}) => ({
  containerScanRequest: {
    ...place,
    container_nummer,
    timestamp_utc: at(minute),
    ...more,
  } as ContainerScanRequest,
});
const drive = (place: typeof atSite, minute: number) => ({
  tourStandortRequest: { ...place, timestamp_utc: at(minute) },
});
const kunde = (kunde_id: string) => ({ tour_id: 'T1', kunde_id });
const empty = { ist_leercontainer: true };

const emptyLeft = binding.PostContainerBeimKundenAusladenAction(scan(kunde('20'), '800001', 21, empty));
const dirtyLoaded = binding.PostContainerBeimKundenEinladenAction(
  scan(kunde('20'), '700001', 22, { abholung_id: 'A20' }),
);
const kundeFinished = binding.PostAbholungKundeFertigAction({
  abholungKundeFertigRequest: {
    ...kunde('20'),
    abholung_id: 'A20',
    rest_container: 0,
    timestamp_utc: at(23),
  },
});

/** From the first container loaded to the last unloaded, all while the line is down. */
const dayTo = (standort_id: string): LocalCommand[] => [
  binding.PostContainerImWerkEinladenAction(scan(atSite, '012345', 1)),
  binding.PostContainerImLagerEinladenAction(scan(atSite, '100003', 2)),
  binding.PostContainerImWerkEinladenAction(scan(atSite, '800001', 3, empty)),
  binding.PostContainerImWerkAusladenAction(scan(atSite, '100002', 4, empty)),
  binding.PostContainerImWerkAusladenAction(scan(atSite, '100003', 5)),
  binding.PostContainerImLagerEinladenAction(scan(atSite, '800002', 6, empty)),
  binding.PostContainerImLagerAusladenAction(scan(atSite, '800002', 7, empty)),
  binding.PostTourStartenAction(drive(atSite, 10)),
  binding.PostContainerBeimKundenAusladenAction(scan(kunde('20'), '012345', 20)),
  emptyLeft,
  dirtyLoaded,
  kundeFinished,
  binding.PostTourAnkommenAction(drive({ ...atZiel, standort_id }, 40)),
  binding.PostContainerImLagerAusladenAction(scan({ ...atZiel, standort_id }, '700001', 50)),
  binding.PostContainerImLagerAusladenAction(scan({ ...atZiel, standort_id }, '100001', 51)),
];
/**
 * The usual day ends at S2, a site other than the start, so unloading there leaves the loading
 * stamps of S1 in place.
 */
const day = dayTo('S2');

/** Loaded and unloaded where and when, in short. */
function history(state: State): Record<string, string> {
  // Characters 11 to 16 of the stamp are hour and minute, so 2026-03-02T05:20:00.000Z at 20/T1
  // becomes "05:20-20/T1". As the time comes first, plain sorting of these texts puts the events
  // in order.
  const steps = (map: StatusMap | null | undefined, sign: string) =>
    Object.entries(map ?? {}).map(([place, stamp]) => `${stamp!.zeitpunkt_utc.slice(11, 16)}${sign}${place}`);
  return Object.fromEntries(
    Object.values(getZyklen(state)).map((zyklus) => [
      zyklus!.container_nummer,
      [...steps(zyklus!.eingeladen, '+'), ...steps(zyklus!.ausgeladen, '-')].sort().join(' '),
    ]),
  );
}

/** What the screens show of it; the ids that the phone gave its own records are its business. */
const shown = (state: State) => ({
  tour: { ...getTour(state), modified_on_utc: null },
  commands: { ...getTourCommands(state), modified_on_utc: null },
  abholungen: state.GlobalAppState.api.abholungen.entities,
  zyklen: Object.values(getZyklen(state)).map((zyklus) => {
    // Only these fields are compared, and the change stamps of tour and commands are blanked,
    // since a replay may stamp a record differently and still show the same.
    const { container_nummer, eingeladen, ausgeladen, beim_kunden_eingeladen, tour_angekommen } = zyklus!;
    return { container_nummer, eingeladen, ausgeladen, beim_kunden_eingeladen, tour_angekommen };
  }),
});

describe('the local update', () => {
  // Container 100001 tells the two days apart. Unloaded at S2 it keeps its loading at S1 next to
  // the new stamp; at S1 both fall on the key S1/T1, and only the unloading remains.
  it.each([
    ['S2', '05:51-S2/T1 10:11+S1/T1'],
    // A delivery tour comes back to its start, where unloading takes the loading back.
    ['S1', '05:51-S1/T1'],
  ])('carries out a day to %s without a line, and an old answer undoes none of it', (ziel, unloaded) => {
    const commands = dayTo(ziel);
    const tour = { ...testTour(), ziel_standort_id: ziel };
    let state = stateAfter(...loaded(), tourLoaded('T1', tour));
    const phases = commands.map((command, index) => {
      const next = pass(state, command);
      state = next.state;
      // Three answers as they would look had none of the commands been carried out: the tour, its
      // commands and its containers, all from the untouched fixtures.
      const old = [
        tourLoaded('T1', tour),
        binding.GetTourCommandsErfolgreichAction({
          tourId: 'T1',
          tourCommands: getTourCommands(stateAfter(...loaded()))!,
        }),
        binding.GetTourDataSetErfolgreichAction({ tourId: 'T1', containerZyklusScanDataSet: testDataSet() }),
      ];
      // For the third command, index 2, this means: all three wait, two are accepted and one
      // waits, or all three are accepted. None of these may let the old answers show through.
      for (const accepted of [0, index, index + 1]) {
        // The answers travel separately, so the containers may come before their tour or after it.
        for (const order of [old, [...old].reverse()]) {
          const reloaded = order.reduce(
            (reloading, one) => {
              // The answer has to be in the store before completeAnswer runs, because the replay
              // starts from what the store then holds.
              const answered = after(reloading, one);
              return after(answered, ...completeAnswer(answered, one).filter(isAction));
            },
            withWaiting(state, commands.slice(0, index + 1), accepted),
          );
          expect(shown(reloaded), `${command.type}, ${accepted} accepted`).toEqual(shown(state));
        }
      }
      // Nothing is felt at departure, arrival or the end of a customer, so their entries start
      // with a blank.
      return `${next.felt} ${getTourStatus(state)}`;
    });
    expect(phases).toEqual([
      ...Array(7).fill('erfolgreich EINLADEN'),
      ' UNTERWEGS',
      ...Array(3).fill('erfolgreich UNTERWEGS'),
      ' UNTERWEGS',
      ' AUSLADEN',
      ...Array(2).fill('erfolgreich AUSLADEN'),
    ]);
    // Container 100003, loaded at 05:02 and unloaded at 05:05 at the same site, has no record
    // left. 100002 was scanned off as an empty one, so its cycle keeps its loading of 10:12.
    expect(history(state)).toEqual({
      '012345': '05:01+S1/T1 05:20-20/T1',
      '100001': unloaded,
      '100002': '10:12+S1/T1',
      '200001': '10:16+S1/T1',
      '200002': '10:17+S1/T1',
      '700001': `05:22+20/T1 05:50-${ziel}/T1`,
    });
    // The two scans of this container each left their part: the pick-up A20 comes from the loading
    // at the customer, the storage place P9 from the unloading at 05:50.
    expect(getZyklen(state)['700001']).toMatchObject({
      container_ist_schmutz_waesche: true,
      abholung_id: 'A20',
      lagerplatz_id: 'P9',
    });
    expect(getTourCommands(state)).toMatchObject({
      benutzer_kann_ankommen: false,
      benutzer_kann_absagen: true,
    });
    // 800002 went on at 05:06 and off at 05:07 and is not in the list. 800001 stays in it, even
    // after it was left with the customer at 05:21.
    expect(getTour(state)?.leer_container_nummern).toEqual(['800001']);
    expect(getLastScan(state)).toBe('100001');
  });

  it.each([
    ['holds against an answer that does not know of it yet', 0, ['accepted'], 'AUSLADEN'],
    ['gives way once the back end reports it as failed', 0, ['accepted', 'failed'], 'UNTERWEGS'],
    ['gives way to a failure that was reported before', 0, ['failed', 'accepted'], 'UNTERWEGS'],
    ['gives way to one that is asked for after 5 s', 5000, ['accepted'], 'UNTERWEGS'],
  ] as const)('an accepted arrival %s', (_, pause, news, status) => {
    // The pause lies between the report and the question. With 5000 ms the answer was asked for
    // late enough to be believed, so its UNTERWEGS stands.
    vi.useFakeTimers();
    const arrival = day.find(({ type }) => type === binding.PostTourAnkommenAction.type)!;
    const { state } = pass(stateAfter(...loaded('shuttle', 'UNTERWEGS')), arrival);
    const trace_identifier = 'arrival';
    const messageResponse = { properties: { TraceIdentifier: trace_identifier } };
    const answer = tourLoaded('T1', testTour('shuttle', 'UNTERWEGS'));
    // Both reports carry the same trace identifier, one in the message properties and one in the
    // payload. That is the only link between them, and it has to work whichever comes first.
    const reports = {
      accepted: { ...arrival, type: binding.PostTourAnkommenErfolgreichAction.type, messageResponse },
      failed: CommandFailedAction({ payload: { trace_identifier } as never, userId: '', timestamp_utc: '' }),
    };
    const before = news.map((one) => reports[one]).reduce(acceptedCommandsReducer, undefined);
    vi.advanceTimersByTime(pause);
    // The real reducer sees the answer with the time of its question, as that decides which
    // accepted commands the answer may still lack.
    const AcceptedCommands = acceptedCommandsReducer(before, {
      ...answer,
      asked: performance.now(),
    } as Action);
    // The answer has already put the tour back to UNTERWEGS here; AUSLADEN can only come from
    // replaying the accepted arrival.
    const next = { ...withWaiting(after(state, answer), []), AcceptedCommands } as State;
    expect(getTourStatus(after(next, ...completeAnswer(next, answer).filter(isAction)))).toBe(status);
    vi.useRealTimers();
  });

  describe('of a container that a colleague takes off again', () => {
    // "until" is the moment up to which an answer may lack this command. A question asked at 4000
    // is too early to be believed on it, one asked at 5000 is not.
    const load = { ...binding.PostContainerImWerkEinladenAction(scan(atSite, '012345', 30)), until: 5000 };
    const records = getZyklen(stateAfter(...loaded()));
    const key = 'S1/T1';
    const stamped = { [key]: { hat_wert: true, zeitpunkt_utc: at(59) } };
    const answer = (change: object) =>
      binding.GetZyklusErfolgreichAction({
        containerZyklusId: 'Z012345',
        // Written by a clock that is ahead of the phone's.
        containerZyklusScan: { ...records['012345']!, modified_on_utc: at(59), ...change },
      });
    // The colleague's unloading at the same place takes the loading away, and its stamp of 05:59
    // is later than the phone's 05:30. A choice by time stamps alone would go wrong.
    const unloaded = answer({ eingeladen: null, ausgeladen: stamped });

    // The first entry of the result tells whether the container still counts as loaded once the
    // steps are applied; the rest are the steps themselves.
    function take(state: State, given: Action, asked: number) {
      const AcceptedCommands = { commands: [load], answers: [{ asked }] };
      const next = { ...after(state, given), AcceptedCommands } as State;
      const steps = completeAnswer(next, given);
      const isLoaded = getZyklen(after(next, ...steps.filter(isAction)))['012345']!.eingeladen?.[key];
      return [!!isLoaded, ...told(steps)];
    }

    it.each([
      [
        'counts on until it knows better, and asks again',
        unloaded,
        4000,
        [true, 'UpdateZyklen', 'later 1000'],
      ],
      ['believes an answer that knows of all', unloaded, 5000, [false]],
      ['leaves it at an answer that agrees', answer({ eingeladen: stamped }), 4000, [true]],
    ])('%s', (_, given, asked, steps) => {
      vi.useFakeTimers();
      // With the clock held at 4000 and the command good until 5000, the wait comes to exactly
      // 1000 ms.
      vi.spyOn(performance, 'now').mockReturnValue(4000);
      expect(take(withWaiting(stateAfter(...loaded()), []), given, asked)).toEqual(steps);
      vi.restoreAllMocks();
      vi.useRealTimers();
    });

    it('asks again after an answer without a word of it', () => {
      vi.useFakeTimers();
      vi.spyOn(performance, 'now').mockReturnValue(4000);
      // The record is copied before the field is deleted, because the other cases share the same
      // records.
      const silent: Partial<ContainerZyklusScan> = { ...records['012345']! };
      delete silent.eingeladen;
      const given = binding.GetZyklusErfolgreichAction({
        containerZyklusId: 'Z012345',
        containerZyklusScan: silent as never,
      });
      const AcceptedCommands = { commands: [load], answers: [{ asked: 4000 }] };
      // The store only takes what the answer carries: the phone's own stamp is still there.
      const done = after(pass(stateAfter(...loaded()), load).state, given);
      const state = { ...withWaiting(done, []), AcceptedCommands } as State;
      expect(told(completeAnswer(state, given))).toContain('later 1000');
      vi.restoreAllMocks();
      vi.useRealTimers();
    });

    // In a cellar the one about the former tour arrives when the driver is at work on the next.
    it.each([
      ['another tour', 'T9', loaded(), []],
      ['a tour whose record is still on its way', 'T1', loaded().slice(0, 1), ['TourInPauseNeuLaden']],
    ])(
      'asks again only where it was asked about the tour: an answer about %s',
      (_, tourId, records, steps) => {
        vi.spyOn(performance, 'now').mockReturnValue(4000);
        const AcceptedCommands = { commands: [load], answers: [{ asked: 4000 }] };
        // Without a tour record the load is not carried out at all, so no comparison can vouch for
        // the answer and the containers are asked for again. For T9 the answer is dropped before
        // anything is compared.
        const done = pass(stateAfter(...records), load).state;
        const state = { ...withWaiting(done, []), AcceptedCommands } as State;
        const given = binding.GetTourDataSetErfolgreichAction({
          tourId,
          containerZyklusScanDataSet: testDataSet(),
        });
        expect(told(completeAnswer(state, given))).toEqual(steps);
        vi.restoreAllMocks();
      },
    );

    it.each([
      ['the whole tour', 0, ['GetZyklus']],
      ['the container', 1, ['GetZyklus']],
      ['neither', 2, []],
    ])('is asked for again when a newer answer has overtaken the one about %s', (_, slower, asked) => {
      const dataSet = { tourId: 'T1', containerZyklusScanDataSet: testDataSet() };
      const both = [binding.GetTourDataSetErfolgreichAction(dataSet), unloaded];
      const order = slower === 1 ? [...both].reverse() : both;
      // The question asked first gets 100, the second 200. For "the container" the list is turned
      // round first, so that the container's question is the older one.
      const answers = order.map((given, index) => ({ ...given, asked: 100 * (index + 1) }));
      // Turning the answers round lets the older question be answered last. The last entry is then
      // the overtaken one; in the third case the answers arrive as asked and nothing is repeated.
      const late = slower === 2 ? answers : answers.reverse();
      const AcceptedCommands = late.reduce(acceptedCommandsReducer, undefined);
      const state = { ...withWaiting(stateAfter(...loaded()), []), AcceptedCommands } as State;
      expect(told(completeAnswer(state, late[1]))).toEqual(asked);
    });

    // A waiting command is replayed without comparing stamps: the back end has yet to carry it
    // out, so its effect comes after whatever the answer records.
    it('keeps it loaded while the command waits, whatever the clocks say', () => {
      const state = withWaiting(after(stateAfter(...loaded()), unloaded), [load]);
      expect(
        getZyklen(after(state, ...catchUp(state).filter(isAction)))['012345']?.eingeladen?.[key],
      ).toBeTruthy();
    });
  });

  it.each([
    ['container', '100001', {}],
    ['empty container', '800001', empty],
  ])('opens an unloaded tour again for a %s that goes back onto the vehicle', (_, nummer, more) => {
    const back = binding.PostContainerImWerkEinladenAction(
      scan({ ...atZiel, standort_id: 'S2' }, nummer, 52, more),
    );
    const unloaded = stateAfter(...loaded('shuttle', 'AUSGELADEN'));
    const { state } = pass(unloaded, back);
    expect(getTourStatus(state)).toBe('AUSLADEN');
    // The back end still calls the tour unloaded while the command waits. The replay has to open
    // it a second time, on top of the answer.
    const answer = tourLoaded('T1', testTour('shuttle', 'AUSGELADEN'));
    const answered = withWaiting(after(state, answer), [back]);
    const completed = after(answered, ...completeAnswer(answered, answer).filter(isAction));
    expect(getTourStatus(completed)).toBe('AUSLADEN');
  });

  const inZiel = (minute: number) => scan({ ...atZiel, standort_id: 'S2' }, '100001', minute);
  // No request that the replay understands comes with the vehicle, so agreement of the records
  // proves nothing about it. The finished customer stands beside it to give the replay something
  // to carry out; otherwise there would be no agreement to begin with.
  it.each<[string, Action[], TourStatus]>([
    [
      'a container that went back onto the vehicle for a moment',
      [
        binding.PostContainerImWerkEinladenAction(inZiel(52)),
        binding.PostContainerImWerkAusladenAction(inZiel(53)),
      ],
      'AUSGELADEN',
    ],
    [
      'a vehicle, which only the back end can assign',
      [
        binding.PostTourFahrzeugZuordnenAction({ tourFahrzeugRequest: { tour_id: 'T1' } as never }),
        kundeFinished,
      ],
      'EINLADEN',
    ],
  ])('asks again for a tour that may not show %s', (_, accepted, status) => {
    vi.spyOn(performance, 'now').mockReturnValue(4000);
    const answer = tourLoaded('T1', testTour('shuttle', status));
    const commands = accepted.map((command) => ({ ...command, until: 5000 }));
    const AcceptedCommands = { commands, answers: [{ asked: 4000 }] };
    const state = { ...withWaiting(stateAfter(...loaded('shuttle', status)), []), AcceptedCommands };
    expect(told(completeAnswer(state, answer))).toContain('later 1000');
    vi.restoreAllMocks();
  });

  it('carries out what waits in whatever order the records of a tour arrive that is chosen again', () => {
    // The first action only chooses the tour, the others bring its records. Until the tour itself
    // has arrived the waiting commands can't be carried out, so its arrival must also mend the
    // containers that came earlier.
    const [chosen, ...records] = loaded();
    const shownAfter = (answers: Action[]) =>
      shown(
        answers.reduce(
          (state, answer) => {
            const answered = after(state, answer);
            return after(answered, ...completeAnswer(answered, answer as never).filter(isAction));
          },
          withWaiting(stateAfter(chosen), day.slice(0, 3)),
        ),
      );
    expect(shownAfter([...records].reverse())).toEqual(shownAfter(records));
  });

  it('leaves alone what the driver does while a command is sent again', () => {
    const done = day.reduce((state, command) => pass(state, command).state, stateAfter(...loaded()));
    // Customer 3 and number 200001 belong to what the driver does now. Any step from a repeated
    // command could clear the selection or the scan under his hands, hence the empty list for
    // each.
    const now = [SelectKunde({ payload: { kundeId: '3' } }), ContainerScanUiAction({ payload: '200001' })];
    const state = withWaiting(after(done, ...now), day);
    for (const command of day) expect(updateLocally(state, again(command)), command.type).toEqual([]);
  });

  it('mends at the start, and on a later pass, what the phone had not stored when it was ended', () => {
    const stored = stateAfter(...loaded());
    const done = day.reduce((state, command) => pass(state, command).state, stored);
    // The queue holds the whole day while the records are still those of the morning, as if the
    // phone had ended before storing them.
    const restarted = withWaiting(stored, day);
    expect(shown(after(restarted, ...catchUp(restarted).filter(isAction)))).toEqual(shown(done));
    // The first command is replayed twice here, once as the one sent again and once from the
    // queue. The outcome must not depend on that.
    expect(shown(pass(restarted, again(day[0])).state)).toEqual(shown(done));
  });

  it('answers a scan with its own number only, and a finished customer with his selection', () => {
    const selected = (kundeId: string) => stateAfter(...loaded(), SelectKunde({ payload: { kundeId } }));
    // The selection is cleared only if it is the finished customer, 20; a driver who has already
    // moved on to 3 keeps his.
    expect(getKundenSelectedId(pass(selected('20'), kundeFinished).state)).toBeNull();
    expect(getKundenSelectedId(pass(selected('3'), kundeFinished).state)).toBe('3');

    const scanned = stateAfter(...loaded(), ContainerScanUiAction({ payload: '012345' }));
    expect(getLastContainerScanNumber(pass(scanned, day[0]).state)).toBeNull();
  });

  it('does nothing for a tour that the driver has left', () => {
    // Every command of the day names T1, so with T2 loaded neither the first pass nor a repeated
    // one may touch the records.
    const next = { ...testTour(), tour_id: 'T2' };
    const state = withWaiting(stateAfter(tourLoaded('T2', next)), day);
    for (const command of day) {
      expect(updateLocally(state, command)).toEqual([]);
      expect(updateLocally(state, again(command))).toEqual([]);
    }
  });

  it('gives no success for what the tour does not hold', () => {
    vi.spyOn(console, 'warn').mockReturnValue();
    const state = stateAfter(...loaded('shuttle', 'UNTERWEGS'));
    const unknown = binding.PostContainerImWerkEinladenAction(scan(atSite, '999999', 1));
    expect(() => updateLocally(state, unknown)).toThrow('999999');
    const left = pass(state, emptyLeft).state;
    // An empty container left twice is only warned about on the console: no tone and no change. A
    // dirty one loaded twice gives the error tone instead, and an unknown number throws.
    expect(updateLocally(left, emptyLeft)).toEqual([]);
    expect(told(updateLocally(left, dirtyLoaded))).toContain('erfolgreich');
    expect(told(updateLocally(pass(left, dirtyLoaded).state, dirtyLoaded))).toEqual(['fehler']);
  });
});

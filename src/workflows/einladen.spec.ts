/*
 * Checks the decisions made while loading by calling them directly on a prepared state and
 * comparing the steps they return, in order. A helper plays the earlier actions, then sets works
 * and storage place, and scans the container last. The steps are turned into short strings: a
 * command or action by its name, a dialog by its path. The debug traces don't appear in the
 * expected lists.
 */
import type { Action } from '@ngrx/store';
import { describe, expect, it } from 'vitest';
import type { LagerplatzScan } from '../contract/codes';
import type { ContainerZyklus } from '../contract/records';
import {
  ContainerScanUiAction,
  GlobalLagerplatzSetzenUiAction,
  GlobalTourFahrzeugSetzenUiAction,
  GlobalWerkSetzenUiAction,
  LastContainerScanContainerZyklusIdAction,
  WerkTourKundeSetzenUiAction,
} from '../state/actions';
import {
  GetContainerZyklenErfolgreichAction,
  GetKundenErfolgreichAction,
  PostContainerImWerkEinladenAction,
  PostTourEinladenFertigAction,
} from '../state/binding-actions';
import { type Kind, loaded, stateAfter } from '../state/testing/tour';
import * as einladen from './einladen';
import { keepZyklusId } from './last-command';
import { told } from './testing/told';

/**
 * A works picked from the list is known to be no warehouse but has no place id. That is enough for
 * loading, but not for the dialog about a container that is already loaded.
 */
const places: Record<string, Partial<LagerplatzScan> | null> = {
  werk: { lagerplatz_id: 'P1', werk_ist_lager: false },
  lager: { lagerplatz_id: 'P2', werk_ist_lager: true },
  'werk from the list': { lagerplatz_id: null, werk_ist_lager: false },
  nowhere: null,
};

/**
 * The chosen works are set even for 'nowhere', so a question for the place there comes from the
 * missing storage place alone.
 */
function standing(place: string, scanned: string, ...before: Action[]): object {
  const payload = places[place] && { standort_id: 'S1', werk_id: 'W1', ...places[place] };
  return stateAfter(
    ...before,
    GlobalWerkSetzenUiAction({ standortId: 'S1', werkId: 'W1' }),
    GlobalLagerplatzSetzenUiAction({ payload }),
    ContainerScanUiAction({ payload: scanned }),
  );
}

const dialog = (name: string) => `/saubere-waesche/dialoge/${name}`;
/**
 * The path ends in the name of the action that lacked the place.
 */
const askPlace = (action: string) => dialog(`kein-lagerplatz-gescannt/${action}`);

describe('a container of the tour', () => {
  const weighFirst = ['fehler', dialog('container-muss-erst-gewogen-werden')];
  const replay = askPlace('ShuttleSauberEinladenContainerScanAction');

  // The rows pin down the order of the checks. Container 100002 is loaded and not weighed, and at
  // a works the weighing is what the driver hears about. Only a shuttle tour at a works asks for
  // the weight: the same unweighed 100003 is loaded at a warehouse or on a delivery tour. With no
  // place known, the question for the place comes instead.
  it.each<[Kind, string, string, string, string[]]>([
    ['shuttle', 'werk', 'weighed', '012345', ['PostContainerImWerkEinladen']],
    ['shuttle', 'lager', 'weighed', '012345', ['PostContainerImLagerEinladen']],
    ['shuttle', 'werk from the list', 'weighed', '012345', ['PostContainerImWerkEinladen']],
    ['shuttle', 'nowhere', 'weighed', '012345', [replay]],
    ['shuttle', 'werk', 'not weighed', '100003', weighFirst],
    ['shuttle', 'werk', 'loaded and not weighed', '100002', weighFirst],
    ['shuttle', 'lager', 'not weighed', '100003', ['PostContainerImLagerEinladen']],
    ['shuttle', 'nowhere', 'not weighed', '100003', [replay]],
    ['auslieferung', 'werk', 'not weighed', '100003', ['PostContainerImWerkEinladen']],
    ['shuttle', 'werk', 'loaded', '100001', ['fehler', dialog('container-schon-eingeladen')]],
    ['shuttle', 'werk from the list', 'loaded', '100001', ['fehler', replay]],
  ])('%s, %s, %s', (kind, place, _, number, steps) => {
    expect(told(einladen.loadPlanned(standing(place, number, ...loaded(kind))))).toEqual(steps);
  });

  // Container 012345 fits customer 20, works W1 and tour T1. One differing value is enough to
  // refuse it: W2 with the right customer, or customer 3 with the right works or tour.
  it.each<[string | null, string | null, string | null, boolean]>([
    ['20', 'W1', null, true],
    ['20', 'W2', null, false],
    ['3', 'W1', null, false],
    ['20', null, 'T1', true],
    ['3', null, 'T1', false],
  ])('on the page of customer %s, works %s, tour %s: loaded %s', (kunde_id, werk_id, tour_id, fits) => {
    const page = WerkTourKundeSetzenUiAction({ kunde_id, werk_id, tour_id });
    const state = standing('werk', '012345', ...loaded(), page);
    expect(told(einladen.loadPlanned(state))).toEqual(
      fits ? ['PostContainerImWerkEinladen'] : ['fehler', dialog('container-von-anderem-kunden')],
    );
  });
});

describe('a container outside the tour', () => {
  // Gives one cycle per id, all for container 900001. Two ids make the lookup ambiguous, and a
  // scan of 900002 finds none of them; both end in the bare error signal.
  const lookup = (...ids: string[]) =>
    GetContainerZyklenErfolgreichAction({
      containerNummer: '900001',
      array: ids.map(
        (container_zyklus_id) =>
          ({ container_zyklus_id, container_nummer: '900001', kunde_id: '3' }) as ContainerZyklus,
      ),
    });
  const clear = 'LastContainerScanContainerClear';
  // A tour is chosen but has no vehicle, so the request can still be built and is refused only
  // when it is checked.
  const noVehicle = GlobalTourFahrzeugSetzenUiAction({ payload: { tour_id: 'T1' } as never });

  // An empty customer list that was loaded today still counts as loaded, so GetKunden drops out of
  // the second lookup of 900001. Without a vehicle the two decisions differ: loadUnplanned clears
  // the last scan even after the refusal, whereas loadEmpty clears it only along with a command
  // that is sent.
  it.each<[keyof typeof einladen & `load${string}`, string, string, Action[], string[]]>([
    // The tour's empty containers are loaded already.
    ['loadUnknown', 'werk', '100002', [], ['fehler', dialog('container-schon-eingeladen')]],
    [
      'loadUnknown',
      'werk',
      '900001',
      [],
      ['fehler', dialog('einladen-unbekannter-container'), 'GetContainerZyklen', 'GetKunden'],
    ],
    [
      'loadUnknown',
      'werk',
      '900001',
      [GetKundenErfolgreichAction({ array: [] })],
      ['fehler', dialog('einladen-unbekannter-container'), 'GetContainerZyklen'],
    ],
    ['loadUnplanned', 'werk', '900001', [lookup('Z1')], ['PostContainerImWerkEinladen', clear]],
    ['loadUnplanned', 'lager', '900001', [lookup('Z1')], ['PostContainerImLagerEinladen', clear]],
    ['loadUnplanned', 'lager', '900001', [lookup('Z1', 'Z2')], ['fehler']],
    ['loadUnplanned', 'lager', '900002', [lookup('Z1')], ['fehler']],
    [
      'loadUnplanned',
      'nowhere',
      '900001',
      [lookup('Z1')],
      [askPlace('ShuttleSauberEinladenTourUnbekanntenContainerEinladenAction')],
    ],
    [
      'loadUnplanned',
      'werk',
      '900001',
      [lookup('Z1'), noVehicle],
      [
        'event Invalid containerImWerkEinladenCommand fahrzeug_id',
        'fehler',
        dialog('command-daten-nicht-valide'),
        'event UnbekanntenContainerEinladenAction',
        '"Einladen nicht möglich. Tour besitzt kein Fahrzeug."',
        clear,
      ],
    ],
    ['loadEmpty', 'werk', '900001', [], ['PostContainerImWerkEinladen', clear]],
    ['loadEmpty', 'lager', '900001', [], ['PostContainerImLagerEinladen', clear]],
    ['loadEmpty', 'nowhere', '900001', [], [askPlace('ShuttleSauberEinladenLeercontainerAction')]],
    [
      'loadEmpty',
      'lager',
      '900001',
      [noVehicle],
      [
        'event Invalid leercontainerImLagerEinladenCommand fahrzeug_id',
        'fehler',
        dialog('command-daten-nicht-valide'),
      ],
    ],
  ])('%s, %s, %s', (decision, place, number, before, steps) => {
    const state = standing(place, number, ...loaded(), ...before);
    expect(told(einladen[decision](state))).toEqual(steps);
  });
});

// 900001 is neither in the tour's data nor among its empty containers, so there is nothing to take
// off and only the error signal remains.
it.each<[string, string, string[]]>([
  ['werk', '100001', ['PostContainerImWerkAusladen']],
  ['lager', '100001', ['PostContainerImLagerAusladen']],
  ['werk', '100002', ['PostContainerImWerkAusladen']],
  ['werk', '900001', ['fehler']],
  ['nowhere', '100001', [askPlace('ShuttleSauberEinladenContainerWiederAusladenAction')]],
])('takes a loaded container off again: %s, %s', (place, number, steps) => {
  expect(told(einladen.unloadAgain(standing(place, number, ...loaded())))).toEqual(steps);
});

it('reports the end of loading from a known place only', () => {
  const finish = (place: string) =>
    einladen.finishLoading(standing(place, '100001', ...loaded()), { payload: true });
  expect(told(finish('nowhere'))).toEqual([askPlace('ShuttleSauberTourEinladenFertigAction')]);
  expect(told(finish('werk'))).toEqual([dialog('tour-starten'), 'PostTourEinladenFertig']);
  // The strings above show only the command's name, so its body is compared here: the payload true
  // becomes transportliste_drucken, and site and works come from the storage place.
  expect(finish('werk')).toContainEqual(
    PostTourEinladenFertigAction({
      tourTransportlisteRequest: {
        tour_id: 'T1',
        transportliste_drucken: true,
        timestamp_utc: expect.any(String),
        standort_id: 'S1',
        werk_id: 'W1',
      },
    }),
  );
});

it("keeps the last scan's cycle when an earlier command is sent again", () => {
  const containerScanRequest = { container_zyklus_id: 'Z1', timestamp_utc: '' };
  const command = PostContainerImWerkEinladenAction({ containerScanRequest });
  // Differs from the first command only in fenroManager, so that alone must keep the older cycle
  // id from replacing the one of the last scan.
  const again = { ...command, fenroManager: { useCache: true, traceId: 'trace' } };
  expect(keepZyklusId({}, command)).toEqual([LastContainerScanContainerZyklusIdAction({ payload: 'Z1' })]);
  expect(keepZyklusId({}, again)).toEqual([]);
});

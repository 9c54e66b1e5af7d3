import { describe, expect, it } from 'vitest';
import {
  ContainerScanUiAction,
  LastContainerScanContainerZyklusIdAction,
  LastContainerScanTraceIdentifierAction,
} from '../state/actions';
import { GetTourAction, PostContainerImWerkEinladenFehlerAction } from '../state/binding-actions';
import { initialFenroManagerState } from '../state/fenro-manager';
import { loaded, stateAfter } from '../state/testing/tour';
import {
  commandFailed,
  commandRefused,
  commandSent,
  commandSucceeded,
  confirmScan,
  readModelChanged,
} from './server-notifications';
import { told } from './testing/told';

const held = '2026-03-02T04:00:00.000Z';
const later = '2026-03-02T04:30:00Z';
const reload = 'TourNeuLaden';
const reloadInPause = 'TourInPauseNeuLaden';
const event = (name: string) => `Vexo.Logistik.Messaging.Events.${name}`;

function change(entity_type: string, entity: object, timestamp_utc = later, reason = 'TourGeaendertEvent') {
  const payload = { method: 'UPDATE', entity_type, reason: event(reason), entity: JSON.stringify(entity) };
  return { payload, timestamp_utc };
}

/** The tour, with a scan whose command was answered, and so many commands waiting behind the one in flight. */
function phone(waiting = 0) {
  const commandQueue = Array(waiting).fill({ action: { type: 'x' } });
  const scan = [
    ContainerScanUiAction({ payload: '012345' }),
    LastContainerScanContainerZyklusIdAction({ payload: 'Z012345' }),
    LastContainerScanTraceIdentifierAction({ payload: 'trace' }),
  ];
  const TeskFenroManager = { fenroManager: { ...initialFenroManagerState, commandQueue } };
  const messageResponse = { properties: { TraceIdentifier: 'earlier' } };
  const AcceptedCommands = { commands: [{ type: 'x', messageResponse }] };
  return { ...stateAfter(...loaded(), ...scan), AcceptedCommands, TeskFenroManager };
}

describe('a notification of the back end', () => {
  const cycle = (container_nummer: string, ...tour_id_liste: string[]) => ({
    container_zyklus_id: `Z${container_nummer}`,
    container_nummer,
    tour_id_liste,
  });
  const loadedEvent = 'TourContainerEingeladenEvent';
  const tour = ['GetTourUi', 'GetContainerZyklusScanUi'];
  const none: string[] = [];

  it.each([
    [
      'a container new on the tour',
      change('vexo.cont.zykl.scan', cycle('900001', 'T1')),
      ['GetZyklus'],
      [reload],
    ],
    [
      'a container that left the tour',
      change('VEXO.CONT.ZYKL.SCAN', cycle('100001', 'T2')),
      ['GetZyklus'],
      [reload],
    ],
    ['the same, known already', change('VEXO.CONT.ZYKL.SCAN', cycle('100001', 'T2'), held), none, none],
    [
      "the driver's own scan",
      change('VEXO.CONT.ZYKL.SCAN', cycle('100001', 'T1'), held),
      ['GetZyklus'],
      none,
    ],
    ["another tour's container", change('VEXO.CONT.ZYKL.SCAN', cycle('900001', 'T2')), none, none],
    ['the tour', change('VEXO.TOUR', { tour_id: 'T1' }), ['GetTourUi'], [reload]],
    ['another tour', change('VEXO.TOUR', { tour_id: 'T2' }), none, none],
    ['a scan', change('VEXO.TOUR', { tour_id: 'T1' }, later, loadedEvent), ['GetTourScanInfos'], none],
    ['a scan known already', change('VEXO.TOUR', { tour_id: 'T1' }, held, loadedEvent), none, none],
    [
      "a colleague's empty container",
      change('VEXO.TOUR', { tour_id: 'T1', leer_container_nummern: ['800001'] }, held, loadedEvent),
      ['GetTour'],
      [reloadInPause],
    ],
    ['a pick-up', change('VEXO.ABHOLUNG', { tour_ids: ['T1'] }), tour, [reload]],
    ["another tour's delivery", change('VEXO.LIEFERUNG', { tour_ids: ['T2'] }), none, none],
    ['an order', change('VEXO.LIEFERAUFTRAG', { kunde_id: '20' }), ['GetTourDataSet'], ['GetTourDataSet']],
    ["another customer's order", change('VEXO.LIEFERAUFTRAG', { kunde_id: '4' }), none, none],
  ])(
    'about %s loads what has changed, and what may not be loaded yet once no command waits',
    (_, notification, steps, whileWaiting) => {
      expect(told(readModelChanged(phone(), notification))).toEqual(steps);
      expect(told(readModelChanged(phone(1), notification))).toEqual(whileWaiting);
    },
  );

  it.each([
    [
      'a scan',
      change('VEXO.TOUR', { tour_id: 'T1' }, later, loadedEvent),
      ['GetTourScanInfos', 'GetTour'],
      [reloadInPause],
    ],
    ['a stop', change('VEXO.LIEFERUNG', { tour_ids: ['T1'] }), tour, [reload]],
    ['an order', change('VEXO.LIEFERAUFTRAG', { kunde_id: '20' }), ['GetTourDataSet'], ['GetTourDataSet']],
  ])(
    'about %s asks once more for a tour that is on its way: its answer may be older',
    (_, notification, steps, whileWaiting) => {
      const { GlobalAppState } = stateAfter(loaded()[0]);
      expect(told(readModelChanged({ ...phone(), GlobalAppState }, notification))).toEqual(steps);
      expect(told(readModelChanged({ ...phone(1), GlobalAppState }, notification))).toEqual(whileWaiting);
      const free = { ...phone(), GlobalAppState: stateAfter().GlobalAppState };
      expect(readModelChanged(free, notification)).toEqual([]);
    },
  );

  it('about a scan that the phone knows asks once more for a record on its way: it may be older', () => {
    const { GlobalAppState } = stateAfter(...loaded(), GetTourAction({ tourId: 'T1' }));
    const notification = change('VEXO.TOUR', { tour_id: 'T1' }, held, loadedEvent);
    expect(told(readModelChanged({ ...phone(), GlobalAppState }, notification))).toContain('GetTour');
    expect(told(readModelChanged({ ...phone(1), GlobalAppState }, notification))).toEqual([reloadInPause]);
  });

  it('about a container loaded again asks for a tour that counts as unloaded', () => {
    const { GlobalAppState } = stateAfter(...loaded('shuttle', 'AUSGELADEN'));
    const notification = change('VEXO.TOUR', { tour_id: 'T1' }, held, loadedEvent);
    expect(told(readModelChanged({ ...phone(), GlobalAppState }, notification))).toEqual(['GetTour']);
  });

  it('confirms the last scan', () => {
    const scanned = change('vexo.cont.zykl.scan', cycle('012345'), later, 'ContainerImWerkEingeladenEvent');
    const other = change('vexo.cont.zykl.scan', cycle('900001'), later, 'ContainerImWerkEingeladenEvent');
    const ids = { command_type: 'ContainerImWerkEinladenCommand', request_id: 'r' };
    const succeeded = (trace_identifier: string) => ({ payload: { ...ids, trace_identifier } });

    expect(told(confirmScan(phone(), scanned))).toEqual(['LastContainerScanReadModelUpdate']);
    expect(confirmScan(phone(), other)).toEqual([]);
    expect(confirmScan(phone(1), scanned)).toEqual([]);
    expect(told(commandSucceeded(phone(), succeeded('trace')))).toEqual([
      'LastContainerScanCommandSucceeded',
    ]);
    expect(commandSucceeded(phone(), succeeded('other'))).toEqual([]);
    expect(commandSucceeded(phone(1), succeeded('trace'))).toEqual([]);
  });
});

describe('a refusal', () => {
  it.each([
    ['the last scan', 'trace', 0, ['fehler', 'LastContainerScanCommandFailed', reload]],
    ['the last scan, with others waiting', 'trace', 1, ['fehler', reload]],
    ['an earlier scan', 'earlier', 0, ['fehler', reload]],
    ["somebody else's command", 'other', 0, []],
  ])('reported later, of %s', (_, trace_identifier, waiting, steps) => {
    const payload = { command_type: '', object_type: '', error_text: '', request_id: '', trace_identifier };
    expect(told(commandFailed(phone(waiting), { payload }))).toEqual(steps);
  });

  it('counts when it comes before the answer to the command', () => {
    const payload = { trace_identifier: 'not told yet' } as never;
    const idle = phone();
    const { fenroManager } = idle.TeskFenroManager;
    const commandStack = { _values: [{ action: { type: 'x' } }] };
    const sending = { ...idle, TeskFenroManager: { fenroManager: { ...fenroManager, commandStack } } };
    expect(told(commandFailed(sending, { payload, userId: 'B1' }))).toEqual(['fehler', reload]);
    expect(commandFailed(sending, { payload, userId: 'B2' })).toEqual([]);
  });

  it.each([
    ['for good', 400, 'T1', ['fehler', reload]],
    ['for now', 500, 'T1', []],
    ['of another tour', 400, 'T2', []],
  ])('in the answer, %s', (_, status, tour_id, steps) => {
    const failure = PostContainerImWerkEinladenFehlerAction({
      payload: { status, message: '' },
      containerScanRequest: { tour_id, timestamp_utc: held },
    });
    expect(told(commandRefused(phone(), failure))).toEqual(steps);
  });

  it.each([
    [0, []],
    [1, [reloadInPause]],
  ])('may have been missed where a command is sent again: after %i failures %j', (failedRequests, steps) => {
    const action = { type: 'x', fenroManager: { useCache: true, failedRequests } };
    expect(told(commandSent({}, { action }))).toEqual(steps);
  });
});

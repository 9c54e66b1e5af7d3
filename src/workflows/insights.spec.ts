// @vitest-environment jsdom
import { TestBed } from '@angular/core/testing';
import { provideEffects } from '@ngrx/effects';
import { Store, provideState, provideStore } from '@ngrx/store';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { Telemetry } from '../device/telemetry';
import {
  ContainerScanUiAction,
  GlobalStateEffectErrorAction,
  LastContainerScanContainerZyklusIdAction,
  LastContainerScanTraceIdentifierAction,
} from '../state/actions';
import { globalFeatureName } from '../state/app-state';
import { PostContainerImWerkEinladenAction } from '../state/binding-actions';
import { CommandFailedAddAction } from '../state/fenro-manager-actions';
import { RequestMethod, RequestType } from '../state/fenro-manager-requests';
import { appStateReducer } from '../state/global-app-state';
import { CommandSucceededAction, ReadModelUpdatedAction } from '../state/hub-notifications';
import { insightsReactions } from './insights';
import { logReactions } from './log';

/**
 * Events and exceptions share one list, which shows their order across both methods.
 */
const sent: unknown[][] = [];
const telemetry = {
  event: (...given: unknown[]) => sent.push(given),
  exception: (...given: unknown[]) => sent.push(given),
};

beforeEach(() => {
  // The array is emptied rather than replaced because `telemetry` holds on to this very one.
  sent.length = 0;
  for (const line of ['log', 'warn'] as const) vi.spyOn(console, line).mockReturnValue();
  // Both sets of reactions are needed: `insightsReactions` reports the scans, while failed
  // reactions and refused commands are reported by `logReactions`.
  TestBed.configureTestingModule({
    providers: [
      provideStore(),
      provideState(globalFeatureName, appStateReducer),
      provideEffects(insightsReactions, logReactions),
      { provide: Telemetry, useValue: telemetry },
    ],
  });
});

/**
 * No cycle id is given, as for a container whose cycle is not known yet; the test dispatches the
 * id separately.
 */
const containerScanRequest = {
  container_nummer: '100001',
  tour_id: 'T1',
  timestamp_utc: '2026-03-02T05:00:00.000Z',
};
const command = PostContainerImWerkEinladenAction({ containerScanRequest });

describe('telemetry', () => {
  it('follows the last scan to the back end', () => {
    const store = TestBed.inject(Store);
    // The entity travels as a JSON string inside the notification, so a text that can't be parsed
    // is possible. The lower-case type still matches, as it is compared in upper case.
    const changed = (entity: string) =>
      ReadModelUpdatedAction({
        payload: {
          method: 'UPDATE',
          entity_type: 'vexo.cont.zykl.scan',
          reason: 'Vexo.Logistik.Messaging.Events.ContainerImWerkEingeladenEvent',
          entity,
        },
        timestamp_utc: '',
      });
    const succeeded = (trace_identifier: string) =>
      CommandSucceededAction({
        payload: { command_type: '', request_id: '', trace_identifier },
        timestamp_utc: '',
      });

    // Three of these nine actions are reported. The command goes out before any id is known. 'no
    // JSON' makes the parsing throw, yet later notifications are still heard; Z2 is another cycle,
    // Z1 the right one. Of the two outcomes only the one naming 'trace' fits. The ids are
    // dispatched by hand because `lastCommandReactions` is not registered.
    for (const action of [
      ContainerScanUiAction({ payload: '100001' }),
      command,
      LastContainerScanContainerZyklusIdAction({ payload: 'Z1' }),
      changed('no JSON'),
      changed('{"container_zyklus_id":"Z2"}'),
      changed('{"container_zyklus_id":"Z1"}'),
      LastContainerScanTraceIdentifierAction({ payload: 'trace' }),
      succeeded('other'),
      succeeded('trace'),
    ]) {
      store.dispatch(action);
    }

    const scan = { container_nummer: '100001', container_zyklus_id: 'Z1', trace_identifier: null };
    // The first and the third event bear the same type; only the ids tell the command from the
    // hub's confirmation.
    expect(sent).toEqual([
      ['ContainerScan', { ...scan, type: 'CommandSucceededAction', container_zyklus_id: null }],
      ['ContainerScan', { ...scan, type: 'ReadModelUpdate' }],
      ['ContainerScan', { ...scan, type: 'CommandSucceededAction', trace_identifier: 'trace' }],
    ]);
  });

  it('hears of failed reactions and refused commands', () => {
    const store = TestBed.inject(Store);
    const error = new Error('no tour');
    // A refusal is a plain object, not an `Error`, and is expected to reach the telemetry in that
    // form.
    const refusal = { status: 400, message: 'refused' };
    store.dispatch(GlobalStateEffectErrorAction({ payload: error, page: 'TourEffects' }));
    store.dispatch(
      CommandFailedAddAction({
        key: 'key',
        action: command,
        method: RequestMethod.COMMAND,
        requestType: RequestType.Anfrage,
        date: '2026-03-02T05:00:00.000Z',
        error: refusal,
      }),
    );
    // The command is expected as JSON text, and `RequestMethod.COMMAND` appears as 'POST' among
    // the properties but by its name in the description.
    expect(sent).toEqual([
      [error, { page: 'TourEffects', user: null, description: 'Catch aus einem Effect heraus.' }],
      [
        refusal,
        {
          method: 'POST',
          date: '2026-03-02T05:00:00.000Z',
          key: 'key',
          type: CommandFailedAddAction.type,
          action: JSON.stringify(command),
          user: null,
          description: 'Ausgelöst durch den FenroManager. COMMAND Fehlerhaft.',
        },
      ],
    ]);
  });
});

// @vitest-environment jsdom
import { TestBed } from '@angular/core/testing';
import { provideEffects } from '@ngrx/effects';
import { type Action, Store, provideState } from '@ngrx/store';
import { beforeEach, expect, it, vi } from 'vitest';
import { FeedbackService } from '../device/feedback';
import { AppWebsocketService } from '../server/hub-notifications';
import { storeZugriffFeature } from '../session/zugriff';
import { acceptedCommandsFeature, acceptedCommandsReducer } from '../state/accepted-commands';
import { GlobalStateEffectErrorAction } from '../state/actions';
import { globalFeatureName } from '../state/app-state';
import { appStateReducer } from '../state/global-app-state';
import { loaded, testZugriff } from '../state/testing/tour';
import { insightsReactions } from '../workflows/insights';
import { appStateWsReactions, tourWsReactions } from '../workflows/server-notifications';
import { noticeReactions } from './notices';
import { provideStoreFeatures } from './store-features';

/**
 * The entity is a JSON string of its own. The first test turns the content around it into JSON
 * once more, so a reader has to parse twice.
 */
const change = (entity_type: string, entity: object, event = 'TourContainerEingeladenEvent') => ({
  notification_type: 'READMODEL.UPDATED',
  content: {
    method: 'UPDATE',
    entity_type,
    reason: `Vexo.Logistik.Messaging.Events.${event}`,
    entity: JSON.stringify(entity),
  },
});
const outcome = { command_type: 'C', trace_identifier: 'T', request_id: 'R' };
const failed = { ...outcome, object_type: 'O', error_text: 'E' };
/**
 * One message of each kind, complete. The keys go into the test titles.
 */
const messages = {
  'scanned container': change(
    'VEXO.CONT.ZYKL.SCAN',
    { tour_id_liste: ['T1'] },
    'ContainerImWerkEingeladenEvent',
  ),
  tour: change('VEXO.TOUR', { tour_id: 'T1' }),
  'pick-up': change('VEXO.ABHOLUNG', { tour_ids: ['T1'] }),
  order: change('VEXO.LIEFERAUFTRAG', { kunde_id: '20' }),
  'command that succeeded': { notification_type: 'COMMAND.SUCCEEDED', content: outcome },
  'command that failed': { notification_type: 'COMMAND.FAILED', content: failed },
  'user whose rights changed': {
    notification_type: 'ZUGRIFF.UPDATED',
    content: { system_benutzer_id: 'B1' },
  },
};

let store: Store<object>;
/**
 * Filled by the watch reducer below, and emptied before each test.
 */
let failures: Action[];
/**
 * Made once for the whole run, so a test that counts calls has to clear it first.
 */
const fehler = vi.fn();
/**
 * Puts a message straight into the service's stream, with no socket. The cast lets broken messages
 * through.
 */
const push = (message: object) => TestBed.inject(AppWebsocketService).notification$.next(message as never);

beforeEach(() => {
  for (const write of ['log', 'warn', 'error'] as const) vi.spyOn(console, write).mockReturnValue();
  failures = [];
  // A reducer sees each action the store takes, even when an effect has died, so it can note the
  // failures and count the scans.
  const watch = (count = 0, action: Action) => {
    if (action.type === GlobalStateEffectErrorAction.type) failures.push(action);
    return action.type === 'scan' ? count + 1 : count;
  };
  TestBed.configureTestingModule({
    providers: [
      { provide: FeedbackService, useValue: { fehler } },
      provideStoreFeatures(),
      provideState('scans', watch),
      provideState(storeZugriffFeature, () => ({ logistik: testZugriff })),
      provideState(globalFeatureName, appStateReducer),
      provideState(acceptedCommandsFeature, acceptedCommandsReducer),
      provideEffects(noticeReactions, appStateWsReactions, tourWsReactions, insightsReactions),
    ],
  });
  store = TestBed.inject<Store<object>>(Store);
  // The reactions need a loaded tour to work on before the first message comes.
  for (const action of loaded()) store.dispatch(action);
});

// Breaks one field at a time, in the envelope and then inside the content. For the tour message
// that makes 57 pushes: the whole one, then seven bad values for each of four outer and four inner
// fields.
it.each(Object.entries(messages))('news of a %s stops nothing, whatever is missing in it', (_, message) => {
  const content = JSON.stringify(message.content);
  const whole = { ...message, content, timestamp_utc: '2026-03-02T05:00:00Z', user_id: 'B1' };
  push(whole);
  // JSON.stringify drops an undefined field, so inside the content this value stands for a missing
  // one, while null stays as null.
  for (const value of [undefined, null, 5, {}, 'null', '', '{"cut of']) {
    for (const field of Object.keys(whole)) push({ ...whole, [field]: value });
    for (const field of Object.keys(message.content))
      push({ ...whole, content: JSON.stringify({ ...message.content, [field]: value }) });
  }
  // Shows that the store still takes actions after all the broken messages.
  store.dispatch({ type: 'scan' });
  expect(store.selectSignal((state) => state)()).toMatchObject({ scans: 1 });
  expect(failures).toEqual([]);
  expect(console.warn).not.toHaveBeenCalled();
});

it('tells the driver of his failed command, and nobody else, when the message says no more', () => {
  // Content that is absent, null, JSON for null, cut off or without fields: in each case only the
  // user_id of the envelope tells whose command it was.
  for (const content of [undefined, null, 'null', '{"cut of', '{}']) {
    fehler.mockClear();
    push({ notification_type: 'COMMAND.FAILED', content, user_id: 'B2' });
    expect(fehler).not.toHaveBeenCalled();
    push({ notification_type: 'COMMAND.FAILED', content, user_id: 'B1' });
    // Exactly one signal, as the mock was cleared at the start of this round.
    expect(fehler).toHaveBeenCalledOnce();
  }
});

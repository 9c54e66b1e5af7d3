/*
 * Drives the real store state through a stop and checks what the two view builders make of it. A
 * loaded tour under way, the arrival and the selected customer produce the state; the selectors
 * read it, and their results go into the builders. Value and tone are joined to strings such as `1
 * Rot`, so one comparison covers both.
 */
import type { Action } from '@ngrx/store';
import { expect, it } from 'vitest';
import { ShuttleSauberUnterwegsBeimKundenAngekommenAction } from '../../../state/actions';
import { SelectKunde, UpdateAbholung } from '../../../state/entities';
import * as selectors from '../../../state/selectors';
import { loaded, stateAfter, testDataSet } from '../../../state/testing/tour';
import { stopCounters, stopHistories } from './stop-view';

/** At the first customer, where one clean container came off and a dirty one was taken along. */
function atStop(...actions: Action[]) {
  const kunde = testDataSet().kunden[0];
  // Extra actions come last, so they meet a stop that has already been reached and selected.
  const state = stateAfter(
    ...loaded('auslieferung', 'UNTERWEGS'),
    ShuttleSauberUnterwegsBeimKundenAngekommenAction({ kunde }),
    SelectKunde({ payload: { kundeId: kunde.kunde_id } }),
    ...actions,
  );
  const kopf = selectors.getScanHistoryBeimKundenStatusKopf(state);
  const ausgeladen = selectors.getScanHistoryBeimKundenAusgeladen(state);
  const eingeladen = selectors.getScanHistoryBeimKundenEingeladen(state);
  const histories = stopHistories(selectors.getTour(state), kopf, ausgeladen, eingeladen);
  // An entry's fields are joined in the order in which the builder writes them: number, time,
  // tone, empty container or not.
  return {
    header: stopCounters(kopf, eingeladen).map(({ value, tone }) => `${value} ${tone}`),
    heads: histories.map(({ counts }) => counts.map(({ value, tone }) => `${value} ${tone}`)),
    entries: histories.map(({ entries }) => entries.map((entry) => Object.values(entry).join(' '))),
  };
}

it('a stop tells what came off and what was taken along, which stays red until the pick-up is finished', () => {
  expect(atStop()).toEqual({
    header: ['0 Hellgruen', '1 Gruen', '0 Gruen', '1 Rot'],
    heads: [['1 Gruen', '0 Gruen'], ['1 Rot']],
    entries: [['100001 2026-03-02T11:11:00Z Gruen false'], ['100005 2026-03-02T11:15:00Z Rot false']],
  });
  // Just the flag changes: the count stays 1, and the tone moves from Rot to Orange.
  const changes = { abholung_ist_kunde_fertig: true };
  const finished = atStop(UpdateAbholung({ payload: { abholung: { id: 'A20', changes } } }));
  expect(finished.header[3]).toBe('1 Orange');
  expect(finished.heads[1]).toEqual(['1 Orange']);
  expect(finished.entries[1][0]).toContain('Orange');
});

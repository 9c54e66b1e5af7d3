/*
 * Checks what the driver is offered for a container outside the tour, first for given answers of
 * the back end and then for a question that has failed. The second part goes through getLookUp
 * with a real state, since whether an answer may still come depends on the queued queries there.
 */
import { expect, it } from 'vitest';
import type { ContainerZyklus } from '../../../contract/records';
import { ContainerScanUiAction } from '../../../state/actions';
import { GetContainerZyklenAction, GetContainerZyklenFehlerAction } from '../../../state/binding-actions';
import { TeskFenroManagerFeature, initialFenroManagerState } from '../../../state/fenro-manager';
import { stateAfter } from '../../../state/testing/tour';
import { keyOf } from '../text/texts';
import { getLookUp, lookedUp } from './looked-up';

/**
 * Empty objects will do for expediert and gewogen, as lookedUp asks only whether they are there.
 */
const weighed = { container_ist_saubere_waesche: true, expediert: {}, gewogen: {} };
/**
 * The labels of the two offers differ, so the label of the panel tells which one was chosen.
 */
const clean = { label: 'clean?', button: 'clean', action: { type: 'clean' } };
const unknown = { label: 'empty?', button: 'empty', action: { type: 'empty' } };

it.each<[name: string, zyklen: object[] | null, offered: string]>([
  ['no answer yet', null, 'pending empty?'],
  ['no cycle', [], 'empty?'],
  ['clean laundry', [weighed], 'clean?'],
  ['clean laundry that was not weighed', [{ ...weighed, gewogen: null }], 'weigh'],
  ['clean laundry that was not dispatched', [{ ...weighed, expediert: null }], ''],
  ['dirty laundry', [{ ...weighed, container_ist_saubere_waesche: false }], ''],
  ['two cycles', [weighed, weighed], ''],
])('a container outside the tour with %s', (_, zyklen, offered) => {
  // No panel at all leaves this undefined, which the table writes as an empty text.
  const [panel] = lookedUp({ zyklen: zyklen as ContainerZyklus[] | null, isAsked: true }, clean, unknown);
  // Shortens the long key of the weighing hint to 'weigh'; the labels of the two offers pass
  // unchanged.
  const text = panel ? keyOf(panel.label!).replace(/.*MussErstGewogenWerden/, 'weigh') : '';
  expect(panel?.pending ? `pending ${text}` : text).toBe(offered);
});

it.each([
  ['an answer may still come from a line that has failed', true],
  ['nobody waits for an answer that the back end refuses to give', false],
])('%s', (_, isRepeated) => {
  const ask = GetContainerZyklenAction({ containerNummer: '900001' });
  const failure = GetContainerZyklenFehlerAction({ containerNummer: '900001', payload: 'failed' });
  // A question still listed here counts as asked, even though its failure has ended the loading.
  const queryStack = { _values: isRepeated ? [{ action: ask } as never] : [] };
  const lookUp = getLookUp({
    ...stateAfter(ContainerScanUiAction({ payload: '900001' }), ask, failure),
    [TeskFenroManagerFeature]: { fenroManager: { ...initialFenroManagerState, queryStack } },
  });
  // There are no cycles in either case. The repeated question keeps one pending panel, the refused
  // one leaves none.
  expect(lookedUp(lookUp, clean, unknown)).toHaveLength(isRepeated ? 1 : 0);
});

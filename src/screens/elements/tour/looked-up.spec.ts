import { expect, it } from 'vitest';
import type { ContainerZyklus } from '../../../contract/records';
import { keyOf } from '../text/texts';
import { lookedUp } from './looked-up';

const weighed = { container_ist_saubere_waesche: true, expediert: {}, gewogen: {} };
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
  const [panel] = lookedUp(zyklen as ContainerZyklus[] | null, clean, unknown);
  const text = panel ? keyOf(panel.label!).replace(/.*MussErstGewogenWerden/, 'weigh') : '';
  expect(panel?.pending ? `pending ${text}` : text).toBe(offered);
});

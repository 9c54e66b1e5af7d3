/*
 * Checks offer against a table: each row gives the cycles of a container and the texts that should
 * be offered for it. The panels are flattened to one line of shortened keys, label first and then
 * buttons, so a row can be read at a glance.
 */
import { expect, it } from 'vitest';
import type { ContainerZyklus } from '../../../contract/records';
import { keyOf } from '../../elements/text/texts';
import { offer } from './offer';

/**
 * The one cycle that may be loaded; the other rows spoil a single field of it. Empty objects will
 * do, because offer only asks whether expediert and gewogen are there.
 */
const weighed = { container_ist_saubere_waesche: true, expediert: {}, gewogen: {} };
const clean = 'Lbl_ContainerEinladenSauber Btn_ContainerSauberEinladen';

it.each<[name: string, zyklen: object[] | null, offered: string]>([
  ['no answer yet', null, ''],
  ['no cycle', [], 'Lbl_EinladenUnbekannterContainerLeercontainer Btn_ContainerIstLeercontainer'],
  ['clean laundry', [weighed], clean],
  [
    'clean laundry that was not weighed',
    [{ ...weighed, gewogen: null }],
    'HL_ContainerMussErstGewogenWerden',
  ],
  ['clean laundry that was not dispatched', [{ ...weighed, expediert: null }], ''],
  ['dirty laundry', [{ ...weighed, container_ist_saubere_waesche: false }], ''],
  ['two cycles', [weighed, weighed], ''],
])('a container outside the tour with %s', (_, zyklen, offered) => {
  // The hint to weigh has no buttons, hence the default.
  const texts = offer(zyklen as ContainerZyklus[] | null).flatMap(({ label, buttons = [] }) => [
    label!,
    ...buttons.map((button) => button.text),
  ]);
  // Only keys are compared, so values such as the customer's name are not covered.
  const keys = texts.map((text) => keyOf(text).replace('Dialog_EinladenUnbekannterContainer_', ''));
  expect(keys.join(' ')).toBe(offered);
});

/*
 * Runs lastScan through its cases: the scan just made is shown as pending until the recorded
 * number equals it, and from then on the recorded one with its own customer.
 */
import { expect, it } from 'vitest';
import { lastScan } from './last-scan';

// The four inputs are made, its customer, recorded and its customer, in that order.
it.each([
  ['no scan at all', [null, null, null, null], null],
  ['the empty text counts as none', ['', null, '', null], null],
  ['recorded', [null, 'old', '100001', 'Süd'], { number: '100001', customer: 'Süd', pending: false }],
  ['scanned again', ['100001', null, '100001', 'Süd'], { number: '100001', customer: 'Süd', pending: false }],
  ['just made', ['100002', null, '100001', 'Süd'], { number: '100002', customer: null, pending: true }],
  [
    'its customer known',
    ['100002', 'Nord', null, null],
    { number: '100002', customer: 'Nord', pending: true },
  ],
] as const)('the last scan: %s', (_, [made, madeCustomer, recorded, recordedCustomer], shown) => {
  expect(lastScan(made, madeCustomer, recorded, recordedCustomer)).toEqual(shown);
});

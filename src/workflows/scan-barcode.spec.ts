import type { Action } from '@ngrx/store';
import { expect, it } from 'vitest';
import { ContainerScanUiAction, LastContainerScanContainerCustomerAction } from '../state/actions';
import { GetTourErfolgreichAction } from '../state/binding-actions';
import { SelectKunde } from '../state/entities';
import type { TourStatus } from '../state/selectors';
import { type Kind, loaded, stateAfter, testTour } from '../state/testing/tour';
import { scanBarcode } from './scan-barcode';
import { told } from './testing/told';

function scan(payload: string, address: string, ...before: Action[]) {
  const action = ContainerScanUiAction({ payload });
  return scanBarcode(stateAfter(...before, action), action, address);
}

const atKunde = SelectKunde({ payload: { kundeId: '20' } });

it.each<[TourStatus, string, Action[], string, string | null]>([
  ['EINLADEN', 'nowhere', [], 'ShuttleSauberEinladen', '/saubere-waesche/einladen-tour'],
  ['UNTERWEGS', 'nowhere', [], 'ShuttleSauberEinladen', '/saubere-waesche/einladen-tour'],
  ['UNTERWEGS', 'at a customer', [atKunde], 'ShuttleSauberUnterwegs', null],
  ['AUSLADEN', 'nowhere', [], 'ShuttleSauberAusladen', '/saubere-waesche/ausladen-tour'],
  ['AUSLADEN', 'at a customer', [atKunde], 'ShuttleSauberAusladen', '/saubere-waesche/ausladen-tour'],
])('%s, the driver %s: hands the scan on to %4$s', (phase, _, stop, decider, page) => {
  for (const kind of ['shuttle', 'auslieferung'] satisfies Kind[]) {
    const tour = [...loaded(kind, phase), ...stop];
    const planned = ['LastContainerScanContainerCustomer', `${decider}ContainerScan`];
    const unknown = [`${decider}ContainerScanNotFound`];

    expect(told(scan('100001', '/saubere-waesche/tour', ...tour))).toEqual(planned);
    expect(told(scan('100002 ', '/saubere-waesche/tour', ...tour))).toEqual(unknown);
    // On the home screen the tour page opens first.
    expect(told(scan('100001', '/home/dialoge/werk', ...tour))).toEqual([
      ...(page ? [page] : []),
      ...planned,
    ]);
  }
});

it('asks for a tour first, and leaves a tour alone that arrived without having started', () => {
  expect(told(scan('100001', '/home'))).toEqual(['/home/dialoge/keine-tour']);

  const tour = { ...testTour('shuttle', 'AUSLADEN'), ist_gestartet: false };
  const odd = [...loaded('shuttle', 'AUSLADEN'), GetTourErfolgreichAction({ tourId: 'T1', tour })];
  expect(scan('100001', '/home', ...odd)).toEqual([
    LastContainerScanContainerCustomerAction({ payload: 'Hotel Adler' }),
  ]);
  expect(told(scan('999999', '/home', ...odd))).toEqual(['/saubere-waesche/dialoge/container-nicht-in-tour']);
});

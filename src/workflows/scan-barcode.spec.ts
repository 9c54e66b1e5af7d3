import type { Action } from '@ngrx/store';
import { expect, it } from 'vitest';
import {
  ContainerScanUiAction,
  LastContainerScanContainerCustomerAction,
  WerkTourKundeSetzenUiAction,
} from '../state/actions';
import { GetTourErfolgreichAction } from '../state/binding-actions';
import { SelectKunde } from '../state/entities';
import { type Kind, after, loaded, stateAfter, testTour } from '../state/testing/tour';
import { loadPlanned } from './einladen';
import { scanBarcode } from './scan-barcode';
import { told } from './testing/told';

function scan(payload: string, address: string, ...before: Action[]) {
  const action = ContainerScanUiAction({ payload });
  return scanBarcode(stateAfter(...before, action), action, address);
}

const atKunde = SelectKunde({ payload: { kundeId: '20' } });
const ofKunde = WerkTourKundeSetzenUiAction({ werk_id: 'W1', tour_id: 'T1', kunde_id: '3' });
/** What the battery's end, or the menu, leaves behind of the page before. */
const left = [atKunde, ofKunde];

const refused = ['fehler', 'LastContainerScanContainerClear'];
const asksForTour = ['/home/dialoge/keine-tour'];
const onTheRoad = ['fehler', '/saubere-waesche/dialoge/tour-gestartet', 'LastContainerScanContainerClear'];
const whole = ['ClearSelectKunde', 'WerkTourKundeSetzenUi'];
const nobody = [] as const;
const [home, tour, stop] = ['/home/dialoge/werk', '/saubere-waesche/tour', '/saubere-waesche/beim-kunden/20'];

/** The steps with a container of the tour's data end in `ContainerScan`, those with any other in `…NotFound`. */
it.each<[phase: Parameters<typeof loaded>[1], before: readonly Action[], address: string, string[], string?]>(
  [
    ['EINLADEN', nobody, tour, [], 'ShuttleSauberEinladen'],
    ['EINLADEN', left, home, ['/saubere-waesche/tour', ...whole], 'ShuttleSauberEinladen'],
    ['UNTERWEGS', [atKunde], stop, [], 'ShuttleSauberUnterwegs'],
    ['UNTERWEGS', nobody, stop, refused],
    ['UNTERWEGS', nobody, home, onTheRoad],
    ['UNTERWEGS', left, home, onTheRoad],
    ['UNTERWEGS', left, '/logout', onTheRoad],
    ['AUSLADEN', [atKunde], tour, [], 'ShuttleSauberAusladen'],
    ['AUSLADEN', [atKunde], stop, ['fehler', '/saubere-waesche/tour', 'LastContainerScanContainerClear']],
    ['AUSLADEN', left, home, ['/saubere-waesche/tour', ...whole], 'ShuttleSauberAusladen'],
    ['AUSGELADEN', left, home, asksForTour],
  ],
)('%s, after %j, at %s: %j %s', (phase, before, address, steps, decider) => {
  for (const kind of ['shuttle', 'auslieferung'] satisfies Kind[]) {
    const chosen = [...loaded(kind, phase), ...before];
    const planned = decider ? ['LastContainerScanContainerCustomer', `${decider}ContainerScan`] : [];
    expect(told(scan('100001', address, ...chosen))).toEqual([...steps, ...planned]);
    const unknown = decider ? [`${decider}ContainerScanNotFound`] : [];
    expect(told(scan('100001 ', address, ...chosen))).toEqual([...steps, ...unknown]);
  }
});

it('takes none for a tour that is still being loaded or that the driver may not work on', () => {
  const [choose] = loaded();
  const covered = ['fehler', '/saubere-waesche/tour', 'LastContainerScanContainerClear'];
  expect(told(scan('100001', home, choose))).toEqual(covered);
  expect(told(scan('100001', tour, choose))).toEqual(refused);
  const action = ContainerScanUiAction({ payload: '100001' });
  const stranger = {
    ...stateAfter(...loaded(), action),
    Zugriff: { logistik: { system_benutzer_id: 'B9' } },
  };
  expect(told(scanBarcode(stranger, action, home))).toEqual(covered);
});

it('on the home screen the whole tour decides, not the customer of the page before', () => {
  const before = stateAfter(...loaded(), ofKunde, ContainerScanUiAction({ payload: '012345' }));
  expect(told(loadPlanned(before))).toContain('/saubere-waesche/dialoge/container-von-anderem-kunden');
  const steps = scanBarcode(before, ContainerScanUiAction({ payload: '012345' }), home);
  const decided = after(before as never, ...steps.filter((step): step is Action => 'type' in step));
  expect(told(loadPlanned(decided))).toEqual([
    '/saubere-waesche/dialoge/kein-lagerplatz-gescannt/ShuttleSauberEinladenContainerScanAction',
  ]);
});

it('asks for a tour first, and leaves a tour alone that arrived without having started', () => {
  expect(told(scan('100001', '/home'))).toEqual(asksForTour);

  const odd = GetTourErfolgreichAction({
    tourId: 'T1',
    tour: { ...testTour('shuttle', 'AUSLADEN'), ist_gestartet: false },
  });
  expect(scan('100001', '/home', ...loaded('shuttle', 'AUSLADEN'), odd)).toEqual([
    LastContainerScanContainerCustomerAction({ payload: 'Hotel Adler' }),
  ]);
  expect(told(scan('999999', '/home', ...loaded('shuttle', 'AUSLADEN'), odd))).toEqual([
    '/saubere-waesche/dialoge/container-nicht-in-tour',
  ]);
});

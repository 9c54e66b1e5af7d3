/*
 * Checks the request body that containerScanRequest builds for each kind of movement. A fixed list
 * of actions sets up a state in which every source of a place carries its own ids, and one more
 * scan picks the container. The expected bodies are put together from small parts, so a row shows
 * which source each field has to come from.
 */
import type { Action } from '@ngrx/store';
import { expect, it, vi } from 'vitest';
import type { ContainerScanRequest, ContainerZyklus } from '../contract/records';
import {
  ContainerScanUiAction,
  GlobalLagerplatzSetzenUiAction,
  GlobalWerkSetzenUiAction,
} from '../state/actions';
import { GetContainerZyklenErfolgreichAction } from '../state/binding-actions';
import { SelectKunde } from '../state/entities';
import { loaded, stateAfter } from '../state/testing/tour';
import { containerScanRequest } from './command-records';

const scan = (payload: string) => ContainerScanUiAction({ payload });
/**
 * The two use flags differ, so a request that swapped them would not match.
 */
const lookedUp = GetContainerZyklenErfolgreichAction({
  containerNummer: '900001',
  array: [
    {
      container_nummer: '900001',
      container_zyklus_id: 'Z9',
      kunde_id: 'K9',
      container_ist_leer_container: false,
      container_ist_schmutz_waesche: true,
    } as ContainerZyklus,
  ],
});

// The chosen works (S0, W0), the storage place and the tour's start site S1 all differ, so that no one of them can stand
// in for another unnoticed.
const before: Action[] = [
  ...loaded('shuttle', 'UNTERWEGS'),
  GlobalWerkSetzenUiAction({ standortId: 'S0', werkId: 'W0' }),
  GlobalLagerplatzSetzenUiAction({ payload: { standort_id: 'S9', werk_id: 'W9', lagerplatz_id: 'P9' } }),
  SelectKunde({ payload: { kundeId: '3' } }),
  lookedUp,
];

const planned = { container_nummer: '100001', container_zyklus_id: 'Z100001', kunde_id: '20' };
const unplanned = {
  container_nummer: '900001',
  container_zyklus_id: 'Z9',
  kunde_id: 'K9',
  ist_leercontainer: false,
  ist_schmutzcontainer: true,
};
const empty = { container_nummer: '900001', ist_leercontainer: true };
const works = { standort_id: 'S0', werk_id: 'W0' };
/**
 * Mixes three sources: the site comes from the tour, the works from the chosen works and the place
 * id from the storage place.
 */
const start = { standort_id: 'S1', werk_id: 'W0', lagerplatz_id: 'P9' };
const place = { standort_id: 'S9', werk_id: 'W9', lagerplatz_id: 'P9' };

// Later parts win over earlier ones: in kundeUnload the cycle's kunde_id 20 is replaced by the
// selected customer's 3, while lieferung_id L20 still comes from the cycle.
it.each<[Parameters<typeof containerScanRequest>[1], string, Omit<ContainerScanRequest, 'timestamp_utc'>]>([
  ['plannedLoad', '100001', { ...planned, ...works }],
  ['unplannedLoad', '900001', { ...unplanned, ...place }],
  ['emptyLoad', '900001', { ...empty, ...works }],
  ['plannedUnloadAgain', '100001', { ...planned, ...start }],
  ['emptyUnloadAgain', '900001', { ...empty, ...start }],
  ['plannedUnload', '100001', { ...planned, ...place, ist_schmutzcontainer: false }],
  ['emptyUnload', '900001', { ...empty, ...place }],
  ['unplannedUnload', '900001', { ...unplanned, ...place }],
  ['loadAgain', '100001', { ...planned, standort_id: 'S9', werk_id: 'W9' }],
  [
    'kundeUnload',
    '100001',
    { ...planned, kunde_id: '3', lieferung_id: 'L20', ist_leercontainer: false, ist_schmutzcontainer: false },
  ],
  ['kundeEmptyUnload', '900001', { ...empty, kunde_id: '3', lieferung_id: 'L3' }],
  [
    'kundeDirtyLoad',
    '900001',
    { container_nummer: '900001', kunde_id: '3', abholung_id: 'A3', ist_schmutzcontainer: true },
  ],
])('tells the back end of a %s exactly what it needs', (movement, number, body) => {
  // The request reads the device's clock, so time is frozen to make the timestamp comparable to
  // the millisecond.
  vi.useFakeTimers({ now: Date.UTC(2019, 4, 3, 7, 41, 12, 345) });
  const record = containerScanRequest(stateAfter(...before, scan(number)), movement);
  vi.useRealTimers();
  // A strict comparison also fails on a surplus key whose value is undefined, so a field that a
  // movement doesn't name must be absent.
  expect(record).toStrictEqual({
    ...body,
    fahrzeug_id: 'F1',
    tour_id: 'T1',
    timestamp_utc: '2019-05-03T07:41:12.345Z',
  });
});

it('never takes the cycle of another container that was looked up before', () => {
  // The list still holds the cycle of 900001, so filtering it by 900002 leaves nothing and the
  // request throws instead of booking the wrong container.
  const state = stateAfter(...before, scan('900002'));
  expect(() => containerScanRequest(state, 'unplannedLoad')).toThrow('The looked-up cycle is missing.');
});

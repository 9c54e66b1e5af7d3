/*
 * Gives each case to the counters as two containers with the same content and lists the counters
 * that moved. The expected names stand in the order in which `steps` returns them, so reordering
 * its fields breaks these cases.
 */
import { expect, it } from 'vitest';
import type { ContainerZyklusScan, StatusMap } from '../contract/records';
import { containerZyklusStati } from './container-counters';
import { testTour } from './testing/tour';

/**
 * Keys are a place alone, such as 'S1', or a place and a tour, such as 'S1/T1'. The place may also
 * be a customer, as in '20/T1'.
 */
const at = (...keys: string[]): StatusMap =>
  Object.fromEntries(keys.map((key) => [key, { hat_wert: true, zeitpunkt_utc: '2026-03-02T05:00:00Z' }]));
const ready = { expediert: at('S1'), gewogen: at('S1') };
/**
 * The key fits the tour, but hat_wert is false: an entry's presence alone must not count as
 * loading.
 */
const notRecorded = { 'S1/T1': { hat_wert: false, zeitpunkt_utc: '' } };

it.each<[string, Partial<ContainerZyklusScan>, string[]]>([
  ['dispatched', { expediert: at('S1') }, ['expediert', 'gesamt', 'imLager']],
  ['weighed', ready, ['gewogen', 'gesamt', 'imLager']],
  ['weighed elsewhere', { gewogen: at('S2') }, ['imLager']],
  ['with delivery note', { ...ready, ist_lieferschein: true }, ['lieferschein', 'gesamt', 'imLager']],
  ['loaded on another tour', { eingeladen: at('S1/T2', 'S1') }, ['imLager']],
  ['loaded by an entry that says no', { eingeladen: notRecorded }, ['imLager']],
  [
    'loaded, clean',
    { ...ready, eingeladen: at('S1/T1'), container_ist_saubere_waesche: true },
    ['eingeladen', 'gesamt', 'imLagerEingeladen', 'aufDemFahrzeugSaubereWaesche', 'aufDemFahrzeug'],
  ],
  [
    'unloaded at the destination',
    { eingeladen: at('S1/T1'), ausgeladen: at('S2/T1') },
    ['ausgeladen', 'gesamt'],
  ],
  [
    'unloaded at its customer, new',
    { eingeladen: at('S1/T1'), ausgeladen: at('20/T1'), container_ist_neue_waesche: true },
    ['eingeladen', 'gesamt', 'beimKundenAusgeladen'],
  ],
  [
    // Only the sum of all on the vehicle overlooks unloading at the start.
    'loaded at its customer and unloaded at the start, dirty',
    { eingeladen: at('20/T1'), ausgeladen: at('S1/T1'), container_ist_schmutz_waesche: true },
    ['imLager', 'beimKundenEingeladen', 'aufDemFahrzeug'],
  ],
])('counts a container %s', (_, fields, expected) => {
  // Customer 20 is what the '20/T1' entries refer to. A case may override it, as its fields come
  // last.
  const zyklus = { kunde_id: '20', ...fields } as ContainerZyklusScan;
  const stati = Object.entries(containerZyklusStati([zyklus, { ...zyklus }], testTour()));
  expect(stati.filter(([, count]) => count).map(([name]) => name)).toEqual(expected);
  // The names above show only that a counter isn't zero. This catches one that counted just one of
  // the two containers, or one of them twice.
  expect(stati.every(([, count]) => count === 0 || count === 2)).toBe(true);
});

/*
 * Takes the phase rules through a tour's life and checks which buttons are open, when the tour is
 * done and how its return trip is offered. The tour fixtures build on one another, one more flag
 * at a time; a flag left out is undefined and counts as false.
 */
import { expect, it } from 'vitest';
import type { Tour, TourCommands } from '../../../contract/records';
import { isDone, phaseButtons, returnTrip } from './tour-phases';

const loaded = { ist_eingeladen: true };
const started = { ...loaded, ist_gestartet: true };
const arrived = { ...started, ist_angekommen: true };
const unloaded = { ...arrived, ist_ausgeladen: true };
const both = { benutzer_kann_starten: true, benutzer_kann_ankommen: true };

it.each<[string, Partial<Tour>, Partial<TourCommands> | null, string[]]>([
  ['loading', {}, both, ['Einladen']],
  ['loaded', loaded, both, ['Einladen', 'Starten']],
  ['loaded, but somebody else drives', loaded, { benutzer_kann_ankommen: true }, ['Einladen']],
  ['loaded, rights not known yet', loaded, null, ['Einladen']],
  ['on the way', started, both, ['Gestartet']],
  ['on the way, but somebody else drives', started, { benutzer_kann_starten: true }, []],
  ['arrived', arrived, null, ['Ausladen']],
  ['unloaded', unloaded, both, []],
])('a tour that is %s', (_, tour, commands, names) => {
  // Null commands must not throw: a loaded tour then keeps Einladen, which needs no right, and
  // loses Starten.
  const open = phaseButtons.filter((one) => one.enabled(tour as Tour, commands as TourCommands | null));
  expect(open.map((one) => one.text.replace('Hauptseite_Btn_', ''))).toEqual(names);
});

/**
 * An offer needs both fields; rows below take away one of them and expect no offer.
 */
const outward = { ist_hinfahrt: true, rueckfahrt_id: 'T2' };
it.each<[string, Partial<Tour> | null, boolean, boolean | undefined]>([
  ['not loaded', null, false, undefined],
  ['arrived', { ...arrived, ...outward }, false, undefined],
  ['unloaded', { ...unloaded, ...outward }, true, true],
  ['unloaded on its way', { ...started, ...outward, ist_ausgeladen: true }, false, false],
  ['unloaded without a return trip', { ...unloaded, ...outward, rueckfahrt_id: null }, true, undefined],
  ['itself the return trip', { ...unloaded, ...outward, ist_hinfahrt: false }, true, undefined],
])('the end of a tour that is %s', (_, tour, done, returns) => {
  expect(isDone(tour as Tour)).toBe(done);
  // Undefined means no offer, false one that is shown but disabled.
  expect(returnTrip(tour as Tour)?.enabled).toBe(returns);
});

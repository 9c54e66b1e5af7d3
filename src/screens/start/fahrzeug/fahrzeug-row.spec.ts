/*
 * Checks which parts of a vehicle's line drop out when plate, driver or direction is missing.
 */
import { expect, it } from 'vitest';
import type { TourFahrzeug } from '../../../contract/records';
import { vehicleLine } from './fahrzeug-row';

it.each([
  ['KN-VX 1', 'Jonas', true, 'KN-VX 1 | Jonas | Rückfahrt'],
  ['KN-VX 1', null, true, 'KN-VX 1 | Rückfahrt'],
  ['KN-VX 1', '', false, 'KN-VX 1'],
  [null, 'Jonas', true, ''],
])('vehicle %s, driver %s, return trip %s', (plate, driver, back, line) => {
  // The cast allows a row with just the three fields that the line reads.
  const row = { tour_fahrzeug_kennzeichen: plate, tour_fahrer_vorname: driver, tour_ist_rueckfahrt: back };
  expect(vehicleLine(row as TourFahrzeug)).toBe(line);
});

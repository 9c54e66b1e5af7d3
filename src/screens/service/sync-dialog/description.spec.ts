/*
 * Checks the line that a queued command gets in the list, with one table row for a body and its
 * expected text.
 */
import { expect, it } from 'vitest';
import { describeCommand } from './description';

/**
 * The spread adds the flags of a row to a fixed number; without flags the text falls back to
 * (SAUBER).
 */
const scan = (kind: object) => ({ containerScanRequest: { container_nummer: '100001', ...kind } });

it.each([
  [scan({}), 'Container 100001 (SAUBER)'],
  [scan({ ist_leercontainer: true, ist_schmutzcontainer: false }), 'Container 100001 (LEER)'],
  [scan({ ist_leercontainer: true, ist_schmutzcontainer: true }), 'Container 100001 (LEER) (SCHMUTZ)'],
  [{ abholungKundeFertigRequest: { kunde_id: 'K1' } }, 'Kunde K1 fertig'],
  [{ tourStandortRequest: { tour_id: 'T1' } }, ''],
])('%j is listed as "%s"', (body, expected) => {
  expect(describeCommand({ ...body, type: 'command' })).toBe(expected);
});

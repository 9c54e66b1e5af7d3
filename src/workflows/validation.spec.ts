/*
 * Checks that a complete record lets its actions through and that a gap replaces them with a
 * telemetry event and a refusal. One complete record serves as the base, and each case overrides
 * only the fields it is about. The cases also cover the switch to another check when the record
 * says the container is empty.
 */
import { describe, expect, it } from 'vitest';
import type { ContainerScanRequest } from '../contract/records';
import { PostContainerImWerkEinladenAction } from '../state/binding-actions';
import { event, refuse } from './steps';
import { type CheckName, validated } from './validation';

/**
 * The empty `container_nummer` is deliberate in effect: only null and undefined count as missing,
 * so this record passes every check.
 */
const complete: ContainerScanRequest = {
  container_nummer: '',
  container_zyklus_id: 'Z1',
  fahrzeug_id: 'F1',
  tour_id: 'T1',
  standort_id: 'S1',
  werk_id: 'W1',
  kunde_id: 'K1',
  lieferung_id: 'L1',
  abholung_id: 'A1',
  timestamp_utc: '2019-05-03T07:41:12.345Z',
};
const send = PostContainerImWerkEinladenAction({ containerScanRequest: complete });
/**
 * The action sent is the same for every check; `validated` hands it back without looking into it.
 */
const check = (name: CheckName, record: ContainerScanRequest) => validated(name, record, 'Caller', send);

describe('validated', () => {
  // Lacks just what a container without a cycle can't have, so it passes a check for empties and
  // fails a full one.
  const empty = { container_zyklus_id: undefined, kunde_id: undefined, ist_leercontainer: true };
  // The last column is the check that reports and the field it misses, or null when nothing is
  // missing. For the empty container at a customer, the check switches to the one for empties,
  // which does not ask for the cycle id; the first gap is therefore `lieferung_id`, though both
  // are null.
  it.each<[CheckName, Partial<ContainerScanRequest>, string | null]>([
    ['containerImWerkEinladenCommand', {}, null],
    ['containerImWerkEinladenCommand', { kunde_id: null }, 'containerImWerkEinladenCommand kunde_id'],
    [
      'containerImLagerAusladenCommand',
      { kunde_id: null, ist_leercontainer: false },
      'containerImLagerAusladenCommand kunde_id',
    ],
    ['containerImWerkEinladenCommand', empty, null],
    // Loading at a warehouse never asks whether the container is empty.
    ['containerImLagerEinladenCommand', empty, 'containerImLagerEinladenCommand container_zyklus_id'],
    ['leercontainerImLagerEinladenCommand', empty, null],
    ['containerBeimKundenAusladenCommand', { kunde_id: null, standort_id: null }, null],
    [
      'containerBeimKundenAusladenCommand',
      { ist_leercontainer: true, container_zyklus_id: null, lieferung_id: null },
      'leercontainerBeimKundenAusladenCommand lieferung_id',
    ],
    [
      'containerBeimKundenEinladenCommand',
      { abholung_id: null },
      'containerBeimKundenEinladenCommand abholung_id',
    ],
  ])('%s of %o misses %s', (name, changes, missing) => {
    // The spread comes last, so an explicit null or undefined overrides the complete value.
    const steps = check(name, { ...complete, ...changes });
    if (missing) expect(steps[0]).toMatchObject({ name: `Invalid ${missing}` });
    else expect(steps).toEqual([send]);
  });

  it('reports the first missing field alone and refuses the scan once', () => {
    // Both fields are missing, but `fahrzeug_id` stands before `tour_id` in the list of required
    // fields, so it alone is reported. `JSON.stringify` drops the undefined `tour_id` and keeps
    // the null.
    const record = { ...complete, fahrzeug_id: null, tour_id: undefined };
    expect(check('containerImWerkAusladenCommand', record)).toEqual([
      event('Invalid containerImWerkAusladenCommand fahrzeug_id', {
        file: 'ModelValidationService',
        type: 'containerImWerkAusladenCommand',
        propertyName: 'fahrzeug_id',
        propertyValue: null,
        description: 'Validation Failed! fahrzeug_id is null',
        callFrom: 'Caller',
        item: JSON.stringify(record),
      }),
      ...refuse('command-daten-nicht-valide'),
    ]);
  });
});

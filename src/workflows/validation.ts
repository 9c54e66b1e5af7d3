import type { Action } from '@ngrx/store';
import type { ContainerScanRequest } from '../contract/records';
import { type Step, event, refuse } from './steps';

type Fields = readonly (keyof ContainerScanRequest)[];

const empty: Fields = ['container_nummer', 'fahrzeug_id', 'tour_id', 'standort_id', 'werk_id'];
const full: Fields = [
  'container_nummer',
  'container_zyklus_id',
  'fahrzeug_id',
  'tour_id',
  'standort_id',
  'werk_id',
  'kunde_id',
];

/** What each check requires, in the order in which it is tested: the first field missing is reported. */
const required = {
  containerImWerkEinladenCommand: full,
  containerImWerkAusladenCommand: full,
  containerImLagerEinladenCommand: full,
  containerImLagerAusladenCommand: full,
  containerBeimKundenEinladenCommand: [
    'container_nummer',
    'fahrzeug_id',
    'tour_id',
    'timestamp_utc',
    'abholung_id',
  ],
  containerBeimKundenAusladenCommand: [
    'container_nummer',
    'container_zyklus_id',
    'fahrzeug_id',
    'tour_id',
    'timestamp_utc',
    'lieferung_id',
  ],
  leercontainerImWerkEinladenCommand: empty,
  leercontainerImWerkAusladenCommand: empty,
  leercontainerImLagerEinladenCommand: empty,
  leercontainerImLagerAusladenCommand: empty,
  leercontainerBeimKundenAusladenCommand: [
    'container_nummer',
    'fahrzeug_id',
    'tour_id',
    'kunde_id',
    'lieferung_id',
  ],
} satisfies Record<string, Fields>;

export type CheckName = keyof typeof required;

/** The check that takes over when the record says that the container is empty. */
const checkOfEmpty: Partial<Record<CheckName, CheckName>> = {
  containerImWerkEinladenCommand: 'leercontainerImWerkEinladenCommand',
  containerImWerkAusladenCommand: 'leercontainerImWerkAusladenCommand',
  containerImLagerAusladenCommand: 'leercontainerImLagerAusladenCommand',
  containerBeimKundenAusladenCommand: 'leercontainerBeimKundenAusladenCommand',
};

/**
 * The actions that send a record when it is complete, otherwise its refusal: the back end would refuse a gap long
 * after the driver has walked on. `callFrom` tells telemetry which decision built the record.
 */
export function validated(
  check: CheckName,
  record: ContainerScanRequest,
  callFrom: string,
  ...actions: Action[]
): Step[] {
  const type = (record.ist_leercontainer && checkOfEmpty[check]) || check;
  const fields: Fields = required[type];
  const missing = fields.find((field) => record[field] === null || record[field] === undefined);
  if (!missing) return actions;
  return [
    event(`Invalid ${type} ${missing}`, {
      file: 'ModelValidationService',
      type,
      propertyName: missing,
      propertyValue: record[missing],
      description: `Validation Failed! ${missing} is ${record[missing]}`,
      callFrom,
      item: JSON.stringify(record),
    }),
    ...refuse('command-daten-nicht-valide'),
  ];
}

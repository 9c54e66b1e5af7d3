import type { LagerplatzScan, WerkScan } from './codes';

/**
 * Codes that test mode offers on the screens in place of a camera. The simulator builds its world on them, so
 * whoever has no printed code at hand can still live through a working day; a real back end knows none of them.
 */
export const sampleWerke: readonly WerkScan[] = [
  { standort_id: 'HH', werk_id: 'W10' },
  { standort_id: 'HH', werk_id: 'L12' },
  { standort_id: 'HL', werk_id: 'W20' },
];

export const sampleLagerplaetze: readonly LagerplatzScan[] = [
  { standort_id: 'HH', werk_id: 'W10', lagerplatz_id: 'W10-A1', bereich_id: '', werk_ist_lager: false },
  { standort_id: 'HH', werk_id: 'L12', lagerplatz_id: 'L12-01', bereich_id: '', werk_ist_lager: true },
  { standort_id: 'HH', werk_id: 'L12', lagerplatz_id: 'L12-07', bereich_id: 'RAMPE', werk_ist_lager: true },
  { standort_id: 'HL', werk_id: 'L21', lagerplatz_id: 'L21-01', bereich_id: '', werk_ist_lager: true },
  { standort_id: 'HL', werk_id: 'W20', lagerplatz_id: 'W20-A1', bereich_id: '', werk_ist_lager: false },
  { standort_id: 'HH', werk_id: 'W10', lagerplatz_id: 'W10-A2', bereich_id: '', werk_ist_lager: false },
  { standort_id: 'HL', werk_id: 'L21', lagerplatz_id: 'L21-02', bereich_id: '', werk_ist_lager: true },
];

export interface SampleFahrzeug {
  /** Null: a plate that the fleet does not know. */
  readonly fahrzeug_id: string | null;
  readonly kennzeichen: string;
}

export const sampleFahrzeuge: readonly SampleFahrzeug[] = [
  { fahrzeug_id: 'F101', kennzeichen: 'HH-WX 101' },
  { fahrzeug_id: 'F102', kennzeichen: 'HH-WX 102' },
  { fahrzeug_id: 'F103', kennzeichen: 'HH-WX 103' },
  { fahrzeug_id: 'F104', kennzeichen: 'HH-WX 104' },
  { fahrzeug_id: 'F105', kennzeichen: 'HH-WX 105' },
  { fahrzeug_id: 'F201', kennzeichen: 'HL-WX 201' },
  { fahrzeug_id: 'F202', kennzeichen: 'HL-WX 202' },
  { fahrzeug_id: null, kennzeichen: 'HH-XX 998' },
  { fahrzeug_id: null, kennzeichen: 'HH-XX 999' },
];

/** A clean container of the first tour, weighed and ready to be loaded. */
export const sampleContainer = '100001';

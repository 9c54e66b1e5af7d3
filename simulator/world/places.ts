/*
 * Holds the sites, works, storage places and vehicles, which stay the same all day. Works are
 * written once, within their site, and the flat list is derived from that; places and vehicles
 * start from the sample codes.
 */
import type { LagerplatzScan } from '../../src/contract/codes';
import type { Fahrzeug, Standort, StandortWerk } from '../../src/contract/records';
import { sampleFahrzeuge, sampleLagerplaetze } from '../../src/contract/sample-codes';

function standort(
  standort_id: string,
  name: string,
  werke: [id: string, name: string, lager?: true][],
): Standort {
  // A works without the third entry is no store: W10 gets false, L12 true.
  return {
    standort_id,
    standort_bezeichnung: name,
    werke: werke.map(([werk_id, werk_bezeichnung, lager]): StandortWerk => ({
      werk_id,
      werk_bezeichnung,
      standort_id,
      standort_bezeichnung: name,
      ist_lager: lager ?? false,
    })),
  };
}

export const standorte: readonly Standort[] = [
  standort('HH', 'Hamburg', [
    ['W10', 'Werk Billbrook'],
    ['W11', 'Werk Harburg'],
    ['L12', 'Lager Billbrook', true],
  ]),
  standort('HL', 'Lübeck', [
    ['W20', 'Werk Roggenhorst'],
    ['L21', 'Lager Roggenhorst', true],
  ]),
];

/**
 * The same objects as within the sites, not copies.
 */
export const werke: readonly StandortWerk[] = standorte.flatMap((one) => one.werke);

const place = (
  standort_id: string,
  werk_id: string,
  lagerplatz_id: string,
  lager = false,
): LagerplatzScan => ({
  standort_id,
  werk_id,
  lagerplatz_id,
  bereich_id: '',
  werk_ist_lager: lager,
});

/**
 * The three added places are ones at which stops of the plan have their containers.
 */
export const lagerplaetze: readonly LagerplatzScan[] = [
  ...sampleLagerplaetze,
  place('HH', 'W10', 'W10-B1'),
  place('HH', 'W11', 'W11-A1'),
  place('HH', 'L12', 'L12-02', true),
];

/** The last vehicle has no tour today. */
export const fahrzeuge: readonly Fahrzeug[] = sampleFahrzeuge.flatMap(({ fahrzeug_id, kennzeichen }) =>
  fahrzeug_id ? [{ fahrzeug_id, kennzeichen }] : [],
);

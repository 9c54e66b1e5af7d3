/*
 * Checks the row built for a delivery address in two steps: first which address the driver is
 * shown, then which counters appear and in which colour. Both tests start from a status with all
 * counters at zero and change just what they are about.
 */
import { expect, it } from 'vitest';
import type { Lieferadresse } from '../../../contract/records';
import { testDataSet } from '../../../state/testing/tour';
import { lieferadresseRow } from './lieferadresse-row';

const [adresse] = testDataSet().lieferadressen;
/**
 * The flag is forced to false, so this case takes the delivery address's own fields.
 */
const plain: Lieferadresse = { ...adresse, hat_anlieferungs_adresse: false };
/**
 * The flag is left as the test data has it; the expected caption holds only while it is true
 * there.
 */
const ramp: Lieferadresse = {
  ...adresse,
  anlieferungs_adresse_bezeichnung: 'Rampe',
  anlieferungs_adresse_strasse: 'Gasse 2',
  anlieferungs_adresse_plz: '78234',
  anlieferungs_adresse_ort: 'Engen',
};

const none = {
  kunde_fertig: false,
  anzahl_container_sauber: 0,
  anzahl_container_sauber_ausgeladen: 0,
  anzahl_container_schmutz: 0,
  anzahl_container_leer_ausgeladen: 0,
};

// The name `Hof` and the number 1 stay the same in both address cases; caption, street and town
// change.
it.each([
  [plain, ['Lieferadresse', 'Hof', 'Am Markt 1 | ', '78224 Singen', 1]],
  [ramp, ['Abweichende Anfahrtadresse | Rampe', 'Hof', 'Gasse 2 | ', '78234 Engen', 1]],
  [null, ['Lieferadresse', 'Es ist keine Lieferadresse vorhanden', undefined, undefined, undefined]],
])('leads the driver to the place where the laundry is taken in', (lieferadresse, shown) => {
  const { caption, name, strasse, ort, nummer } = lieferadresseRow({ ...none, lieferadresse });
  expect([caption, name, strasse, ort, nummer]).toEqual(shown);
});

it('counts what there is, and shows by its colour whether dirty laundry still has to be fetched', () => {
  // Of the four counters two are zero and drop out, which leaves `2 Hellgruen` and the dirty one.
  const status = { ...none, lieferadresse: null, anzahl_container_sauber: 2, anzahl_container_schmutz: 1 };
  const counts = (kunde_fertig: boolean) =>
    lieferadresseRow({ ...status, kunde_fertig }).counts?.map(({ value, tone }) => `${value} ${tone}`);
  expect([counts(false), counts(true)]).toEqual([
    ['2 Hellgruen', '1 Rot'],
    ['2 Hellgruen', '1 Orange'],
  ]);
});

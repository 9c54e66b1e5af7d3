/*
 * Builds the rows of the customer's info page as plain data. A status record is split in two: its
 * address becomes caption, name and place, its numbers become coloured counters. The fixed remarks
 * row has the same shape, so one list can hold both kinds.
 */
import type { Lieferadresse } from '../../../contract/records';
import type { KundeLieferadresseStatus } from '../../../state/selectors';
import type { HeaderCounter } from '../../elements/header/header-counters.component';

/**
 * Caption and name are always there; the other fields stay undefined when there is no address.
 */
export interface InfoRow {
  caption: string;
  name: string;
  strasse?: string;
  ort?: string;
  nummer?: string | number;
  counts?: HeaderCounter[];
}

/** Some customers take their laundry in elsewhere: then that is the place to drive to. */
function address(adresse: Lieferadresse | null): InfoRow {
  if (!adresse) return { caption: 'Lieferadresse', name: 'Es ist keine Lieferadresse vorhanden' };
  const elsewhere = adresse.hat_anlieferungs_adresse;
  // Puts the field name together from a prefix and an ending: `strasse` reads
  // `anlieferungs_adresse_strasse` when the flag is set, otherwise `lieferadresse_strasse`. Null
  // or undefined becomes an empty text.
  const place = (field: 'bezeichnung' | 'strasse' | 'plz' | 'ort') =>
    adresse[`${elsewhere ? 'anlieferungs_adresse' : 'lieferadresse'}_${field}`] ?? '';
  return {
    caption: elsewhere ? `Abweichende Anfahrtadresse | ${place('bezeichnung')}` : 'Lieferadresse',
    name: adresse.lieferadresse_bezeichnung,
    strasse: `${place('strasse')} | `,
    ort: `${place('plz')} ${place('ort')}`,
    nummer: adresse.lieferadressen_nummer,
  };
}

/** A delivery address, and what comes off the vehicle and onto it there. */
export function lieferadresseRow(status: KundeLieferadresseStatus): InfoRow {
  const counts: HeaderCounter[] = [
    { value: status.anzahl_container_sauber, tone: 'Hellgruen' },
    { value: status.anzahl_container_sauber_ausgeladen, tone: 'Gruen', hell: true },
    { value: status.anzahl_container_leer_ausgeladen, tone: 'Gruen', hell: true, leercontainer: true },
    {
      value: status.anzahl_container_schmutz,
      tone: status.kunde_fertig ? 'Orange' : 'Rot',
      hell: true,
      schmutz: true,
    },
  ];
  // The filter drops zero and missing values alike, so 2, 0, 0, 1 leaves two counters, in their
  // order.
  return { ...address(status.lieferadresse), counts: counts.filter(({ value }) => value) };
}

export const remarks: InfoRow = { caption: 'Bemerkungen', name: 'Es liegen keine Bemerkungen vor' };

export const QrCodeTypes = {
  LAGERPLATZ: 'LAGERPLATZ',
  WERK: 'WERK',
  STANDORT: 'STANDORT',
  FAHRZEUG: 'FAHRZEUG',
  FAHRZEUGCOCKPIT: 'FAHRZEUG-COCKPIT',
} as const;

export type QrCodeType = (typeof QrCodeTypes)[keyof typeof QrCodeTypes];

export interface QrCode {
  // Any text can be printed on a code, not only the known types.
  type: string;
  // JSON text of the record that belongs to the type; it has to be parsed once more.
  data: string;
}

export interface LagerplatzScan {
  standort_id: string;
  werk_id: string;
  // Without a value when the works was picked from the list instead of scanned.
  lagerplatz_id?: string | null;
  bereich_id?: string | null;
  werk_ist_lager?: boolean | null;
}

export interface WerkScan {
  standort_id: string;
  werk_id: string;
}

export interface FahrzeugScan {
  kennzeichen: string;
  // Not printed on the code: filled in from the fleet.
  fahrzeug_id?: string;
}

export interface FahrzeugCockpitScan {
  fahrzeug_id: string;
  kennzeichen: string;
}

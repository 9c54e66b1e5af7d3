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

const text = (value: unknown) => (typeof value === 'string' ? value : '');

/**
 * The record that a QR code carries. Throws when the text is no JSON. JSON of any other shape, null included, comes
 * back as a code without a known type, so that whoever compares `type` needs no further check.
 */
export function parseQrCode(printed: string): QrCode {
  const value: Partial<QrCode> | null = JSON.parse(printed.trim());
  return { type: text(value?.type), data: text(value?.data) };
}

/** The record inside a code of a known type. Throws when `data` holds none. */
export function parseQrData<T extends LagerplatzScan | FahrzeugScan | FahrzeugCockpitScan>(code: QrCode): T {
  const record: unknown = JSON.parse(code.data);
  if (typeof record !== 'object' || record === null || Array.isArray(record)) {
    throw new Error(`The QR code of type "${code.type}" carries no record.`);
  }
  return record as T;
}

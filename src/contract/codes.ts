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

/** Leading zeros belong to a container's number: it is a text. */
export const isContainerNumber = (text: string) => /^\d{6}$/.test(text);

const text = (value: unknown) => (typeof value === 'string' ? value : '');

/** What a record has to name, or nobody can do anything with its code. */
const named: Partial<Record<string, readonly string[]>> = {
  [QrCodeTypes.LAGERPLATZ]: ['standort_id', 'werk_id'],
  [QrCodeTypes.FAHRZEUG]: ['kennzeichen'],
  // Any code in a cockpit starts the tour.
  [QrCodeTypes.FAHRZEUGCOCKPIT]: [],
};

/**
 * The record that a QR code carries. Whatever means nothing to the app, a poster's web address as well as a storage place
 * without its works, comes back as a code without a type: every page then treats it as a wrong one.
 */
export function parseQrCode(printed: string): QrCode {
  try {
    const value: Partial<QrCode> | null = JSON.parse(printed.trim());
    const code = { type: text(value?.type), data: text(value?.data) };
    const fields = named[code.type];
    const record = fields && JSON.parse(code.data);
    if (!fields || (record && fields.every((field) => record[field]))) return code;
  } catch {
    // No JSON.
  }
  return { type: '', data: '' };
}

/** The record inside a code of a known type. */
export function parseQrData<T extends LagerplatzScan | FahrzeugScan | FahrzeugCockpitScan>(code: QrCode): T {
  return JSON.parse(code.data);
}

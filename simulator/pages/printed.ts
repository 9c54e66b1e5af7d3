import bwipjs from 'bwip-js/node';
import { type QrCodeType, QrCodeTypes } from '../../src/contract/codes';
import { sampleFahrzeuge } from '../../src/contract/sample-codes';
import { lagerplaetze } from '../world/places';

/** The text of a printed QR code: the record stands in it as a text of its own. */
const qrText = (type: QrCodeType, record: object): string =>
  JSON.stringify({ type, data: JSON.stringify(record) });

export function placeCode(lagerplatz_id: string): string {
  const place = lagerplaetze.find((one) => one.lagerplatz_id === lagerplatz_id);
  if (!place) throw new Error(`There is no storage place ${lagerplatz_id}.`);
  return qrText(QrCodeTypes.LAGERPLATZ, place);
}

/** In the vehicle's loading space. */
export const vehicleCode = (kennzeichen: string): string => qrText(QrCodeTypes.FAHRZEUG, { kennzeichen });

/** In the driver's cab. */
export function cockpitCode(kennzeichen: string): string {
  const fahrzeug = sampleFahrzeuge.find((one) => one.kennzeichen === kennzeichen);
  return qrText(QrCodeTypes.FAHRZEUGCOCKPIT, { fahrzeug_id: fahrzeug?.fahrzeug_id ?? null, kennzeichen });
}

/** Only QR codes hold a record; container numbers are printed as bars. */
export const symbology = (text: string) => (text.startsWith('{') ? 'qrcode' : 'code128');

const drawn = new Map<string, string>();

export function drawCode(text: string): string {
  let svg = drawn.get(text);
  if (!svg) {
    const bcid = symbology(text);
    svg = bwipjs.toSVG({ bcid, text, scale: 2, ...(bcid === 'code128' && { height: 14 }) });
    drawn.set(text, svg);
  }
  return svg;
}

/*
 * Feeds parseQrCode with good and wrong texts, and parseQrData with the codes that passed.
 */
import { expect, it } from 'vitest';
import { type QrCodeType, parseQrCode, parseQrData } from './codes';

it('reads a printed code with white space around it, and the record in its data', () => {
  const code = parseQrCode(' \t{"type":"FAHRZEUG","data":"{\\"kennzeichen\\":\\"K-LM 1\\"}","nr":1}\r\n');
  expect(code).toEqual({ type: 'FAHRZEUG', data: '{"kennzeichen":"K-LM 1"}' });
  expect(parseQrData(code)).toEqual({ kennzeichen: 'K-LM 1' });
});

// The cockpit type has an empty list of required fields, so even `{}` passes, but the data must
// still parse to something truthy: the last row of the table below fails with 'null'.
it('takes any code in a cockpit for one, whatever it says of the vehicle', () => {
  const code = parseQrCode('{"type":"FAHRZEUG-COCKPIT","data":"{}"}');
  expect([code.type, parseQrData(code)]).toEqual(['FAHRZEUG-COCKPIT', {}]);
});

const printed = (type: QrCodeType, data: string) => JSON.stringify({ type, data });

// Only the type is compared, because data can survive: '{"data":"{}"}' comes back with type '' and
// data '{}'.
it.each([
  'https://example.org/flohmarkt',
  'null',
  '42',
  '"LAGERPLATZ"',
  '[]',
  '{"data":"{}"}',
  '{"type":7}',
  ...['', 'null', '7', '[]', '{"torn'].map((data) => printed('LAGERPLATZ', data)),
  printed('LAGERPLATZ', '{"standort_id":"HH","werk_id":null,"lagerplatz_id":"A1"}'),
  printed('LAGERPLATZ', '{"standort_id":"","werk_id":"W10"}'),
  printed('FAHRZEUG', '{"fahrzeug_id":"F1"}'),
  printed('FAHRZEUG-COCKPIT', 'null'),
])('takes %s for a wrong code', (text) => expect(parseQrCode(text).type).toBe(''));

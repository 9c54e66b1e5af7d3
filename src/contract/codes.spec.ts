import { expect, it } from 'vitest';
import { parseQrCode, parseQrData } from './codes';

it('reads a printed code with white space around it, and the record in its data', () => {
  const code = parseQrCode(' \t{"type":"FAHRZEUG","data":"{\\"kennzeichen\\":\\"K-LM 1\\"}","nr":1}\r\n');
  expect(code).toEqual({ type: 'FAHRZEUG', data: '{"kennzeichen":"K-LM 1"}' });
  expect(parseQrData(code)).toEqual({ kennzeichen: 'K-LM 1' });
});

it.each(['null', '42', '"LAGERPLATZ"', '[]', '{"data":"{}"}', '{"type":7}'])(
  'takes %s for a code of another type',
  (text) => expect(parseQrCode(text).type).toBe(''),
);

it('refuses what is no JSON, and data without a record', () => {
  expect(() => parseQrCode('Bitte klingeln')).toThrow();
  for (const data of ['', 'null', '7', '[]', '{"torn']) {
    expect(() => parseQrData({ type: 'LAGERPLATZ', data })).toThrow();
  }
});

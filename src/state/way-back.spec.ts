import { expect, it } from 'vitest';
import { wayBack } from './way-back';

const tour = '/saubere-waesche/tour';
const dialog = (name: string) => `/saubere-waesche/dialoge/${name}`;
const road = dialog('tour-gestartet');

it.each([
  ['/home/dialoge/keine-tour', '/home', '/home'],
  ['/home/dialoge/keine-tour', '', '/home'],
  [dialog('alles-eingeladen'), '', tour],
  [dialog('alles-eingeladen'), '/saubere-waesche/kunde/7', '/saubere-waesche/kunde/7'],
  [dialog('alles-eingeladen'), dialog('kein-lagerplatz-gescannt/X'), tour],
  [tour, dialog('container-nicht-in-tour'), '/home'],
  ['/saubere-waesche/einladen-kunde/W1/T1/7', '', tour],
  ['/saubere-waesche/beim-kunden/7', dialog('kunde-info/7/1/true'), road],
  [road, dialog('beim-kunden-fertig/7'), '/home'],
])('from %s, opened by "%s", the way back leads to %s', (address, opener, target) => {
  expect(wayBack(address, opener, false)).toBe(target);
});

it.each([
  [dialog('tour-starten'), dialog('alles-eingeladen'), road],
  [dialog('tour-starten'), '/home', '/home'],
  ['/fenro-manager/sync-dialog', tour, road],
  [
    dialog('container-von-anderem-kunden'),
    '/saubere-waesche/beim-kunden/7',
    '/saubere-waesche/beim-kunden/7',
  ],
  [dialog('falsches-zielwerk/HH/W10'), dialog('tour-ankommen'), dialog('tour-ankommen')],
  [tour, '/home', '/home'],
])('on the road it leads from %s, opened by %s, to %s', (address, opener, target) => {
  expect(wayBack(address, opener, true)).toBe(target);
});

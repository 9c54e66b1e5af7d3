import type { Page } from '@playwright/test';
import { stored } from '../../e2e/fixtures';

type Item = Record<string, unknown>;
type Slice = { entity?: Item | null; entities?: Record<string, Item> };
type Query = <Answer>(path: string) => Promise<Answer>;

/** No screen shows them, or it shows the driver's own alone; the two sides write times differently. */
const hidden = [
  'id',
  'entity_type',
  'modified_on_utc',
  'zeitpunkt_utc',
  'letzte_scans',
  'system_benutzer_id',
];

/** What a value says, whatever the order of its fields and however it leaves out what isn't so. */
function said(value: unknown): string {
  if (Array.isArray(value)) return value.map(said).sort().join(', ');
  if (typeof value !== 'object' || value === null) return value ? String(value) : '';
  return Object.entries(value)
    .filter(([name]) => !hidden.includes(name))
    .map(([name, field]) => [name, said(field)])
    .flatMap(([name, text]) => (text ? `${name} ${text}` : []))
    .sort()
    .join(', ');
}

function compare(name: string, phone: Item | null | undefined, backEnd: Item | null | undefined): string[] {
  if (!phone || !backEnd)
    return phone || backEnd ? [`${name} only ${phone ? 'on the phone' : 'at the back end'}`] : [];
  return [...new Set([...Object.keys(phone), ...Object.keys(backEnd)])]
    .filter((field) => !hidden.includes(field) && said(phone[field]) !== said(backEnd[field]))
    .map((field) => `${name}: ${field} is "${said(phone[field])}", not "${said(backEnd[field])}"`);
}

function compareAll(name: string, key: string, phone: Slice, backEnd: Item[]): string[] {
  const held = new Map(backEnd.map((item) => [String(item[key]), item]));
  const ids = new Set([...held.keys(), ...Object.keys(phone.entities ?? {})]);
  return [...ids].flatMap((id) => compare(`${name} ${id}`, phone.entities?.[id], held.get(id)));
}

/**
 * Where the records that the phone's screens follow differ from the back end's: the chosen tour with its containers,
 * deliveries and pick-ups, and the site's next tours.
 */
export async function differences(page: Page, query: Query): Promise<string[]> {
  const api = await stored<Record<string, Slice>>(page, 'api');
  const daten = await stored<{ werk?: { standortId: string }; tourFahrzeug?: { tour_id: string } }>(
    page,
    'daten',
  );
  const found: string[] = [];
  if (daten.werk) {
    const tours = await query<Item[]>(`standorte/${daten.werk.standortId}/tourfahrzeuge`);
    found.push(...compareAll('next tour', 'tour_id', api['tourFahrzeugNaechste'], tours));
  }
  const tourId = daten.tourFahrzeug?.tour_id;
  if (!tourId) return found;
  const data = await query<Record<string, Item[]>>(`touren/${tourId}/dataset`);
  return [
    ...found,
    ...compare('the tour', api['tour'].entity, await query(`touren/${tourId}`)),
    ...compare('what the driver may do', api['tourCommands'].entity, await query(`${tourId}/commands`)),
    ...compareAll('container', 'container_nummer', api['zyklen'], data['zyklen']),
    ...compareAll('delivery', 'lieferung_id', api['lieferungen'], data['lieferungen']),
    ...compareAll('pick-up', 'abholung_id', api['abholungen'], data['abholungen']),
  ];
}

/** Whether nothing waits on the phone. */
export async function isIdle(page: Page): Promise<boolean> {
  const lists = await stored<Record<string, object>>(page, 'fenroManager');
  const waiting = ['queryStack', 'queryQueue', 'commandStack', 'commandQueue'];
  return waiting.every((name) => !said(lists[name]).includes('action'));
}

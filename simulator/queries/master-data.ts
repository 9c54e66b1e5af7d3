/*
 * Answers the queries for master data, access rights and the shared samples, in three tables from
 * a query's name to a lookup. Each lookup gets the same Asked and takes from it what it needs:
 * path ids for a site, the person for rights and claims, the query string for paging. Most answers
 * come from fixed lists; the tour definitions are read from the world's tours. Lists that the
 * client loads in portions are filtered first and then go through paged.
 */
import type { sharedQueries, stammQueries, zugriffQueries } from '../../src/contract/operations';
import {
  BenutzerserviceZugriffNotificationTypes,
  LogistikEntityTypes,
  LogistikStammEntityTypes,
  NotificationTypes,
} from '../../src/contract/notifications';
import { type Person, people } from '../identity/people';
import { kunden } from '../world/customers';
import { fahrzeuge, lagerplaetze, standorte, werke } from '../world/places';
import type { World } from '../world/world';

/**
 * What a request brings along, bundled so that all lookups share one signature.
 */
export interface Asked {
  world: World;
  who: Person;
  /** Path parameters in their order. */
  ids: string[];
  query: URLSearchParams;
}

/**
 * The result is unknown, so the compiler checks that each query has a lookup but not the shape of
 * what it returns.
 */
export type Lookup = (asked: Asked) => unknown;

/** One page of a list, and the token that asks for the next one. */
function paged(items: readonly object[], { query }: Asked) {
  // A missing, zero or unreadable page_size falls back to 50.
  const size = Number(query.get('page_size')) || 50;
  // The token is simply the next page's number as text, and it wins over page. Pages count from 0,
  // which is also the fallback.
  const page = Number(query.get('continuation_token') ?? query.get('page')) || 0;
  // With 120 items and a size of 50, page 0 gives "1", page 1 gives "2" and page 2 gives null.
  // With exactly 100, page 1 is already the last, as 100 is not below 100.
  const next = (page + 1) * size < items.length ? String(page + 1) : null;
  return {
    results: items.slice(page * size, (page + 1) * size),
    total: items.length,
    continuation_token: next,
  };
}

/**
 * A customer belongs to the site of their standard werk; one whose werk is not found belongs to no
 * site.
 */
const atSite = (id: string) =>
  kunden.filter((one) => werkOf(one)?.standort_id === id).map((one) => one.stamm);
/**
 * The customer holds the werk as a text that ends in its id. The blank before the id matters:
 * without it, a text ending in " 11" would also match the werk 1.
 */
const werkOf = ({ kunde }: (typeof kunden)[number]) =>
  werke.find((one) => kunde.kunde_standard_bearbeitungs_werk.endsWith(` ${one.werk_id}`));
const drivers = () => Object.values<Person>(people).filter((one) => one.zugriff.ist_fahrer);
/**
 * A place must equal all the given fields, so each further path parameter narrows the result:
 * site, then werk, then bereich.
 */
const placesWhere = (fields: Partial<(typeof lagerplaetze)[number]>) =>
  lagerplaetze.filter((one) => Object.entries(fields).every(([key, value]) => one[key as never] === value));

/**
 * Ids are taken by position from the path, so the names in the destructuring must follow the order
 * of the parameters there.
 */
export const stamm: Record<keyof typeof stammQueries, Lookup> = {
  GetKunden: () => kunden.map((one) => one.stamm),
  GetStandortAuslieferungsKunden: ({ ids: [standort] }) => atSite(standort).map((one) => one.kunde_id),
  GetStandortProduktionsKunden: ({ ids: [standort] }) => atSite(standort),
  GetStandortKundenListe: (asked) => paged(atSite(asked.ids[0]), asked),
  GetStandortFahrzeugListe: (asked) => paged(fahrzeuge, asked),
  GetFahrerListe: (asked) =>
    paged(
      drivers().map((one) => one.zugriff),
      asked,
    ),
  // Filters before paging, so total counts this site's drivers and not all of them.
  GetStandortFahrerListe: (asked) =>
    paged(
      drivers()
        .map((one) => one.zugriff)
        .filter((one) => one.standort_id === asked.ids[0]),
      asked,
    ),
  GetAusruestungen: () => [{ ausruestung_id: 'A1', bezeichnung: 'Hebebühne' }],
  GetAusruestungenStruktur: () => 'Hebebühne',
  GetStandorte: () => standorte,
  GetStandorteStruktur: () => standorte.map((one) => one.standort_bezeichnung).join('/'),
  GetStandortWerke: ({ ids: [standort] }) => werke.filter((one) => one.standort_id === standort),
  GetStandortLagerplaetze: ({ ids: [standort_id] }) => placesWhere({ standort_id }),
  GetStandortWerkLagerplaetze: ({ ids: [standort_id, werk_id] }) => placesWhere({ standort_id, werk_id }),
  GetStandortWerkBereichLagerplaetze: ({ ids: [standort_id, werk_id, bereich_id] }) =>
    placesWhere({ standort_id, werk_id, bereich_id }),
  GetEntityTypes: () => [...Object.values(LogistikEntityTypes), ...Object.values(LogistikStammEntityTypes)],
  GetWochenTage: () => ['Montag', 'Dienstag', 'Mittwoch', 'Donnerstag', 'Freitag', 'Samstag', 'Sonntag'],
  GetZeitZonen: () => ['Europe/Berlin', 'Europe/Warsaw'],
  // Each tour that starts at the site doubles as its own definition, under the same id.
  GetStandortTourDefinitionListe: (asked) =>
    paged(
      [...asked.world.touren.values()]
        .filter((one) => one.start_standort_id === asked.ids[0])
        .map((one) => ({ tour_definition_id: one.tour_id, bezeichnung: one.bezeichnung })),
      asked,
    ),
};

export const zugriff: Record<keyof typeof zugriffQueries, Lookup> = {
  GetZugriff: ({ who }) => who.zugriff,
};

/**
 * The content is JSON within JSON: whoever receives the message has to parse it a second time.
 */
const notification = (notification_type: string, content: object) => ({
  notification_type,
  content: JSON.stringify(content),
  timestamp_utc: new Date().toISOString(),
  user_id: '',
});
/**
 * Fixed examples that show the shape of each message; they do not reflect commands that were
 * really sent. The failed one extends the plain command.
 */
const command = { command_type: 'TourStartenCommand', trace_identifier: '', request_id: '' };
const failed = { ...command, object_type: LogistikEntityTypes.TOUR, error_text: '' };
const updated = { method: 'UPDATE', entity_type: LogistikEntityTypes.TOUR, reason: '', entity: '{}' };

export const shared: Record<keyof typeof sharedQueries, Lookup> = {
  GetApiInfo: () => ({ name: 'Simulator', version: '1' }),
  // Turns the profile into a list of pairs: a field name with the value X becomes type "name" and
  // value "X".
  GetIdentityClaims: ({ who }) => Object.entries(who.profile).map(([type, value]) => ({ type, value })),
  GetIdentityClaimsAdmin: ({ who }) => Object.entries(who.profile).map(([type, value]) => ({ type, value })),
  GetCommandFailedNotification: () => failed,
  GetCommandSucceededNotification: () => command,
  GetReadModelUpdatedNotification: () => updated,
  // Built anew for each request, so its timestamp is the time of asking.
  GetNotificationMessage: () => notification(NotificationTypes.COMMAND_SUCCEEDED_NOTIFICATION, command),
  GetNotificationTypes: () => [
    ...Object.values(NotificationTypes),
    ...Object.values(BenutzerserviceZugriffNotificationTypes),
  ],
};

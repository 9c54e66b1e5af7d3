/*
 * Describes the back end's operations as data and flattens them into one list. Each table maps an
 * operation name to its row, and `packages` joins a table with the root path, action tag and
 * address key that its rows share. At module load `operations` turns the rows into uniform records
 * with defaults filled in, and `operation` finds one of them by package and name. The two
 * interfaces at the end give types to command bodies and query answers; they are keyed
 * differently, the first by body field and the second by operation name.
 */
import type {
  AbholungKundeFertigRequest,
  ContainerScanRequest,
  ContainerZyklus,
  ContainerZyklusScan,
  ContainerZyklusScanDataSet,
  Fahrzeug,
  Kunde,
  Lagerplatz,
  LieferungTourKundeRequest,
  LogistikStammKunde,
  Standort,
  Tour,
  TourCommands,
  TourFahrerRequest,
  TourFahrzeug,
  TourFahrzeugRequest,
  TourScanInfos,
  TourStandortRequest,
  TourTransportlisteRequest,
  Zugriff,
} from './records';

/**
 * The back end's 88 operations, one row each. Client call, store actions, request key and reaction follow
 * from the row, so a path or a field name that is wrong here is wrong everywhere, stored queues included.
 */
interface CommandRow {
  /**
   * Relative to the root of the package and without a leading slash, since the root already ends
   * in one: 'logistik/command/' and 'touren/starten' make 'logistik/command/touren/starten'.
   */
  readonly path: string;
  /** Field of the request action that holds the body. */
  readonly record: string;
  /** Bound to the store by the screens. The others are complete but no reaction sends them. */
  readonly registered?: true;
}

/**
 * Has no `record`, and that is how the flattening below tells a query from a command.
 */
interface QueryRow {
  /** Names in braces are the required parameters, in their order. */
  readonly path: string;
  /** Field of the success action that holds the answer. */
  readonly result?: string;
  /**
   * Set on the rows whose result field begins with 'pagedResults'. The type allows only true, so a
   * row without paging leaves the field out instead of saying false.
   */
  readonly paged?: true;
  readonly registered?: true;
}

/**
 * `as const` keeps the paths and field names as literal types, while `satisfies` checks each row's
 * shape without widening it. Several commands share one body field: the six container scans all
 * use containerScanRequest and differ only in their path, so the field alone does not identify a
 * command.
 */
export const commands = {
  PostAbholungAbsagen: { path: 'abholungen/absagen', record: 'abholungRequest' },
  PostAbholungBemerkungSetzen: { path: 'abholungen/bemerkung', record: 'abholungRequest' },
  PostAbholungEntfernen: { path: 'abholungen/entfernen', record: 'abholungRequest' },
  PostAbholungKundeFertig: {
    path: 'abholungen/kunde/fertig',
    record: 'abholungKundeFertigRequest',
    registered: true,
  },
  PostContainerBeimKundenAusladen: {
    path: 'container/kunde/ausladen',
    record: 'containerScanRequest',
    registered: true,
  },
  PostContainerBeimKundenEinladen: {
    path: 'container/kunde/einladen',
    record: 'containerScanRequest',
    registered: true,
  },
  PostContainerImLagerAusladen: {
    path: 'container/lager/ausladen',
    record: 'containerScanRequest',
    registered: true,
  },
  PostContainerImLagerEinladen: {
    path: 'container/lager/einladen',
    record: 'containerScanRequest',
    registered: true,
  },
  PostContainerImWerkAusladen: {
    path: 'container/werk/ausladen',
    record: 'containerScanRequest',
    registered: true,
  },
  PostContainerImWerkEinladen: {
    path: 'container/werk/einladen',
    record: 'containerScanRequest',
    registered: true,
  },
  PostContainerZyklusBeendenMulti: { path: 'container/beenden/multi', record: 'containerZyklusMultiRequest' },
  PostContainerZyklusLieferungZuordnenMulti: {
    path: 'container/lieferung/zuordnen/multi',
    record: 'containerZyklusLieferungMultiRequest',
  },
  PostContainerZyklusNaechsteLieferungZuordnenMulti: {
    path: 'container/lieferung/naechstezuordnen/multi',
    record: 'containerZyklusMultiRequest',
  },
  PostContainerZyklusTourEntfernenMulti: {
    path: 'container/tour/entfernen/multi',
    record: 'containerZyklusTourItemsMultiRequest',
  },
  PostContainerZyklusTourZuordnenMulti: {
    path: 'container/tour/zuordnen/multi',
    record: 'containerZyklusTourMultiRequest',
  },
  PostContainerZyklusUmlagernMulti: {
    path: 'container/umlagern/multi',
    record: 'containerZyklusStandortMultiRequest',
    registered: true,
  },
  PostLieferauftragAnlegen: { path: 'lieferauftrag/anlegen', record: 'lieferauftragAnlegenRequest' },
  PostLieferauftragLeercontainerFestlegen: {
    path: 'lieferauftrag/leercontainer',
    record: 'lieferauftragLeercontainerRequest',
  },
  PostLieferauftragLieferungZuordnen: {
    path: 'lieferauftrag/lieferung/zuordnen',
    record: 'lieferauftragLieferungRequest',
  },
  PostLieferauftragStornieren: { path: 'lieferauftrag/stornieren', record: 'lieferauftragStornoRequest' },
  PostLieferungAbsagen: { path: 'lieferungen/absagen', record: 'lieferungRequest' },
  PostLieferungBemerkungSetzen: { path: 'lieferungen/bemerkung', record: 'lieferungRequest' },
  PostLieferungContainerUmbuchenUndAbsagen: {
    path: 'lieferungen/containerumbuchenundabsagen',
    record: 'lieferungRequest',
  },
  PostLieferungEntfernen: { path: 'lieferungen/entfernen', record: 'lieferungRequest' },
  PostLieferungErledigen: { path: 'lieferungen/erledigen', record: 'lieferungRequest' },
  PostLieferungExpeditionOeffnen: { path: 'lieferungen/expedition/oeffnen', record: 'lieferungRequest' },
  PostLieferungExpeditionSchliessen: {
    path: 'lieferungen/expedition/schliessen',
    record: 'lieferungRequest',
  },
  PostLieferungKundeFertig: {
    path: 'lieferungen/kunde/fertig',
    record: 'lieferungTourKundeRequest',
    registered: true,
  },
  PostLieferungSonderfahrt: { path: 'lieferungen/sonderfahrt', record: 'lieferungDatenRequest' },
  PostLieferungZeitAendern: { path: 'lieferungen/zeit', record: 'lieferungDatenRequest' },
  PostTourAbsagen: { path: 'touren/absagen', record: 'tourRequest' },
  PostTourAdHocAuslieferung: { path: 'touren/adhoc/auslieferung', record: 'tourAdHocRequest' },
  PostTourAnkommen: { path: 'touren/ankommen', record: 'tourStandortRequest', registered: true },
  PostTourAnlegen: { path: 'touren/anlegen', record: 'tourDatenRequest' },
  PostTourBemerkung: { path: 'touren/bemerkung', record: 'tourRequest' },
  PostTourCheck: { path: 'touren/check', record: 'tourRequest' },
  PostTourEinladenFertig: {
    path: 'touren/einladenfertig',
    record: 'tourTransportlisteRequest',
    registered: true,
  },
  PostTourEntfernen: { path: 'touren/entfernen', record: 'tourRequest' },
  PostTourFahrerZuordnen: { path: 'touren/fahrer/zuordnen', record: 'tourFahrerRequest', registered: true },
  PostTourFahrzeugZuordnen: {
    path: 'touren/fahrzeug/zuordnen',
    record: 'tourFahrzeugRequest',
    registered: true,
  },
  PostTourManuellAusgeladen: { path: 'touren/manuellausgeladen', record: 'tourRequest' },
  PostTourReihenfolgeSetzenMulti: { path: 'touren/reihenfolge/multi', record: 'tourReihenfolgeMultiRequest' },
  PostTourStarten: { path: 'touren/starten', record: 'tourStandortRequest', registered: true },
  PostTourTransportlisteDruckenStatus: {
    path: 'touren/transportliste/drucken/status',
    record: 'tourTransportlisteDruckStatusRequest',
  },
  PostTourTransportlisteErneutDrucken: { path: 'touren/transportliste/erneutdrucken', record: 'tourRequest' },
  PostTourTransportlisteErneutErstellen: {
    path: 'touren/transportliste/erneuterstellen',
    record: 'tourRequest',
  },
  PostTourZeitAendern: { path: 'touren/zeit', record: 'tourZeitRequest' },
} as const satisfies Record<string, CommandRow>;

/**
 * Two paths begin with a parameter: GetTourCommands with the tour's id and GetZyklus with the
 * cycle's id, directly behind the package root. GetStandorte and GetStandortLagerplaetze exist
 * under the same names and paths in stammQueries too; here they are registered, there they are
 * not.
 */
export const containerscanQueries = {
  GetAbholung: { path: 'abholungen/{abholungId}', result: 'abholung' },
  GetContainerZyklen: { path: 'zyklen/{containerNummer}', result: 'array', registered: true },
  GetFahrzeuge: { path: 'fahrzeuge', result: 'array', registered: true },
  GetKunde: { path: 'kunden/{kundeId}', result: 'kunde', registered: true },
  GetLieferung: { path: 'lieferungen/{lieferungId}', result: 'lieferung' },
  GetStandortLagerplaetze: { path: 'standorte/{standortId}/lagerplaetze', result: 'array', registered: true },
  GetStandorte: { path: 'standorte', result: 'array', registered: true },
  GetTour: { path: 'touren/{tourId}', result: 'tour', registered: true },
  GetTourCommands: { path: '{tourId}/commands', result: 'tourCommands', registered: true },
  GetTourDataSet: { path: 'touren/{tourId}/dataset', result: 'containerZyklusScanDataSet', registered: true },
  GetTourFahrzeugNaechste: {
    path: 'standorte/{standortId}/tourfahrzeuge',
    result: 'array',
    registered: true,
  },
  GetTourScanInfos: { path: 'touren/{tourId}/scaninfos', result: 'tourScanInfos', registered: true },
  GetZyklus: { path: '{containerZyklusId}', result: 'containerZyklusScan', registered: true },
} as const satisfies Record<string, QueryRow>;

/**
 * `result` is the name of a field in the success action, not a type: 'array' stands for lists of
 * quite different records, and 'string' for the two structure queries.
 */
export const stammQueries = {
  GetStandortFahrzeugListe: {
    path: 'fuhrpark/standorte/{standortId}/fahrzeug/liste',
    result: 'pagedResultsFahrzeugListItem',
    paged: true,
  },
  GetKunden: { path: 'kunden', result: 'array', registered: true },
  GetStandortAuslieferungsKunden: {
    path: 'kunden/standorte/{standortId}/auslieferung',
    result: 'array',
    registered: true,
  },
  GetStandortKundenListe: {
    path: 'kunden/standorte/{standortId}/liste',
    result: 'pagedResultsKundeListItem',
    paged: true,
  },
  GetStandortProduktionsKunden: { path: 'kunden/standorte/{standortId}/produktion', result: 'array' },
  GetFahrerListe: {
    path: 'logistikmitarbeiter/fahrer/liste',
    result: 'pagedResultsLogistikMitarbeiterListItem',
    paged: true,
  },
  GetStandortFahrerListe: {
    path: 'logistikmitarbeiter/standorte/{standortId}/fahrer/liste',
    result: 'pagedResultsLogistikMitarbeiterListItem',
    paged: true,
  },
  GetAusruestungen: { path: 'ausruestungen', result: 'array' },
  GetAusruestungenStruktur: { path: 'ausruestungen/struktur', result: 'string' },
  GetStandortLagerplaetze: { path: 'standorte/{standortId}/lagerplaetze', result: 'array' },
  GetStandortWerkBereichLagerplaetze: {
    path: 'standorte/{standortId}/werke/{werkId}/bereiche/{bereichId}/lagerplaetze',
    result: 'array',
  },
  GetStandortWerkLagerplaetze: {
    path: 'standorte/{standortId}/werke/{werkId}/lagerplaetze',
    result: 'array',
  },
  GetStandortWerke: { path: 'standorte/{standortId}/werke', result: 'array' },
  GetStandorte: { path: 'standorte', result: 'array' },
  GetStandorteStruktur: { path: 'standorte/struktur', result: 'string' },
  GetEntityTypes: { path: 'templates/entitytypes', result: 'array' },
  GetWochenTage: { path: 'templates/wochentage', result: 'array' },
  GetZeitZonen: { path: 'templates/zeitzonen', result: 'array' },
  GetStandortTourDefinitionListe: {
    path: 'touren/tourdefinition/standorte/{standortId}/liste',
    result: 'pagedResultsTourDefinitionListItem',
    paged: true,
  },
} as const satisfies Record<string, QueryRow>;

/**
 * Has the same root and address key as the stamm package. It is a table of its own because the tag
 * differs, and with it the type texts of the store actions.
 */
export const zugriffQueries = {
  GetZugriff: { path: 'zugriff', result: 'zugriff', registered: true },
} as const satisfies Record<string, QueryRow>;

/**
 * These rows name no result and are not registered, so in the flattened list their `result` is
 * null. The package has no tag either; code that builds action types from the tag has to allow for
 * null.
 */
export const sharedQueries = {
  GetApiInfo: { path: 'home/info' },
  GetIdentityClaims: { path: 'home/claims' },
  GetIdentityClaimsAdmin: { path: 'home/claimsadmin' },
  GetCommandFailedNotification: { path: 'query/templates/notifications/commandfailed' },
  GetCommandSucceededNotification: { path: 'query/templates/notifications/commandsucceeded' },
  GetNotificationMessage: { path: 'query/templates/notifications/notificationmessage' },
  GetNotificationTypes: { path: 'query/templates/notificationtypes' },
  GetReadModelUpdatedNotification: { path: 'query/templates/notifications/readmodelupdated' },
} as const satisfies Record<string, QueryRow>;

/**
 * The five client packages. `tag` opens the type texts of a package's store actions, `root` its paths and
 * `ownUrl` names the configuration key that holds its base address while `apiUrl` is empty.
 */
export const packages = {
  command: {
    tag: 'LogistikCommandModul',
    root: 'logistik/command/',
    ownUrl: 'logCommandUrl',
    operations: commands,
  },
  containerscan: {
    tag: 'LogistikContainerscanModul',
    root: 'logistik/query/containerscan/',
    ownUrl: 'logQueryUrl',
    operations: containerscanQueries,
  },
  stamm: {
    tag: 'LogistikStammQueryModul',
    root: 'logistik-stamm/query/',
    ownUrl: 'logStammQueryUrl',
    operations: stammQueries,
  },
  zugriff: {
    tag: 'LogistikStammZugriffModul',
    root: 'logistik-stamm/query/',
    ownUrl: 'logStammQueryUrl',
    operations: zugriffQueries,
  },
  shared: { tag: null, root: 'shared/', ownUrl: 'sharedUrl', operations: sharedQueries },
} as const;

/**
 * Follows the keys of `packages`, so a new package there extends this type by itself.
 */
export type PackageName = keyof typeof packages;

/**
 * A row after flattening. Options left out of the tables are false or null here, not undefined, so
 * callers need not tell a missing field from an unset one.
 */
export interface Operation {
  readonly package: PackageName;
  readonly name: string;
  /**
   * Still without the package root, and with the braces in place: the parameters have to be filled
   * in before the path can be called.
   */
  readonly path: string;
  /**
   * Taken from the path, so the order is that of the address:
   * 'standorte/{standortId}/werke/{werkId}/lagerplaetze' gives ['standortId', 'werkId'], and
   * 'kunden' gives an empty list.
   */
  readonly params: readonly string[];
  readonly paged: boolean;
  readonly registered: boolean;
  /** Only commands have a body. */
  readonly record: string | null;
  /**
   * Is 'messageResponse' for every command, the named field for a query, and null for a query
   * whose row names none.
   */
  readonly result: string | null;
}

/**
 * Keeps the order of the packages and of the rows within each. The type argument on the inner
 * Object.entries is needed because the five tables have different literal types: it lets optional
 * fields such as `paged` be read from any row. The pattern takes only word characters between
 * braces, so a parameter with a hyphen would stay in the path but be missing from `params`. A row
 * counts as a command as soon as it has a `record`.
 */
export const operations: readonly Operation[] = Object.entries(packages).flatMap(
  ([packageName, { operations }]) =>
    Object.entries<Partial<CommandRow & QueryRow> & { path: string }>(operations).map(([name, row]) => ({
      package: packageName as PackageName,
      name,
      path: row.path,
      params: [...row.path.matchAll(/\{(\w+)\}/g)].map((match) => match[1]),
      paged: row.paged ?? false,
      registered: row.registered ?? false,
      record: row.record ?? null,
      result: row.record ? 'messageResponse' : (row.result ?? null),
    })),
);

/**
 * Needs both parts of the key because names repeat across packages: 'GetStandorte' is registered
 * in 'containerscan' but not in 'stamm'. The name is a plain string that the compiler does not
 * check, so a misspelt one shows up here as an error instead of travelling on as undefined.
 */
export function operation(packageName: PackageName, name: string): Operation {
  const found = operations.find((row) => row.package === packageName && row.name === name);
  if (!found) throw new Error(`No operation ${name} in the package ${packageName}.`);
  return found;
}

/** Bodies of the commands that the app sends; the others go out as they are given. */
export interface CommandRecords {
  abholungKundeFertigRequest: AbholungKundeFertigRequest;
  /**
   * The keys are the `record` values of the command rows, not operation names. This one entry
   * therefore types the body of six commands, and a change to it reaches all of them.
   */
  containerScanRequest: ContainerScanRequest;
  lieferungTourKundeRequest: LieferungTourKundeRequest;
  tourFahrerRequest: TourFahrerRequest;
  tourFahrzeugRequest: TourFahrzeugRequest;
  /**
   * Used for starting a tour as well as for arriving.
   */
  tourStandortRequest: TourStandortRequest;
  tourTransportlisteRequest: TourTransportlisteRequest;
}

/** Answers of the queries whose actions the screens register. */
export interface QueryAnswers {
  /**
   * The keys are operation names without their package. That is unambiguous only as long as no
   * name is registered in two packages: GetStandorte and GetStandortLagerplaetze mean the
   * containerscan rows, as their stamm namesakes are not registered. Registering those too would
   * need a key that includes the package.
   */
  GetContainerZyklen: ContainerZyklus[];
  GetFahrzeuge: Fahrzeug[];
  GetKunde: Kunde;
  GetStandortLagerplaetze: Lagerplatz[];
  GetStandorte: Standort[];
  GetTour: Tour;
  GetTourCommands: TourCommands;
  GetTourDataSet: ContainerZyklusScanDataSet;
  GetTourFahrzeugNaechste: TourFahrzeug[];
  GetTourScanInfos: TourScanInfos;
  GetZyklus: ContainerZyklusScan;
  GetKunden: LogistikStammKunde[];
  /**
   * Plain texts, whereas GetKunden just above answers with whole customer records.
   */
  GetStandortAuslieferungsKunden: string[];
  GetZugriff: Zugriff;
}

/*
 * Gives other code its read access to the global state, so that it need not know where a value
 * lies. The feature state splits into `api`, which holds the entity slices, and `daten`, which
 * holds single values. Four small builders make most of the selectors from these two; a few more
 * derive an answer from several values. The selectors are built as the module loads, so one that
 * serves as an input must be declared above those that take it.
 */
import { createFeatureSelector, createSelector } from '@ngrx/store';
import type { Zugriff } from '../../contract/records';
import type { DatenState } from '../daten';
import type { EntitiesState } from '../entities';
import type { EntityListState } from '../entity-slice';
import { type GlobalAppState, globalFeatureName } from '../app-state';

export const getGlobalAppState = createFeatureSelector<GlobalAppState>(globalFeatureName);
/**
 * The two halves are selected apart, so that a change in `daten` doesn't recompute what hangs on
 * `api`, nor the other way round.
 */
export const getApi = createSelector(getGlobalAppState, (state) => state.api);
export const getDaten = createSelector(getGlobalAppState, (state) => state.daten);

/** The signed-in user's rights, null until they are loaded. They live in a root feature of their own. */
export const getLogistikZugriff = createSelector(
  (state: object) => (state as { Zugriff?: { logistik?: Zugriff | null } }).Zugriff,
  (zugriff) => zugriff?.logistik ?? null,
);

/**
 * Hands out the slice as one value: whatever is built on it runs again on any change in there, its
 * loading flag included. Where one part is enough, `field` is the narrower choice.
 */
function slice<Name extends keyof EntitiesState>(name: Name) {
  return createSelector(getApi, (api) => api[name]);
}

function field<Name extends keyof EntitiesState, Field extends keyof EntitiesState[Name]>(
  name: Name,
  of: Field,
) {
  // This runs on every change of `api`, but returns the same reference while the field is
  // unchanged, and selectors built on it then keep their result.
  return createSelector(getApi, (api) => api[name][of]);
}

function daten<Name extends keyof DatenState>(name: Name) {
  return createSelector(getDaten, (state) => state[name]);
}

/**
 * A slice that isn't a list maps to never and drops out when the mapped type is indexed by its
 * keys. What is left is the union of names that `list` accepts.
 */
type ListName = {
  [Name in keyof EntitiesState]: EntitiesState[Name] extends EntityListState<unknown> ? Name : never;
}[keyof EntitiesState];
type RecordOf<Name extends ListName> = NonNullable<EntitiesState[Name]['entities'][string]>;

/** The records in the slice's order. The keys of `entities` have another: those that look like numbers come first. */
function list<Name extends ListName>(name: Name) {
  // With the ids ['b', '10'] the result is b, then 10, while the values of `entities` would give
  // 10 first. The cast hides an id without a record, so a slice must keep both fields in step. A
  // new array arises only when one of the two changes.
  return createSelector(field(name, 'ids'), field(name, 'entities'), (ids, entities) =>
    ids.map((id) => entities[id] as RecordOf<Name>),
  );
}

export const getStandortState = slice('standorte');
export const getTourFahrzeugNaechsteState = slice('tourFahrzeugNaechste');
export const getFahrzeuge = slice('fahrzeuge');
export const getStandortAuslieferungsKunden = slice('standortAuslieferungsKunden');
export const getContainerZyklen = slice('containerZyklen');
export const getLogistikStammKunden = slice('logistikStammKunden');
export const getLieferungen = slice('lieferungen');
export const getLieferauftraege = slice('lieferauftraege');

/**
 * Status is selected apart from the records, so that a change of it alone doesn't rerun what reads
 * a list.
 */
export const getStandorteLaden = field('standorte', 'loading');
export const getStandorteGeladen = field('standorte', 'loaded');
export const getStandorteFehler = field('standorte', 'fehler');
export const getTourFahrzeugNaechsteLaden = field('tourFahrzeugNaechste', 'loading');
export const getTourFahrzeugNaechsteGeladen = field('tourFahrzeugNaechste', 'loaded');
export const getTourFahrzeugNaechsteFehler = field('tourFahrzeugNaechste', 'fehler');
export const getTourLoading = field('tour', 'loading');
export const getTourLoaded = field('tour', 'loaded');
export const getTourFehler = field('tour', 'fehler');
export const getLogistikStammKundenLoading = field('logistikStammKunden', 'loading');
export const getLogistikStammKundenLoaded = field('logistikStammKunden', 'loaded');
export const getLogistikStammKundenFehler = field('logistikStammKunden', 'fehler');
export const getContainerZyklenLaden = field('containerZyklen', 'loading');
export const getContainerZyklenGeladen = field('containerZyklen', 'loaded');
export const getContainerZyklenFehler = field('containerZyklen', 'fehler');
export const getKundenLoading = field('kunden', 'loading');
/** An earlier build took a failed reload for a missing tour, and stored that beside the customers. */
export const getKundenLoaded = createSelector(slice('kunden'), ({ loaded, ids }) => loaded || ids.length > 0);

export const getWerk = daten('werk');
export const getTourFahrzeug = daten('tourFahrzeug');
export const getQrCodeFahrzeug = daten('qrCodefahrzeug');
/**
 * Feeds the two selectors below. A search with a vehicle and no `tourId` makes
 * `getFahrzeugGesucht` return that vehicle; once a `tourId` is set, it returns null.
 */
export const getTourSuche = daten('tourSuche');
/** The vehicle whose code waits for the site's next tours. */
export const getFahrzeugGesucht = createSelector(getTourSuche, (suche) =>
  suche?.tourId ? null : (suche?.fahrzeug ?? null),
);
/**
 * Only undefined means no, which is also what a missing search gives. A `rueckfahrtId` of null
 * counts as sought.
 */
export const getRuecktourGesucht = createSelector(getTourSuche, (suche) => suche?.rueckfahrtId !== undefined);
export const getFilterKundeId = daten('filterKundeId');
export const getFilterWerkId = daten('filterWerkId');
export const getFilterTourId = daten('filterTourId');
export const getLastContainerScanNumber = daten('lastContainerScan');
export const getLastContainerScanCustomer = daten('lastContainerScanCustomer');
export const getLastContainerScanContainerZyklusId = daten('lastContainerScanContainerZyklusId');
export const getlastContainerScanTraceIdentifier = daten('lastContainerScanTraceIdentifier');
export const getLastContainerScanCommandSucceeded = daten('lastContainerScanCommandSucceeded');
export const getLastContainerScanCommandFailed = daten('lastContainerScanCommandFailed');
export const getLastContainerScanReadModelUpdate = daten('lastContainerScanReadModelUpdate');
export const getZyklusSortierung = daten('zyklusSortierung');
export const getContainerInfoContainerNummer = daten('containerInfoContainerNummer');

/**
 * An input of `getLagerplatz` below. While no tour is there, that selector passes the stored place
 * on unchanged, since it can't tell of an arrival.
 */
export const getTour = field('tour', 'entity');
/**
 * Where the containers come from or go to. A place at another site than the one that the tour has arrived at is left over
 * from its start, as the battery ended with the arrival: the back end would refuse every unloading there.
 */
export const getLagerplatz = createSelector(daten('lagerplatz'), getTour, (lagerplatz, tour) =>
  tour?.ist_angekommen && lagerplatz?.standort_id !== tour.ziel_standort_id ? null : lagerplatz,
);
export const getTourCommands = field('tourCommands', 'entity');
export const getTourScanInfos = field('tourScanInfos', 'entity');
export const getTourZyklen2 = field('tourZyklen', 'entities');
/**
 * The records by key. Where order matters, take the list of the same slice further down.
 */
export const getAbholungen = field('abholungen', 'entities');
export const getKunden = field('kunden', 'entities');
export const getKundenSelectedId = field('kunden', 'selectedId');
export const getLieferungenEntities = field('lieferungen', 'entities');
export const getZyklen = field('zyklen', 'entities');
export const getKundeLieferadressenEntities = field('lieferadressen', 'entities');
export const getKundeLieferadressenSelectedId = field('lieferadressen', 'selectedId');
/**
 * The field behind it is called `useAnlieferungsadresse`; search for that name to find what sets
 * it.
 */
export const getKundeLieferadressenUseLieferadresse = field('lieferadressen', 'useAnlieferungsadresse');
export const getLogistikStammKundenEntities = field('logistikStammKunden', 'entities');
export const getLogistikStammKundenFilterString = field('logistikStammKunden', 'filterString');

/**
 * The lists hold the same record objects as the maps above; only the array around them is their
 * own.
 */
export const getLieferungenAll = list('lieferungen');
export const getLieferauftraegeAll = list('lieferauftraege');
export const getLogistikStammKundenAll = list('logistikStammKunden');
export const getStandorte = list('standorte');
export const getTourFahrzeugNaechste = list('tourFahrzeugNaechste');
export const getContainerZyklenArray = list('containerZyklen');
export const getAbholungenAll = list('abholungen');
export const getLieferadressenAll = list('lieferadressen');
export const getZyklenAll = list('zyklen');
/** Despite its name a map: the fleet by licence plate. */
export const getFahrzeugeArray = field('fahrzeuge', 'entities');

/*
 * Declares the store's slices for the back end's records and combines them into one reducer. A row
 * names the key, the sort field and the query of its slice, and `listSlice` or `singleSlice` turns
 * that into a reducer and, for lists, its actions. `answerOf` ties a slice to the request, success
 * and failure actions of a query, and `dataSet` does so for the six lists that arrive in one
 * answer. One query may feed several slices, so a single action can change more than one of them.
 */
import { type ActionReducerMap, combineReducers, createAction, props } from '@ngrx/store';
import type {
  AbholungInfo,
  ContainerZyklus,
  ContainerZyklusScan,
  ContainerZyklusScanDataSet,
  Fahrzeug,
  Kunde,
  Lagerplatz,
  Lieferadresse,
  Lieferauftrag,
  LieferungInfo,
  LogistikStammKunde,
  Standort,
  Tour,
  TourCommands,
  TourFahrzeug,
  TourScanInfos,
  TourZyklus,
} from '../contract/records';
import * as binding from './binding-actions';
import {
  type EntityListState,
  type EntitySingleState,
  type Query,
  listSlice,
  sets,
  singleSlice,
} from './entity-slice';

// The back end's records as the app holds them, one row for each slice. The field names of `EntitiesState` and of
// the extras are those of the copy in local storage: renamed, they come back empty on every phone.

interface Selection {
  /**
   * The key of the chosen record, not the record itself. It has to be looked up in the list, where
   * it may be absent.
   */
  selectedId: string | null;
}

export interface EntitiesState {
  standortAuslieferungsKunden: EntityListState<string>;
  logistikStammKunden: EntityListState<LogistikStammKunde> & Selection & { filterString: string };
  standorte: EntityListState<Standort>;
  standortLagerplaetze: EntityListState<Lagerplatz>;
  tourFahrzeugNaechste: EntityListState<TourFahrzeug>;
  tourScanInfos: EntitySingleState<TourScanInfos>;
  tour: EntitySingleState<Tour>;
  tourZyklen: EntityListState<TourZyklus>;
  /**
   * The container asked for last. The same answer also goes into the `zyklen` list below, so the
   * two slices can hold separate states of one container.
   */
  zyklus: EntitySingleState<ContainerZyklusScan>;
  tourCommands: EntitySingleState<TourCommands>;
  kunde: EntitySingleState<Kunde>;
  fahrzeuge: EntityListState<Fahrzeug>;
  containerZyklen: EntityListState<ContainerZyklus> & Selection;
  abholungen: EntityListState<AbholungInfo>;
  kunden: EntityListState<Kunde> & Selection;
  lieferadressen: EntityListState<Lieferadresse> & Selection & { useAnlieferungsadresse: boolean };
  lieferauftraege: EntityListState<Lieferauftrag> & Selection;
  lieferungen: EntityListState<LieferungInfo>;
  zyklen: EntityListState<ContainerZyklusScan>;
}

/**
 * Used as the initial value in several slices and as the result of `ClearSelectKunde`, so it must
 * never be changed in place.
 */
const selection: Selection = { selectedId: null };

/**
 * The intersection with `keyof typeof binding` lets the compiler accept the built name as an index
 * into the module.
 */
type Success<Name extends string> = `${Name}ErfolgreichAction` & keyof typeof binding;
/**
 * Derives the query names from the exported success actions: `GetTourErfolgreichAction` gives
 * 'GetTour'. A name counts only if it starts with 'Get', so a mistyped query in a row below fails
 * to compile.
 */
type QueryName = keyof typeof binding extends infer Key
  ? Key extends `${infer Name extends `Get${string}`}ErfolgreichAction`
    ? Name
    : never
  : never;

/** The back-end query that fills a slice, and what the slice takes from its answer. */
function answerOf<Name extends QueryName, Answer>(
  name: Name,
  answer: (success: ReturnType<(typeof binding)[Success<Name>]>) => Answer,
): Query<Answer> {
  // The three actions are found by name at run time: 'GetTour' leads to `GetTourAction`,
  // `GetTourErfolgreichAction` and `GetTourFehlerAction`. Renaming one of them in the bindings
  // breaks this pattern.
  return {
    request: binding[`${name}Action`],
    success: binding[`${name}ErfolgreichAction`],
    failure: binding[`${name}FehlerAction`],
    answer,
  };
}

/** In a cellar every reload fails, and the driver works on with what the phone holds. */
function dataSet<Field extends keyof ContainerZyklusScanDataSet>(field: Field) {
  // A missing data set and a missing field both become null, which the list takes as empty. One
  // `GetTourDataSet` request, answer or failure therefore reaches all slices built with this
  // function at once.
  const query = answerOf('GetTourDataSet', (success) => success.containerZyklusScanDataSet?.[field] ?? null);
  return { ...query, lasts: true };
}

/**
 * The records are plain customer ids, so each one is its own key and its own sort value.
 */
const standortAuslieferungsKunden = listSlice({
  key: (kundeId: string) => kundeId,
  order: (kundeId: string) => kundeId,
  query: answerOf('GetStandortAuslieferungsKunden', (success) => success.array),
  tag: 'STANDORT_AUSLIEFERUNGS_KUNDEN',
  one: 'Kunde',
  many: 'Kunden',
  clear: '[STANDORT_AUSLIEFERUNGS_KUNDEN] Clear Knden',
});

/**
 * Stores the search text and nothing else. The list stays complete, and whoever shows it has to
 * apply the filter.
 */
export const FilterLogistikStammKunde = createAction(
  '[LOGISTIK_STAMM_KUNDEN] Filter setzen (Kundensuche)',
  props<{ payload: { filterString: string } }>(),
);
const logistikStammKunden = listSlice({
  key: (kunde: LogistikStammKunde) => kunde.kunde_id,
  // Sorted by name for display, while the key remains the customer id. `selectedId` refers to that
  // key.
  order: (kunde) => kunde.bezeichnung,
  query: answerOf('GetKunden', (success) => success.array),
  tag: 'LOGISTIK_STAMM_KUNDEN',
  one: 'Kunde',
  many: 'Kunden',
  clear: '[LOGISTIK_STAMM_KUNDEN] Clear Knden',
  selection: 'selectedId',
  extras: { ...selection, filterString: '' },
  more: [sets(FilterLogistikStammKunde, ({ payload }) => ({ filterString: payload.filterString }))],
});
export const { select: SelectLogistikStammKunde } = logistikStammKunden.actions;

const standorte = listSlice({
  key: (standort: Standort) => standort.standort_id,
  order: (standort) => standort.standort_bezeichnung,
  query: answerOf('GetStandorte', (success) => success.array),
  tag: 'STANDORT',
  one: 'Standort',
  many: 'Standorte',
  selection: 'selectedStandortId',
});

const standortLagerplaetze = listSlice({
  key: (lagerplatz: Lagerplatz) => lagerplatz.lagerplatz_id,
  order: (lagerplatz) => lagerplatz.lagerplatz_bezeichnung,
  query: answerOf('GetStandortLagerplaetze', (success) => success.array),
  tag: 'LAGERPLATZ',
  one: 'Lagerplatz',
  many: 'Lagerplaetze',
  selection: 'selectedLagerplatzId',
});

/**
 * Keyed by the tour and not by the vehicle, so a tour has at most one row here, while one vehicle
 * may appear for several tours.
 */
const tourFahrzeugNaechste = listSlice({
  key: (row: TourFahrzeug) => row.tour_id,
  query: answerOf('GetTourFahrzeugNaechste', (success) => success.array),
  tag: 'TOUR_FAHRZEUG_NAECHSTE',
  one: 'TourFahrzeug',
  many: 'TourFahrzeuge',
  selection: 'selectedTourFahrzeugId',
});
export const { clear: ClearTourFahrzeuge } = tourFahrzeugNaechste.actions;

export const ClearTourScanInfos = createAction('[TOUR_SCAN_INFOS] Clear TourScanInfos');
/**
 * Puts the given object in place of the stored one. Fields missing from it are not filled in from
 * the old record, so callers must pass a complete record. The same holds for `UpdateTour` and
 * `UpdateTourCommands`.
 */
export const UpdateTourScanInfos = createAction(
  '[TOUR_SCAN_INFOS] TourScanInfos update',
  props<{ payload: { tourScanInfos: TourScanInfos } }>(),
);
const tourScanInfos = singleSlice({
  query: answerOf('GetTourScanInfos', (success) => success.tourScanInfos),
  clear: ClearTourScanInfos,
  more: [sets(UpdateTourScanInfos, ({ payload }) => ({ entity: payload.tourScanInfos }))],
});

export const ClearTour = createAction('[TOUR] Clear Tour');
export const UpdateTour = createAction('[TOUR] Update Tour', props<{ payload: { tour: Tour } }>());
/**
 * Filled by the query or directly by `UpdateTour`. A failed reload keeps the tour that is there,
 * but takes `loaded` back to false.
 */
const tour = singleSlice({
  query: answerOf('GetTour', (success) => success.tour),
  clear: ClearTour,
  more: [sets(UpdateTour, ({ payload }) => ({ entity: payload.tour }))],
});

/**
 * No query is given here, so no answer from the back end fills this list by itself.
 */
const tourZyklen = listSlice({
  key: (zyklus: TourZyklus) => zyklus.container_nummer,
  order: (zyklus: TourZyklus) => zyklus.container_nummer,
  tag: 'TOUR_ZYKLUS',
  one: 'TourZyklus',
  many: 'TourZyklen',
  selection: 'selectedTourZyklusId',
});
export const { clear: ClearTourZyklen } = tourZyklen.actions;

export const ClearZyklus = createAction('[ZYKLUS] Clear Zyklus');
/**
 * Bound to the same query as the `single` option of `zyklen`, but here the answer is the whole
 * content of the slice instead of one record among others.
 */
const zyklus = singleSlice({
  query: answerOf('GetZyklus', (success) => success.containerZyklusScan),
  clear: ClearZyklus,
  flags: { loading: false, loaded: false },
});

export const ClearTourCommands = createAction('[TOUR_COMMANDS] Clear Tour Commands');
export const UpdateTourCommands = createAction(
  '[TOUR_COMMANDS] Update Tour Commands',
  props<{ payload: { tourCommands: TourCommands } }>(),
);
const tourCommands = singleSlice({
  query: answerOf('GetTourCommands', (success) => success.tourCommands),
  clear: ClearTourCommands,
  more: [sets(UpdateTourCommands, ({ payload }) => ({ entity: payload.tourCommands }))],
});

export const ClearKunde = createAction('[KUNDE] Clear Kunde');
const kunde = singleSlice({
  query: answerOf('GetKunde', (success) => success.kunde),
  clear: ClearKunde,
});

/**
 * The plate is the key here, not an id. A lookup by `fahrzeug_id` has to go through the records.
 */
const fahrzeuge = listSlice({
  key: (fahrzeug: Fahrzeug) => fahrzeug.kennzeichen,
  query: answerOf('GetFahrzeuge', (success) => success.array),
  tag: 'FAHRZEUG',
  one: 'Fahrzeug',
  many: 'Fahrzeuge',
  selection: 'selectedFahrzeugId',
});

/**
 * Keyed by the id of the cycle, so several cycles of one container can stand side by side.
 * `tourZyklen` and `zyklen` are keyed by the container number and hold one record for each
 * container.
 */
const containerZyklen = listSlice({
  key: (zyklus: ContainerZyklus) => zyklus.container_zyklus_id,
  order: (zyklus: ContainerZyklus) => zyklus.container_zyklus_id,
  query: answerOf('GetContainerZyklen', (success) => success.array),
  tag: 'CONTAINER_ZYKLEN',
  one: 'ContainerZyklus',
  many: 'ContainerZyklen',
  extras: selection,
});
export const { clear: ClearContainerZyklen } = containerZyklen.actions;

/**
 * The first of the lists that come with the tour's data set. They share one request, so their
 * flags move together as long as no slice is cleared in between.
 */
const abholungen = listSlice({
  key: (abholung: AbholungInfo) => abholung.abholung_id,
  order: (abholung: AbholungInfo) => abholung.abholung_id,
  query: dataSet('abholungen'),
  tag: 'ABHOLUNGEN',
  one: 'Abholung',
  many: 'Abholungen',
});
export const {
  update: UpdateAbholung,
  updateMany: UpdateAbholungen,
  clear: ClearAbholungen,
} = abholungen.actions;

/**
 * Takes back the choice of a customer and keeps the list, whereas `ClearKunden` returns the whole
 * slice to its start.
 */
export const ClearSelectKunde = createAction('[KUNDEN] Kunde remove selection');
const kunden = listSlice({
  key: (kunde: Kunde) => kunde.kunde_id,
  order: (kunde: Kunde) => kunde.kunde_id,
  query: dataSet('kunden'),
  tag: 'KUNDEN',
  one: 'Kunde',
  many: 'Kunden',
  selection: 'selectedId',
  extras: selection,
  more: [sets(ClearSelectKunde, () => selection)],
});
export const { select: SelectKunde, clear: ClearKunden } = kunden.actions;

/**
 * The choice is kept in the slice of the addresses, so `ClearLieferadressen` resets it to false
 * along with them.
 */
export const UseAnlieferungsadresse = createAction(
  '[LIEFERADRESSEN] Anlieferungsadresse nutzen',
  props<{ payload: boolean }>(),
);
const lieferadressen = listSlice({
  key: (adresse: Lieferadresse) => adresse.lieferadresse_id,
  // Sorted by customer and not by key, so the addresses of one customer stand together.
  // `lieferauftraege` does the same with its orders.
  order: (adresse: Lieferadresse) => adresse.kunde_id,
  query: dataSet('lieferadressen'),
  tag: 'LIEFERADRESSEN',
  one: 'Lieferadresse',
  many: 'Lieferadressen',
  selection: 'selectedId',
  extras: { useAnlieferungsadresse: false, ...selection },
  more: [sets(UseAnlieferungsadresse, ({ payload }) => ({ useAnlieferungsadresse: payload }))],
});
export const { clear: ClearLieferadressen } = lieferadressen.actions;

const lieferauftraege = listSlice({
  key: (auftrag: Lieferauftrag) => auftrag.lieferauftrag_id,
  order: (auftrag: Lieferauftrag) => auftrag.kunde_id,
  query: dataSet('lieferauftraege'),
  tag: 'LIEFERAUFTRAEGE',
  one: 'Lieferauftrag',
  many: 'Lieferauftraege',
  selection: 'selectedId',
  extras: selection,
});
export const { clear: ClearLieferauftraege } = lieferauftraege.actions;

const lieferungen = listSlice({
  key: (lieferung: LieferungInfo) => lieferung.lieferung_id,
  order: (lieferung: LieferungInfo) => lieferung.lieferung_id,
  query: dataSet('lieferungen'),
  tag: 'LIEFERUNGEN',
  one: 'Lieferung',
  many: 'Lieferungen',
});
export const { clear: ClearLieferungen } = lieferungen.actions;

/**
 * Fed from two sides: the data set brings the whole list, and `single` merges the answer for one
 * container into it. A single answer for a container not yet in the list adds it at its sorted
 * place.
 */
const zyklen = listSlice({
  key: (zyklus: ContainerZyklusScan) => zyklus.container_nummer,
  order: (zyklus: ContainerZyklusScan) => zyklus.container_nummer,
  query: dataSet('zyklen'),
  single: answerOf('GetZyklus', (success) => success.containerZyklusScan),
  tag: 'ZYKLEN',
  one: 'Zyklus',
  many: 'Zyklen',
});
/**
 * `AddZyklus` leaves a record alone if its container number is already there, so known containers
 * need `UpdateZyklus`. That one replaces the fields it is given, maps such as `eingeladen`
 * included: to add one entry, the caller has to pass the old entries too.
 */
export const {
  add: AddZyklus,
  addMany: AddZyklen,
  update: UpdateZyklus,
  updateMany: UpdateZyklen,
  removeMany: RemoveZyklen,
  clear: ClearZyklen,
} = zyklen.actions;

/** In the order in which the slices are reduced and stored. */
export const reducer: ActionReducerMap<EntitiesState> = {
  standortAuslieferungsKunden: standortAuslieferungsKunden.reducer,
  logistikStammKunden: logistikStammKunden.reducer,
  standorte: standorte.reducer,
  standortLagerplaetze: standortLagerplaetze.reducer,
  tourFahrzeugNaechste: tourFahrzeugNaechste.reducer,
  tourScanInfos: tourScanInfos.reducer,
  tour: tour.reducer,
  tourZyklen: tourZyklen.reducer,
  zyklus: zyklus.reducer,
  tourCommands: tourCommands.reducer,
  kunde: kunde.reducer,
  fahrzeuge: fahrzeuge.reducer,
  containerZyklen: containerZyklen.reducer,
  abholungen: abholungen.reducer,
  kunden: kunden.reducer,
  lieferadressen: lieferadressen.reducer,
  lieferauftraege: lieferauftraege.reducer,
  lieferungen: lieferungen.reducer,
  zyklen: zyklen.reducer,
};

/**
 * Passes each action to all slices and returns the same state object if none of them changed.
 */
export const entitiesReducer = combineReducers(reducer);

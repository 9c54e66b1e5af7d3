/*
 * Turns rows of the operations table into NgRx action creators, three for each operation: request,
 * success and failure. `command` and `query` look up a row by name and work out the field types at
 * compile time; `bindingActions` then derives type texts and field lists from the same row at run
 * time. The two sides meet only in a cast, so the table and the types have to agree. The constants
 * at the end are the creators that the rest of the app imports, while `tourOfCommand` goes the
 * other way, from an action's type back to the field that holds its record.
 */
import { type Action, type ActionCreator, createAction } from '@ngrx/store';
import {
  type CommandRecords,
  type Operation,
  type QueryAnswers,
  commands,
  containerscanQueries,
  operation,
  operations,
  packages,
  stammQueries,
  zugriffQueries,
} from '../contract/operations';
import type { MessageResponse } from '../contract/records';
import type { FenroManagerConfig, RequestError } from './fenro-manager-requests';

/**
 * Both fields stand just before `type` and are null when left out. A filled fenroManager marks a
 * repeat: asked-for.ts then doesn't take the request for a new question.
 */
export interface Bookkeeping {
  /** The caller's own context; it comes back with the outcome. */
  optPayload?: unknown;
  /** Left to the request manager, which fills it in on the copies it makes. */
  fenroManager?: FenroManagerConfig | null;
}

/**
 * Used twice: the keys name the fields that requestFields appends for a paged operation, in this
 * order, and the values fill them in on a request that leaves them out.
 */
const pagingDefaults = { page: 1, page_size: -1, continuation_token: null };

/** Type texts of an operation's three actions. Stored queues carry them, so they never change. */
export function bindingTypes({ package: packageName, name }: Operation) {
  // For PostTourStarten the request is "[LogistikCommandModul] PostTourStarten laden", and the
  // failure ends in "PostTourStarten Ladefehler". The reducers in asked-for.ts and the map below
  // find actions by these texts.
  const start = `[${packages[packageName].tag}] ${name}`;
  return { request: `${start} laden`, success: `${start} laden erfolgreich`, failure: `${start} Ladefehler` };
}

/** What the outcome repeats of its request, in the order in which stored actions show it. */
export function requestFields({ record, params, paged }: Operation): readonly string[] {
  // A record stands alone: params and paging fields count only for operations without one.
  // PostTourStarten gives ['tourStandortRequest'], GetTour gives ['tourId'].
  return record ? [record] : [...params, ...(paged ? Object.keys(pagingDefaults) : [])];
}

/**
 * Required, because creator() sets both bookkeeping fields even when the caller gives neither.
 */
type BindingAction<Fields extends object> = Fields & Required<Bookkeeping> & Action;

/** The argument can be left out where an operation has no parameters. */
type BindingActionCreator<Fields extends object> = ActionCreator<
  string,
  (
    ...given: object extends Fields ? [given?: Fields & Bookkeeping] : [given: Fields & Bookkeeping]
  ) => BindingAction<Fields>
>;

/**
 * The list of names decides which fields an action has and in which order; the caller's object
 * only supplies values.
 */
function creator<Fields extends object>(type: string, names: readonly string[], defaults: object = {}) {
  const fields = [...names, 'optPayload', 'fenroManager'];
  const build = (given?: object) => {
    // What is given wins over the defaults, even a key given as undefined: the field then holds
    // undefined instead of null, and JSON.stringify leaves it out.
    const values: Record<string, unknown> = { ...defaults, optPayload: null, fenroManager: null, ...given };
    // Picking by list drops keys that the operation doesn't know, and a listed field without a
    // value is still there as undefined.
    return Object.fromEntries(fields.map((name) => [name, values[name]]));
  };
  // NgRx appends `type` after the fields that build returns, which puts it last. The cast is
  // needed as Object.fromEntries loses the field names, so the compiler can't notice a wrong name
  // in the list.
  return createAction(type, build) as unknown as BindingActionCreator<Fields>;
}

/**
 * The request, success and failure action creators of an operation. Every field is always there and in the
 * same order, `type` last: stored and reported actions are read by others.
 */
export function bindingActions<Request extends object, Answer extends object>(row: Operation) {
  const types = bindingTypes(row);
  const fields = requestFields(row);
  // Only the request gets paging defaults. An outcome has to be given the request's fields by
  // whoever creates it; otherwise they are undefined. The answer or the error comes first, so
  // GetTour's success begins with `tour`, then `tourId`.
  return {
    request: creator<Request>(types.request, fields, row.paged ? pagingDefaults : {}),
    success: creator<Answer & Request>(types.success, [row.result ?? 'result', ...fields]),
    failure: creator<{ payload: RequestError } & Request>(types.failure, ['payload', ...fields]),
  };
}

/**
 * commandRequests builds creators of its own from these rows. They share their type texts with the
 * exported constants but are other functions, so compare them by `type`, not by identity.
 */
const sent = operations.filter((row) => row.registered && row.record);
/**
 * Keyed by the request's type alone: for success and failure actions tourOfCommand finds no record
 * and returns null.
 */
const recordNames = new Map(sent.map((row) => [bindingTypes(row).request, row.record!]));

/** Of all commands that the app sends. */
export const commandRequests = sent.map((row) => bindingActions(row).request);

/** The tour that a command is about. */
export function tourOfCommand(command: Action): string | null {
  // The record's field has another name from command to command, so it is looked up by type. A
  // null record, or one without tour_id, gives null as well.
  const record = (command as Action & Record<string, { tour_id?: string } | null>)[
    recordNames.get(command.type) ?? ''
  ];
  return record?.tour_id ?? null;
}

/**
 * Collects the names in braces from a path: 'a/{x}/b/{y}' gives 'x' | 'y'. A path without braces
 * gives never, which leaves a request without fields and its argument optional. Within this module
 * it hides TypeScript's own Parameters.
 */
type Parameters<Path extends string> = Path extends `${string}{${infer Name}}${infer Rest}`
  ? Name | Parameters<Rest>
  : never;

/**
 * The request has a single field, named by the row's `record`. Where CommandRecords has no type
 * for that name, the field is unknown and takes any value.
 */
function command<Name extends keyof typeof commands>(name: Name) {
  type Field = (typeof commands)[Name]['record'];
  type Request = { [Key in Field]: Key extends keyof CommandRecords ? CommandRecords[Key] : unknown };
  return bindingActions<Request, { messageResponse: MessageResponse }>(operation('command', name));
}

/**
 * `_rows` is there for its type alone, from which the compiler infers paths and result names. At
 * run time the row comes from operation().
 */
function query<
  Rows extends Record<string, { path: string; result: string }>,
  Name extends keyof Rows & keyof QueryAnswers,
>(packageName: 'containerscan' | 'stamm' | 'zugriff', _rows: Rows, name: Name) {
  // Path parameters are typed as strings. Paging fields, which creator() adds by itself, appear
  // here only if the path names them.
  type Request = { [Key in Parameters<Rows[Name]['path']>]: string };
  type Answer = { [Key in Rows[Name]['result']]: QueryAnswers[Name] };
  return bindingActions<Request, Answer>(operation(packageName, name));
}

/**
 * The string decides type text and record, not the names of the constants. The compiler accepts
 * another command's name here, so keep the two alike when copying a block.
 */
export const {
  request: PostAbholungKundeFertigAction,
  success: PostAbholungKundeFertigErfolgreichAction,
  failure: PostAbholungKundeFertigFehlerAction,
} = command('PostAbholungKundeFertig');
export const {
  request: PostContainerBeimKundenAusladenAction,
  success: PostContainerBeimKundenAusladenErfolgreichAction,
  failure: PostContainerBeimKundenAusladenFehlerAction,
} = command('PostContainerBeimKundenAusladen');
export const {
  request: PostContainerBeimKundenEinladenAction,
  success: PostContainerBeimKundenEinladenErfolgreichAction,
  failure: PostContainerBeimKundenEinladenFehlerAction,
} = command('PostContainerBeimKundenEinladen');
export const {
  request: PostContainerImLagerAusladenAction,
  success: PostContainerImLagerAusladenErfolgreichAction,
  failure: PostContainerImLagerAusladenFehlerAction,
} = command('PostContainerImLagerAusladen');
export const {
  request: PostContainerImLagerEinladenAction,
  success: PostContainerImLagerEinladenErfolgreichAction,
  failure: PostContainerImLagerEinladenFehlerAction,
} = command('PostContainerImLagerEinladen');
export const {
  request: PostContainerImWerkAusladenAction,
  success: PostContainerImWerkAusladenErfolgreichAction,
  failure: PostContainerImWerkAusladenFehlerAction,
} = command('PostContainerImWerkAusladen');
export const {
  request: PostContainerImWerkEinladenAction,
  success: PostContainerImWerkEinladenErfolgreichAction,
  failure: PostContainerImWerkEinladenFehlerAction,
} = command('PostContainerImWerkEinladen');
export const {
  request: PostContainerZyklusUmlagernMultiAction,
  success: PostContainerZyklusUmlagernMultiErfolgreichAction,
  failure: PostContainerZyklusUmlagernMultiFehlerAction,
} = command('PostContainerZyklusUmlagernMulti');
export const {
  request: PostLieferungKundeFertigAction,
  success: PostLieferungKundeFertigErfolgreichAction,
  failure: PostLieferungKundeFertigFehlerAction,
} = command('PostLieferungKundeFertig');
export const {
  request: PostTourAnkommenAction,
  success: PostTourAnkommenErfolgreichAction,
  failure: PostTourAnkommenFehlerAction,
} = command('PostTourAnkommen');
export const {
  request: PostTourEinladenFertigAction,
  success: PostTourEinladenFertigErfolgreichAction,
  failure: PostTourEinladenFertigFehlerAction,
} = command('PostTourEinladenFertig');
export const {
  request: PostTourFahrerZuordnenAction,
  success: PostTourFahrerZuordnenErfolgreichAction,
  failure: PostTourFahrerZuordnenFehlerAction,
} = command('PostTourFahrerZuordnen');
export const {
  request: PostTourFahrzeugZuordnenAction,
  success: PostTourFahrzeugZuordnenErfolgreichAction,
  failure: PostTourFahrzeugZuordnenFehlerAction,
} = command('PostTourFahrzeugZuordnen');
export const {
  request: PostTourStartenAction,
  success: PostTourStartenErfolgreichAction,
  failure: PostTourStartenFehlerAction,
} = command('PostTourStarten');
/**
 * Package name and table must belong together: the compiler checks the query's name against the
 * table, while the lookup uses the package name. The containerNummer repeated in the outcome lets
 * asked-for.ts drop an answer about another container.
 */
export const {
  request: GetContainerZyklenAction,
  success: GetContainerZyklenErfolgreichAction,
  failure: GetContainerZyklenFehlerAction,
} = query('containerscan', containerscanQueries, 'GetContainerZyklen');
export const {
  request: GetFahrzeugeAction,
  success: GetFahrzeugeErfolgreichAction,
  failure: GetFahrzeugeFehlerAction,
} = query('containerscan', containerscanQueries, 'GetFahrzeuge');
export const {
  request: GetKundeAction,
  success: GetKundeErfolgreichAction,
  failure: GetKundeFehlerAction,
} = query('containerscan', containerscanQueries, 'GetKunde');
export const {
  request: GetStandortLagerplaetzeAction,
  success: GetStandortLagerplaetzeErfolgreichAction,
  failure: GetStandortLagerplaetzeFehlerAction,
} = query('containerscan', containerscanQueries, 'GetStandortLagerplaetze');
export const {
  request: GetStandorteAction,
  success: GetStandorteErfolgreichAction,
  failure: GetStandorteFehlerAction,
} = query('containerscan', containerscanQueries, 'GetStandorte');
/**
 * Its outcomes repeat tourId, which asked-for.ts compares with the chosen tour. Without that field
 * each answer would count as another tour's.
 */
export const {
  request: GetTourAction,
  success: GetTourErfolgreichAction,
  failure: GetTourFehlerAction,
} = query('containerscan', containerscanQueries, 'GetTour');
export const {
  request: GetTourCommandsAction,
  success: GetTourCommandsErfolgreichAction,
  failure: GetTourCommandsFehlerAction,
} = query('containerscan', containerscanQueries, 'GetTourCommands');
export const {
  request: GetTourDataSetAction,
  success: GetTourDataSetErfolgreichAction,
  failure: GetTourDataSetFehlerAction,
} = query('containerscan', containerscanQueries, 'GetTourDataSet');
/**
 * Judged by standortId, the site the driver has chosen, and not by a tour.
 */
export const {
  request: GetTourFahrzeugNaechsteAction,
  success: GetTourFahrzeugNaechsteErfolgreichAction,
  failure: GetTourFahrzeugNaechsteFehlerAction,
} = query('containerscan', containerscanQueries, 'GetTourFahrzeugNaechste');
export const {
  request: GetTourScanInfosAction,
  success: GetTourScanInfosErfolgreichAction,
  failure: GetTourScanInfosFehlerAction,
} = query('containerscan', containerscanQueries, 'GetTourScanInfos');
/**
 * No subject is registered for this query in asked-for.ts; there the cycle inside the answer tells
 * whether it belongs to the loaded tour.
 */
export const {
  request: GetZyklusAction,
  success: GetZyklusErfolgreichAction,
  failure: GetZyklusFehlerAction,
} = query('containerscan', containerscanQueries, 'GetZyklus');
/**
 * The success action also makes asked-for.ts note the day, by which hasKundenOfToday answers.
 */
export const {
  request: GetKundenAction,
  success: GetKundenErfolgreichAction,
  failure: GetKundenFehlerAction,
} = query('stamm', stammQueries, 'GetKunden');
export const {
  request: GetStandortAuslieferungsKundenAction,
  success: GetStandortAuslieferungsKundenErfolgreichAction,
  failure: GetStandortAuslieferungsKundenFehlerAction,
} = query('stamm', stammQueries, 'GetStandortAuslieferungsKunden');
export const {
  request: GetZugriffAction,
  success: GetZugriffErfolgreichAction,
  failure: GetZugriffFehlerAction,
} = query('zugriff', zugriffQueries, 'GetZugriff');

import { type EntityState, type Update, createEntityAdapter } from '@ngrx/entity';
import {
  type Action,
  type ActionCreator,
  type ActionReducer,
  type ReducerTypes,
  createAction,
  createReducer,
  on,
} from '@ngrx/store';
import { jsonText } from './storage-mirror';

export type ById<T> = Partial<Record<string, T>>;

interface Flags {
  loading: boolean;
  loaded: boolean;
  fehler: boolean;
}

export interface EntityListState<T> extends EntityState<T>, Flags {
  ids: string[];
  entities: ById<T>;
}

export interface EntitySingleState<T> extends Flags {
  entity: T | null;
}

/** The three actions of a back-end query and what its answer holds for a slice. */
export interface Query<Answer> {
  request: ActionCreator;
  success: ActionCreator;
  failure: ActionCreator;
  answer: (success: never) => Answer;
  /** A later failure leaves the last answer in force. */
  lasts?: boolean;
}

/** A further action that a slice answers, and the fields it sets. */
export interface Setting {
  creator: ActionCreator;
  changes: (action: never) => object;
}

export function sets<Creator extends ActionCreator>(
  creator: Creator,
  changes: (action: ReturnType<Creator>) => object,
): Setting {
  return { creator, changes };
}

type PayloadCreator<Payload> = ActionCreator<
  string,
  (given: { payload: Payload }) => { payload: Payload } & Action
>;

function withPayload<Payload>(type: string) {
  return createAction(type, (given: { payload: unknown }) => given) as unknown as PayloadCreator<Payload>;
}

const idle: Flags = { loading: false, loaded: false, fehler: false };

/**
 * The same record again when nothing changes. Request actions pass the store as often as they are repeated, and
 * each new record would be written to storage and handed to every selector. Fields that a slice lacks stay out.
 */
function patched<State extends object>(state: State, changes: Partial<State>): State {
  const changed = Object.entries(changes).filter(
    ([field, value]) => field in state && state[field as keyof State] !== value,
  );
  return changed.length ? { ...state, ...Object.fromEntries(changed) } : state;
}

/**
 * The record that is held already when the answer only repeats it. Data are loaded again all day; the pages then redraw
 * what has changed and not the whole tour.
 */
function same<T>(held: T | null | undefined, given: T): T {
  return held && given && jsonText(held) === jsonText(given) ? held : given;
}

type Case<State> = ReducerTypes<State, ActionCreator[]>;

function when<State, Creator extends ActionCreator>(
  creator: Creator,
  reduce: (state: State, action: ReturnType<Creator>) => State,
): Case<State> {
  return on(creator, reduce as never) as unknown as Case<State>;
}

function answering<State extends Flags, Answer>(
  { request, success, failure, answer, lasts }: Query<Answer>,
  fill: (state: State, answer: Answer) => State,
): Case<State>[] {
  return [
    when(request, (state) => patched(state, { loading: true, fehler: false } as Partial<State>)),
    when(success, (state, action) => ({
      ...fill(state, answer(action as never)),
      loading: false,
      loaded: true,
    })),
    when(failure, (state) =>
      patched(state, { loading: false, loaded: !!lasts && state.loaded, fehler: true } as Partial<State>),
    ),
  ];
}

function settings<State extends object>(more: Setting[] = []): Case<State>[] {
  return more.map(({ creator, changes }) =>
    when(creator, (state: State, action) => patched(state, changes(action as never))),
  );
}

interface ListRow<T, One extends string, Many extends string, Extras extends object> {
  key: (record: T) => string;
  /** Without it the records keep the order in which they arrived. */
  order?: (record: T) => string;
  query?: Query<readonly T[] | null>;
  /** The words of the actions' type texts; in lower case they name the payload fields. */
  tag: string;
  one: One;
  many: Many;
  clear?: string;
  /** The field that the select action fills. */
  selection?: string;
  extras?: Extras;
  more?: Setting[];
  /** A query for one record. Its answer replaces the fields that it carries, or is added. */
  single?: Query<T | null>;
}

const collator = new Intl.Collator();

export function listSlice<T, One extends string, Many extends string, Extras extends object = object>(
  row: ListRow<T, One, Many, Extras>,
) {
  type State = EntityListState<T> & Extras;
  const { key, order, tag, one, many, selection, single } = row;
  const adapter = createEntityAdapter<T>({
    selectId: key,
    sortComparer: order ? (a, b) => collator.compare(order(a) ?? '', order(b) ?? '') : false,
  });
  const initial = { ...adapter.getInitialState(), ...idle, ...row.extras } as unknown as State;

  const actions = {
    add: withPayload<Record<Uncapitalize<One>, T>>(`[${tag}] Add ${one}`),
    addMany: withPayload<Record<Uncapitalize<Many>, T[]>>(`[${tag}] Add ${many}`),
    update: withPayload<Record<Uncapitalize<One>, Update<T>>>(`[${tag}] Update ${one}`),
    updateMany: withPayload<Record<Uncapitalize<Many>, Update<T>[]>>(`[${tag}] Update ${many}`),
    remove: withPayload<{ id: string }>(`[${tag}] Remove ${one}`),
    removeMany: withPayload<{ ids: string[] }>(`[${tag}] Remove ${many}`),
    clear: createAction(row.clear ?? `[${tag}] Clear ${many}`),
    select: withPayload<Record<`${Uncapitalize<One>}Id`, string | null>>(`[${tag}] ${one} By Id`),
  };
  const given = (payload: object, word: string) =>
    (payload as Record<string, never>)[word[0].toLowerCase() + word.slice(1)];
  const replaceAll = (state: State, records: readonly T[] | null) => {
    // A key that an answer lists twice would stand twice in `ids`, and its record would be shown and counted twice.
    const byKey = new Map(records?.map((record) => [key(record), record]));
    const next = Array.from(byKey, ([id, record]) => same(state.entities[id], record));
    const isHeld = (record: T, index: number) =>
      record === state.entities[order ? key(record) : state.ids[index]];
    return next.length === state.ids.length && next.every(isHeld) ? state : adapter.setAll(next, state);
  };

  /** The adapter would sort the whole list again for a container that stays where it is. */
  const update = (state: State, updates: readonly Update<T>[]): State => {
    const changed = new Map<string, T>();
    for (const { id, changes } of updates) {
      const held = changed.get(`${id}`) ?? state.entities[id];
      if (held) changed.set(`${id}`, { ...held, ...changes });
    }
    if (!changed.size) return state;
    const moves = ([id, record]: [string, T]) =>
      key(record) !== id || (order && order(record) !== order(state.entities[id]!));
    if ([...changed].some(moves)) return adapter.updateMany([...updates], state);
    const entities: ById<T> = {};
    for (const id of state.ids) entities[id] = changed.get(id) ?? state.entities[id];
    return { ...state, entities };
  };

  const reducer: ActionReducer<State> = createReducer(
    initial,
    when(actions.add, (state: State, { payload }) => adapter.addOne(given(payload, one), state)),
    when(actions.addMany, (state: State, { payload }) => adapter.addMany(given(payload, many), state)),
    when(actions.update, (state: State, { payload }) => update(state, [given(payload, one)])),
    when(actions.updateMany, (state: State, { payload }) => update(state, given(payload, many))),
    when(actions.remove, (state: State, { payload }) => adapter.removeOne(payload.id, state)),
    when(actions.removeMany, (state: State, { payload }) => adapter.removeMany(payload.ids, state)),
    when(actions.clear, () => initial),
    when(actions.select, (state: State, { payload }) =>
      selection ? { ...state, [selection]: given(payload, `${one}Id`) } : state,
    ),
    ...(row.query ? answering<State, readonly T[] | null>(row.query, replaceAll) : []),
    ...(single
      ? [
          when(single.success, (state: State, action) => {
            const record = single.answer(action as never);
            return { ...(record ? adapter.upsertOne(record, state) : state), loading: false, loaded: true };
          }),
        ]
      : []),
    ...settings<State>(row.more),
  );
  return { actions, reducer };
}

export function singleSlice<T>(row: {
  query: Query<T>;
  clear: ActionCreator;
  more?: Setting[];
  /** The flags that the slice has; all three when left out. */
  flags?: Partial<Flags>;
}) {
  type State = EntitySingleState<T>;
  const initial = { entity: null, ...(row.flags ?? idle) } as State;
  const reducer: ActionReducer<State> = createReducer(
    initial,
    when(row.clear, (state: State) => patched(state, { entity: null, loaded: false })),
    ...settings<State>(row.more),
    ...answering<State, T>(row.query, (state, entity) => ({ ...state, entity: same(state.entity, entity) })),
  );
  return { reducer };
}

/*
 * Declares the NgRx actions that concern the request manager's six lists. `fenroManagerReducer`
 * answers just the Update, Clear, Start and Stop actions; adding, removing, sending or discarding
 * an entry changes nothing in its state until an Update action brings the resulting list. The
 * creators share the payload builders `entry`, `key` and `administration`. `listActions` groups
 * them by list name, so code that has the name can reach the fitting actions.
 */
import { createAction, props } from '@ngrx/store';
import type {
  Dictionary,
  Request,
  RequestAction,
  RequestError,
  RequestMethod,
  RequestType,
} from './fenro-manager-requests';

/**
 * NgRx keeps `type` for the action's own text, so the field that a `Request` calls `type` travels
 * here as `requestType` and has to be renamed when the entry is made.
 */
interface Entry {
  key: string;
  action: RequestAction;
  method: RequestMethod;
  requestType: RequestType;
  date?: string | null;
  error?: RequestError | null;
}

/**
 * Runs on each call of an add creator, so the action carries `date` and `error` even when the
 * caller left them out: both then come out as null, while a date that is given passes unchanged.
 */
const entry = ({ date = null, error = null, ...rest }: Entry) => ({ ...rest, date, error });
const key = props<{ key: string }>();
/** The reactions find the entry through `request`; `index` is its position on the screen and selects nothing. */
const administration = props<{ request: Request; index: number }>();

/**
 * NgRx tells actions apart by this text alone. Two creators with the same text would trigger the
 * same reducer cases, so it has to stay unique.
 */
export const QueryStackAddAction = createAction(
  '[FenroClientManager] Query in QUERY_STACK hinzufügen',
  entry,
);
export const QueryStackRemoveAction = createAction(
  '[FenroClientManager] Query von QUERY_STACK enfernen',
  key,
);
export const QueryQueueAddAction = createAction(
  '[FenroClientManager] Query in QUERY_QUEUE hinzufügen',
  entry,
);
export const QueryQueueRemoveAction = createAction(
  '[FenroClientManager] Query von QUERY_QUEUE enfernen',
  key,
);
export const QueryFailedAddAction = createAction(
  '[FenroClientManager] Query in QUERY_FAILED hinzufügen',
  entry,
);
/** Only the text is known: no action of this type is ever made. */
export const QUERY_FAILED_REMOVE = '[FenroClientManager] Query von QUERY_FAILED enfernen';
export const CommandStackAddAction = createAction(
  '[FenroClientManager] Command in COMMAND_STACK hinzufügen',
  entry,
);
export const CommandStackRemoveAction = createAction(
  '[FenroClientManager] Command von COMMAND_STACK enfernen',
  key,
);
/**
 * This list has no remove by key: commands of a kind share a key, so one key can stand for several
 * waiting commands. `DeleteCommandQueueRequestAction` therefore carries the whole request.
 */
export const CommandQueueAddAction = createAction(
  '[FenroClientManager] Command in COMMAND_QUEUE hinzufügen',
  entry,
);
export const CommandFailedAddAction = createAction(
  '[FenroClientManager] Command in COMMAND_FAILED hinzufügen',
  entry,
);

/**
 * Carries the complete new stack, not a difference: with A and B in flight, a dictionary holding B
 * alone drops A. Pass a new `Dictionary`, since `add` and `remove` change one in place and the
 * memoized selectors notice a change just by a new reference.
 */
export const QueryStackUpdateAction = createAction(
  '[FenroClientManager] QueryStack Update',
  props<{ queryStack: Dictionary<Request> }>(),
);
export const QueryQueueUpdateAction = createAction(
  '[FenroClientManager] QueryQueue Update',
  props<{ queryQueue: Dictionary<Request> }>(),
);
export const QueryFailedUpdateAction = createAction(
  '[FenroClientManager] QueryFailed Update',
  props<{ queryFailed: readonly Request[] }>(),
);
export const CommandStackUpdateAction = createAction(
  '[FenroClientManager] CommandStack Update',
  props<{ commandStack: Dictionary<Request> }>(),
);
/**
 * An array, unlike the query queue, so commands with the same key keep separate places in their
 * order.
 */
export const CommandQueueUpdateAction = createAction(
  '[FenroClientManager] CommandQueue Update',
  props<{ commandQueue: readonly Request[] }>(),
);
export const CommandFailedUpdateAction = createAction(
  '[FenroClientManager] CommandFailed Update',
  props<{ commandFailed: readonly Request[] }>(),
);

/**
 * Has no payload and no case in `fenroManagerReducer`: on its own it leaves the lists as they are.
 */
export const QueryQueueNextAction = createAction('[FenroClientManager] Get next action from query Queue');
export const QueryStackCleanUpAction = createAction('[FenroClientManager] Clean up the query stack');
export const CommandQueueNextAction = createAction('[FenroClientManager] Get next action from command Queue');
export const CommandStackCleanUpAction = createAction('[FenroClientManager] Clean up the command stack');
/**
 * Puts back the whole initial state, the sync switch included: after Stop Sync, clearing also sets
 * `syncActive` to true again.
 */
export const ClearRequestsAction = createAction('[FenroClientManager] Clear all requests from Store');
export const StartSyncAction = createAction('[FenroClientManager] Start Sync');
export const StopSyncAction = createAction('[FenroClientManager] Stop Sync');

export const SendQueryStackRequestAction = createAction(
  '[FenroManager] Send request from query stack',
  administration,
);
export const SendQueryQueueRequestAction = createAction(
  '[FenroManager] Send request from query queue',
  administration,
);
export const SendQueryFailedRequestAction = createAction(
  '[FenroManager] Send request from query failed',
  administration,
);
export const SendCommandStackRequestAction = createAction(
  '[FenroManager] Send request from command stack',
  administration,
);
export const SendCommandQueueRequestAction = createAction(
  '[FenroManager] Send request from command queue',
  administration,
);
export const SendCommandFailedRequestAction = createAction(
  '[FenroManager] Send request from command failed',
  administration,
);
/**
 * Has the same payload as its Send counterpart, so one `{ request, index }` fits both.
 */
export const DeleteQueryStackRequestAction = createAction(
  '[FenroManager] Delete request from query stack',
  administration,
);
export const DeleteQueryQueueRequestAction = createAction(
  '[FenroManager] Delete request from query queue',
  administration,
);
export const DeleteQueryFailedRequestAction = createAction(
  '[FenroManager] Delete request from query failed',
  administration,
);
export const DeleteCommandStackRequestAction = createAction(
  '[FenroManager] Delete request from command stack',
  administration,
);
export const DeleteCommandQueueRequestAction = createAction(
  '[FenroManager] Delete request from command queue',
  administration,
);
export const DeleteCommandFailedRequestAction = createAction(
  '[FenroManager] Delete request from command failed',
  administration,
);

/** What can happen to an entry of each list. A list with a `remove` action holds one entry per key. */
export const listActions = {
  commandStack: {
    add: CommandStackAddAction,
    remove: CommandStackRemoveAction,
    send: SendCommandStackRequestAction,
    discard: DeleteCommandStackRequestAction,
  },
  commandQueue: {
    add: CommandQueueAddAction,
    send: SendCommandQueueRequestAction,
    discard: DeleteCommandQueueRequestAction,
  },
  commandFailed: {
    add: CommandFailedAddAction,
    send: SendCommandFailedRequestAction,
    discard: DeleteCommandFailedRequestAction,
  },
  queryStack: {
    add: QueryStackAddAction,
    remove: QueryStackRemoveAction,
    send: SendQueryStackRequestAction,
    discard: DeleteQueryStackRequestAction,
  },
  queryQueue: {
    add: QueryQueueAddAction,
    remove: QueryQueueRemoveAction,
    send: SendQueryQueueRequestAction,
    discard: DeleteQueryQueueRequestAction,
  },
  queryFailed: {
    add: QueryFailedAddAction,
    send: SendQueryFailedRequestAction,
    discard: DeleteQueryFailedRequestAction,
  },
};

import type { Action, ActionCreator } from '@ngrx/store';
import type { ListName } from '../state/fenro-manager';
import * as actions from '../state/fenro-manager-actions';
import type { Request } from '../state/fenro-manager-requests';
import type { RequestLists } from './request-lists';

interface Reaction {
  /** What the action changes in the lists. */
  readonly change?: (lists: RequestLists, action: never) => void;
  /** The lists whose new content the store is given afterwards, in this order. */
  readonly touched?: readonly ListName[];
  /** The actions that follow in the end. */
  readonly then?: (lists: RequestLists, action: never) => readonly Action[];
}

const reactions = new Map<string, Reaction>();

/** What follows from an action. Only the working of the two queues is the service's own matter. */
export function reactionTo(action: Action): Reaction | undefined {
  return reactions.get(action.type);
}

function change<Creator extends ActionCreator>(
  creator: Creator,
  touched: readonly ListName[],
  make: (lists: RequestLists, action: ReturnType<Creator>) => void,
): void {
  reactions.set(creator.type, { touched, change: make });
}

function follow<Creator extends ActionCreator>(
  creator: Creator,
  then: (lists: RequestLists, action: ReturnType<Creator>) => readonly Action[],
): void {
  reactions.set(creator.type, { then });
}

for (const list of Object.keys(actions.listActions) as ListName[]) {
  const { add, send, discard, ...own } = actions.listActions[list];
  const remove = 'remove' in own ? own.remove : null;

  change(add, [list], (lists, { key, method, requestType, action, error, date }) => {
    if (remove && lists.find(list, key)) return;
    lists.append(list, { key, method, type: requestType, action, error, date });
  });

  // The driver's finger may be slower than an answer: what has left its list meanwhile is left alone, or a
  // command that the back end has accepted would go out once more.
  const taken = (lists: RequestLists, request: Request, index: number): Action[] => {
    if (!lists.get(list).includes(request)) return [];
    return [remove ? remove({ key: request.key }) : discard({ request, index })];
  };
  follow(send, (lists, { request, index }) => {
    const removal = taken(lists, request, index);
    return removal.length ? [...removal, request.action] : [];
  });
  if (remove) {
    change(remove, [list], (lists, { key }) => lists.remove(list, lists.find(list, key)));
    follow(discard, (lists, { request, index }) => taken(lists, request, index));
  } else {
    change(discard, [list], (lists, { request }) => lists.remove(list, request));
  }
}

change(actions.QueryStackCleanUpAction, ['queryStack', 'queryQueue'], (lists) => {
  for (const request of lists.get('queryStack')) {
    const isWanted = !lists.isLeftOver(request) && !lists.find('queryQueue', request.key);
    lists.remove('queryStack', request);
    if (isWanted) lists.append('queryQueue', request);
  }
});

change(actions.CommandStackCleanUpAction, ['commandStack', 'commandQueue'], (lists) => {
  for (const request of [...lists.get('commandStack')].reverse()) {
    lists.remove('commandStack', request);
    lists.prepend('commandQueue', request);
  }
});

change(actions.ClearRequestsAction, [], (lists) => lists.clear());

follow(actions.StartSyncAction, () => [actions.QueryQueueNextAction(), actions.CommandQueueNextAction()]);
follow(actions.StopSyncAction, () => [
  actions.QueryStackCleanUpAction(),
  actions.CommandStackCleanUpAction(),
]);

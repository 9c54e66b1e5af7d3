import { expect, it } from 'vitest';
import { acceptedCommandsReducer, acceptedMeanwhile } from './accepted-commands';
import { GetTourAction, GetTourErfolgreichAction, PostTourStartenErfolgreichAction } from './binding-actions';
import { QueryStackAddAction } from './fenro-manager-actions';

it('holds no more after a long day, and still tells what an answer may lack', () => {
  const tourId = 'T1';
  const accepted = Array.from({ length: 1000 }, () => ({ type: PostTourStartenErfolgreichAction.type }));
  const sent = QueryStackAddAction({ action: GetTourAction({ tourId }) } as never);
  const actions = [...accepted, sent, ...accepted.slice(0, 3), GetTourErfolgreichAction({ tourId } as never)];
  const AcceptedCommands = actions.reduce(acceptedCommandsReducer, undefined)!;
  expect(acceptedMeanwhile({ AcceptedCommands })).toHaveLength(3);
  expect(AcceptedCommands.commands.length).toBeLessThan(300);
  expect(AcceptedCommands.calls).toEqual({});
});

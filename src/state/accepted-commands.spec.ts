import { expect, it, vi } from 'vitest';
import { acceptedCommandsReducer, getAcceptedMeanwhile } from './accepted-commands';
import { GetTourAction, GetTourErfolgreichAction, PostTourStartenErfolgreichAction } from './binding-actions';
import { QueryStackAddAction } from './fenro-manager-actions';

it('holds no more after a long day, and still tells what an answer may lack', () => {
  const tourId = 'T1';
  vi.useFakeTimers();
  const accepted = Array.from({ length: 1000 }, () => ({ type: PostTourStartenErfolgreichAction.type }));
  const sent = QueryStackAddAction({ action: GetTourAction({ tourId }) } as never);
  const day = accepted.reduce(acceptedCommandsReducer, undefined);
  vi.advanceTimersByTime(5000);
  const actions = [sent, ...accepted.slice(0, 3), GetTourErfolgreichAction({ tourId } as never)];
  const AcceptedCommands = actions.reduce(acceptedCommandsReducer, day)!;
  expect(getAcceptedMeanwhile({ AcceptedCommands })).toHaveLength(3);
  expect(AcceptedCommands.commands.length).toBeLessThan(300);
  expect(AcceptedCommands.calls).toEqual({});
});

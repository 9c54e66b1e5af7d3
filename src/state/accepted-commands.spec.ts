import { expect, it, vi } from 'vitest';
import { acceptedCommandsReducer, getAcceptedMeanwhile } from './accepted-commands';
import { GetTourErfolgreichAction, PostTourStartenErfolgreichAction } from './binding-actions';

it('holds no more after a long day, and still tells what an answer may lack', () => {
  vi.useFakeTimers();
  const accepted = Array.from({ length: 1000 }, () => ({ type: PostTourStartenErfolgreichAction.type }));
  const day = accepted.reduce(acceptedCommandsReducer, undefined);
  vi.advanceTimersByTime(5000);
  const answer = {
    ...GetTourErfolgreichAction({ tourId: 'T1', tour: null as never }),
    asked: performance.now(),
  };
  const actions = [...accepted.slice(0, 3), ...Array<typeof answer>(1000).fill(answer)];
  const AcceptedCommands = actions.reduce(acceptedCommandsReducer, day)!;
  expect(getAcceptedMeanwhile({ AcceptedCommands })).toHaveLength(3);
  expect(AcceptedCommands.commands.length).toBeLessThan(300);
  expect(AcceptedCommands.answers.length).toBeLessThan(300);
  vi.useRealTimers();
});

import type { ActionCreator } from '@ngrx/store';
import * as app from '../../state/actions';
import * as binding from '../../state/binding-actions';
import * as entities from '../../state/entities';
import { NotifyScanAction } from '../../state/notify';
import type { Step } from '../steps';
import * as reload from '../tour-reload';

const names = new Map(
  Object.entries({ ...app, ...binding, ...entities, ...reload })
    .filter(([, creator]) => typeof creator === 'function' && 'type' in creator)
    .map(([name, creator]) => [(creator as ActionCreator).type, name.replace(/Action$/, '')]),
);

/**
 * A decision's steps in short, for tables of cases: pages as addresses, notices as quoted texts, other actions by their
 * names.
 */
export function told(steps: readonly Step[]): string[] {
  return steps.flatMap((step) => {
    if ('phone' in step) {
      if (step.phone === 'open') return [`/${step.path.join('/')}`];
      if (step.phone === 'later') return [`later ${step.delay}`];
      return [step.phone === 'event' ? `event ${step.name}` : step.phone];
    }
    if (step.type === NotifyScanAction.type) {
      return [`"${(step as ReturnType<typeof NotifyScanAction>).notification.message}"`];
    }
    return [names.get(step.type) ?? step.type];
  });
}

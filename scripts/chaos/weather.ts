import type { Fault } from '../../simulator/switches/faults';

/** What the line and the back end do to the phone from one start to the next. */
export const weathers: Record<string, Fault[]> = {
  'a good line': [],
  'a slow line': [{ path: '/vexo/', delay: 400, times: 40 }],
  'whole tours take long': [{ path: '/dataset', transfer: 4000, times: 10 }],
  'no line': [{ path: '/vexo/', cut: 'before', times: 12 }],
  'the line breaks before a command arrives': [{ path: '/command/', cut: 'before', times: 2 }],
  'answers get lost': [{ path: '/command/', cut: 'after', times: 2 }],
  'queries are never answered': [{ path: '/query/', hold: 'before', times: 3 }],
  'the answer to a renewal gets lost': [{ path: '/oauth/token', cut: 'after', times: 1 }],
  'a command hangs': [{ path: '/command/', hold: 'before', times: 1 }],
  'an answer hangs': [{ path: '/command/', hold: 'after', times: 1 }],
  'the back end is down': [{ path: '/command/', status: 503, times: 2 }],
  'the back end refuses a valid token': [{ path: '/vexo/', status: 401, times: 3 }],
  'a container is refused': [{ path: '/command/container/', status: 400, times: 1 }],
};

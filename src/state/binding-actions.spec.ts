/*
 * Compares the actions by serialized text and key order, as a check for equal objects would let a
 * changed order pass.
 */
import { describe, expect, it } from 'vitest';
import { GetStandorteAction, GetTourErfolgreichAction, PostTourStartenAction } from './binding-actions';

describe('binding actions', () => {
  it('keep the field order that stored queues and telemetry show', () => {
    // Given in another order and without fenroManager: the action must still put the record first
    // and show the missing field as null.
    const command = PostTourStartenAction({
      optPayload: 'context',
      tourStandortRequest: { tour_id: 'T1' } as never,
    });
    expect(JSON.stringify(command)).toBe(
      '{"tourStandortRequest":{"tour_id":"T1"},"optPayload":"context","fenroManager":null,' +
        '"type":"[LogistikCommandModul] PostTourStarten laden"}',
    );
    expect(Object.keys(GetTourErfolgreichAction({ tourId: 'T1', tour: {} as never }))).toEqual([
      'tour',
      'tourId',
      'optPayload',
      'fenroManager',
      'type',
    ]);
    expect(GetStandorteAction().type).toBe('[LogistikContainerscanModul] GetStandorte laden');
  });
});

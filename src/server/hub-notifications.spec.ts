// @vitest-environment jsdom
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Store } from '@ngrx/store';
import { expect, it, vi } from 'vitest';
import type { NotificationMessage } from '../contract/notifications';
import { AppWebsocketService } from './hub-notifications';

const timestamp_utc = '2024-03-07T09:05:03Z';
/**
 * The entity is readable JSON, so it comes through unchanged and the payload can be compared
 * whole.
 */
const change = (method?: string) => ({ method, entity_type: 'VEXO.TOUR', reason: 'R', entity: '{}' });

it('turns every notification into its actions and goes on after one that cannot be read', () => {
  vi.spyOn(console, 'error').mockReturnValue();
  const dispatch = vi.fn();
  const useValue = { dispatch, selectSignal: () => signal(false) };
  TestBed.configureTestingModule({ providers: [{ provide: Store, useValue }] });
  // Injecting the service runs its constructor, which subscribes to notification$. A
  // BehaviorSubject calls its subscribers synchronously, so every dispatch has happened by the
  // time next() returns.
  const { notification$ } = TestBed.inject(AppWebsocketService);
  // Text goes in as it is, so that broken JSON can be sent too; anything else is stringified
  // first. The extra fields land on the message itself, beside its content.
  const become = (notification_type: string, content: unknown, more = {}) => {
    dispatch.mockClear();
    const text = typeof content === 'string' ? content : JSON.stringify(content);
    notification$.next({ notification_type, content: text, timestamp_utc, ...more } as NotificationMessage);
    return dispatch.mock.calls.map(([action]) => action);
  };

  const payload = change('update');
  // Kind and method are both compared in upper case. The action for the method comes before the
  // general one.
  expect(become('ReadModel.Updated', payload)).toEqual([
    { type: '[VEXO] ReadModel Updated', payload, timestamp_utc },
    { type: '[VEXO] ReadModel Change', payload, timestamp_utc },
  ]);
  const types = (method?: string) => become('READMODEL.UPDATED', change(method)).map(({ type }) => type);
  expect(types('INSERT')).toEqual(['[VEXO] ReadModel Inserted', '[VEXO] ReadModel Change']);
  expect(types('Delete')).toEqual(['[VEXO] ReadModel Deleted', '[VEXO] ReadModel Change']);
  // A method without an action of its own, or none at all, still announces the change.
  expect(types('MERGE')).toEqual(['[VEXO] ReadModel Change']);
  expect(types(undefined)).toEqual(['[VEXO] ReadModel Change']);

  for (const unreadable of ['', '{"method":', 'null']) {
    expect(become('READMODEL.UPDATED', unreadable)).toEqual([]);
  }
  // Three contents led to no action, but only two were reported. The spy counts from the start, so
  // the readable messages before them must have reported nothing.
  expect(console.error).toHaveBeenCalledTimes(2);

  const outcome = { command_type: 'C', trace_identifier: 'T', request_id: 'R' };
  expect(become('COMMAND.SUCCEEDED', outcome)).toEqual([
    { type: '[VEXO] Command Succeeded', payload: outcome, timestamp_utc },
  ]);
  const failure = { ...outcome, object_type: 'O', error_text: 'E' };
  // The user comes from the message, not from its content.
  expect(become('COMMAND.FAILED', failure, { user_id: 'U' })).toEqual([
    { type: '[VEXO] Command Failed', payload: failure, userId: 'U', timestamp_utc },
  ]);
  expect(become('ZUGRIFF.UPDATED', { system_benutzer_id: 'B' })).toEqual([
    { type: '[VEXO] Zugriff Updated', systemBenutzerId: 'B', timestamp_utc },
  ]);
  // The content is readable here; the unknown kind alone is why nothing follows.
  expect(become('SOMETHING.ELSE', outcome)).toEqual([]);
});

/*
 * Runs sequences of actions through the complete entities reducer and looks at the slices that
 * result. The first group checks how lists of records are sorted, merged, deduplicated and
 * cleared. The second follows a query through request, success, failure and repetition, and checks
 * which flags and data survive each step.
 */
import { describe, expect, it } from 'vitest';
import type { ContainerZyklusScan } from '../contract/records';
import * as binding from './binding-actions';
import { AddZyklus, ClearKunden, ClearTour, SelectKunde, UpdateZyklus, entitiesReducer } from './entities';
import { loaded, testDataSet, testTour } from './testing/tour';

type Api = ReturnType<typeof entitiesReducer>;
/**
 * Starts from undefined, so the first action meets the initial state of every slice. Without any
 * action the result would be undefined in spite of the `!`.
 */
const after = (...actions: Parameters<typeof entitiesReducer>[1][]) =>
  actions.reduce<Api | undefined>(entitiesReducer, undefined)!;

const zyklus = (container_nummer: string, fields: Partial<ContainerZyklusScan> = {}) =>
  ({ container_nummer, ...fields }) as ContainerZyklusScan;
/**
 * The answer to a query for one container. The `zyklen` list takes it in as well as the single
 * `zyklus` slice.
 */
const single = (container_nummer: string, fields?: Partial<ContainerZyklusScan>) =>
  binding.GetZyklusErfolgreichAction({
    containerZyklusId: 'Z',
    containerZyklusScan: zyklus(container_nummer, fields),
  });
/**
 * The cast lets a test leave out lists that the type demands, which one test below relies on.
 */
const dataSet = (lists: object) =>
  binding.GetTourDataSetErfolgreichAction({ tourId: 'T1', containerZyklusScanDataSet: lists as never });

describe('a list of records', () => {
  it('keeps its order, whatever the keys look like and whenever a record comes', () => {
    // The numbers come out of order and by three routes: a whole data set, a single answer and an
    // added record. '012345' matters because a JavaScript object lists keys such as '100001'
    // before it, so an order taken from the object's keys would be wrong.
    const { zyklen } = after(
      dataSet({ zyklen: [zyklus('100003'), zyklus('012345'), zyklus('100001')] }),
      single('100002'),
      AddZyklus({ payload: { zyklus: zyklus('000001') } }),
    );
    expect(zyklen.ids).toEqual(['000001', '012345', '100001', '100002', '100003']);
  });

  it('takes the fields that a change carries, and leaves records alone that it does not have', () => {
    // `id` is the container number, the key of the list, and not the id of the cycle.
    const update = (id: string, changes: Partial<ContainerZyklusScan>) =>
      UpdateZyklus({ payload: { zyklus: { id, changes } } });
    const stamp = { hat_wert: true, zeitpunkt_utc: '2026-03-02T05:00:00.000Z' };
    // Adding 100001 again changes nothing, so customer '20' stays. The update replaces the whole
    // `eingeladen` map, which loses 'S1/T1'. The update for 100002 creates no record, and the
    // single answer adds `werk_id` without removing the fields it lacks.
    const { zyklen } = after(
      dataSet({ zyklen: [zyklus('100001', { kunde_id: '20', eingeladen: { 'S1/T1': stamp } })] }),
      AddZyklus({ payload: { zyklus: zyklus('100001', { kunde_id: '3' }) } }),
      update('100001', { eingeladen: { 'S1/T2': stamp } }),
      update('100002', { kunde_id: '3' }),
      single('100001', { werk_id: 'W1' }),
    );
    expect(zyklen.entities).toEqual({
      '100001': zyklus('100001', { kunde_id: '20', werk_id: 'W1', eingeladen: { 'S1/T2': stamp } }),
    });
  });

  it('holds each record once, and survives an answer that lacks a list', () => {
    const twice = after(dataSet({ zyklen: [zyklus('100001'), zyklus('100001')] }));
    expect(twice.zyklen.ids).toEqual(['100001']);
    // The answer had no list of customers. That counts as an empty list that has been loaded, not
    // as a failure.
    expect(twice.kunden).toMatchObject({ ids: [], loaded: true });
  });

  it('returns to its start when it is cleared', () => {
    const select = SelectKunde({ payload: { kundeId: '20' } });
    expect(after(...loaded(), select).kunden.selectedId).toBe('20');
    // Compared with a slice that was only ever cleared, so the flags and the selection must be
    // back at their start as well as the records.
    expect(after(...loaded(), select, ClearKunden()).kunden).toEqual(after(ClearKunden()).kunden);
  });
});

describe('a query', () => {
  const request = binding.GetTourAction({ tourId: 'T1' });
  const failure = binding.GetTourFehlerAction({ tourId: 'T1', payload: 'offline' });

  it('keeps what is shown while it runs and when it fails', () => {
    const success = binding.GetTourErfolgreichAction({ tourId: 'T1', tour: testTour() });
    const entity = testTour();
    // A reload leaves `loaded` true and the tour in place. Only the failure below takes `loaded`
    // away, and even then the old tour remains.
    expect(after(success, request).tour).toEqual({ entity, loading: true, loaded: true, fehler: false });
    expect(after(success, request, failure).tour).toEqual({
      entity,
      loading: false,
      loaded: false,
      fehler: true,
    });
    // A new attempt takes back the error of the last one at once, without waiting for its answer.
    expect(after(failure, request).tour.fehler).toBe(false);
  });

  it('is still under way when its slice is cleared', () => {
    // Clearing removes the record but not the running request, whose answer is still to come.
    expect(after(request, ClearTour()).tour).toMatchObject({ entity: null, loading: true });
  });

  it('changes nothing when it is repeated', () => {
    const waiting = after(dataSet(testDataSet()), binding.GetTourDataSetAction({ tourId: 'T1' }));
    // The same object must come back, so a repeated request doesn't make selectors compute again.
    expect(entitiesReducer(waiting, binding.GetTourDataSetAction({ tourId: 'T1' }))).toBe(waiting);
  });
});

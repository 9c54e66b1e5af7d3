/*
 * Checks when a lookup also fetches the customers, and when a found cycle makes that necessary
 * again.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { GetContainerZyklenErfolgreichAction, GetKundenErfolgreichAction } from '../state/binding-actions';
import { stateAfter } from '../state/testing/tour';
import { askForNewKunde, lookUp } from './container-info';
import { told } from './testing/told';

afterEach(() => void vi.useRealTimers());

it('asks for the master customers once a day, and when one is missing', () => {
  vi.useFakeTimers({ now: new Date(2026, 2, 2, 6) });
  const kunde = { kunde_id: 'K1', bezeichnung: 'Hotel' } as never;
  // Loaded under the frozen clock, so the list counts as of 2 March; moving the clock to 3 March
  // makes it stale.
  const loaded = stateAfter(GetKundenErfolgreichAction({ array: [kunde] }));
  const asks = (state: object) => told(lookUp(state, '012345')).includes('GetKunden');
  expect([asks(stateAfter()), asks(loaded)]).toEqual([true, false]);
  vi.setSystemTime(new Date(2026, 2, 3, 6));
  expect(asks(loaded)).toBe(true);

  const found = (kunde_id: string | null) =>
    GetContainerZyklenErfolgreichAction({ containerNummer: '012345', array: [{ kunde_id } as never] });
  // K1 is known and null names no customer, so only K2 causes a request.
  const missing = ['K1', null, 'K2'].map((id) => askForNewKunde(loaded, found(id)).length);
  expect(missing).toEqual([0, 0, 1]);
});

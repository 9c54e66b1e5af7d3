/*
 * Checks what a scan at a customer leads to, and what it takes to finish that customer. A state is
 * built from a loaded tour on its way with one customer selected, then handed straight to the
 * decision under test. Most results pass through `told`, which shortens the steps to names and
 * dialog paths; the finishing commands are compared in full, because their contents matter.
 */
import type { Action } from '@ngrx/store';
import { describe, expect, it } from 'vitest';
import type { ContainerZyklusScanDataSet } from '../contract/records';
import {
  ContainerScanUiAction,
  ShuttleSauberUnterwegsBeimKundenFertigGemeldetAction,
} from '../state/actions';
import {
  GetTourDataSetErfolgreichAction,
  PostAbholungKundeFertigAction,
  PostLieferungKundeFertigAction,
} from '../state/binding-actions';
import { ClearSelectKunde, SelectKunde, UpdateTour, UpdateZyklus } from '../state/entities';
import { getLastContainerScan } from '../state/selectors';
import { loaded, stateAfter, testDataSet, testTour } from '../state/testing/tour';
import { told } from './testing/told';
import { finishKunde, scanPlanned, scanUnknown } from './unterwegs';

/**
 * Extra actions come after the selection, so they can replace the tour's data or undo the
 * selection itself.
 */
const at = (kundeId: string, ...more: Action[]) =>
  stateAfter(...loaded('shuttle', 'UNTERWEGS'), SelectKunde({ payload: { kundeId } }), ...more);

/**
 * Chooses the decision by whether the scan left a known container in the state, so a row needs
 * only a customer and a number.
 */
function scanned(kundeId: string, number: string) {
  const state = at(kundeId, ContainerScanUiAction({ payload: number }));
  return getLastContainerScan(state) ? scanPlanned(state) : scanUnknown(state);
}

/**
 * Lists that are given replace those of the test data whole; they are not merged with them.
 */
const loadedWith = (lists: Partial<ContainerZyklusScanDataSet>) =>
  GetTourDataSetErfolgreichAction({
    tourId: 'T1',
    containerZyklusScanDataSet: { ...testDataSet('UNTERWEGS'), ...lists },
  });

describe('at a customer', () => {
  const refused = (dialog: string) => ['fehler', `/saubere-waesche/dialoge/${dialog}`];

  // Number 200001 is unloaded at customer 3 and refused at 20. Number 100001 gets the same answer
  // at both, since having been left already is tested before whose laundry it is. Number 100002
  // has a cycle but is listed among the tour's empties, and that list is asked first.
  it.each([
    ['his clean laundry', '3', '200001', ['PostContainerBeimKundenAusladen']],
    ["another customer's clean laundry", '20', '200001', refused('container-von-anderem-kunden')],
    ['clean laundry already left here', '20', '100001', refused('container-beim-kunden-wieder-einladen')],
    ['clean laundry already left elsewhere', '3', '100001', refused('container-beim-kunden-wieder-einladen')],
    ['an empty container, which has a cycle too', '3', '100002', ['PostContainerBeimKundenAusladen']],
    ['dirty laundry already loaded', '20', '100005', refused('schmutzwaesche-beim-kunden-wieder-ausladen')],
    ['a number that the tour does not know', '20', '700001', ['PostContainerBeimKundenEinladen']],
  ])('%s', (_, kundeId, number, steps) => {
    expect(told(scanned(kundeId, number))).toEqual(steps);
  });

  it('an empty container that was left there stays, and so does nothing of its scan', () => {
    // The key joins customer and tour, 3 and T1.
    const left = { '3/T1': { hat_wert: true, zeitpunkt_utc: '2026-03-02T11:30:00Z' } };
    const changes = { kunde_id: '3', beim_kunden_ausgeladen: left };
    // The list of empties is cleared so that the first test in `scanPlanned` lets the number
    // through. The container is then found by its cycle as already left, and being no clean
    // laundry it only has its scan cleared.
    const state = at(
      '3',
      UpdateTour({ payload: { tour: { ...testTour('shuttle', 'UNTERWEGS'), leer_container_nummern: [] } } }),
      UpdateZyklus({ payload: { zyklus: { id: '100002', changes } } }),
      ContainerScanUiAction({ payload: '100002' }),
    );
    expect(told(scanPlanned(state))).toEqual(['LastContainerScanContainerClear']);
  });

  it('is finished with the first delivery and pick-up, and with the number left behind', () => {
    const data = testDataSet('UNTERWEGS');
    // L9 differs from the first delivery only in id and time and is loaded ahead of it. L20 is
    // still expected, so the order in which the data arrives must not decide.
    const later = {
      ...data.lieferungen[0],
      lieferung_id: 'L9',
      lieferung_lieferzeit_utc: '2026-03-02T09:00:00Z',
    };
    const state = at('20', loadedWith({ lieferungen: [later, ...data.lieferungen] }));
    const common = {
      fahrzeug_id: 'F1',
      tour_id: 'T1',
      kunde_id: '20',
      rest_container: 12,
      timestamp_utc: expect.any(String),
    };
    // The cast passes text, as the number wheel does; both commands must carry the number 12.
    expect(finishKunde(state, { restContainer: '12' as unknown as number })).toEqual([
      PostLieferungKundeFertigAction({ lieferungTourKundeRequest: { lieferung_id: 'L20', ...common } }),
      PostAbholungKundeFertigAction({ abholungKundeFertigRequest: { abholung_id: 'A20', ...common } }),
      ShuttleSauberUnterwegsBeimKundenFertigGemeldetAction(),
    ]);
  });

  // A missing pick-up is answered with a dialog, while a missing delivery or selection throws. The
  // rest of 0 shows that leaving nothing behind is no obstacle.
  it("can't be finished without his records, or once he is finished", () => {
    const finish = (missing: Action) => told(finishKunde(at('20', missing), { restContainer: 0 }));
    expect(finish(loadedWith({ abholungen: [] }))).toEqual(refused('keine-abholung-fuer-kunde-in-tour'));
    expect(() => finish(loadedWith({ lieferungen: [] }))).toThrow("The customer's delivery");
    // The back key leads to the same question once more.
    expect(() => finish(ClearSelectKunde())).toThrow('The selected customer');
  });
});

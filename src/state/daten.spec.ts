/*
 * Checks how the reducer for the driver's choices reacts to single actions. Most tests start from
 * `full`, a state in which the fields under test differ from their initial values, so that a reset
 * as well as an unwanted change shows up. The table covers the actions that only reset fields, and
 * the tests after it cover scanning, the filters from an address and the assignment of a vehicle.
 */
import { describe, expect, it } from 'vitest';
import * as app from './actions';
import { PostTourFahrzeugZuordnenAction } from './binding-actions';
import { type DatenState, datenReducer, initialDatenState } from './daten';

/**
 * Every value differs from the one in `initialDatenState`. The combination of succeeded and failed
 * is there for that reason: a flag that was false already couldn't show that it was reset.
 */
const lastScan = {
  lastContainerScan: '100001',
  lastContainerScanCustomer: 'Hotel Adler',
  lastContainerScanContainerZyklusId: 'Z1',
  lastContainerScanTraceIdentifier: 'trace',
  lastContainerScanCommandSucceeded: true,
  lastContainerScanCommandFailed: true,
  lastContainerScanReadModelUpdate: true,
};
/**
 * Fields not named here, such as `tourSuche` and `lagerplatz`, keep their initial value, so the
 * table below can't notice when one of them is reset.
 */
const full = {
  ...initialDatenState,
  ...lastScan,
  werk: { werkId: 'W1', standortId: 'S1' },
  tourFahrzeug: { tour_id: 'T1', tour_fahrzeug_id: 'F0', tour_fahrzeug_kennzeichen: 'KN-VX 0' },
  qrCodefahrzeug: { kennzeichen: 'KN-VX 1', fahrzeug_id: 'F1' },
  filterKundeId: '20',
  filterWerkId: 'W1',
  filterTourId: 'T1',
  kunde: { kunde_id: '20' },
} as DatenState;

const scanFields = Object.keys(lastScan).filter((field) => field !== 'lastContainerScanCustomer');
/**
 * `tourSuche` is reset together with these, but it is null in `full` anyway and makes no
 * difference to the expected state.
 */
const tourFields = ['filterKundeId', 'filterTourId', 'filterWerkId', 'kunde', 'tourFahrzeug'];

describe('datenReducer', () => {
  // Each row pairs an action with the fields it must reset. The vehicle action carries null, so
  // that `tourFahrzeug` too ends at its initial value and fits the same comparison.
  it.each([
    [app.GlobalTourFahrzeugSetzenUiAction({ payload: null }), [...tourFields, ...Object.keys(lastScan)]],
    [app.NeueTourWaehlenUiAction(), tourFields],
    [app.ShuttleSauberUnterwegsBeimKundenFertigGemeldetAction(), ['filterKundeId', 'kunde']],
    [app.GetSaubereWaescheRefreshAction(), Object.keys(lastScan)],
    // The customer's name stays on the screen after the scan is done.
    [app.LastContainerScanContainerNichtInTourAction(), scanFields],
    [app.LastContainerScanContainerGehoertZuAnderemKundenAction(), scanFields],
    [app.LastContainerScanContainerMussErstGewogenWerdenAction(), scanFields],
    [app.LastContainerScanContainerBeimKundenSchonAusgeladenAction(), scanFields],
    [app.LastContainerScanContainerBeimKundenSchonEingeladenAction(), scanFields],
    [app.LastContainerScanContainerBeimKundenWiederEinladenAction(), scanFields],
    [app.LastContainerScanContainerSchmutzwaescheBeimKundenWiederAusladenAction(), scanFields],
    [app.LastContainerScanContainerRueckmeldungErfolgreichAction(), scanFields],
    [app.LastContainerScanContainerClearAction(), scanFields],
  ])('$type resets what belongs to it and nothing else', (action, reset) => {
    // Builds the whole expected state: listed fields take their initial value, the others keep
    // that of `full`. Comparing whole states makes a row fail for a field reset too many as well
    // as for one too few.
    const expected = Object.fromEntries(
      Object.entries(full).map(([field, value]) => [
        field,
        reset.includes(field) ? initialDatenState[field as keyof DatenState] : value,
      ]),
    );
    expect(datenReducer(full, action)).toEqual(expected);
  });

  it('forgets the scan before when the next container is scanned', () => {
    const next = datenReducer(full, app.ContainerScanUiAction({ payload: '100002' }));
    // The refresh action clears all seven scan fields, the customer's name included, as its row in
    // the table shows. The new scan must leave the same state apart from its own number.
    const cleared = datenReducer(full, app.GetSaubereWaescheRefreshAction());
    expect(next).toEqual({ ...cleared, lastContainerScan: '100002' });
  });

  it('turns the words for a missing id in an address back into no filter', () => {
    const filters = (werk_id: string, tour_id: string, kunde_id: string) => {
      const state = datenReducer(full, app.WerkTourKundeSetzenUiAction({ werk_id, tour_id, kunde_id }));
      return [state.filterWerkId, state.filterTourId, state.filterKundeId];
    };
    expect(filters('keinWerk', 'keineTour', 'keinKunde')).toEqual([null, null, null]);
    // Each word counts only in its own place: 'keinWerk' given as a tour is kept as an ordinary
    // id.
    expect(filters('W2', 'keinWerk', '3')).toEqual(['W2', 'keinWerk', '3']);
  });

  describe('shows the newly assigned vehicle', () => {
    // Assigns a vehicle to tour T1. Any object as `fenroManager` marks the command as a repeat,
    // while null stands for its first pass.
    const assign = (state: DatenState, fahrzeug_id: string, repeated = false) => {
      const tourFahrzeugRequest = { fahrzeug_id, tour_id: 'T1', timestamp_utc: '2026-03-02T05:00:00.000Z' };
      const fenroManager = repeated ? { useCache: false } : null;
      return datenReducer(state, PostTourFahrzeugZuordnenAction({ tourFahrzeugRequest, fenroManager }));
    };
    const vehicle = ({ tourFahrzeug }: DatenState) => [
      tourFahrzeug?.tour_fahrzeug_id,
      tourFahrzeug?.tour_fahrzeug_kennzeichen,
    ];

    it('with the id that the command names', () => {
      expect(vehicle(assign(full, 'F1'))).toEqual(['F1', 'KN-VX 1']);
      // The scan holds a plate but no id. It is then taken to be the vehicle that the command
      // names, and its plate is shown.
      const withoutId = { ...full, qrCodefahrzeug: { kennzeichen: 'KN-VX 1' } };
      expect(vehicle(assign(withoutId, 'F1'))).toEqual(['F1', 'KN-VX 1']);
    });
    it('but never the plate of another scanned vehicle', () => {
      // F1 was scanned but F2 is assigned: the id changes, and the plate stays the one shown
      // before.
      expect(vehicle(assign(full, 'F2'))).toEqual(['F2', 'KN-VX 0']);
    });
    it('and not again when the command is repeated, or without a scanned vehicle', () => {
      // `toBe` demands the same object, not just an equal one, so the reducer must return the
      // state untouched instead of a copy.
      expect(assign(full, 'F1', true)).toBe(full);
      const unscanned = { ...full, qrCodefahrzeug: null };
      expect(assign(unscanned, 'F1')).toBe(unscanned);
    });
  });
});

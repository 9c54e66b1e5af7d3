import type { Action } from '@ngrx/store';
import type { ContainerZyklusScan } from '../../src/contract/records';
import {
  ContainerScanUiAction,
  LastContainerScanContainerCustomerAction,
  LastContainerScanContainerRueckmeldungErfolgreichAction,
  LastContainerScanContainerZyklusIdAction,
} from '../../src/state/actions';
import { GetTourDataSetErfolgreichAction } from '../../src/state/binding-actions';
import { UpdateTour, UpdateZyklus } from '../../src/state/entities';
import * as selectors from '../../src/state/selectors';
import { after, loaded, stateAfter, testDataSet, testTour } from '../../src/state/testing/tour';
import { type Figure, median } from './figures';
import { enlarged } from './large-tour';

/** What the tour page reads. */
const shown = [
  selectors.getContainerZyklusScanGroupedSelector,
  selectors.getContainerAufFahrzeug,
  selectors.getZuScannendeContainer,
  selectors.getLastContainerScan,
  selectors.getLastScanCustomer,
  selectors.getBenutzerHatBerechtigungen,
  selectors.getLieferauftraegeAnzahlLeercontainer,
];

const step = { hat_wert: true, zeitpunkt_utc: '2026-03-02T05:00:00.000Z' };

/** The actions that the store reduces for one scan while loading. */
function scan({ container_nummer, container_zyklus_id }: ContainerZyklusScan): Action[] {
  const eingeladen = { 'S1/T1': step };
  return [
    ContainerScanUiAction({ payload: container_nummer }),
    LastContainerScanContainerCustomerAction({ payload: 'Hotel' }),
    LastContainerScanContainerZyklusIdAction({ payload: container_zyklus_id }),
    UpdateZyklus({ payload: { zyklus: { id: container_nummer, changes: { eingeladen } } } }),
    UpdateTour({ payload: { tour: { ...testTour(), letzte_scans: { B1: container_nummer } } } }),
    LastContainerScanContainerCustomerAction({ payload: null }),
    LastContainerScanContainerRueckmeldungErfolgreichAction(),
  ];
}

/** The median of many scans, each of another container: from the first action to the last selector. */
function measure(containers: number) {
  const containerZyklusScanDataSet = enlarged(testDataSet(), containers);
  const answer = GetTourDataSetErfolgreichAction({ tourId: 'T1', containerZyklusScanDataSet });
  let state = stateAfter(...loaded(), answer);
  const times: number[] = [];
  let redrawn = 0;
  for (let round = 0; round < 400; round++) {
    const before = new Set(selectors.getContainerZyklusScanGroupedSelector(state));
    const begun = performance.now();
    for (const action of scan(containerZyklusScanDataSet.zyklen[round % containers])) {
      state = after(state, action);
      for (const selector of shown) selector(state);
    }
    if (round >= 100) times.push(performance.now() - begun);
    const rows = selectors.getContainerZyklusScanGroupedSelector(state);
    redrawn = Math.max(redrawn, rows.filter((row) => !before.has(row)).length);
  }
  return { milliseconds: median(times), redrawn };
}

/** One scan on the tour page: seven actions, and everything shown is read after each. */
export function* measureSelectors(): Generator<Figure> {
  const [few, many] = [20, 500].map(measure);
  yield {
    name: 'rows redrawn by a scan',
    measured: many.redrawn,
    yardstick: 1,
    unit: 'row',
    atMost: 1,
  };
  yield {
    name: 'script and selectors of a scan, 500 containers against 20',
    measured: many.milliseconds,
    yardstick: few.milliseconds,
    unit: 'ms',
    // Copying the map of the containers alone takes half as long as all of a scan with 20.
    atMost: 3,
  };
}

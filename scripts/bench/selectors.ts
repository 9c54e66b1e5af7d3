import type { Action } from '@ngrx/store';
import type { ContainerZyklusScan, ContainerZyklusScanDataSet } from '../../src/contract/records';
import {
  ContainerScanUiAction,
  LastContainerScanContainerCustomerAction,
  LastContainerScanContainerRueckmeldungErfolgreichAction,
  LastContainerScanContainerZyklusIdAction,
} from '../../src/state/actions';
import { GetTourDataSetErfolgreichAction } from '../../src/state/binding-actions';
import { UpdateTour, UpdateZyklus } from '../../src/state/entities';
import { appStateReducer, globalFeatureName } from '../../src/state/global-app-state';
import * as selectors from '../../src/state/selectors';
import { loaded, stateAfter, testDataSet, testTour, testZugriff } from '../../src/state/testing/tour';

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

/** A tour with eight containers for each customer, weighed and not loaded yet. */
export function largeTour(containers: number): ContainerZyklusScanDataSet {
  const sample = testDataSet();
  const customers = Array.from({ length: Math.ceil(containers / 8) }, (_, index) => `${1000 + index}`);
  const many = <T extends object>([record]: T[], fields: (id: string) => Partial<T>) =>
    customers.map((id) => ({ ...record, ...fields(id) }));
  return {
    kunden: many(sample.kunden, (id) => ({ kunde_id: id, kunde_bezeichnung: `Hotel ${id}` })),
    abholungen: many(sample.abholungen, (id) => ({ abholung_id: `A${id}`, abholung_kunde_id: id })),
    lieferungen: many(sample.lieferungen, (id) => ({ lieferung_id: `L${id}`, lieferung_kunde_id: id })),
    lieferadressen: many(sample.lieferadressen, (id) => ({ lieferadresse_id: `D${id}`, kunde_id: id })),
    lieferauftraege: many(sample.lieferauftraege, (id) => ({
      lieferauftrag_id: `O${id}`,
      lieferung_id: `L${id}`,
    })),
    zyklen: Array.from({ length: containers }, (_, index): ContainerZyklusScan => {
      const id = customers[index % customers.length];
      return {
        ...sample.zyklen[0],
        container_nummer: `${100000 + index}`,
        container_zyklus_id: crypto.randomUUID(),
        kunde_id: id,
        lieferung_id: `L${id}`,
        abholung_id: `A${id}`,
        lieferadresse_id: `D${id}`,
        lagerplatz_id: `P${index % 3}`,
        expediert: { S1: step },
        gewogen: { S1: step },
      };
    }),
  };
}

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

/** Milliseconds that a scan costs, from the first action to the last selector: the median of many scans. */
function measure(containers: number): { containers: number; milliseconds: number; newRows: number } {
  const containerZyklusScanDataSet = largeTour(containers);
  const answer = GetTourDataSetErfolgreichAction({ tourId: 'T1', containerZyklusScanDataSet });
  let state = stateAfter(...loaded(), answer)[globalFeatureName] as never;
  const read = () =>
    shown.map((selector) => selector({ [globalFeatureName]: state, Zugriff: { logistik: testZugriff } }));
  const times: number[] = [];
  let newRows = 0;
  for (let round = 0; round < 400; round++) {
    const [before] = read() as [unknown[]];
    const start = performance.now();
    for (const action of scan(containerZyklusScanDataSet.zyklen[round % containers])) {
      state = appStateReducer(state, action) as never;
      read();
    }
    times.push(performance.now() - start);
    const [after] = read() as [unknown[]];
    newRows = after.filter((row) => !before.includes(row)).length;
  }
  const [median] = times
    .slice(100)
    .sort((a, b) => a - b)
    .slice(150);
  return { containers, milliseconds: median, newRows };
}

/** A phone takes about four times as long as the computer that measures; a frame lasts 16.7 ms. */
export function benchSelectors(): void {
  console.log('One scan on the tour page: seven actions, everything shown read after each');
  console.table(
    [20, 100, 500].map((containers) => {
      const { milliseconds, newRows } = measure(containers);
      return {
        containers,
        'ms here': +milliseconds.toFixed(2),
        'ms on a phone': +(milliseconds * 4).toFixed(2),
        'µs per container': +((milliseconds / containers) * 1000).toFixed(2),
        'rows redrawn': newRows,
      };
    }),
  );
}

import type { ContainerZyklusScan } from '../../src/contract/records';
import { people } from '../identity/people';

export interface Stopp {
  nummer: number;
  kunde: string;
  um: string;
  /**
   * One letter for each container: "." not dispatched yet, "e" dispatched, "g" weighed too, "l" with a delivery
   * note, "E" loaded, "L" loaded with a note, "A" arrived on the vehicle, "U" unloaded at the destination.
   */
  container: string;
  /** Storage places in turn; the part before the hyphen is the works. */
  plaetze: string[];
  /** Ordered empty containers with the remark. */
  leer: [anzahl: number, bemerkung: string][];
  abholung: boolean;
}

export interface TourPlan {
  id: string;
  name: string;
  von: string;
  nach: string;
  art: 'hinfahrt' | 'rueckfahrt' | 'auslieferung';
  fahrer: string | null;
  fahrzeug: string | null;
  ab: string;
  eingeladen?: boolean;
  gestartet?: string;
  angekommen?: string;
  rueckfahrt?: string;
  stopps: Stopp[];
}

type Rest = Partial<Pick<Stopp, 'plaetze' | 'leer' | 'abholung'>>;

const stopps = (...rows: [kunde: string, um: string, container: string, rest?: Rest][]): Stopp[] =>
  rows.map(([kunde, um, container, rest], index) => ({
    nummer: index + 1,
    kunde,
    um,
    container,
    plaetze: ['W10-A1'],
    leer: [],
    abholung: true,
    ...rest,
  }));

const jonas = people.fahrer.zugriff.mitarbeiter_id!;
const stefan = 'mitarbeiter-krueger';

export const touren: readonly TourPlan[] = [
  {
    id: 'T100',
    name: 'Shuttle Lübeck',
    von: 'HH',
    nach: 'HL',
    art: 'hinfahrt',
    fahrer: jonas,
    fahrzeug: 'F101',
    ab: '06:30',
    rueckfahrt: 'T101',
    stopps: stopps(
      ['K1026', '07:15', 'ggle', { leer: [[2, 'bitte saubere Rollen']] }],
      ['K1027', '07:50', 'gggl', { plaetze: ['W10-A1', 'W10-A2'], leer: [[3, '']] }],
      ['K1028', '08:20', 'gg.'],
      ['K1018', '09:10', 'ggle', { plaetze: ['L12-01'] }],
      ['K1020', '09:30', 'ggE', { plaetze: ['L12-01', 'W10-A2'] }],
      ['K1022', '10:15', 'gLg', { plaetze: ['W10-B1'] }],
      ['K1023', '10:40', 'ggggl', { plaetze: ['W10-B1', 'L12-02'], leer: [[2, '']] }],
      ['K1024', '11:10', 'gg'],
    ),
  },
  {
    id: 'T101',
    name: 'Shuttle Hamburg',
    von: 'HL',
    nach: 'HH',
    art: 'rueckfahrt',
    fahrer: jonas,
    fahrzeug: 'F101',
    ab: '12:30',
    stopps: stopps(
      ['K1029', '12:30', 'gggg', { plaetze: ['L21-01'] }],
      ['K1039', '12:30', 'ggg', { plaetze: ['L21-01', 'L21-02'] }],
      ['K1026', '12:30', 'ggg', { plaetze: ['L21-02'] }],
      ['K1007', '12:30', 'gg', { plaetze: ['L21-02'] }],
    ),
  },
  {
    id: 'T200',
    name: 'Auslieferung Hamburg Mitte',
    von: 'HH',
    nach: 'HH',
    art: 'auslieferung',
    fahrer: jonas,
    fahrzeug: 'F102',
    ab: '13:30',
    stopps: stopps(
      [
        'K1001',
        '14:00',
        'llgg',
        {
          leer: [
            [2, 'in den Hof stellen'],
            [1, 'für die Küche'],
          ],
        },
      ],
      ['K1004', '14:20', 'lll'],
      // Two deliveries, and laundry of two works.
      ['K1004', '14:25', 'lg', { plaetze: ['W11-A1'], abholung: false }],
      ['K1002', '14:50', 'lllgg', { plaetze: ['W10-A1', 'W10-B1'], leer: [[4, '']] }],
      ['K1003', '15:20', 'lle'],
      // Nothing to be picked up here: this customer can't be finished.
      ['K1014', '15:40', 'll', { abholung: false }],
      ['K1005', '16:00', 'lLl', { plaetze: ['L12-07'] }],
      ['K1011', '16:30', 'llgg'],
      ['K1012', '17:00', 'lge'],
    ),
  },
  {
    id: 'T300',
    name: 'Auslieferung Harburg',
    von: 'HH',
    nach: 'HH',
    art: 'auslieferung',
    fahrer: stefan,
    fahrzeug: 'F103',
    ab: '07:00',
    eingeladen: true,
    stopps: stopps(['K1006', '07:40', 'LLL'], ['K1007', '08:10', 'LLLL'], ['K1008', '08:45', 'LL']),
  },
  {
    id: 'T400',
    name: 'Nachtshuttle Lübeck',
    von: 'HH',
    nach: 'HL',
    art: 'hinfahrt',
    fahrer: stefan,
    fahrzeug: 'F104',
    ab: '03:00',
    gestartet: '03:05',
    angekommen: '04:10',
    stopps: stopps(['K1017', '08:00', 'AAAU'], ['K1021', '08:30', 'AAU'], ['K1025', '09:00', 'AA']),
  },
  {
    id: 'T500',
    name: 'Auslieferung Bergedorf',
    von: 'HH',
    nach: 'HH',
    art: 'auslieferung',
    fahrer: null,
    fahrzeug: null,
    ab: '15:00',
    stopps: stopps(['K1016', '15:45', 'gge'], ['K1030', '16:20', 'ge']),
  },
  {
    id: 'T600',
    name: 'Auslieferung Buxtehude',
    von: 'HH',
    nach: 'HH',
    art: 'auslieferung',
    fahrer: stefan,
    // The same vehicle as the morning tour's: its code alone does not tell which of the two is meant.
    fahrzeug: 'F103',
    ab: '14:00',
    stopps: stopps(['K1039', '15:00', 'ggl'], ['K1038', '15:30', 'ge']),
  },
];

export interface FreeContainer {
  nummer: string;
  /** The customer at whom it stands, full of dirty laundry; null in the works. */
  kunde: string | null;
  zyklen: Partial<ContainerZyklusScan>[];
}

const stamp = { hat_wert: true, zeitpunkt_utc: '2020-01-01T05:00:00.000Z' };

function clean(kunde_id: string, ...steps: ('expediert' | 'gewogen')[]): Partial<ContainerZyklusScan> {
  return {
    container_ist_saubere_waesche: true,
    kunde_id,
    standort_id: 'HH',
    werk_id: 'W10',
    lagerplatz_id: 'W10-B1',
    ...Object.fromEntries(steps.map((step) => [step, { HH: stamp }])),
  };
}

/** Brought last week, since then filled with dirty laundry. */
const atCustomers: FreeContainer[] = [
  ...new Set(touren.filter((one) => ['T100', 'T200'].includes(one.id)).flatMap((one) => one.stopps)),
].flatMap((stopp, index) =>
  [1, 2].map((copy) => ({
    nummer: String(700000 + index * 10 + copy),
    kunde: stopp.kunde,
    zyklen: [
      {
        ...clean(stopp.kunde, 'expediert', 'gewogen'),
        lagerplatz_id: null,
        tour_id_liste: ['T090'],
        ausgeladen: { [`${stopp.kunde}/T090`]: stamp },
        beim_kunden_ausgeladen: { [`${stopp.kunde}/T090`]: stamp },
      },
    ],
  })),
);

const empty: FreeContainer[] = Array.from({ length: 14 }, (_, index) => ({
  nummer: String(800001 + index),
  kunde: null,
  zyklen: [],
}));

/** On no tour: each of them leads to another answer when it is scanned. */
const unplanned: FreeContainer[] = [
  { nummer: '900001', kunde: null, zyklen: [clean('K1009', 'expediert', 'gewogen')] },
  { nummer: '900002', kunde: null, zyklen: [clean('K1010', 'expediert', 'gewogen')] },
  { nummer: '900003', kunde: null, zyklen: [clean('K1011', 'expediert')] },
  {
    nummer: '900004',
    kunde: null,
    zyklen: [
      { ...clean('K1012'), container_ist_saubere_waesche: false, container_ist_schmutz_waesche: true },
    ],
  },
  {
    nummer: '900005',
    kunde: null,
    zyklen: [clean('K1013', 'expediert', 'gewogen'), clean('K1015', 'expediert')],
  },
];

export const freeContainers: readonly FreeContainer[] = [...atCustomers, ...empty, ...unplanned];

/*
 * Checks which entries the menu offers in which order for a given situation. The steps of the tour
 * come first and depend on its flags and commands; four entries that are there in every case
 * follow. A second test looks at the outcomes of the switches once all of them are on.
 */
import { expect, it } from 'vitest';
import type { Kunde, Tour, TourCommands } from '../../../contract/records';
import { type Situation, entries } from './tour-actions';

/**
 * The base that each case overlays with the few fields it is about.
 */
const nothing: Situation = {
  tour: null,
  commands: null,
  kunde: null,
  sortierung: 'desc',
  showSearch: false,
  showContainerList: false,
};
/**
 * Both permissions at once, so the flags of the tour alone decide which step appears. Without
 * commands tour_starten is missing, while the steps for finished loading and unloading don't need
 * them.
 */
const may = { benutzer_kann_starten: true, benutzer_kann_ankommen: true } as TourCommands;
const kunde = { kunde_id: '20' } as Kunde;
/**
 * Flags that aren't named are missing rather than false, so entries has to treat both alike.
 */
const tour = (...flags: ('ist_eingeladen' | 'ist_gestartet' | 'ist_angekommen' | 'ist_ausgeladen')[]) =>
  Object.fromEntries(flags.map((flag) => [flag, true])) as unknown as Tour;
const toRoad = ['ist_eingeladen', 'ist_gestartet'] as const;

it.each<[string, Partial<Situation>, string[]]>([
  ['nothing loaded', {}, []],
  ['a tour that is being loaded', { tour: tour(), commands: may }, ['tour_fertig_eingeladen']],
  [
    'a loaded tour',
    { tour: tour('ist_eingeladen'), commands: may },
    ['tour_fertig_eingeladen', 'tour_starten'],
  ],
  ['one whose commands are not there yet', { tour: tour('ist_eingeladen') }, ['tour_fertig_eingeladen']],
  ['a tour on the road', { tour: tour(...toRoad), commands: may }, ['tour_angekommen']],
  ['a customer on the road', { tour: tour(...toRoad), commands: may, kunde }, ['fertig_beim_kunden']],
  ['an arrived tour', { tour: tour(...toRoad, 'ist_angekommen') }, ['tour_fertig_ausgeladen']],
  ['an unloaded tour', { tour: tour(...toRoad, 'ist_angekommen', 'ist_ausgeladen'), commands: may }, []],
])('offers the steps that fit %s', (_, situation, steps) => {
  const offered = entries({ ...nothing, ...situation });
  // The role 'destructive' marks the steps of the tour, which sets them apart from the switches
  // and the cancel entry.
  expect(offered.filter(({ role }) => role === 'destructive').map(({ key }) => key)).toEqual(
    steps.map((step) => `Label_${step}`),
  );
  // Skipping as many entries as there are steps also proves that the steps stand at the top. The
  // order is 'desc' here, so the ascending one is offered.
  expect(offered.slice(steps.length).map(({ key }) => key)).toEqual([
    'Label_suche_einblenden',
    'Label_container_liste_einblenden',
    'Label_sortierung_der_lieferzeiten_aufsteigend',
    'Label_abbrechen',
  ]);
});

it('turns each switch to its other side', () => {
  const on = entries({ ...nothing, showSearch: true, showContainerList: true, sortierung: 'asc' });
  // Compares only the named fields, but the number of entries has to match. With 'asc' in force
  // the sort entry carries 'desc', and the two switches carry false.
  expect(on).toMatchObject([
    { key: 'Label_suche_ausblenden', showSearch: false },
    { key: 'Label_container_liste_ausblenden', showContainerList: false },
    { key: 'Label_sortierung_der_lieferzeiten_absteigend', action: { payload: 'desc' } },
    { key: 'Label_abbrechen' },
  ]);
});

/*
 * Builds the HTML page on which the codes of places, vehicles and containers can be scanned, each
 * container of a tour with the step that is due. Builder functions read the world into sections,
 * groups and tiles, which hold plain text; the markup functions at the end then escape and draw
 * them. Nothing is kept between calls, so each request shows the flags of that moment, and the
 * page's own script asks again to follow changes.
 */
import type { ContainerZyklusScan, Tour } from '../../src/contract/records';
import { findKunde } from '../world/customers';
import { fahrzeuge, lagerplaetze, werke } from '../world/places';
import { type World, currentCycle, cyclesOfTour, has, isOnBoard } from '../world/world';
import { codesScript, codesStyle } from './codes-look';
import { escaped, page } from './markup';
import { cockpitCode, drawCode, placeCode, vehicleCode } from './printed';

/**
 * The code is what gets drawn for scanning, the name what people read below it; for a container
 * both are the same number.
 */
interface Tile {
  code: string;
  name: string;
  /** What to do with it now. */
  step?: string;
  /**
   * Fades the tile, as nothing is left to do with it for now.
   */
  done?: boolean;
  /**
   * Adds the button that stands in for the scales.
   */
  weigh?: boolean;
}

interface Group {
  name: string;
  tiles: Tile[];
}

interface Section {
  /**
   * Serves as the anchor that the links in the header jump to, so it must be unique on the page,
   * tour ids included.
   */
  id: string;
  name: string;
  hint: string;
  groups: Group[];
}

type Step = Pick<Tile, 'step' | 'done' | 'weigh'>;

/**
 * Derives the step from the tour's flags and from whether the container is on board. A clean
 * container goes from "einladen" to "eingeladen" before the start, to "beim Kunden ausladen" on
 * the road, and to "ausgeladen" once it is off.
 */
function nextStep(cycle: ContainerZyklusScan, tour: Tour): Step {
  const onBoard = isOnBoard(cycle, tour);
  if (!tour.ist_gestartet) {
    if (onBoard) return { step: 'eingeladen', done: true };
    // A shuttle tour's containers are weighed before loading: until the start site is found in
    // gewogen, the tile offers the button instead of "einladen".
    const weigh = tour.ist_shuttle_tour && !has(cycle.gewogen, tour.start_standort_id);
    return weigh ? { step: 'erst wiegen', weigh } : { step: 'einladen' };
  }
  // From here on the tour has started, so a container that is not on board counts as unloaded, not
  // as still to be loaded.
  if (!onBoard) return { step: 'ausgeladen', done: true };
  // Must come before the question of clean or dirty: on arrival whatever is still on board has to
  // come off, while on the road dirty laundry stays and is shown as done.
  if (tour.ist_angekommen) return { step: 'ausladen' };
  return cycle.container_ist_saubere_waesche
    ? { step: 'beim Kunden ausladen' }
    : { step: 'eingeladen', done: true };
}

/**
 * Tests the latest stage first, because the flags can be set together: a tour both started and
 * arrived reads "angekommen: ausladen", not "unterwegs".
 */
function phase(tour: Tour): string {
  if (tour.ist_ausgeladen) return 'ausgeladen';
  if (tour.ist_angekommen) return 'angekommen: ausladen';
  if (tour.ist_gestartet) return 'unterwegs';
  return tour.ist_eingeladen ? 'fertig eingeladen: im Cockpit starten' : 'einladen';
}

/** By customer, as the driver meets them: the clean containers for them and the dirty ones that stand there. */
function tourSection(world: World, tour: Tour): Section {
  // A Map keeps the order of insertion, so customers appear in the order in which the tour's
  // cycles first name them.
  const groups = new Map<string, Group>();
  // Makes a customer's group on first use. Cycles without a customer share the empty key and end
  // up together under "ohne Kunde".
  const groupOf = (kunde_id: string) => {
    const name = findKunde(kunde_id)?.kunde.kunde_bezeichnung ?? 'ohne Kunde';
    return groups.get(kunde_id) ?? groups.set(kunde_id, { name, tiles: [] }).get(kunde_id)!;
  };
  // Remembers the numbers that have a tile already, so that the search for dirty containers below
  // does not list them twice.
  const ofTour = new Set<string>();
  for (const cycle of cyclesOfTour(world, tour.tour_id)) {
    const code = cycle.container_nummer;
    ofTour.add(code);
    groupOf(cycle.kunde_id ?? '').tiles.push({ code, name: code, ...nextStep(cycle, tour) });
  }
  // Dirty containers are picked up on the road only. Those offered stand at a customer who already
  // has a group here, which means one with a cycle in this tour; other customers get no group
  // through this loop.
  if (tour.ist_gestartet && !tour.ist_angekommen) {
    for (const [code, kunde_id] of world.container)
      if (kunde_id && groups.has(kunde_id) && !ofTour.has(code))
        groupOf(kunde_id).tiles.push({ code, name: code, step: 'Schmutzwäsche: beim Kunden einladen' });
  }
  const empty = tour.leer_container_nummern.map((code) => ({
    code,
    name: code,
    step: 'Leercontainer an Bord',
  }));
  return {
    id: tour.tour_id,
    name: tour.bezeichnung,
    hint: `${tour.fahrzeug_kennzeichen ?? 'ohne Fahrzeug'}, ${world.fahrer.get(tour.fahrer_id ?? '') ?? 'ohne Fahrer'}, ${phase(tour)}`,
    groups: [...groups.values(), ...(empty.length ? [{ name: 'Leercontainer', tiles: empty }] : [])],
  };
}

/**
 * One group for each of the werke, with its storage places. The ids come from the same list in
 * which placeCode looks them up, so its error for an unknown place does not arise here.
 */
function places(): Section {
  return {
    id: 'orte',
    name: 'Lagerplätze',
    hint: 'Zuerst einen Lagerplatz scannen: er legt das Werk fest.',
    groups: werke.map((werk) => ({
      name: `${werk.standort_bezeichnung}, ${werk.werk_bezeichnung}`,
      tiles: lagerplaetze
        .filter((one) => one.werk_id === werk.werk_id)
        .map((one) => ({ code: placeCode(one.lagerplatz_id!), name: one.lagerplatz_id! })),
    })),
  };
}

function vehicles(world: World): Section {
  // Puts the names of a vehicle's tours into the group's heading, where the page's search finds
  // them: typing a tour's name also brings up the codes that select and start it.
  const toursOf = (kennzeichen: string) =>
    [...world.touren.values()]
      .filter((one) => one.fahrzeug_kennzeichen === kennzeichen)
      .map((one) => one.bezeichnung);
  return {
    id: 'fahrzeuge',
    name: 'Fahrzeuge',
    hint: 'Der Code der Ladefläche wählt die Tour, der des Cockpits startet sie.',
    groups: fahrzeuge.map(({ kennzeichen }) => ({
      name: [kennzeichen, ...toursOf(kennzeichen)].join(' · '),
      tiles: [
        { code: vehicleCode(kennzeichen), name: 'Ladefläche' },
        { code: cockpitCode(kennzeichen), name: 'Cockpit' },
      ],
    })),
  };
}

/** Everything that belongs to no tour now. */
function others(world: World): Section {
  // Collects the numbers bound to any tour in the world, whatever its phase, both as empties and
  // through cycles.
  const carried = new Set(
    [...world.touren.values()].flatMap((tour) => [
      ...tour.leer_container_nummern,
      ...cyclesOfTour(world, tour.tour_id).map((one) => one.container_nummer),
    ]),
  );
  // Each container left over lands in exactly one of the three groups below: at a customer, in
  // house with a current cycle, or in house without one.
  const free = [...world.container].filter(([code]) => !carried.has(code));
  const tile = ([code]: [string, string | null]): Tile => ({ code, name: code });
  const inHouse = free.filter(([, kunde_id]) => !kunde_id);
  return {
    id: 'andere',
    name: 'Ohne Tour',
    hint: 'Was hier liegt, kennt keine Tour: die App fragt nach.',
    groups: [
      { name: 'Leercontainer', tiles: inHouse.filter(([code]) => !currentCycle(world, code)).map(tile) },
      { name: 'Nicht eingeplant', tiles: inHouse.filter(([code]) => currentCycle(world, code)).map(tile) },
      { name: 'Schmutzwäsche, steht beim Kunden', tiles: free.filter(([, kunde_id]) => kunde_id).map(tile) },
    ],
  };
}

/**
 * The page's script reads the number back from data-weigh and posts it, and it enlarges the figure
 * at a click. The drawing goes in as it is, since drawCode returns markup; the texts are escaped,
 * and a missing step becomes an empty text.
 */
function tileMarkup({ code, name, step, done, weigh }: Tile): string {
  const button = weigh ? `<button type="button" data-weigh="${escaped(code)}">wiegen</button>` : '';
  return `<figure class="${done ? 'done' : ''}" tabindex="0">${drawCode(code)}
    <figcaption><b>${escaped(name)}</b> ${escaped(step)}</figcaption>${button}</figure>`;
}

/**
 * Groups without tiles are left out, heading included. The tiles' div must stay right behind its
 * h3, as the search steps from one to the other.
 */
const sectionMarkup = ({ id, name, hint, groups }: Section): string => `<section id="${escaped(id)}">
  <h2>${escaped(name)}</h2><p>${escaped(hint)}</p>
  ${groups
    .filter((group) => group.tiles.length)
    .map((group) => `<h3>${escaped(group.name)}</h3><div>${group.tiles.map(tileMarkup).join('')}</div>`)
    .join('')}
</section>`;

/** All codes of the world as it is now, so that a phone or the test camera can scan them. */
export function codesPage(world: World): string {
  // Sorts a copy by departure, compared as text, so the times need one common format and no tour
  // may lack one.
  const tours = [...world.touren.values()].sort((a, b) =>
    a.abfahrt_zeit_utc!.localeCompare(b.abfahrt_zeit_utc!),
  );
  const sections = [places(), vehicles(world), ...tours.map((one) => tourSection(world, one)), others(world)];
  const links = sections.map((one) => `<a href="#${escaped(one.id)}">${escaped(one.name)}</a>`).join('');
  // The script stands behind main because it looks the element up as soon as it runs. Search field
  // and links lie outside main, so a refresh keeps what was typed.
  return page(
    'Codes zum Scannen',
    `<header><input type="search" placeholder="Nummer, Kunde, Kennzeichen …" aria-label="Suchen" />
      <nav>${links}</nav></header>
    <main>${sections.map(sectionMarkup).join('')}</main>
    <script>${codesScript}</script>`,
    codesStyle,
  );
}

/*
 * Builds the world in which a simulated day begins, out of the tour plans and the free containers.
 * For each plan the tour record comes first, then, stop by stop, the delivery, the pickup, the
 * orders for empties and one container cycle for each letter. The ids that join a cycle to its
 * delivery or pickup are put together from tour and stop number in two places, which must agree.
 * Cycles go in oldest first, because a container's last one counts as its current one.
 */
import type { ContainerZyklusScan, Tour } from '../../src/contract/records';
import { people } from '../identity/people';
import { fahrzeuge } from './places';
import { type World, cycleId, newCycle } from './world';
import { freeContainers, touren, type Stopp, type TourPlan } from './plan';

/** A time of today at the clock of this machine, as the back end writes it. */
function today(time: string, days = 0): string {
  const [hours, minutes] = time.split(':').map(Number);
  const date = new Date();
  // Rolls over the ends of months: one day back from the 1st is the last day of the month before.
  date.setDate(date.getDate() + days);
  // The clock time is local but the result is UTC: on a machine two hours ahead, "06:30" becomes
  // 04:30Z.
  date.setHours(hours, minutes, 0, 0);
  return date.toISOString();
}

/** Whenever the day is played, its records are older than what happens in it: phones go by that. */
const lastEvening = () => today('20:00', -1);

/**
 * The flags follow from the planned times: T400 has a start and an arrival, so it counts as
 * loaded, started and arrived. T300 has neither and is loaded only because its plan says so. The
 * container numbers stay empty until morning() has made the cycles.
 */
function tourRecord(plan: TourPlan): Tour {
  const unterwegs = plan.gestartet ? today(plan.gestartet) : null;
  const angekommen = plan.angekommen ? today(plan.angekommen) : null;
  return {
    tour_id: plan.id,
    bezeichnung: plan.name,
    start_standort_id: plan.von,
    ziel_standort_id: plan.nach,
    fahrer_id: plan.fahrer,
    fahrzeug_kennzeichen: fahrzeuge.find((one) => one.fahrzeug_id === plan.fahrzeug)?.kennzeichen ?? null,
    abfahrt_zeit_utc: today(plan.ab),
    gestartet_zeitpunkt_utc: unterwegs,
    angekommen_zeitpunkt_utc: angekommen,
    gestartet_werk_id: unterwegs && 'W10',
    ist_eingeladen: plan.eingeladen ?? !!unterwegs,
    ist_gestartet: !!unterwegs,
    ist_angekommen: !!angekommen,
    ist_ausgeladen: false,
    ist_shuttle_tour: plan.art !== 'auslieferung',
    ist_auslieferungs_tour: plan.art === 'auslieferung',
    ist_hinfahrt: plan.art === 'hinfahrt',
    ist_rueckfahrt: plan.art === 'rueckfahrt',
    rueckfahrt_id: plan.rueckfahrt ?? null,
    leer_container_nummern: [],
    container_nummern: [],
    letzte_scans: {},
    modified_on_utc: lastEvening(),
  };
}

/** What each letter of a stop's containers says about one of them. */
function container(plan: TourPlan, stopp: Stopp, letter: string, nummer: string): ContainerZyklusScan {
  const at = today('04:00');
  const stamp = (key: string, time = at) => ({ [key]: { hat_wert: true, zeitpunkt_utc: time } });
  // Loading and unloading are keyed by place and tour, as in "HH/T400"; isOnBoard() looks for the
  // ending "/T400".
  const start = `${plan.von}/${plan.id}`;
  const schmutz = plan.art === 'rueckfahrt';
  const loaded = 'ELAU'.includes(letter);
  // These letters need a plan with both a start and an arrival time, since today() can't split a
  // missing one.
  const arrived = 'AU'.includes(letter);
  const note = 'lL'.includes(letter);
  // The last digit spreads places and kinds of laundry in a repeatable way: at a stop with W10-A1
  // and W10-B1, 200010 lies in the first and 200011 in the second, and 200013 is leased laundry.
  const last = Number(nummer) % 10;
  const place = stopp.plaetze[last % stopp.plaetze.length];
  return newCycle(nummer, cycleId(nummer), {
    tour_id_liste: [plan.id],
    modified_on_utc: lastEvening(),
    container_ist_saubere_waesche: !schmutz,
    container_ist_schmutz_waesche: schmutz,
    container_ist_leasing_waesche: !schmutz && last === 3,
    container_ist_neue_waesche: !schmutz && last === 7,
    kunde_id: stopp.kunde,
    standort_id: plan.von,
    werk_id: place.split('-')[0],
    lagerplatz_id: letter === 'U' ? 'L21-02' : place,
    lieferung_id: schmutz ? null : `${plan.id}-L${stopp.nummer}`,
    abholung_id: schmutz ? `${plan.id}-A${stopp.nummer}` : null,
    lieferadresse_id: `${stopp.kunde}-1`,
    ist_lieferschein: note,
    lieferschein_nummer: note ? `LS${nummer}` : null,
    lieferschein_zeitpunkt_utc: note ? at : null,
    expediert: letter === '.' ? null : stamp(plan.von),
    gewogen: '.e'.includes(letter) ? null : stamp(plan.von),
    eingeladen: loaded ? stamp(start, today('04:30')) : null,
    im_werk_eingeladen: loaded ? stamp(start, today('04:30')) : null,
    tour_gestartet: arrived ? stamp(plan.id, today(plan.gestartet!)) : null,
    tour_angekommen: arrived ? stamp(plan.id, today(plan.angekommen!)) : null,
    ausgeladen: letter === 'U' ? stamp(`${plan.nach}/${plan.id}`, today(plan.angekommen!)) : null,
    im_lager_ausgeladen: letter === 'U' ? stamp(`${plan.nach}/${plan.id}`, today(plan.angekommen!)) : null,
  });
}

function addStop(world: World, plan: TourPlan, stopp: Stopp): void {
  // The stop number keeps two stops at one customer apart: K1004 has T200-L2 and T200-L3.
  const lieferung_id = `${plan.id}-L${stopp.nummer}`;
  const abholung_id = `${plan.id}-A${stopp.nummer}`;
  // A return tour brings nothing, and container() leaves the delivery id of its cycles null to
  // match.
  if (plan.art !== 'rueckfahrt') {
    world.lieferungen.set(lieferung_id, {
      lieferung_id,
      lieferung_kunde_id: stopp.kunde,
      lieferung_lieferzeit_utc: today(stopp.um),
      lieferung_ist_beim_kunden_angekommen: false,
      tour_ids: [plan.id],
    });
  }
  if (stopp.abholung) {
    world.abholungen.set(abholung_id, {
      abholung_id,
      abholung_kunde_id: stopp.kunde,
      abholung_abholzeit_utc: today(stopp.um),
      abholung_ist_kunde_fertig: false,
      tour_ids: [plan.id],
    });
  }
  // Numbered from 1 within the stop: the two orders of T200's first stop are T200-L1-1 and
  // T200-L1-2.
  stopp.leer.forEach(([anzahl_leercontainer, bemerkung], index) =>
    world.lieferauftraege.push({
      lieferauftrag_id: `${lieferung_id}-${index + 1}`,
      kunde_id: stopp.kunde,
      lieferung_id,
      anzahl_leercontainer,
      bemerkung,
    }),
  );
}

/** The same morning every time, with today's date. */
export function morning(): World {
  const world: World = {
    touren: new Map(),
    lieferungen: new Map(),
    abholungen: new Map(),
    lieferauftraege: [],
    zyklen: new Map(),
    container: new Map(),
    fahrer: new Map([['mitarbeiter-krueger', 'Stefan']]),
  };
  for (const { zugriff } of Object.values(people))
    world.fahrer.set(zugriff.mitarbeiter_id!, zugriff.mitarbeiter_vorname!);
  const add = (zyklus: ContainerZyklusScan, kunde: string | null = null) => {
    world.zyklen.set(zyklus.container_zyklus_id, zyklus);
    world.container.set(zyklus.container_nummer, kunde);
  };
  for (const plan of touren) {
    const tour = tourRecord(plan);
    world.touren.set(plan.id, tour);
    // T100 counts from 100001 and goes on through all its stops, so a number is unique as long as
    // a tour has fewer than 1000 containers.
    let next = Number(plan.id.slice(1)) * 1000;
    for (const stopp of plan.stopps) {
      addStop(world, plan, stopp);
      for (const letter of stopp.container) add(container(plan, stopp, letter, String(++next)));
    }
    // Has to wait until all stops are in, as it reads the cycles back. A tour that hasn't started
    // keeps its empty list.
    if (tour.ist_gestartet)
      tour.container_nummern = [...world.zyklen.values()]
        .filter((one) => one.tour_id_liste.includes(plan.id))
        .map((one) => one.container_nummer);
  }
  for (const { nummer, kunde, zyklen } of freeContainers) {
    // Entered here as well as in add(), because an empty container has no cycle and would
    // otherwise be missing.
    world.container.set(nummer, kunde);
    // The run goes into the id: the two cycles of 900005 carry 8000 and 8001, and the second is
    // the current one.
    zyklen.forEach((fields, run) =>
      add(newCycle(nummer, cycleId(nummer, run), { modified_on_utc: today('15:00', -3), ...fields }), kunde),
    );
  }
  return world;
}

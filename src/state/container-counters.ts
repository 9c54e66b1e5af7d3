/*
 * Counts how many containers have reached each step of a tour. For each container `steps` turns
 * the recorded statuses into a set of yes-or-no answers, `countersOf` keeps the names of those
 * that hold, and `containerZyklusStati` adds them up. The keys that `steps` returns are the one
 * list of counters: types, names and starting zeros all follow from them.
 */
import type { ContainerZyklusScan } from '../contract/records';
import * as status from './container-status';
import { perRecord } from './selectors/lists';

/** What is recorded for one container, as the counters ask for it. */
function steps(zyklus: ContainerZyklusScan, tour: status.Ends | null) {
  // The tour may be null, and is when the names are collected below, so each status check has to
  // cope with that.
  const expediert = status.containerIstExpediert(zyklus, tour);
  const gewogen = status.containerIstGewogen(zyklus, tour);
  const lieferschein = zyklus.ist_lieferschein;
  const geladen = status.containerIstEingeladenAmStartStandort(zyklus, tour);
  const geladenAmZiel = status.containerIstEingeladenAmZielStandort(zyklus, tour);
  const geladenBeimKunden = status.containerIstEingeladenBeimKunden(zyklus, tour, zyklus.kunde_id);
  const entladen = status.containerIstAusgeladenAmStartStandort(zyklus, tour);
  const entladenAmZiel = status.containerIstAusgeladenAmZielStandort(zyklus, tour);
  const entladenBeimKunden = status.containerIstAusgeladenBeimKunden(zyklus, tour, zyklus.kunde_id);
  const geladenIrgendwo = geladen || geladenBeimKunden || geladenAmZiel;
  // Unloading at the start site takes a container out of `geblieben`, but not out of `aufDemFahrzeug`.
  const aufDemFahrzeug = geladenIrgendwo && !entladenBeimKunden && !entladenAmZiel;
  const geblieben = aufDemFahrzeug && !entladen;
  // The counters overlap: a container that is only dispatched counts in expediert, gesamt and
  // imLager. A delivery note moves a loaded one from eingeladen to eingeladenLieferschein. Loading
  // at the customer or at the destination doesn't count towards gesamt.
  return {
    expediert: expediert && !gewogen,
    gewogen: expediert && gewogen && !lieferschein && !geladen,
    lieferschein: lieferschein && !geladen,
    eingeladen: !lieferschein && geladen && !entladenAmZiel,
    eingeladenLieferschein: lieferschein && geladen && !entladenAmZiel,
    ausgeladen: entladenAmZiel,
    gesamt: expediert || gewogen || lieferschein || geladen,
    imLager: !geladen && !geladenAmZiel && !entladenBeimKunden,
    imLagerEingeladen: geblieben,
    beimKundenAusgeladen: entladenBeimKunden,
    beimKundenEingeladen: geladenBeimKunden,
    beimKundenAusgeladenSaubereWaesche: entladenBeimKunden && zyklus.container_ist_saubere_waesche,
    beimKundenAusgeladenSchmutzWaesche: entladenBeimKunden && zyklus.container_ist_schmutz_waesche,
    beimKundenAusgeladenLeercontainer: entladenBeimKunden && zyklus.container_ist_leer_container,
    beimKundenAusgeladenLeasingWaesche: entladenBeimKunden && zyklus.container_ist_leasing_waesche,
    aufDemFahrzeugSaubereWaesche: geblieben && zyklus.container_ist_saubere_waesche,
    aufDemFahrzeugSchmutzWaesche: geblieben && zyklus.container_ist_schmutz_waesche,
    aufDemFahrzeugLeerContainer: geblieben && zyklus.container_ist_leer_container,
    aufDemFahrzeugLeasingWaesche: geblieben && zyklus.container_ist_leasing_waesche,
    aufDemFahrzeugNeueWaesche: geblieben && zyklus.container_ist_neue_waesche,
    aufDemFahrzeug,
  };
}

export type CounterName = keyof ReturnType<typeof steps>;
export type ContainerZyklusStati = Record<CounterName, number>;

/**
 * Runs once on import with an empty record, just for the keys. A step that reads into a missing
 * field without a check would stop the module from loading.
 */
const names = Object.keys(steps({} as ContainerZyklusScan, null)) as CounterName[];

/** Which counters a container counts in. One scan changes one container of hundreds. */
const countersOf = perRecord((zyklus: ContainerZyklusScan, tour: status.Ends | null) => {
  // Flags taken straight from the record may be undefined; the filter treats that as no.
  const reached = steps(zyklus, tour);
  return names.filter((name) => reached[name]);
});

/** How many of the containers stand at each step of the tour. */
export function containerZyklusStati(
  zyklen: readonly ContainerZyklusScan[],
  tour: status.Ends | null,
): ContainerZyklusStati {
  // Each counter starts at 0, so an empty list still gives a full set, and ++ never meets
  // undefined, which would turn into NaN.
  const stati = Object.fromEntries(names.map((name) => [name, 0])) as ContainerZyklusStati;
  for (const zyklus of zyklen) for (const name of countersOf(zyklus, tour)) stati[name]++;
  return stati;
}

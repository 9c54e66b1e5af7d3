import type {
  AbholungKundeFertigRequest,
  ContainerScanRequest,
  ContainerZyklusScan,
  StatusMap,
  TourCommands,
  TourStandortRequest,
} from '../contract/records';
import * as binding from '../state/binding-actions';
import {
  containerBeimKundenEingeladen,
  containerIstEingeladenAmStartStandort,
  stamp,
} from '../state/container-status';
import type { RequestAction } from '../state/fenro-manager-requests';
import { UuidService } from '../state/uuid';
import type { LocalTour } from './local-tour';

/** A command whose effect the phone can work out by itself. Exactly one of the records is there. */
export interface LocalCommand extends RequestAction {
  containerScanRequest?: ContainerScanRequest;
  tourStandortRequest?: TourStandortRequest;
  abholungKundeFertigRequest?: AbholungKundeFertigRequest;
}

/** `again`: the container is already there. `missing`: the tour's data don't hold what the command names. */
export type Outcome = 'done' | 'again' | 'missing';

type Place = 'im_lager' | 'im_werk' | 'beim_kunden';
type Direction = 'eingeladen' | 'ausgeladen';

const movements: Record<string, [Place, Direction]> = {
  [binding.PostContainerImLagerEinladenAction.type]: ['im_lager', 'eingeladen'],
  [binding.PostContainerImLagerAusladenAction.type]: ['im_lager', 'ausgeladen'],
  [binding.PostContainerImWerkEinladenAction.type]: ['im_werk', 'eingeladen'],
  [binding.PostContainerImWerkAusladenAction.type]: ['im_werk', 'ausgeladen'],
  [binding.PostContainerBeimKundenEinladenAction.type]: ['beim_kunden', 'eingeladen'],
  [binding.PostContainerBeimKundenAusladenAction.type]: ['beim_kunden', 'ausgeladen'],
};

const stampOf = (key: string, zeitpunkt_utc: string): StatusMap => ({
  [key]: { hat_wert: true, zeitpunkt_utc },
});

function without(map: StatusMap | null | undefined, key: string): StatusMap | null | undefined {
  if (!map?.[key]) return map;
  const rest = { ...map };
  delete rest[key];
  return rest;
}

const opposite = { eingeladen: 'ausgeladen', ausgeladen: 'eingeladen' } as const;

/** Movements are recorded under their place and tour. */
const keyOf = (place: Place, { kunde_id, standort_id, tour_id }: ContainerScanRequest) =>
  `${place === 'beim_kunden' ? kunde_id : standort_id}/${tour_id}`;

/** The movement as the back end will record it. Its time is that of the scan. */
function stamped(
  zyklus: Partial<ContainerZyklusScan>,
  [place, direction]: [Place, Direction],
  request: ContainerScanRequest,
) {
  const { timestamp_utc } = request;
  const key = keyOf(place, request);
  const stamp = stampOf(key, timestamp_utc);
  const back = opposite[direction];
  return {
    [direction]: { ...zyklus[direction], ...stamp },
    [`${place}_${direction}`]: { ...zyklus[`${place}_${direction}`], ...stamp },
    [back]: without(zyklus[back], key),
    [`${place}_${back}`]: without(zyklus[`${place}_${back}`], key),
    modified_on_utc: timestamp_utc,
  };
}

/** Dirty laundry, or an empty container left at a customer. The back end's own record takes its place later. */
function newZyklus(request: ContainerScanRequest, direction: Direction, userId?: string | null) {
  const container_zyklus_id = new UuidService().generateUUID();
  return {
    id: `LOCAL-vexo.cont.zykl.scan-${container_zyklus_id}`,
    entity_type: 'vexo.cont.zykl.scan',
    container_zyklus_id,
    container_nummer: request.container_nummer!,
    tour_id_liste: [request.tour_id!],
    kunde_id: request.kunde_id,
    abholung_id: request.abholung_id,
    system_benutzer_id: userId,
    container_ist_saubere_waesche: false,
    container_ist_schmutz_waesche: direction === 'eingeladen',
    container_ist_leer_container: direction === 'ausgeladen',
    container_ist_leasing_waesche: false,
    container_ist_neue_waesche: false,
    ist_lieferschein: false,
    ist_tour_prio: false,
    ...stamped({}, ['beim_kunden', direction], request),
  } as ContainerZyklusScan;
}

/** On the vehicle an empty container is no more than a number of the tour. */
function moveEmpty(local: LocalTour, nummer: string, direction: Direction): Outcome {
  const { leer_container_nummern: numbers } = local.tour;
  const isLoading = direction === 'eingeladen';
  if (numbers.includes(nummer) !== isLoading) {
    const leer_container_nummern = isLoading ? [...numbers, nummer] : numbers.filter((one) => one !== nummer);
    local.tour = { ...local.tour, leer_container_nummern };
  }
  return 'done';
}

function moveContainer(local: LocalTour, action: LocalCommand, isRepeat: boolean): Outcome {
  const request = action.containerScanRequest!;
  const [place, direction] = movements[action.type];
  const nummer = request.container_nummer!;
  const atKunde = place === 'beim_kunden';
  // An unloaded tour is over: the driver would be led away from it with the container on board.
  if (!atKunde && direction === 'eingeladen' && local.tour.ist_ausgeladen)
    local.tour = { ...local.tour, ist_ausgeladen: false };
  if (request.ist_leercontainer && !atKunde) return moveEmpty(local, nummer, direction);

  const zyklus = local.zyklus(nummer);
  if (atKunde && (direction === 'eingeladen' || request.ist_leercontainer)) {
    if (zyklus) return 'again';
    // What was left at a customer is gone since the arrival, and not by an answer.
    if (isRepeat && request.ist_leercontainer && local.tour.ist_angekommen) return 'done';
    local.keep(newZyklus(request, direction, local.userId));
    return 'done';
  }
  if (!zyklus) return 'missing';
  const key = keyOf(place, request);
  if (isRepeat && stamp(zyklus[direction], key) && !stamp(zyklus[opposite[direction]], key)) return 'done';
  local.keep({
    ...zyklus,
    ...stamped(zyklus, [place, direction], request),
    ...(!atKunde && direction === 'ausgeladen' ? { lagerplatz_id: request.lagerplatz_id } : {}),
  });
  return 'done';
}

const nothingAllowed = {
  benutzer_kann_fahrzeug_zuordnen: false,
  benutzer_kann_fahrer_zuordnen: false,
  benutzer_kann_starten: false,
  benutzer_kann_ankommen: false,
  benutzer_kann_zeit: false,
  benutzer_kann_lieferungen_entfernen: false,
  benutzer_kann_lieferungen_zuordnen: false,
};

/** What the driver may do next; the back end's answer to that may come hours later. */
function allow(local: LocalTour, request: TourStandortRequest, allowed: Partial<TourCommands>): void {
  const { tour_id, timestamp_utc: modified_on_utc } = request;
  const flags = Object.entries({ ...nothingAllowed, ...allowed });
  if (flags.every(([name, value]) => local.commands?.[name as keyof TourCommands] === value)) return;
  const changed = { ...local.commands, ...Object.fromEntries(flags), tour_id, modified_on_utc };
  local.commands = changed as TourCommands;
}

/**
 * Marks what is on the vehicle and returns the numbers of the containers that were loaded at the start. All others leave
 * the tour: they stayed behind, or were empty ones left at a customer.
 */
function markLoaded(
  local: LocalTour,
  step: 'tour_gestartet' | 'tour_angekommen',
  { tour_id, timestamp_utc: modified_on_utc }: TourStandortRequest,
): string[] {
  const map = stampOf(tour_id, modified_on_utc);
  return local.allZyklen().flatMap((zyklus) => {
    const { container_nummer } = zyklus;
    const fromKunde = containerBeimKundenEingeladen(zyklus, local.tour);
    // A repeat may find it unloaded, and where a tour ends at its start that leaves no trace of its loading.
    if (!stamp(zyklus[step], tour_id)) {
      if (!fromKunde && !containerIstEingeladenAmStartStandort(zyklus, local.tour)) {
        local.remove(container_nummer);
        return [];
      }
      local.keep({ ...zyklus, [step]: map, modified_on_utc });
    }
    return fromKunde ? [] : [container_nummer];
  });
}

function startTour(local: LocalTour, request: TourStandortRequest): Outcome {
  const { werk_id, timestamp_utc } = request;
  if (!local.tour.ist_gestartet) {
    local.tour = {
      ...local.tour,
      container_nummern: markLoaded(local, 'tour_gestartet', request),
      gestartet_werk_id: werk_id,
      gestartet_zeitpunkt_utc: timestamp_utc,
      ist_gestartet: true,
      modified_on_utc: timestamp_utc,
    };
  }
  if (!local.tour.ist_angekommen) allow(local, request, { benutzer_kann_ankommen: true });
  return 'done';
}

function endDrive(local: LocalTour, request: TourStandortRequest): Outcome {
  const { timestamp_utc } = request;
  if (!local.tour.ist_angekommen) {
    markLoaded(local, 'tour_angekommen', request);
    local.tour = {
      ...local.tour,
      angekommen_zeitpunkt_utc: timestamp_utc,
      ist_angekommen: true,
      modified_on_utc: timestamp_utc,
    };
  }
  allow(local, request, {
    benutzer_kann_transportliste_erneut_drucken: true,
    benutzer_kann_absagen: true,
    benutzer_kann_bemerkung: true,
  });
  return 'done';
}

function finishPickUp(local: LocalTour, { abholung_id }: AbholungKundeFertigRequest): Outcome {
  const abholung = local.abholung(abholung_id);
  if (!abholung) return 'missing';
  if (!abholung.abholung_ist_kunde_fertig) {
    local.keepAbholung({ ...abholung, abholung_ist_kunde_fertig: true });
  }
  return 'done';
}

/**
 * Carries a command out on the phone's own records, as the back end will on its own. A repeat only mends what an older
 * answer has undone.
 */
export function carryOut(local: LocalTour, action: LocalCommand, isRepeat: boolean): Outcome {
  const { containerScanRequest, tourStandortRequest, abholungKundeFertigRequest } = action;
  if (containerScanRequest) return moveContainer(local, action, isRepeat);
  if (abholungKundeFertigRequest) return finishPickUp(local, abholungKundeFertigRequest);
  return action.type === binding.PostTourStartenAction.type
    ? startTour(local, tourStandortRequest!)
    : endDrive(local, tourStandortRequest!);
}

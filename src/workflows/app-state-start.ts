import { inject } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import type { ActionCreator } from '@ngrx/store';
import { debounceTime, tap } from 'rxjs';
import type { Tour, TourFahrzeug } from '../contract/records';
import { ZugriffeLadenAction } from '../session/zugriff';
import { getCommandsAhead, lag, wasGiven } from '../state/accepted-commands';
import {
  AppInitAction,
  AppResetAction,
  BenutzerHatBerechtigungenAction,
  GetContainerScanStandortTourFahrzeugNaechsteUiAction,
  GetContainerScanStandorteUiAction,
  GetContainerZyklusScanUiAction,
  GetTourUiAction,
  GlobalTourFahrzeugSetzenUiAction,
  GlobalWerkSetzenUiAction,
  HomeQrCodeFahrzeugSetzenUiAction,
  KeineBenutzerBerechtigungenAction,
  TourFahrzeugNachtragenAction,
} from '../state/actions';
import {
  GetFahrzeugeAction,
  GetStandortAuslieferungsKundenAction,
  GetStandorteAction,
  GetTourAction,
  GetTourCommandsAction,
  GetTourDataSetAction,
  GetTourErfolgreichAction,
  GetTourFahrzeugNaechsteAction,
  GetTourScanInfosAction,
  PostTourAnkommenAction,
  PostTourFahrzeugZuordnenAction,
  PostTourStartenAction,
} from '../state/binding-actions';
import {
  ClearContainerZyklen,
  ClearKunde,
  ClearLieferadressen,
  ClearLieferauftraege,
  ClearSelectKunde,
  ClearTourFahrzeuge,
} from '../state/entities';
import { ClearRequestsAction } from '../state/fenro-manager-actions';
import { Navigation } from '../state/navigation';
import type { Page } from '../state/pages';
import {
  getFahrzeugeArray,
  getLagerplatz,
  getQrCodeFahrzeug,
  getTour,
  getTourFahrzeug,
  getTourStandortId,
  getWerk,
} from '../state/selectors';
import { now, theWerk } from './command-records';
import { reaction } from './reaction';
import { type Step, dialog, forget, go, later, open } from './steps';
import { clearScanInfos, clearTour } from './tour-clears';

/** The sites, the fleet and the master data stay: they belong to nobody's day. */
function resetApp(): Step[] {
  return [
    // A full storage may refuse the emptied values, and the old ones would be back with the next start.
    forget('api', 'daten'),
    go('home'),
    ...clearTour(),
    ClearLieferadressen(),
    ClearLieferauftraege(),
    ...clearScanInfos(),
    ClearTourFahrzeuge(),
    ClearContainerZyklen(),
    ClearRequestsAction(),
    AppInitAction(),
  ];
}

/** The vehicle that the driver has given to the chosen tour, as long as an answer may lack that. */
function assignedVehicle(state: object): string | undefined {
  const tourId = getTourFahrzeug(state)?.tour_id;
  return getCommandsAhead(state)
    .map(
      (command) =>
        (command as Partial<ReturnType<typeof PostTourFahrzeugZuordnenAction>>).tourFahrzeugRequest,
    )
    .findLast((request) => request?.tour_id === tourId)?.fahrzeug_id;
}

/**
 * A vehicle that was assigned without a line is on disk with its command. The battery may have taken it from the chosen tour,
 * and the next tours don't know it yet: the next container would be booked on the vehicle before.
 */
function makeUpForAssigning(state: object): Step[] {
  const chosen = getTourFahrzeug(state);
  const fahrzeugId = assignedVehicle(state);
  if (!fahrzeugId || fahrzeugId === chosen?.tour_fahrzeug_id) return [];
  const fleet = Object.values(getFahrzeugeArray(state));
  const kennzeichen = fleet.find((one) => one?.fahrzeug_id === fahrzeugId)?.kennzeichen ?? null;
  return [TourFahrzeugNachtragenAction({ fahrzeugId, kennzeichen })];
}

/**
 * The office may have given the tour another vehicle since: its page would show the new one and book on the old one. Where the
 * answer itself was behind, the next one corrects that.
 */
export function followVehicle(state: object, { tour }: { tour: Tour | null }): Step[] {
  const chosen = getTourFahrzeug(state);
  const kennzeichen = tour?.fahrzeug_kennzeichen;
  if (!kennzeichen || chosen?.tour_id !== tour.tour_id || assignedVehicle(state)) return [];
  const fleet = getFahrzeugeArray(state);
  const fahrzeugId = Object.hasOwn(fleet, kennzeichen) && fleet[kennzeichen]?.fahrzeug_id;
  return fahrzeugId && fahrzeugId !== chosen.tour_fahrzeug_id
    ? [
        TourFahrzeugNachtragenAction({ fahrzeugId, kennzeichen }),
        later(lag, GetTourAction({ tourId: tour.tour_id })),
      ]
    : [];
}

export function startApp(state: object): Step[] {
  const werk = getWerk(state);
  return [
    ...makeUpForAssigning(state),
    ZugriffeLadenAction(),
    GetStandorteAction(),
    GetFahrzeugeAction(),
    ...(werk
      ? [
          GetContainerScanStandortTourFahrzeugNaechsteUiAction(),
          GetStandortAuslieferungsKundenAction({ standortId: werk.standortId }),
        ]
      : []),
    // Chosen in a cellar, it may never have been loaded: the driver could do nothing with it.
    GetTourUiAction(),
    GetContainerZyklusScanUiAction(),
  ];
}

/** A tour stays chosen where it has work to do: at its start until it leaves, then at its destination. */
export function chooseWerk(state: object, { standortId }: { standortId: string }): Step[] {
  const place = getTourStandortId(state);
  return [
    GetTourFahrzeugNaechsteAction({ standortId }),
    ...(place && place !== standortId ? [GlobalTourFahrzeugSetzenUiAction({ payload: null })] : []),
  ];
}

/**
 * How far the tour is. Without a line the next tours are as old as the last list: by them a tour on the road would count as
 * not started, and be given the next lorry whose code is scanned. The tour itself may have been dropped for another one.
 */
function asReached(state: object, row: TourFahrzeug): TourFahrzeug {
  const tour = getTour(state);
  const held = tour?.tour_id === row.tour_id ? tour : null;
  return {
    ...row,
    ist_gestartet:
      row.ist_gestartet || !!held?.ist_gestartet || wasGiven(state, PostTourStartenAction, row.tour_id),
    ist_angekommen:
      row.ist_angekommen || !!held?.ist_angekommen || wasGiven(state, PostTourAnkommenAction, row.tour_id),
    tour_ist_ausgeladen: row.tour_ist_ausgeladen || !!held?.ist_ausgeladen,
  };
}

/** The vehicle scanned on the home screen goes to the tour that the driver picks for it. */
function assignScannedVehicle(state: object, row: TourFahrzeug): Step[] {
  const plate = getQrCodeFahrzeug(state)?.kennzeichen;
  const fleet = getFahrzeugeArray(state);
  const fahrzeug = plate && Object.hasOwn(fleet, plate) ? fleet[plate] : null;
  if (!fahrzeug || row.ist_gestartet || fahrzeug.fahrzeug_id === row.tour_fahrzeug_id) return [];
  return [
    PostTourFahrzeugZuordnenAction({
      tourFahrzeugRequest: {
        fahrzeug_id: fahrzeug.fahrzeug_id,
        tour_id: row.tour_id,
        timestamp_utc: now(),
      },
    }),
    // Behind the command: while that is reduced, the chosen row takes the plate from the scanned vehicle.
    HomeQrCodeFahrzeugSetzenUiAction({ payload: null }),
  ];
}

/** Where the driver goes on with the tour; nowhere when it is over. */
function pageOf(state: object, row: TourFahrzeug): Step[] {
  const toUnload = row.ist_angekommen && !row.tour_ist_ausgeladen;
  // A works picked from the list tells where the driver is, but not onto which storage place he unloads.
  if (toUnload && !getLagerplatz(state)?.lagerplatz_id) return [dialog('kein-lagerplatz-gescannt')];
  if (toUnload || !row.ist_gestartet) return [open('saubere-waesche/tour')];
  return row.ist_angekommen ? [] : [dialog('tour-gestartet')];
}

export function chooseTour(state: object, { payload: row }: { payload: TourFahrzeug | null }): Step[] {
  const clears = [...clearTour(), ClearLieferadressen()];
  if (!row) return [...clears, ...clearScanInfos()];
  const { tour_id: tourId } = row;
  const tour = getTour(state);
  const reached = asReached(state, row);
  // A driver who scans his vehicle again in a cellar would stand there without a tour until the line is back.
  const isLoaded = tour?.tour_id === tourId;
  return [
    ...makeUpForAssigning(state),
    ...assignScannedVehicle(state, reached),
    ...pageOf(state, reached),
    ...(isLoaded ? [ClearKunde(), ClearSelectKunde()] : clears),
    GetTourScanInfosAction({ tourId }),
    GetTourAction({ tourId }),
    GetTourCommandsAction({ tourId }),
    GetTourDataSetAction({ tourId }),
  ];
}

/**
 * Opened while the store still handles what led here, the page would come up empty; and several answers about the
 * same rights open it once.
 */
const openLater = (creator: ActionCreator, page: Page) =>
  createEffect(
    (actions = inject(Actions), navigation = inject(Navigation)) =>
      actions.pipe(
        ofType(creator),
        debounceTime(0),
        tap(() => void navigation.open(page, null)),
      ),
    { functional: true, dispatch: false },
  );

const name = 'AppStateEffects';

export const appStateReactions = {
  resetApp$: reaction(name, [AppResetAction], resetApp),
  initializeApp$: reaction(name, [AppInitAction], startApp),
  fahrzeugGeaendert$: reaction(name, [GetTourErfolgreichAction], followVehicle),
  werkGesetzt$: reaction(name, [GlobalWerkSetzenUiAction], chooseWerk),
  tourGesetzt$: reaction(name, [GlobalTourFahrzeugSetzenUiAction], chooseTour),
  getContainerScanStandorteUiAction$: reaction(name, [GetContainerScanStandorteUiAction], () => [
    GetStandorteAction(),
  ]),
  standortTourFahrzeugNaechste$: reaction(
    name,
    [GetContainerScanStandortTourFahrzeugNaechsteUiAction],
    (state) => [GetTourFahrzeugNaechsteAction({ standortId: theWerk(state).standortId })],
  ),
  keineBenutzerBerechtigugen$: openLater(KeineBenutzerBerechtigungenAction, 'dialoge/keine-benutzerrechte'),
  benutzerHatBerechtigugen$: openLater(BenutzerHatBerechtigungenAction, 'home'),
};

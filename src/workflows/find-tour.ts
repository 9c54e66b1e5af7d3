import { inject } from '@angular/core';
import { NavigationEnd, Router } from '@angular/router';
import { createEffect } from '@ngrx/effects';
import { type Action, Store } from '@ngrx/store';
import { distinctUntilChanged, filter, map } from 'rxjs';
import type { FahrzeugScan } from '../contract/codes';
import type { TourFahrzeug } from '../contract/records';
import { getWaitingCommands } from '../state/accepted-commands';
import {
  GetContainerScanStandortTourFahrzeugNaechsteUiAction,
  GlobalLagerplatzSetzenUiAction,
  GlobalTourFahrzeugSetzenUiAction,
  HomeQrCodeFahrzeugSetzenUiAction,
  RuecktourLadenAction,
  TourSucheUngeduldigAction,
  TourSuchenAction,
} from '../state/actions';
import {
  GetFahrzeugeErfolgreichAction,
  GetTourFahrzeugNaechsteErfolgreichAction,
  GetTourFahrzeugNaechsteFehlerAction,
  tourOfCommand,
} from '../state/binding-actions';
import { Navigation } from '../state/navigation';
import {
  getFahrzeuge,
  getTourFahrzeug,
  getTourFahrzeugNaechste,
  getTourFahrzeugNaechsteState,
  getTourSuche,
} from '../state/selectors';
import { reaction } from './reaction';
import { type Step, fehler, go, later, open, scanStop, tell } from './steps';

/** So long the driver waits for the latest list while the phone holds an older one. */
const patience = 3000;

/** What the phone knows of the site's next tours. */
interface List {
  /** A newer one is on its way. */
  readonly loading: boolean;
  /** The latest question for them has been answered. */
  readonly isTrue: boolean;
  readonly isHeld: boolean;
}

const over = TourSuchenAction({ payload: null });

/** A vehicle remembered from an earlier scan would be assigned to the tour chosen here. */
const choose = (payload: TourFahrzeug): Step[] => [
  HomeQrCodeFahrzeugSetzenUiAction({ payload: null }),
  GlobalTourFahrzeugSetzenUiAction({ payload }),
];

/** Null: the answer that tells is still on its way. */
function ofVehicle(state: object, fahrzeug: FahrzeugScan, { isTrue, isHeld }: List): Step[] | null {
  const { kennzeichen } = fahrzeug;
  const isMeant = (row: TourFahrzeug | null) => row?.tour_fahrzeug_kennzeichen === kennzeichen;
  const listed = getTourFahrzeugNaechste(state).filter(isMeant);
  const chosen = getTourFahrzeug(state);
  // Where nothing can be loaded, the driver's own vehicle still leads back to his tour.
  const rows = !listed.length && !isTrue && chosen && isMeant(chosen) ? [chosen] : listed;
  if (rows.length === 1) {
    const tourId = rows[0].tour_id;
    const unsure = isTrue ? [] : [TourSuchenAction({ payload: { fahrzeug, tourId } })];
    return [scanStop, open('saubere-waesche/tour'), ...choose(rows[0]), ...unsure];
  }
  if (rows.length) {
    return [
      open('home/dialoge/fahrzeug'),
      tell('Fahrzeug mehrfach gefunden. Bitte Tour wählen!'),
      GlobalLagerplatzSetzenUiAction({ payload: null }),
      HomeQrCodeFahrzeugSetzenUiAction({ payload: fahrzeug }),
      over,
    ];
  }
  if (!isTrue && !isHeld) return null;
  const fleet = getFahrzeuge(state);
  const known = Object.hasOwn(fleet.entities, kennzeichen) && fleet.entities[kennzeichen];
  if (known) {
    return [
      scanStop,
      open('home/dialoge/fahrzeug'),
      tell('Fahrzeug wurde nicht gefunden!'),
      HomeQrCodeFahrzeugSetzenUiAction({ payload: { ...fahrzeug, fahrzeug_id: known.fahrzeug_id } }),
      over,
    ];
  }
  const isAnswered = fleet.loaded && !fleet.loading;
  return isAnswered ? [scanStop, tell('Fahrzeug im System nicht vorhanden'), over] : null;
}

/** The office had given the vehicle to another tour when its code opened this one, on which nothing has been done yet. */
function correct(state: object, { kennzeichen }: FahrzeugScan, tourId: string): Step[] {
  const rows = getTourFahrzeugNaechste(state).filter((row) => row.tour_fahrzeug_kennzeichen === kennzeichen);
  const isInWork = getWaitingCommands(state).some((action) => tourOfCommand(action) === tourId);
  return rows.length === 1 && rows[0].tour_id !== tourId && !isInWork ? choose(rows[0]) : [over];
}

/** It may be missing from the next tours until they are loaded once more. */
function returnTrip(state: object, id: string, { loading }: List, isFirst: boolean): Step[] | null {
  const row = getTourFahrzeugNaechste(state).find((next) => next.tour_id === id && next.tour_ist_rueckfahrt);
  if (row) return choose(row);
  if (loading) return null;
  if (isFirst) return [GetContainerScanStandortTourFahrzeugNaechsteUiAction()];
  return [go('saubere-waesche/dialoge/ruecktour-konnte-nicht-geladen-werden'), fehler, over];
}

/**
 * Looks for a tour whenever something has come that may tell which one it is. A list on its way is waited for: the office may
 * have swapped two vehicles since the last one, and all that follows would be booked on the wrong tour.
 */
export function findTour(state: object, { type }: Action): Step[] {
  const suche = getTourSuche(state);
  if (!suche) return [];
  const { fahrzeug, tourId, rueckfahrtId = '' } = suche;
  const { loading, loaded, ids } = getTourFahrzeugNaechsteState(state);
  const list = { loading, isTrue: loaded && !loading, isHeld: ids.length > 0 };
  if (fahrzeug && tourId) return list.isTrue ? correct(state, fahrzeug, tourId) : [];

  const isFirst = type === TourSuchenAction.type || type === RuecktourLadenAction.type;
  if (loading && !(list.isHeld && type === TourSucheUngeduldigAction.type)) {
    return isFirst ? [later(patience, TourSucheUngeduldigAction())] : [];
  }
  return (fahrzeug ? ofVehicle(state, fahrzeug, list) : returnTrip(state, rueckfahrtId, list, isFirst)) ?? [];
}

export const findTourReactions = {
  findTour$: reaction(
    'AppStateEffects',
    [
      TourSuchenAction,
      RuecktourLadenAction,
      TourSucheUngeduldigAction,
      GetTourFahrzeugNaechsteErfolgreichAction,
      GetTourFahrzeugNaechsteFehlerAction,
      GetFahrzeugeErfolgreichAction,
    ],
    findTour,
  ),
  /**
   * Who has left the page that asked does something else by now: a tour found late would take him away from it, and his last scan
   * with him. After a restart the first page ends what the last run was looking for.
   */
  seiteVerlassen$: createEffect(
    () => {
      const navigation = inject(Navigation);
      const suche = inject<Store<object>>(Store).selectSignal(getTourSuche);
      return inject(Router).events.pipe(
        filter((event) => event instanceof NavigationEnd),
        map(() => navigation.address),
        distinctUntilChanged(),
        filter(() => !!suche() && !suche()?.tourId),
        map(() => over),
      );
    },
    { functional: true },
  ),
};

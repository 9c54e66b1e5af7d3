import type { Action } from '@ngrx/store';
import type { LagerplatzScan } from '../contract/codes';
import type { TourStandortRequest } from '../contract/records';
import { getIsLoggedIn } from '../session/auth';
import { ZugriffeLadenAction } from '../session/zugriff';
import * as app from '../state/actions';
import * as binding from '../state/binding-actions';
import { ClearKunde, ClearSelectKunde } from '../state/entities';
import { StartSyncAction } from '../state/fenro-manager-actions';
import { getLagerplatz, getTour, getTourFahrzeug, getWerk } from '../state/selectors';
import { findTourReactions } from './find-tour';
import { reaction } from './reaction';
import { type Step, debug, go, needed, scanStop, tell } from './steps';
import { clearScanInfos, clearTour } from './tour-clears';

type Query = (tour: { tourId: string }) => Action;

/** Asks for the chosen tour's records; without a tour there is nothing to ask for. */
function ofChosenTour(state: object, ...queries: Query[]): Action[] {
  const tourId = getTourFahrzeug(state)?.tour_id;
  return tourId ? queries.map((query) => query({ tourId })) : [];
}

/** The driver pulled a page of the home screen or a dialog. */
export function refreshAll(state: object): Step[] {
  const tour = ofChosenTour(
    state,
    binding.GetTourAction,
    binding.GetTourScanInfosAction,
    binding.GetTourCommandsAction,
    binding.GetTourDataSetAction,
  );
  const standortId = getLagerplatz(state)?.standort_id;
  return [
    binding.GetFahrzeugeAction(),
    binding.GetKundenAction(),
    ...(tour.length ? tour : [binding.GetStandorteAction()]),
    ...(standortId
      ? [
          binding.GetStandortAuslieferungsKundenAction({ standortId }),
          binding.GetTourFahrzeugNaechsteAction({ standortId }),
        ]
      : []),
  ];
}

export function loadTourPages(state: object): Step[] {
  const queries = ofChosenTour(
    state,
    binding.GetTourScanInfosAction,
    binding.GetTourAction,
    binding.GetTourDataSetAction,
  );
  return queries.length
    ? [...queries, ...debug('DEBUG: saubere wäsche laden')]
    : [app.KeineFahrzeugGesetztAction()];
}

/** The back end has taken note of the arrival: its works is where the driver goes on. */
export function settleAtDestination(
  state: object,
  { tourStandortRequest, optPayload }: { tourStandortRequest: TourStandortRequest; optPayload: unknown },
): Step[] {
  const { standort_id, werk_id } = needed(optPayload as LagerplatzScan | null, 'The place of arrival');
  const werk = getWerk(state);
  const chosen = [getTourFahrzeug(state), getTour(state)].filter((tour) => tour !== null);
  // The report may have waited for hours. Taken back to its works, the driver would lose the tour he is on by now, or load
  // the return trip at the works next door as one of the works where he arrived.
  const isOver = chosen.length
    ? chosen.some(({ tour_id }) => tour_id !== tourStandortRequest.tour_id)
    : werk && werk.standortId !== standort_id;
  if (isOver) return [];
  return werk?.standortId === standort_id
    ? [app.GetContainerScanStandortTourFahrzeugNaechsteUiAction()]
    : [app.GlobalWerkSetzenUiAction({ standortId: standort_id, werkId: werk_id })];
}

/**
 * The phone was put away or taken out again: rights and tour may have changed meanwhile. The last scan is over, unless a
 * dialog still asks about it: there would be nothing left for the driver's answer.
 */
export function afresh(state: object, address: string, ...first: Step[]): Step[] {
  if (!getIsLoggedIn(state)) return [];
  const isAsked = address.split('/').includes('dialoge');
  return [
    ...first,
    ...(isAsked ? [] : [app.LastContainerScanContainerClearAction()]),
    ZugriffeLadenAction(),
    app.GetSaubereWaescheUiAction(),
  ];
}

const name = 'TourEffects';

export const tourReactions = {
  tourPageReset$: reaction(name, [app.TourPageResetAction], () => [ClearKunde(), ClearSelectKunde()]),
  appDatenRefresh$: reaction(name, [app.AppDatenRefreshAction], refreshAll),
  getSaubereWaescheUi$: reaction(name, [app.GetSaubereWaescheUiAction], loadTourPages),
  getSaubereWaescheRefresh$: reaction(name, [app.GetSaubereWaescheRefreshAction], () => [
    app.GetSaubereWaescheUiAction(),
  ]),
  neueTourWaehlen$: reaction(name, [app.NeueTourWaehlenUiAction], () => [
    ...clearTour(),
    ...clearScanInfos(),
    app.LastContainerScanContainerClearAction(),
  ]),
  keineFahrzeugGesetztAction$: reaction(name, [app.KeineFahrzeugGesetztAction], () => [
    go('home'),
    tell('Tour und Fahrzeug muss ausgewählt werden.'),
  ]),
  ...findTourReactions,
  benutzerHatKeineBerechtigungFuerTourAction$: reaction(
    name,
    [app.BenutzerHatKeineBerechtigungFuerTourAction],
    () => [
      go('home'),
      app.GlobalTourFahrzeugSetzenUiAction({ payload: null }),
      app.WerkTourKundeSetzenUiAction({ werk_id: null, tour_id: null, kunde_id: null }),
    ],
  ),
  getTourUiAction$: reaction(name, [app.GetTourUiAction], (state) =>
    ofChosenTour(state, binding.GetTourScanInfosAction, binding.GetTourAction, binding.GetTourCommandsAction),
  ),
  getContainerZyklusScanUiAction$: reaction(name, [app.GetContainerZyklusScanUiAction], (state) =>
    ofChosenTour(state, binding.GetTourDataSetAction),
  ),
  tourAngekommenZielStandortUndWerksetzen$: reaction(
    name,
    [binding.PostTourAnkommenErfolgreichAction],
    settleAtDestination,
  ),
  gandroResume$: reaction(name, [app.GandroResumeAction], (state, _, address) =>
    afresh(
      state,
      address,
      StartSyncAction(),
      // While the phone slept, the office may have given the driver's vehicle to another tour.
      ...(getWerk(state) ? [app.GetContainerScanStandortTourFahrzeugNaechsteUiAction()] : []),
    ),
  ),
  gandroPause$: reaction(name, [app.GandroPauseAction], (state, _, address) =>
    afresh(state, address, scanStop),
  ),
};

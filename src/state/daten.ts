/*
 * Reduces the driver's choices and the progress of the last container scan to one flat state.
 * Actions from the pages and from the scan handling each set or reset a few fields, and groups of
 * fields that belong together are reset through the shared constants `noLastScan` and `noTour`.
 * Commands to the back end pass through here as well: they can end a tour search, and the one that
 * assigns a vehicle updates the vehicle shown before any answer comes.
 */
import { type Action, type ActionCreator, createReducer, on } from '@ngrx/store';
import type { FahrzeugScan, LagerplatzScan } from '../contract/codes';
import type { Kunde, TourFahrzeug } from '../contract/records';
import * as app from './actions';
import { PostTourFahrzeugZuordnenAction, commandRequests, tourOfCommand } from './binding-actions';

/**
 * The chosen plant together with its site. Both are set by one action, so they can't drift apart.
 */
export interface GlobalWerk {
  werkId: string;
  standortId: string;
}

/** What the driver has chosen and done on this phone. Stored under these names: a renamed field comes back empty. */
export interface DatenState {
  werk: GlobalWerk | null;
  tourFahrzeug: TourFahrzeug | null;
  /**
   * The vehicle scanned last. It stays here after it has been assigned, and its `fahrzeug_id` can
   * be missing, which is why the assignment below compares ids before it uses the plate.
   */
  qrCodefahrzeug: FahrzeugScan | null;
  /**
   * Ends with a reset of the tour, or with the first command for the tour that was searched for. A
   * search set by `RuecktourLadenAction` holds only `rueckfahrtId`, so commands leave it alone.
   */
  tourSuche: app.TourSuche | null;
  /**
   * Set together with `kunde` on arrival at a customer and cleared with it when he is finished.
   * `WerkTourKundeSetzenUiAction` changes the filters alone, so a filter may be set while `kunde`
   * is null or another customer.
   */
  filterKundeId: string | null;
  filterWerkId: string | null;
  filterTourId: string | null;
  containerScanForOtherCustomer: null;
  lastContainerScan: string | null;
  /**
   * Outlives the results that end a scan. It is cleared by a new scan, a refresh, a change of the
   * tour's vehicle or a reset of the app.
   */
  lastContainerScanCustomer: string | null;
  lastContainerScanContainerZyklusId: string | null;
  lastContainerScanTraceIdentifier: string | null;
  /**
   * This flag and the two after it are only ever switched on by their own actions. They return to
   * false together through `noLastScan`, so nothing here prevents more than one from being true.
   */
  lastContainerScanCommandSucceeded: boolean;
  lastContainerScanCommandFailed: boolean;
  lastContainerScanReadModelUpdate: boolean;
  kunde: Kunde | null;
  lagerplatz: LagerplatzScan | null;
  zyklusSortierung: 'asc' | 'desc';
  containerInfoContainerNummer: string | null;
}

/**
 * Also the state after `AppResetAction`, which drops everything, the plant and the sort order
 * included.
 */
export const initialDatenState: DatenState = {
  werk: null,
  tourFahrzeug: null,
  qrCodefahrzeug: null,
  tourSuche: null,
  filterKundeId: null,
  filterWerkId: null,
  filterTourId: null,
  containerScanForOtherCustomer: null,
  lastContainerScan: null,
  lastContainerScanCustomer: null,
  lastContainerScanContainerZyklusId: null,
  lastContainerScanTraceIdentifier: null,
  lastContainerScanCommandSucceeded: false,
  lastContainerScanCommandFailed: false,
  lastContainerScanReadModelUpdate: false,
  kunde: null,
  lagerplatz: null,
  zyklusSortierung: 'desc',
  containerInfoContainerNummer: null,
};

/** The customer's name is not among them: it stays on the screen until the next scan. */
const noLastScan = {
  lastContainerScan: null,
  lastContainerScanContainerZyklusId: null,
  lastContainerScanTraceIdentifier: null,
  lastContainerScanCommandSucceeded: false,
  lastContainerScanCommandFailed: false,
  lastContainerScanReadModelUpdate: false,
};
/**
 * Leaves out `tourFahrzeug`, because the two handlers that use this differ there: one puts in the
 * new vehicle, the other null. The plant, the storage place and the scanned vehicle survive a
 * change of tour.
 */
const noTour = {
  filterWerkId: null,
  filterTourId: null,
  filterKundeId: null,
  kunde: null,
  tourSuche: null,
};

/** Stands in an address where a page was opened without that id. */
const without = (id: string | null, sentinel: string) => (id === sentinel ? null : id);

/**
 * In each handler the later spread wins, so the order matters. On a new scan `noLastScan` must
 * come before `lastContainerScan: payload`, or the number just scanned would be overwritten with
 * null. If an action matches more than one `on`, NgRx runs the handlers in the order listed, each
 * on the result of the one before. The handler for `commandRequests` returns the same state object
 * when no search is concerned, so that ordinary commands cause no change for selectors.
 */
export const datenReducer = createReducer(
  initialDatenState,
  on(app.AppResetAction, () => initialDatenState),
  on(app.ZyklusSortierungSetzenAction, (state, { payload }) => ({ ...state, zyklusSortierung: payload })),
  on(app.GlobalWerkSetzenUiAction, (state, { werkId, standortId }) => ({
    ...state,
    werk: { werkId, standortId },
  })),
  on(app.GlobalLagerplatzSetzenUiAction, (state, { payload }) => ({ ...state, lagerplatz: payload })),
  on(app.HomeQrCodeFahrzeugSetzenUiAction, (state, { payload }) => ({ ...state, qrCodefahrzeug: payload })),
  on(app.TourSuchenAction, (state, { payload }) => ({ ...state, tourSuche: payload })),
  on(app.RuecktourLadenAction, (state, { tourId }) => ({ ...state, tourSuche: { rueckfahrtId: tourId } })),
  on(...(commandRequests as [ActionCreator]), (state, command: Action) =>
    // With his first command for a tour the driver has settled that it is his.
    state.tourSuche?.tourId && state.tourSuche.tourId === tourOfCommand(command)
      ? { ...state, tourSuche: null }
      : state,
  ),
  on(app.GlobalTourFahrzeugSetzenUiAction, (state, { payload }) => ({
    ...state,
    ...noTour,
    ...noLastScan,
    lastContainerScanCustomer: null,
    tourFahrzeug: payload,
  })),
  on(app.NeueTourWaehlenUiAction, (state) => ({ ...state, ...noTour, tourFahrzeug: null })),
  on(app.WerkTourKundeSetzenUiAction, (state, { werk_id, tour_id, kunde_id }) => ({
    ...state,
    filterWerkId: without(werk_id, 'keinWerk'),
    filterTourId: without(tour_id, 'keineTour'),
    filterKundeId: without(kunde_id, 'keinKunde'),
  })),
  on(app.ContainerScanUiAction, (state, { payload }) => ({
    ...state,
    ...noLastScan,
    lastContainerScanCustomer: null,
    lastContainerScan: payload,
  })),
  on(app.LastContainerScanContainerCustomerAction, (state, { payload }) => ({
    ...state,
    lastContainerScanCustomer: payload,
  })),
  on(app.LastContainerScanContainerZyklusIdAction, (state, { payload }) => ({
    ...state,
    lastContainerScanContainerZyklusId: payload,
  })),
  on(app.LastContainerScanTraceIdentifierAction, (state, { payload }) => ({
    ...state,
    lastContainerScanTraceIdentifier: payload,
  })),
  on(app.LastContainerScanCommandSucceededAction, (state) => ({
    ...state,
    lastContainerScanCommandSucceeded: true,
  })),
  on(app.LastContainerScanCommandFailedAction, (state) => ({
    ...state,
    lastContainerScanCommandFailed: true,
  })),
  on(app.LastContainerScanReadModelUpdateAction, (state) => ({
    ...state,
    lastContainerScanReadModelUpdate: true,
  })),
  on(
    app.LastContainerScanContainerNichtInTourAction,
    app.LastContainerScanContainerGehoertZuAnderemKundenAction,
    app.LastContainerScanContainerMussErstGewogenWerdenAction,
    app.LastContainerScanContainerBeimKundenSchonAusgeladenAction,
    app.LastContainerScanContainerBeimKundenSchonEingeladenAction,
    app.LastContainerScanContainerBeimKundenWiederEinladenAction,
    app.LastContainerScanContainerSchmutzwaescheBeimKundenWiederAusladenAction,
    app.LastContainerScanContainerRueckmeldungErfolgreichAction,
    app.LastContainerScanContainerClearAction,
    (state) => ({ ...state, ...noLastScan }),
  ),
  on(app.GetSaubereWaescheRefreshAction, (state) => ({
    ...state,
    ...noLastScan,
    lastContainerScanCustomer: null,
  })),
  on(app.ShuttleSauberUnterwegsBeimKundenAngekommenAction, (state, { kunde }) => ({
    ...state,
    kunde,
    filterKundeId: kunde.kunde_id,
  })),
  on(app.ShuttleSauberUnterwegsBeimKundenFertigGemeldetAction, (state) => ({
    ...state,
    kunde: null,
    filterKundeId: null,
  })),
  on(app.TourFahrzeugNachtragenAction, (state, { fahrzeugId, kennzeichen }) => ({
    ...state,
    tourFahrzeug: state.tourFahrzeug && {
      ...state.tourFahrzeug,
      tour_fahrzeug_id: fahrzeugId,
      tour_fahrzeug_kennzeichen: kennzeichen,
    },
  })),
  on(PostTourFahrzeugZuordnenAction, (state, { tourFahrzeugRequest, fenroManager }) => {
    // Three cases leave the state as it is: a repeat, recognised by `fenroManager`, no vehicle row
    // to update, and no scan from which a plate could come.
    const { tourFahrzeug, qrCodefahrzeug } = state;
    // The command passes again with each of its repeats, perhaps hours later, when another tour is chosen.
    if (fenroManager || !tourFahrzeug || !qrCodefahrzeug) return state;
    // The id always comes from the command, never from the scan. A scan without an id counts as
    // the assigned vehicle, because the fallback compares the command's id with itself.
    const { fahrzeug_id } = tourFahrzeugRequest;
    // A vehicle scanned earlier may still be held while the command assigns another one, whose plate isn't known.
    const scanned = (qrCodefahrzeug.fahrzeug_id ?? fahrzeug_id) === fahrzeug_id;
    // With F0 and 'KN-VX 0' shown and F1 scanned as 'KN-VX 1', assigning F1 gives F1 with 'KN-VX
    // 1'. Assigning F2 gives F2 and leaves 'KN-VX 0', since spreading `false` adds no field. The
    // other fields of the row, such as `tour_id`, are kept.
    return {
      ...state,
      tourFahrzeug: {
        ...tourFahrzeug,
        tour_fahrzeug_id: fahrzeug_id,
        ...(scanned && { tour_fahrzeug_kennzeichen: qrCodefahrzeug.kennzeichen }),
      },
    };
  }),
  on(app.ContainerInfoUiAction, (state, { containerNummer }) => ({
    ...state,
    containerInfoContainerNummer: containerNummer,
  })),
  on(app.ContainerInfoClearUiAction, (state) => ({ ...state, containerInfoContainerNummer: null })),
);

/*
 * Turns a snapshot of the tour, the driver's rights, the current customer and the display switches
 * into the list of menu entries. The steps of the tour's work come first, each paired with the
 * condition under which it is offered; the switches and the cancel entry follow in every case.
 * Nothing is dispatched or opened here: an entry only carries the action, the address or the new
 * display value, and the caller has to carry it out.
 */
import type { Action } from '@ngrx/store';
import type { Kunde, Tour, TourCommands } from '../../../contract/records';
import {
  ShuttleSauberAusladenAllesAusgeladenAction,
  ShuttleSauberEinladenAllesEingeladenAction,
  ShuttleSauberEinladenTourAnkommenAction,
  ZyklusSortierungSetzenAction,
} from '../../../state/actions';
import type { Page } from '../../../state/pages';

/** What the store and the page say at the moment of the tap. */
export interface Situation {
  tour: Tour | null | undefined;
  commands: TourCommands | null | undefined;
  kunde: Kunde | null | undefined;
  sortierung: string | null | undefined;
  showSearch: boolean;
  showContainerList: boolean;
}

/** What choosing an entry does: at most one of these. */
export interface Outcome {
  action?: Action;
  /** With the ids in its address. */
  page?: readonly [Page, ...ids: string[]];
  /**
   * The value to set, not a request to toggle: false is a real outcome and must not be mixed up
   * with a missing field.
   */
  showSearch?: boolean;
  showContainerList?: boolean;
}

export interface Entry extends Outcome {
  key: string;
  icon: string;
  role?: 'destructive' | 'cancel';
}

/** The menu's entries in their order. */
export function entries({ tour, commands, kunde, ...shown }: Situation): Entry[] {
  const role = 'destructive';
  // All the entries are built before their conditions are looked at, so building one has to
  // survive missing data; that is why the customer's id falls back to an empty text. A condition
  // may end as null or undefined, which counts as not offered.
  const steps: [boolean | null | undefined, Entry][] = [
    [
      tour && !tour.ist_gestartet,
      {
        key: 'Label_tour_fertig_eingeladen',
        icon: 'flag',
        role,
        action: ShuttleSauberEinladenAllesEingeladenAction(),
      },
    ],
    [
      commands?.benutzer_kann_starten && tour && !tour.ist_gestartet && tour.ist_eingeladen,
      { key: 'Label_tour_starten', icon: 'log-out', role, page: ['saubere-waesche/dialoge/tour-starten'] },
    ],
    [
      commands?.benutzer_kann_ankommen && tour?.ist_gestartet && !tour.ist_angekommen && !kunde,
      {
        key: 'Label_tour_angekommen',
        icon: 'log-in',
        role,
        action: ShuttleSauberEinladenTourAnkommenAction(),
      },
    ],
    [
      tour?.ist_angekommen && !tour.ist_ausgeladen,
      {
        key: 'Label_tour_fertig_ausgeladen',
        icon: 'flag',
        role,
        action: ShuttleSauberAusladenAllesAusgeladenAction(),
      },
    ],
    [
      !!kunde?.kunde_id,
      {
        key: 'Label_fertig_beim_kunden',
        icon: 'flag',
        role,
        page: ['saubere-waesche/dialoge/beim-kunden-fertig', kunde?.kunde_id ?? ''],
      },
    ],
  ];
  // A loaded tour that has not started, with a driver who may start it and no customer, gives two
  // steps and four fixed entries, six in all. Without tour and customer the four remain.
  return [...steps.filter(([offered]) => offered).map(([, entry]) => entry), ...switches(shown)];
}

function switches({
  showSearch,
  showContainerList,
  sortierung,
}: Pick<Situation, 'showSearch' | 'showContainerList' | 'sortierung'>): Entry[] {
  // Anything but 'asc' counts as descending, a missing order too: null offers the ascending entry
  // with the payload 'asc', and once that is stored the entry offers 'desc'.
  const ascending = sortierung === 'asc';
  return [
    {
      key: showSearch ? 'Label_suche_ausblenden' : 'Label_suche_einblenden',
      icon: 'search',
      showSearch: !showSearch,
    },
    {
      key: showContainerList ? 'Label_container_liste_ausblenden' : 'Label_container_liste_einblenden',
      icon: 'list-box',
      showContainerList: !showContainerList,
    },
    {
      key: `Label_sortierung_der_lieferzeiten_${ascending ? 'absteigend' : 'aufsteigend'}`,
      icon: ascending ? 'arrow-dropdown-circle' : 'arrow-dropup-circle',
      action: ZyklusSortierungSetzenAction({ payload: ascending ? 'desc' : 'asc' }),
    },
    { key: 'Label_abbrechen', icon: 'close', role: 'cancel' },
  ];
}

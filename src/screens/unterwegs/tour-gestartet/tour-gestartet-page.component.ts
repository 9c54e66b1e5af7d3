/*
 * Lists the customers of the running tour and leads on to the next page: a customer, an unplanned
 * stop or the arrival. Entering clears what the last stop has left in the store, before the driver
 * chooses again. The ways on share the private `open`, which builds the route, and the view with
 * its buttons is computed from tour and load state.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { AppDatenRefreshAction, WerkTourKundeSetzenUiAction } from '../../../state/actions';
import { ClearKunde, ClearSelectKunde } from '../../../state/entities';
import { Navigation } from '../../../state/navigation';
import type { Dialog } from '../../../state/pages';
import { type TourKunde, getTour, getTourKunden, getTourLoading } from '../../../state/selectors';
import { ActionButtonComponent } from '../../elements/blocks/action-button.component';
import { PanelComponent } from '../../elements/blocks/panel.component';
import { DialogFrameComponent } from '../../elements/dialog/dialog-frame.component';
import { DialogPage } from '../../elements/dialog/dialog-page';
import type { DialogView } from '../../elements/dialog/dialog-view';
import { KeptPage } from '../../elements/kept-page';

/** The driver's page on the road: where to go next. */
@Component({
  selector: 'app-tour-gestartet-page',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [ActionButtonComponent, DialogFrameComponent, PanelComponent],
  hostDirectives: [DialogPage, KeptPage],
  host: { '(ionViewWillEnter)': 'entered()' },
  templateUrl: './tour-gestartet-page.component.html',
  styles: `
    app-panel {
      width: 100%;
    }
    /* Only to be read, but that in the sun. */
    button {
      width: 100%;
      min-height: var(--touch);
      padding: 8px 16px;
      border: 1px solid var(--ink-soft);
      border-radius: 28px;
      color: var(--ink);
      font-size: 16px;
      text-align: start;
    }
    /* The signs before the names stand below each other: one look shows who is still to come. */
    .name {
      flex: 1;
      text-align: start;
    }
  `,
})
export class TourGestartetPageComponent {
  private readonly dialog = inject(DialogPage);
  private readonly navigation = inject(Navigation);
  private readonly store = inject<Store<object>>(Store);
  private readonly loading = this.store.selectSignal(getTourLoading);

  protected readonly tour = this.store.selectSignal(getTour);
  /**
   * The template gets the list as `KeptPage` hands it on, not the store's signal directly.
   */
  protected readonly kunden = inject(KeptPage).keep(this.store.selectSignal(getTourKunden));
  /**
   * Until the tour is known, an ellipsis takes the place of the destination in the button's text.
   */
  protected readonly ziel = computed(() => ({ zielWerk: this.tour()?.ziel_standort_id ?? '…' }));

  /**
   * Reads `loading` and `ziel` as signals, so the spinner and the arrival button's text follow the
   * store. The refresh lists the clearing of the selection ahead of the reload.
   */
  protected readonly view = computed<DialogView>(() => ({
    headerIcon: 'lkw.svg',
    titles: ['Dialog_TourGestartet_Titel', 'Dialog_TourGestartet_Titel2'],
    ...(this.loading() && { spinner: true, label: 'Dialog_TourGestartet_Lbl_StandWirdGeladen' }),
    panels: [{ icon: 'strasse.svg', headline: 'Dialog_TourGestartet_Lbl_GuteFahrt' }],
    refresh: [ClearSelectKunde(), AppDatenRefreshAction()],
    buttons: [
      {
        text: 'Dialog_TourGestartet_Btn_Sonderfahrt',
        icon: 'add-circle-outline',
        run: () => this.open('sonderfahrt-kundenauswahl'),
      },
      { text: ['Dialog_TourGestartet_Btn_BinDa', this.ziel()], run: () => this.open('tour-ankommen') },
    ],
  }));

  /** The stop before has narrowed everything to one customer. */
  protected entered(): void {
    // The three ids are set to null together, then customers and selection are cleared. Hanging on
    // the enter event, this also runs when Ionic brings back a page it has kept, where a
    // constructor would not run again.
    this.store.dispatch(WerkTourKundeSetzenUiAction({ werk_id: null, tour_id: null, kunde_id: null }));
    this.store.dispatch(ClearKunde());
    this.store.dispatch(ClearSelectKunde());
  }

  protected beimKundenAusladen({ kunde, lieferadresse }: TourKunde): void {
    // Without an address the defaults fill in, so the route still gets all its parts:
    // `kunde-info`, the customer's id, `keine_lieferadresse_id` and `false`. Defaults of this kind
    // replace undefined, not null.
    const { lieferadresse_id = 'keine_lieferadresse_id', hat_anlieferungs_adresse = false } =
      lieferadresse ?? {};
    // The entry must have a customer, otherwise reading the id throws as soon as `run` is called.
    // The flag is turned into text because the parts of a route are strings.
    const run = () =>
      this.open('kunde-info', kunde!.kunde_id, lieferadresse_id, String(hat_anlieferungs_adresse));
    // Going through `press` treats a tap on a customer like a tap on a dialog button.
    void this.dialog.press({ run });
  }

  /**
   * The dialog's name completes the first part, and the ids follow as parts of their own:
   * `open('tour-ankommen')` leads to `saubere-waesche/dialoge/tour-ankommen`.
   */
  private open(dialog: Dialog, ...ids: string[]): Promise<boolean> {
    return this.navigation.open([`saubere-waesche/dialoge/${dialog}`, ...ids]);
  }
}

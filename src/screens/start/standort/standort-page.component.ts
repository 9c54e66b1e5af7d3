/*
 * Lists the works of the sites in the store and sets the one the driver picks. Entering the page
 * dispatches the load action; sites, loading and failure come back through the store, and the
 * sites are flattened into one list of works. A choice finishes the dialog with two actions, which
 * set the storage place and the works.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import type { StandortWerk } from '../../../contract/records';
import { FenroManagerService } from '../../../server/fenro-manager.service';
import {
  GetContainerScanStandorteUiAction,
  GlobalLagerplatzSetzenUiAction,
  GlobalWerkSetzenUiAction,
} from '../../../state/actions';
import { getStandorte, getStandorteFehler, getStandorteLaden } from '../../../state/selectors';
import { ActionButtonComponent } from '../../elements/blocks/action-button.component';
import { BlockButtonComponent } from '../../elements/blocks/block-button.component';
import { ChoiceListComponent } from '../../elements/blocks/choice-list.component';
import { PanelComponent } from '../../elements/blocks/panel.component';
import { DialogFrameComponent } from '../../elements/dialog/dialog-frame.component';
import { DialogPage } from '../../elements/dialog/dialog-page';
import type { DialogView } from '../../elements/dialog/dialog-view';
import { TextKeyComponent } from '../../elements/text/text-key.component';

/**
 * Entry, repeated loading and the view's refresh share this object, which has no arguments that
 * could differ.
 */
const load = GetContainerScanStandorteUiAction();

/** The works to work at, for a driver who has no storage place at hand to scan. */
@Component({
  selector: 'app-standort-page',
  changeDetection: ChangeDetectionStrategy.OnPush,
  hostDirectives: [DialogPage],
  imports: [
    ActionButtonComponent,
    BlockButtonComponent,
    ChoiceListComponent,
    DialogFrameComponent,
    PanelComponent,
    TextKeyComponent,
  ],
  templateUrl: './standort-page.component.html',
  host: { '(ionViewWillEnter)': 'entering()' },
})
export class StandortPageComponent {
  private readonly store = inject<Store<object>>(Store);
  private readonly dialog = inject(DialogPage);
  private readonly manager = inject(FenroManagerService);

  protected readonly view: DialogView = {
    headerIcon: null,
    titles: ['Modal_Standort_Titel', 'Modal_Standort_Titel2'],
    closeButton: true,
    refresh: [load],
  };
  protected readonly failure = {
    headline: 'Modal_Standort_HL_Fehler',
    label: 'Modal_Standort_Lbl_StandorteLadenFehler',
  };
  /**
   * Kept apart from the failure texts: no works to choose from is a different case from a load
   * that went wrong.
   */
  protected readonly nothing = {
    headline: 'Modal_Standort_HL_FehlendeZuordnung',
    label: 'Modal_Standort_Lbl_KeineStandorte',
  };

  protected readonly standorte = this.store.selectSignal(getStandorte);
  protected readonly loading = this.store.selectSignal(getStandorteLaden);
  protected readonly failed = this.store.selectSignal(getStandorteFehler);
  /**
   * A site can come without works. Without the empty array flatMap would put an undefined entry
   * into the list; with it, one site with two works and one with none give two entries.
   */
  protected readonly werke = computed(() => this.standorte().flatMap((standort) => standort.werke ?? []));

  protected entering(): void {
    this.store.dispatch(load);
  }

  protected doRefreshClick(): void {
    // The queries have to be cleared before the load is dispatched, or it would start with the
    // earlier ones still in place.
    this.manager.clearQueries();
    this.store.dispatch(load);
  }

  /** The same two steps that a scanned storage place takes; a place itself is not known here. */
  protected auswahlStandort({ standort_id, werk_id, ist_lager }: StandortWerk): void {
    // The driver picked a works and no place in it, so both place ids are null. The flag ist_lager
    // is handed on as werk_ist_lager, the name that this payload uses.
    const place = { standort_id, werk_id, lagerplatz_id: null, bereich_id: null, werk_ist_lager: ist_lager };
    // Both actions are given to the dialog and not dispatched here, so their sending stays tied to
    // its end. The storage place stands before the works.
    void this.dialog.finish(
      GlobalLagerplatzSetzenUiAction({ payload: place }),
      GlobalWerkSetzenUiAction({ standortId: standort_id, werkId: werk_id }),
    );
  }
}

/*
 * Lists the next tours from the store and passes the driver's choice on. Entering the page
 * dispatches the load action; the answer arrives through the store as tours and as loading, failed
 * and loaded flags, from which the rows and the answered state are derived. The choice is
 * dispatched as well, and no navigation happens here.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import type { TourFahrzeug } from '../../../contract/records';
import { FenroManagerService } from '../../../server/fenro-manager.service';
import {
  GetContainerScanStandortTourFahrzeugNaechsteUiAction,
  GlobalTourFahrzeugSetzenUiAction,
} from '../../../state/actions';
import {
  getTourFahrzeugNaechsteFehler,
  getTourFahrzeugNaechsteFiltered,
  getTourFahrzeugNaechsteGeladen,
  getTourFahrzeugNaechsteLaden,
} from '../../../state/selectors';
import { ActionButtonComponent } from '../../elements/blocks/action-button.component';
import { BlockButtonComponent } from '../../elements/blocks/block-button.component';
import { ChoiceListComponent } from '../../elements/blocks/choice-list.component';
import { PanelComponent } from '../../elements/blocks/panel.component';
import { DialogFrameComponent } from '../../elements/dialog/dialog-frame.component';
import { DialogPage } from '../../elements/dialog/dialog-page';
import type { DialogView } from '../../elements/dialog/dialog-view';
import { TextComponent } from '../../elements/text/text.component';
import { vehicleLine } from './fahrzeug-row';

/**
 * Made without arguments, so a single object can serve entry, repeated loading and the refresh
 * list of the view.
 */
const load = GetContainerScanStandortTourFahrzeugNaechsteUiAction();

/** The next tours of the site; after an ambiguous vehicle code those of that vehicle. */
@Component({
  selector: 'app-fahrzeug-page',
  changeDetection: ChangeDetectionStrategy.OnPush,
  hostDirectives: [DialogPage],
  imports: [
    ActionButtonComponent,
    BlockButtonComponent,
    ChoiceListComponent,
    DialogFrameComponent,
    PanelComponent,
    TextComponent,
  ],
  templateUrl: './fahrzeug-page.component.html',
  styleUrl: './fahrzeug-page.component.css',
  host: { '(ionViewWillEnter)': 'entering()' },
})
export class FahrzeugPageComponent {
  private readonly store = inject<Store<object>>(Store);
  private readonly manager = inject(FenroManagerService);
  private readonly tours = this.store.selectSignal(getTourFahrzeugNaechsteFiltered);

  protected readonly view: DialogView = {
    headerIcon: null,
    titles: ['Modal_Fahrzeug_Titel', 'Modal_Fahrzeug_Titel2'],
    closeButton: true,
    refresh: [load],
  };
  protected readonly loading = this.store.selectSignal(getTourFahrzeugNaechsteLaden);
  protected readonly failed = this.store.selectSignal(getTourFahrzeugNaechsteFehler);
  private readonly loaded = this.store.selectSignal(getTourFahrzeugNaechsteGeladen);
  /**
   * Both flags are needed. If a reload runs while loaded is still true from an earlier answer,
   * this is false, and the old result is not taken for the new one.
   */
  protected readonly answered = computed(() => this.loaded() && !this.loading());
  /**
   * The tour stays beside its line, because a choice hands over the whole record and not an id. A
   * tour without a plate keeps its row, with an empty line.
   */
  protected readonly rows = computed(() =>
    this.tours().map((tour) => ({ tour, vehicle: vehicleLine(tour) })),
  );

  protected entering(): void {
    // Done on entry and not in the constructor: Ionic can keep a page alive and show it again
    // without building it anew.
    this.store.dispatch(load);
  }

  protected doRefreshClick(): void {
    // Comes before the dispatch so that the load starts with the manager's queries cleared.
    // Entering the page leaves them as they are.
    this.manager.clearQueries();
    this.store.dispatch(load);
  }

  /** Where the driver goes on depends on the tour: the reaction to its choice leads him there. */
  protected auswahlFahrzeug(payload: TourFahrzeug): void {
    this.store.dispatch(GlobalTourFahrzeugSetzenUiAction({ payload }));
  }
}

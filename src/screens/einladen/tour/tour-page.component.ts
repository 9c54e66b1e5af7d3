/*
 * Connects the page's template with the store: on each entry it clears what an earlier visit left
 * selected and asks for the data anew. Scanning and the page's being kept come from the two host
 * directives, so the class itself holds no state besides the store.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { Store } from '@ngrx/store';
import {
  GetSaubereWaescheUiAction,
  TourPageResetAction,
  WerkTourKundeSetzenUiAction,
} from '../../../state/actions';
import { MenuButtonComponent } from '../../elements/header/menu-button.component';
import { KeptPage } from '../../elements/kept-page';
import { TourFrameComponent } from '../../elements/tour/tour-frame.component';
import { TourScanPage } from '../../elements/tour/tour-scan-page';
import { KundenListeComponent } from '../tour-lists/kunden-liste.component';
import { LeercontainerPanelComponent } from '../tour-lists/leercontainer-panel.component';
import { TourSimulatorComponent } from './tour-simulator.component';
import { TourTitleComponent } from './tour-title.component';

/** Where a tour is loaded and unloaded. What it shows in each phase follows from the store alone. */
@Component({
  selector: 'app-tour-page',
  changeDetection: ChangeDetectionStrategy.OnPush,
  hostDirectives: [TourScanPage, KeptPage],
  imports: [
    IonToolbar,
    KundenListeComponent,
    LeercontainerPanelComponent,
    MenuButtonComponent,
    TourFrameComponent,
    TourSimulatorComponent,
    TourTitleComponent,
  ],
  templateUrl: './tour-page.component.html',
  host: { '(ionViewWillEnter)': 'willEnter()' },
})
export class TourPageComponent {
  private readonly store = inject<Store<object>>(Store);

  /**
   * Ionic can keep a page alive after it is left, and then neither constructor nor ngOnInit runs
   * on return; this event comes with each entry. The order matters: the reset and the emptied ids
   * are dispatched before the request for data.
   */
  protected willEnter(): void {
    this.store.dispatch(TourPageResetAction());
    // All three ids go together, so that no customer or tour remains without its works.
    this.store.dispatch(WerkTourKundeSetzenUiAction({ werk_id: null, tour_id: null, kunde_id: null }));
    this.store.dispatch(GetSaubereWaescheUiAction());
  }
}

/*
 * Draws the button that loads the return trip and shows a spinner in it while the store says that
 * the trip is being looked for. A tap dispatches two actions in a fixed order and waits for
 * neither; the spinner follows from the state alone.
 */
import { ChangeDetectionStrategy, Component, booleanAttribute, inject, input } from '@angular/core';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { Store } from '@ngrx/store';
import type { Tour } from '../../../contract/records';
import {
  GetContainerScanStandortTourFahrzeugNaechsteUiAction,
  RuecktourLadenAction,
} from '../../../state/actions';
import { getRuecktourGesucht } from '../../../state/selectors';
import { ActionButtonComponent } from '../blocks/action-button.component';

/** A page's button for the return trip of its tour. The list in which it is looked up is loaded anew first. */
@Component({
  selector: 'app-ruecktour-laden',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [ActionButtonComponent, IonSpinner],
  template: `<app-action-button
    key="Hauptseite_Btn_Ruecktour_laden"
    [wide]="wide()"
    [disabled]="disabled()"
    (pressed)="load()"
  >
    @if (searching()) {
      <ion-spinner name="lines-small" />
    }
  </app-action-button>`,
})
export class RuecktourLadenComponent {
  private readonly store = inject<Store<object>>(Store);

  /**
   * Read at the tap, so the return trip is that of the tour the page shows by then.
   */
  readonly tour = input.required<Tour>();
  readonly disabled = input(false);
  readonly wide = input(false, { transform: booleanAttribute });

  protected readonly searching = this.store.selectSignal(getRuecktourGesucht);

  protected load(): void {
    this.store.dispatch(GetContainerScanStandortTourFahrzeugNaechsteUiAction());
    // Dispatched even if the tour names no return trip, with a fallback text for the missing id,
    // so the action never carries null or undefined.
    this.store.dispatch(RuecktourLadenAction(this.tour().rueckfahrt_id ?? ''));
  }
}

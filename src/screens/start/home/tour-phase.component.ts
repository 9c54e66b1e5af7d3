/*
 * Turns the chosen tour and the user's rights on it into buttons, a note for a finished tour and
 * the offer of its return trip. The rules are plain functions in tour-phases; running them in
 * computed signals makes the view follow a new tour or new rights without further calls.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { Navigation } from '../../../state/navigation';
import type { Page } from '../../../state/pages';
import { getTour, getTourCommands } from '../../../state/selectors';
import { ActionButtonComponent } from '../../elements/blocks/action-button.component';
import { TextComponent } from '../../elements/text/text.component';
import { RuecktourLadenComponent } from '../../elements/tour/ruecktour-laden.component';
import { isDone, phaseButtons, returnTrip } from './tour-phases';

/** Leads into the phase that the chosen tour has reached. */
@Component({
  selector: 'app-tour-phase',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [ActionButtonComponent, RuecktourLadenComponent, TextComponent],
  template: `@for (button of buttons(); track button.text) {
      <app-action-button
        wide
        [key]="button.text"
        [disabled]="button.disabled"
        (pressed)="open(button.opens)"
      />
    }
    @if (done()) {
      <app-text class="TESK-T6 end" key="Hauptseite_Btn_Tour_fertig" />
    }
    @if (returnTrip(); as trip) {
      <app-ruecktour-laden class="end" wide [tour]="trip.tour" [disabled]="!trip.enabled" />
    }`,
  styles: `
    :host {
      display: grid;
      gap: 8px;
      width: 100%;
      max-width: 320px;
    }
    /* Below each other, the last ones would slip under the scan button of a small phone. */
    @media (max-height: 700px) {
      :host {
        grid-template-columns: 1fr 1fr;
        align-items: center;
      }
      .end {
        grid-column: span 2;
      }
    }
  `,
})
export class TourPhaseComponent {
  private readonly store = inject<Store<object>>(Store);
  private readonly navigation = inject(Navigation);
  private readonly tour = this.store.selectSignal(getTour);
  /**
   * May be missing while the tour is already there. Starting and arriving then stay disabled, as
   * both need a right from it.
   */
  private readonly commands = this.store.selectSignal(getTourCommands);

  /**
   * A closed phase is disabled, not left out. Without a tour they are all disabled, and the test
   * for it comes first so that no rule is called with null. Loading and unloading open the same
   * page, so the template tracks the buttons by text.
   */
  protected readonly buttons = computed(() => {
    const tour = this.tour();
    return phaseButtons.map(({ text, opens, enabled }) => ({
      text,
      opens,
      disabled: !tour || !enabled(tour, this.commands()),
    }));
  });
  protected readonly done = computed(() => isDone(this.tour()));
  /**
   * Null hides the offer, while enabled: false shows it greyed out, as for a tour that is unloaded
   * but has not arrived.
   */
  protected readonly returnTrip = computed(() => returnTrip(this.tour()));

  protected open(page: Page): void {
    void this.navigation.open(page);
  }
}

/*
 * Writes two lines from the chosen tour: its name or a prompt, and below it the plate or a note
 * that there is none. The two are decided separately, so a tour without a plate still shows its
 * name.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { getTourFahrzeug } from '../../../state/selectors';
import { TextComponent } from '../../elements/text/text.component';

/** What a button says about the chosen tour and its vehicle. */
@Component({
  selector: 'app-fahrzeug-text',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [TextComponent],
  template: `@if (chosen(); as tour) {
      <span class="TESK-ButtonT1">{{ tour.tour_bezeichnung }}</span>
    } @else {
      <app-text class="TESK-T6H" key="Hauptseite_Btn_Tour" [keyLine]="false" />
    }
    @if (chosen()?.tour_fahrzeug_kennzeichen; as kennzeichen) {
      <span class="TESK-ButtonT2">{{ kennzeichen }}</span>
    } @else {
      <span class="TESK-ButtonT2-Gelb">ohne Fahrzeug</span>
    }`,
  styles: ':host { display: contents; }',
})
export class FahrzeugTextComponent {
  /**
   * Without a tour both fallbacks appear; an empty plate counts as a missing one.
   */
  protected readonly chosen = inject<Store<object>>(Store).selectSignal(getTourFahrzeug);
}

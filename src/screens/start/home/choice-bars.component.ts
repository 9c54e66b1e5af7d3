/*
 * Gives the bars the chosen works and the chosen tour with its vehicle, and opens the page where a
 * works is picked. No choice is kept here: wherever it is made, it reaches the bars through the
 * store.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { Store } from '@ngrx/store';
import { Navigation } from '../../../state/navigation';
import { getFahrzeugGesucht, getTourFahrzeug, getWerk } from '../../../state/selectors';
import { BlockButtonComponent } from '../../elements/blocks/block-button.component';
import { TextComponent } from '../../elements/text/text.component';
import { FahrzeugTextComponent } from './fahrzeug-text.component';

/** The driver's two choices: yellow while one is open, green once it is made. */
@Component({
  selector: 'app-choice-bars',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [BlockButtonComponent, FahrzeugTextComponent, IonSpinner, IonToolbar, TextComponent],
  templateUrl: './choice-bars.component.html',
  styleUrl: './choice-bars.component.css',
})
export class ChoiceBarsComponent {
  private readonly store = inject<Store<object>>(Store);
  private readonly navigation = inject(Navigation);

  /**
   * The home page reads this and the tour through the same selectors, so its prompt and these bars
   * go by the same state.
   */
  protected readonly werk = this.store.selectSignal(getWerk);
  protected readonly tourFahrzeug = this.store.selectSignal(getTourFahrzeug);

  /** Its code waits for the next tours. */
  protected readonly gesucht = this.store.selectSignal(getFahrzeugGesucht);

  protected standortFestlegen(): void {
    // Nothing waits for the navigation, hence the void; a works picked there comes back through
    // the selector above.
    void this.navigation.open('home/dialoge/standort');
  }
}

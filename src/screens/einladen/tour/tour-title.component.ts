/*
 * Joins the store's signals with the plain functions of tour-title, so that the template reads
 * finished values. A change of the tour runs through directions and status, and from status on to
 * time; a change of language reaches time alone.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { getCurrentLanguage } from '../../../state/lang';
import { getKennzeichen, getTour } from '../../../state/selectors';
import { weekdayTime } from '../../elements/local-time';
import { TextKeyComponent } from '../../elements/text/text-key.component';
import { TextComponent } from '../../elements/text/text.component';
import { LagerplatzComponent } from './lagerplatz.component';
import { departure, departureKeys, directions } from './tour-title';

/** Which tour it is, where it runs to, when it leaves, and the storage place that the containers come from. */
@Component({
  selector: 'app-tour-title',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [LagerplatzComponent, TextComponent, TextKeyComponent],
  templateUrl: './tour-title.component.html',
  styleUrl: './tour-title.component.css',
})
export class TourTitleComponent {
  private readonly store = inject<Store<object>>(Store);
  /**
   * Read inside time, so the weekday is formatted again when the language changes, without a new
   * tour.
   */
  private readonly language = this.store.selectSignal(getCurrentLanguage);

  protected readonly tour = this.store.selectSignal(getTour);
  protected readonly kennzeichen = this.store.selectSignal(getKennzeichen);
  protected readonly directions = computed(() => directions(this.tour()));
  /**
   * Key and time come from one call, so the words can't belong to a different moment than the time
   * shown.
   */
  protected readonly status = computed(() => departure(this.tour()));
  protected readonly time = computed(() => weekdayTime(this.status().time, this.language()));
  /**
   * The full set of possible keys, whichever one status holds at the moment.
   */
  protected readonly keys = departureKeys;
}

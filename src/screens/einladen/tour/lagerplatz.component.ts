/*
 * Selects the current storage place from the store as a signal and shows its lagerplatz_id as a
 * small label.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { getLagerplatz } from '../../../state/selectors';

/** The storage place that the containers come from or go to. */
@Component({
  selector: 'app-lagerplatz',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `{{ lagerplatz()?.lagerplatz_id }}`,
  styles: `
    :host {
      flex: none;
      min-width: 16px;
      min-height: 1.2em;
      padding: 1px 6px;
      border-radius: 4px;
      background: var(--on-dark);
      color: var(--dark);
      font-weight: 700;
    }
  `,
})
export class LagerplatzComponent {
  /**
   * Without a place the text is empty, and the minimum width and height keep the box from
   * collapsing.
   */
  protected readonly lagerplatz = inject<Store<object>>(Store).selectSignal(getLagerplatz);
}

/*
 * Lays out one line of a scan history, with the time on the left and the number in a coloured
 * badge on the right. Inputs flow straight into the template; only the time is converted first.
 */
import { ChangeDetectionStrategy, Component, booleanAttribute, computed, input } from '@angular/core';
import { localTime } from '../local-time';
import { BadgeComponent } from './badge.component';
import type { Tone } from './counter.component';

/** One scanned container: when, and its number. Without a time the column stays empty. */
@Component({
  selector: 'app-history-row',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [BadgeComponent],
  template: `<time class="TESK-Mono">{{ time() }}</time>
    <app-badge [tone]="tone()" [leercontainer]="leercontainer()">{{ number() }}</app-badge>`,
  styles: `
    :host {
      display: flex;
      align-items: center;
      justify-content: space-between;
      min-height: 36px;
      padding: 4px 12px;
      border-bottom: 1px solid var(--line);
    }
  `,
})
export class HistoryRowComponent {
  readonly number = input.required<string>();
  /** UTC time of the scan. */
  readonly at = input.required<string | number | Date | null | undefined>();
  /**
   * Passed on to the badge, which requires a tone; the default spares callers from naming one.
   */
  readonly tone = input<Tone>('Gruen');
  readonly leercontainer = input(false, { transform: booleanAttribute });

  /**
   * Only hours and minutes are shown, so scans from different days can't be told apart by this
   * column.
   */
  protected readonly time = computed(() => localTime(this.at(), 'HH:mm'));
}

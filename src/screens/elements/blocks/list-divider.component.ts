/*
 * Renders a title followed by one column for each count, in the order given. A title that is too
 * long is cut with an ellipsis, so that the counts keep their room. The narrower layout takes
 * effect only inside an ancestor that is a CSS query container.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { BadgeComponent } from './badge.component';
import type { Tone } from './counter.component';

export interface DividerCount {
  /** 0 shows a dot, no value nothing. */
  value: number | null | undefined;
  /**
   * Colours the badge alone; the dot for 0 ignores it.
   */
  tone: Tone;
  /** The count of empty containers. */
  leercontainer?: boolean;
}

/** The heading of a list with its counts; it stays at the top while the rows scroll. */
@Component({
  selector: 'app-list-divider',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [BadgeComponent],
  template: `<span class="title">{{ title() }}</span>
    @for (count of counts(); track $index) {
      <span class="Counter-Col">
        @if ((count.value ?? 0) > 0) {
          <app-badge [tone]="count.tone" [leercontainer]="count.leercontainer">{{ count.value }}</app-badge>
        } @else if (count.value === 0) {
          <span class="BadgePlaceholder"></span>
        }
      </span>
    }
    <ng-content />`,
  styles: `
    :host {
      display: flex;
      align-items: center;
      gap: 4px;
      padding: 0 12px;
    }
    .title {
      flex: 1;
      min-width: 0;
      overflow: hidden;
      text-overflow: ellipsis;
      white-space: nowrap;
      font-size: 16px;
      font-weight: 700;
    }
    /* In half a screen's width the counts need the room. */
    @container (width < 250px) {
      :host {
        gap: 2px;
        padding: 0 4px;
      }
      .title {
        font-size: 13px;
      }
    }
  `,
  host: { class: 'TESK-Divider' },
})
export class ListDividerComponent {
  readonly title = input.required<string>();
  /**
   * A count without a value still takes up its column, which keeps the others in line with the
   * rows: 3, 0 and null give a badge, a dot and an empty column. Pass a new array for a change,
   * since a signal input compares by reference.
   */
  readonly counts = input<readonly DividerCount[]>([]);
}

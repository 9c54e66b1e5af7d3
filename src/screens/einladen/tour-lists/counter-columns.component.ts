import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { CounterComponent, type Tone } from '../../elements/blocks/counter.component';

export interface CounterColumn {
  value: number;
  tone: Tone;
  /** White digits. */
  hell?: boolean;
  /** Dirty laundry. */
  schmutz?: boolean;
}

/** Counters side by side; equal ones of all rows stand in columns, a dot where nothing is counted. */
@Component({
  selector: 'app-counter-columns',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [CounterComponent],
  template: `@for (counter of counters(); track $index) {
    <app-counter
      class="Counter-Col"
      zero="dot"
      [value]="counter.value"
      [tone]="counter.tone"
      [hell]="counter.hell"
      [schmutz]="counter.schmutz"
    />
  }`,
  styles: `
    :host {
      display: flex;
      gap: 2px;
      padding: 0 2px;
    }
  `,
})
export class CounterColumnsComponent {
  readonly counters = input.required<readonly CounterColumn[]>();
}

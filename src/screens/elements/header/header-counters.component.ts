import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { CounterComponent, type Tone } from '../blocks/counter.component';

export interface HeaderCounter {
  value: number | null | undefined;
  tone: Tone;
  large?: boolean;
  /** White digits. */
  hell?: boolean;
  /** Dirty laundry. */
  schmutz?: boolean;
  leercontainer?: boolean;
  /** A line sets it, and what follows, apart from the counters before it. */
  apart?: boolean;
}

/** Counters at the end of a title bar (`slot="end"`). Each keeps its place at 0. */
@Component({
  selector: 'app-header-counters',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [CounterComponent],
  template: `@for (counter of counters(); track $index) {
    <app-counter
      [class.apart]="counter.apart"
      [value]="counter.value"
      [tone]="counter.tone"
      [large]="counter.large"
      [hell]="counter.hell"
      [schmutz]="counter.schmutz"
      [leercontainer]="counter.leercontainer"
    />
  }`,
  styles: `
    :host {
      display: flex;
      align-items: center;
      gap: 2px;
      margin-inline-start: 4px;
    }
    .apart {
      margin-inline-start: 2px;
      padding-inline-start: 4px;
      border-inline-start: 1px solid var(--line);
    }
  `,
})
export class HeaderCountersComponent {
  readonly counters = input.required<readonly HeaderCounter[]>();
}

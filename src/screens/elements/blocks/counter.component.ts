import { ChangeDetectionStrategy, Component, booleanAttribute, computed, input } from '@angular/core';

/** What a count means: the colour is the same on every page. */
export type Tone = 'Rot' | 'Orange' | 'Gelb' | 'Hellgruen' | 'Gruen' | 'Grau' | 'Kritisch';

export function toneClass(tone: Tone): string {
  return tone === 'Kritisch' ? 'TESK-Kritisch' : `TESK-${tone}-BG`;
}

/** A number in a coloured box. It keeps its place at 0, as an empty box or as a dot, so that nothing jumps. */
@Component({
  selector: 'app-counter',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `@if (!filled() && zero() === 'dot') {
      <span class="CounterPlaceholder"></span>
    } @else {
      <span [class]="look()" [class.Schmutz]="schmutz()" [class.hell]="hell()">
        @if (filled()) {
          <span>{{ value() }}</span>
        }
      </span>
    }`,
})
export class CounterComponent {
  readonly value = input.required<number | null | undefined>();
  readonly tone = input.required<Tone>();
  /** White digits. */
  readonly hell = input(false, { transform: booleanAttribute });
  readonly large = input(false, { transform: booleanAttribute });
  /** Dirty laundry: a square instead of a circle. */
  readonly schmutz = input(false, { transform: booleanAttribute });
  /** Empty containers: a diamond. */
  readonly leercontainer = input(false, { transform: booleanAttribute });
  readonly zero = input<'box' | 'dot'>('box');

  protected readonly filled = computed(() => (this.value() ?? 0) > 0);
  protected readonly look = computed(() => {
    const shape = this.leercontainer()
      ? 'CounterLeercontainer'
      : this.large()
        ? 'TESK-Counter2'
        : 'TESK-Counter';
    return this.filled() ? `${shape} ${toneClass(this.tone())}` : shape;
  });
}

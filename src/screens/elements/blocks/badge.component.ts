import { ChangeDetectionStrategy, Component, booleanAttribute, input } from '@angular/core';
import { type Tone, toneClass } from './counter.component';

/** A text on a coloured label; one for empty containers has arrow points at both ends. */
@Component({
  selector: 'app-badge',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ng-content />`,
  styles: `
    :host(:not(.TESK-Badge-Leercontainer)) {
      display: inline-block;
      padding: 3px 8px;
      border-radius: 4px;
      font-size: 16px;
      font-weight: 700;
      line-height: 1.2;
    }
  `,
  host: { '[class]': 'toneClass(tone())', '[class.TESK-Badge-Leercontainer]': 'leercontainer()' },
})
export class BadgeComponent {
  readonly tone = input.required<Tone>();
  readonly leercontainer = input(false, { transform: booleanAttribute });

  protected readonly toneClass = toneClass;
}

import { Component, booleanAttribute, input } from '@angular/core';
import { type Tone, toneClass } from './counter.component';

/** A text on a coloured label; one for empty containers has arrow points at both ends. */
@Component({
  selector: 'app-badge',
  template: `<ng-content />`,
  host: { '[class]': 'toneClass(tone())', '[class.TESK-Badge-Leercontainer]': 'leercontainer()' },
})
export class BadgeComponent {
  readonly tone = input.required<Tone>();
  readonly leercontainer = input(false, { transform: booleanAttribute });

  protected readonly toneClass = toneClass;
}

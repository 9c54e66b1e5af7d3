import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { type Tone, toneClass } from './counter.component';

/** Empty containers in two halves of one badge: how many there are, and how many were ordered. */
@Component({
  selector: 'app-leercontainer-count',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<span class="TESK-Badge-Leercontainer-Links" [class]="toneClass(tone())"
      >{{ count() }}&nbsp;</span
    ><span class="TESK-Badge-Leercontainer-Rechts TESK-Grau-BG">&nbsp;{{ ordered() }}</span>`,
  styles: `
    :host {
      display: inline-flex;
    }
  `,
})
export class LeercontainerCountComponent {
  readonly count = input.required<number>();
  readonly ordered = input.required<number>();
  readonly tone = input<Tone>('Gruen');

  protected readonly toneClass = toneClass;
}

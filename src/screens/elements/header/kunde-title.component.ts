import { Component, input } from '@angular/core';
import type { Kunde } from '../../../contract/records';

/** The customer whose containers a page shows: his name and his two numbers. */
@Component({
  selector: 'app-kunde-title',
  template: `<div class="TESK-H1 TESK-No-Wrap">{{ kunde()?.kunde_bezeichnung }}</div>
    <div class="TESK-H2 TESK-No-Wrap">
      {{ kunde()?.kunden_nummer }} | {{ kunde()?.kunde_interne_nummer }}
    </div>`,
})
export class KundeTitleComponent {
  readonly kunde = input.required<Partial<Kunde> | null | undefined>();
}

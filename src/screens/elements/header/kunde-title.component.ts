import { Component, input } from '@angular/core';
import type { Kunde } from '../../../contract/records';

/**
 * The customer whose containers a page shows: his name, his two numbers, and behind them what stands between the tags.
 * The counters beside it leave little room, and his name needs a line of its own.
 */
@Component({
  selector: 'app-kunde-title',
  template: `<div class="TESK-H1 TESK-No-Wrap">{{ kunde()?.kunde_bezeichnung }}</div>
    <div class="line">
      <span class="TESK-H2 TESK-No-Wrap"
        >{{ kunde()?.kunden_nummer }} | {{ kunde()?.kunde_interne_nummer }}</span
      >
      <ng-content />
    </div>`,
  styles: `
    .line {
      display: flex;
      align-items: center;
      gap: 6px;
      font-size: 12px;
    }
  `,
})
export class KundeTitleComponent {
  readonly kunde = input.required<Partial<Omit<Kunde, 'kunde_id'>> | null | undefined>();
}

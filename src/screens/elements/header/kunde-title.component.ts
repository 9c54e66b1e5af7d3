import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import type { Kunde } from '../../../contract/records';

/**
 * The customer whose containers a page shows: his name, behind it what stands between the tags, and his two numbers. The
 * counters beside it leave little room on a small phone: his name then has a line of its own.
 */
@Component({
  selector: 'app-kunde-title',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<div class="TESK-H1 TESK-No-Wrap">{{ kunde()?.kunde_bezeichnung }}</div>
    <ng-content />
    <div class="TESK-H2 TESK-No-Wrap">
      {{ kunde()?.kunden_nummer }} | {{ kunde()?.kunde_interne_nummer }}
    </div>`,
  styles: `
    :host {
      display: flex;
      flex-wrap: wrap;
      align-items: center;
      gap: 0 6px;
      font-size: 12px;
    }
    .TESK-H1 {
      flex: 1 1 8em;
    }
    .TESK-H2 {
      flex: 1 1 3em;
    }
  `,
})
export class KundeTitleComponent {
  readonly kunde = input.required<Partial<Omit<Kunde, 'kunde_id'>> | null | undefined>();
}

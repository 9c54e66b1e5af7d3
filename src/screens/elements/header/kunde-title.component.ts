import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import type { Kunde } from '../../../contract/records';

/**
 * The customer whose containers a page shows: his name, behind it what stands between the tags, and below them his two
 * numbers. The counters beside it leave little room.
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
      /* Too wide for the name's line, and with room for a storage place that had to leave it. */
      flex: 1 1 calc(100% - 9em);
    }
  `,
})
export class KundeTitleComponent {
  readonly kunde = input.required<Partial<Omit<Kunde, 'kunde_id'>> | null | undefined>();
}

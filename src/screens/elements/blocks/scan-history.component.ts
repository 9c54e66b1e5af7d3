/*
 * Lists scanned containers under a divider that carries a title and counts. The whole content
 * arrives as one `HistoryView`, which the template spreads over the divider and one row per entry;
 * nothing is sorted, filtered or counted here, so entries appear in the order given.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import type { Tone } from './counter.component';
import { HistoryRowComponent } from './history-row.component';
import { type DividerCount, ListDividerComponent } from './list-divider.component';

export interface HistoryEntry {
  /**
   * Also the key by which the list tracks its rows, so it has to be unique within one view.
   */
  number: string;
  /** UTC time of the scan. */
  at: string | null | undefined;
  tone: Tone;
  leercontainer?: boolean;
}

export interface HistoryView {
  title: string;
  /**
   * Passed to the divider as they are; they aren't derived from `entries`, so whoever builds the
   * view keeps the two in step.
   */
  counts: readonly DividerCount[];
  entries: readonly HistoryEntry[];
}

/** Scanned containers below their heading. */
@Component({
  selector: 'app-scan-history',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [HistoryRowComponent, ListDividerComponent],
  template: `<app-list-divider [title]="view().title" [counts]="view().counts" />
    @for (entry of view().entries; track entry.number) {
      <app-history-row
        [number]="entry.number"
        [at]="entry.at"
        [tone]="entry.tone"
        [leercontainer]="entry.leercontainer"
      />
    }`,
  styles: `
    :host {
      display: block;
      container-type: inline-size;
    }
  `,
})
export class ScanHistoryComponent {
  readonly view = input.required<HistoryView>();
}

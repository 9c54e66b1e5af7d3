/*
 * Renders the panel class held by TestingService under its name.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { NgComponentOutlet } from '@angular/common';
import { TestingService } from './testing.service';

/** Shows the test panel that the last screen brought along. */
@Component({
  selector: 'app-testing',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [NgComponentOutlet],
  template: `
    <p>{{ panel()?.name ?? 'TestingComponent' }}</p>
    <ng-container [ngComponentOutlet]="panel()" />
  `,
})
export class TestingComponent {
  /**
   * The subject hands over its current value at once, so a panel published before this component
   * existed appears too. While it is null, the outlet stays empty.
   */
  protected readonly panel = toSignal(inject(TestingService).testComponentInstance$, { initialValue: null });
}

import { ChangeDetectionStrategy, Component, input, linkedSignal } from '@angular/core';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { TextComponent } from '../text/text.component';
import { PictureComponent } from './picture.component';

/**
 * The body of a dialog that offers a list. Between the tags stand its rows and, with the attribute `failure`, what is
 * shown when they can't be loaded. Spinner and failure have a place of their own: a request that fails is sent again
 * every few seconds, and if the rows moved each time, a glove on its way would hit the wrong one.
 */
@Component({
  selector: 'app-choice-list',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [IonSpinner, PictureComponent, TextComponent],
  template: `<div class="spinner">
      @if (loading()) {
        <ion-spinner name="lines-small" />
      }
    </div>
    @if (troubled()) {
      <div [style.visibility]="failed() ? 'visible' : 'hidden'"><ng-content select="[failure]" /></div>
    }
    <ng-content />
    @if (hint(); as hint) {
      <app-picture class="arrow" name="ios-arrow-round-down" />
      <app-text class="TESK-M5" [key]="hint" />
    }`,
  styles: `
    :host {
      display: flex;
      flex: 1;
      flex-direction: column;
      align-items: center;
      gap: 12px;
      width: 100%;
    }
    .spinner {
      height: 28px;
      /* Beside the close button. */
      margin-top: -24px;
    }
    .arrow {
      font-size: 32px;
    }
  `,
})
export class ChoiceListComponent {
  readonly loading = input.required<boolean>();
  readonly failed = input.required<boolean>();
  /** Tells that the list can be pulled. */
  readonly hint = input<string>();

  /** From the first failure until an answer. */
  protected readonly troubled = linkedSignal<{ failed: boolean; loading: boolean }, boolean>({
    source: () => ({ failed: this.failed(), loading: this.loading() }),
    computation: ({ failed, loading }, before) => failed || (loading && !!before?.value),
  });
}

import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { TextKeyComponent } from '../text/text-key.component';
import { TextComponent } from '../text/text.component';
import type { TextRef } from '../text/texts';
import { PictureComponent } from './picture.component';

export interface PanelView {
  /** Something is on its way. */
  spinner?: boolean;
  /** So is all of this: a spinner stands in its place, which stays free for it. */
  pending?: boolean;
  icon?: string;
  headline?: TextRef;
  label?: TextRef;
  /** The key lines below the label, where they are not just its own. */
  keyLines?: readonly string[];
  /** Below the label, as errors. */
  errors?: readonly TextRef[];
}

/** What a page has to say, in the middle of it: picture, headline, label. Its buttons stand between the tags. */
@Component({
  selector: 'app-panel',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [IonSpinner, PictureComponent, TextComponent, TextKeyComponent],
  template: `@if (view().spinner || view().pending) {
      <ion-spinner name="lines-small" />
    }
    @if (view().icon; as icon) {
      <app-picture class="TESK-Icon-Big" [name]="icon" />
    }
    @if (view().headline; as headline) {
      <app-text class="TESK-M1" role="heading" aria-level="1" [key]="headline" />
    }
    @if (view().label; as label) {
      <app-text class="TESK-M2" [key]="label" [keyLine]="!view().keyLines" />
    }
    @for (key of view().keyLines; track key) {
      <app-text-key [key]="key" />
    }
    @for (error of view().errors; track error) {
      <app-text class="TESK-M2 error" role="alert" [key]="error" />
    }
    <ng-content />`,
  styles: `
    :host {
      display: flex;
      flex-direction: column;
      align-items: center;
      gap: 12px;
      text-align: center;
    }
    :host(.pending) {
      position: relative;
      visibility: hidden;
    }
    :host(.pending) ion-spinner {
      position: absolute;
      top: 16px;
      visibility: visible;
    }
    .error {
      color: var(--error);
    }
  `,
  host: { class: 'panel', '[class.pending]': 'view().pending' },
})
export class PanelComponent {
  readonly view = input.required<PanelView>();
}

/*
 * Wraps an Ionic button that fills the width of its parent and passes a click on as pressed.
 * Ionic's fixed height and single line are overridden, so the button grows with its content, and
 * the span stacks the projected lines in a column beside the picture.
 */
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { PictureComponent } from './picture.component';

/** A button across the whole width, for a choice: a picture, and beside it the lines that stand between the tags. */
@Component({
  selector: 'app-block-button',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [IonButton, PictureComponent],
  template: `<ion-button
    class="TESK-Block-Button"
    expand="block"
    [disabled]="disabled()"
    (click)="pressed.emit()"
  >
    <app-picture slot="start" [name]="icon()" />
    <span><ng-content /></span>
  </ion-button>`,
  styles: `
    :host {
      display: block;
      width: 100%;
    }
    ion-button {
      --padding-start: 12px;
      --padding-end: 12px;
      --padding-top: 4px;
      --padding-bottom: 4px;
      height: auto;
      margin: 0;
      line-height: 1.2;
      white-space: normal;
    }
    app-picture {
      margin-inline-end: 8px;
      font-size: 28px;
    }
    span {
      display: flex;
      flex: 1;
      flex-direction: column;
    }
  `,
})
export class BlockButtonComponent {
  /**
   * Required, because the template draws the picture without a check for a missing name.
   */
  readonly icon = input.required<string>();
  readonly disabled = input(false);
  /**
   * Carries no value; the parent has to know which choice this button stands for.
   */
  readonly pressed = output();
}

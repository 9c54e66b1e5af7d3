import { Component, input, output } from '@angular/core';
import { IonButton } from '@ionic/angular';
import { TextKeyComponent } from '../text/text-key.component';
import { TextComponent } from '../text/text.component';
import type { TextRef } from '../text/texts';

/** The family's outlined button with rounded ends; its caption's key line stands below it. */
@Component({
  selector: 'app-action-button',
  imports: [IonButton, TextComponent, TextKeyComponent],
  template: `<ion-button fill="outline" shape="round" [disabled]="disabled()" (click)="pressed.emit()">
      <app-text [key]="key()" [keyLine]="false" />
    </ion-button>
    <app-text-key [key]="key()" />`,
  styles: `
    :host {
      display: block;
      text-align: center;
    }
    ion-button {
      min-width: 128px;
      min-height: var(--touch);
      margin: 8px 4px;
      font-size: 16px;
      line-height: 1.2;
      letter-spacing: 0;
      text-transform: none;
      white-space: normal;
    }
  `,
})
export class ActionButtonComponent {
  readonly key = input.required<TextRef>();
  readonly disabled = input(false);
  readonly pressed = output();
}

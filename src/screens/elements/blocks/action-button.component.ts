import { ChangeDetectionStrategy, Component, booleanAttribute, input, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { TextKeyComponent } from '../text/text-key.component';
import { TextComponent } from '../text/text.component';
import type { TextRef } from '../text/texts';
import { PictureComponent } from './picture.component';

/**
 * The family's outlined button with rounded ends. Its caption is a text of the dictionary, whose key line stands
 * below the button, or what stands between the tags.
 */
@Component({
  selector: 'app-action-button',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [IonButton, PictureComponent, TextComponent, TextKeyComponent],
  template: `<ion-button fill="outline" shape="round" [disabled]="disabled()" (click)="pressed.emit()">
      @if (icon(); as name) {
        <app-picture [name]="name" />
      }
      @if (key(); as key) {
        <app-text [key]="key" [keyLine]="false" />
      }
      <ng-content />
    </ion-button>
    @if (key(); as key) {
      <app-text-key [key]="key" />
    }`,
  styleUrl: './action-button.component.css',
  host: { '[class.wide]': 'wide()' },
})
export class ActionButtonComponent {
  readonly key = input<TextRef>();
  readonly icon = input<string>();
  readonly disabled = input(false);
  /** One of several below each other: all as wide as the page, and easy to hit. */
  readonly wide = input(false, { transform: booleanAttribute });
  readonly pressed = output();
}

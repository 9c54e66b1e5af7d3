import { Component, computed, input } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';

/**
 * A picture by its file name below "assets/tesk/icons/" ("lkw.svg"), or an icon by its name in `icons.ts`
 * ("ios-alert"). It takes the colour of the text around it; what it shows the text beside it has to say as well.
 */
@Component({
  selector: 'app-picture',
  imports: [IonIcon],
  template: `<ion-icon aria-hidden="true" [src]="src()" [name]="src() ? undefined : name()" />`,
  styles: `
    :host {
      display: inline-flex;
    }
  `,
})
export class PictureComponent {
  readonly name = input.required<string>();

  protected readonly src = computed(() =>
    this.name().endsWith('.svg') ? `./assets/tesk/icons/${this.name()}` : undefined,
  );
}

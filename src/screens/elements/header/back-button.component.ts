import { Component, inject, output } from '@angular/core';
import { PictureComponent } from '../blocks/picture.component';
import { Names } from '../text/names';

/** The arrow at the start of a title bar (`slot="start"`); the page says where it leads. */
@Component({
  selector: 'app-back-button',
  imports: [PictureComponent],
  template: `<button
    type="button"
    class="TESK-Header-Button"
    [attr.aria-label]="names().back"
    (click)="pressed.emit()"
  >
    <app-picture name="arrow-back" />
  </button>`,
})
export class BackButtonComponent {
  readonly pressed = output();

  protected readonly names = inject(Names).current;
}

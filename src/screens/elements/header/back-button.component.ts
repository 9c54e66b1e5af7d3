/*
 * Draws an arrow button whose tap calls `navigation.leave()`, so the target is decided by
 * `Navigation` and not by the page that places the button.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { Navigation } from '../../../state/navigation';
import { PictureComponent } from '../blocks/picture.component';
import { Names } from '../text/names';

/** The arrow at the start of a title bar (`slot="start"`). */
@Component({
  selector: 'app-back-button',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [PictureComponent],
  template: `<button
    type="button"
    class="TESK-Header-Button"
    [attr.aria-label]="names().back"
    (click)="navigation.leave()"
  >
    <app-picture name="arrow-back" />
  </button>`,
})
export class BackButtonComponent {
  protected readonly navigation = inject(Navigation);
  /**
   * Gives the button its only spoken name, since `app-picture` is hidden from screen readers.
   */
  protected readonly names = inject(Names).current;
}

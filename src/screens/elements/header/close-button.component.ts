/*
 * Draws a round button that leaves the current page through `navigation.leave()` and dispatches
 * nothing. It is positioned absolutely, so the header around it has to be its positioned ancestor.
 * Its offset of -24px is half its height of 48px, which centres it on the header's lower edge;
 * whoever changes one has to change the other.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { PictureComponent } from '../blocks/picture.component';
import { Navigation } from '../../../state/navigation';
import { Names } from '../text/names';

/** Closes a dialog; hangs on the lower edge of its `ion-header`, as the header's last element. */
@Component({
  selector: 'app-close-button',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [PictureComponent],
  template: `<button type="button" [attr.aria-label]="names().close" (click)="navigation.leave()">
    <app-picture name="close" />
  </button>`,
  styles: `
    :host {
      position: absolute;
      /* Beside the badge that shows the line to the back end. */
      right: 32px;
      bottom: -24px;
      z-index: 20;
    }
    button {
      display: grid;
      place-items: center;
      width: 48px;
      height: 48px;
      border: 2px solid var(--on-dark);
      border-radius: 50%;
      background: var(--ion-color-primary);
      box-shadow: 0 2px 6px rgb(0 0 0 / 50%);
      color: var(--on-dark);
      font-size: 28px;
    }
  `,
  host: { class: 'close-button' },
})
export class CloseButtonComponent {
  protected readonly navigation = inject(Navigation);
  /**
   * The cross is hidden from screen readers, so the label taken from here is all they announce.
   */
  protected readonly names = inject(Names).current;
}

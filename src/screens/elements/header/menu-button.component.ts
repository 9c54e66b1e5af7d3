/*
 * Draws a title bar button that hands each tap to `SideMenu`. That service first waits until the
 * menu is loaded, then toggles it, or calls `askAgain()` if loading failed.
 */
import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { SideMenu } from './side-menu';
import { PictureComponent } from '../blocks/picture.component';
import { Names } from '../text/names';

/** Opens and closes the side menu; stands with `slot="start"` in a title bar. */
@Component({
  selector: 'app-menu-button',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [PictureComponent],
  template: `<button
    type="button"
    class="TESK-Header-Button"
    [attr.aria-label]="names().menu"
    (click)="menu.toggle()"
  >
    <app-picture [name]="icon()" />
  </button>`,
})
export class MenuButtonComponent {
  /**
   * "menu" is among the first screen's own drawings; a name outside those has to be registered in
   * `icons.ts`.
   */
  readonly icon = input('menu');

  protected readonly menu = inject(SideMenu);
  protected readonly names = inject(Names).current;
}

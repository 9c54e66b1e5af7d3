import { Injectable, inject } from '@angular/core';
import { MenuController } from '@ionic/angular/menu-controller';
import { askAgain } from '../../../device/app-files';

/** The side menu is loaded after the first screen. A tap that is quicker opens it as soon as it stands. */
@Injectable({ providedIn: 'root' })
export class SideMenu {
  private readonly menus = inject(MenuController);
  private standing?: Promise<void>;

  /** Loads it and puts it into the frame. */
  place!: () => Promise<void>;

  /** Tells whether it stands. */
  stand(): Promise<boolean> {
    this.standing ??= this.place();
    return this.standing.then(
      () => true,
      (error) => {
        console.error('SideMenu:: it could not be loaded.', error);
        this.standing = undefined;
        return false;
      },
    );
  }

  async toggle(): Promise<void> {
    if (await this.stand()) await this.menus.toggle('content-menu');
    else await askAgain();
  }
}

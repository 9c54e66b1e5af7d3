import { Injectable, inject } from '@angular/core';
import { MenuController } from '@ionic/angular/menu-controller';

/** The side menu is loaded after the first screen. A tap that is quicker opens it as soon as it stands. */
@Injectable({ providedIn: 'root' })
export class SideMenu {
  private readonly menus = inject(MenuController);
  private stands!: () => void;
  private readonly standing = new Promise<void>((resolve) => (this.stands = resolve));

  placed(): void {
    this.stands();
  }

  async toggle(): Promise<void> {
    await this.standing;
    await this.menus.toggle('content-menu');
  }
}

import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { AuthLogoutAction } from '../../../session/auth';
import { AppInitAction } from '../../../state/actions';
import { PictureComponent } from '../../elements/blocks/picture.component';
import { DialogFrameComponent } from '../../elements/dialog/dialog-frame.component';
import { DialogPage } from '../../elements/dialog/dialog-page';
import type { DialogView } from '../../elements/dialog/dialog-view';
import { registerIcons } from '../../elements/icons';
import { TextComponent } from '../../elements/text/text.component';

/**
 * Stands in the way of a user without rights until the rights are there. It never leads on by itself: the
 * reactions to a loaded access record do.
 */
@Component({
  selector: 'app-keine-benutzerrechte-dialog',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [DialogFrameComponent, PictureComponent, TextComponent],
  hostDirectives: [DialogPage],
  template: `<app-dialog-frame [view]="view">
    <app-picture class="TESK-Icon-HalfBig" name="ios-arrow-round-down" />
    <app-text class="TESK-M5" key="Dialog_Benutzerrechte_Lbl_ZiehenZumAktualisieren" />
  </app-dialog-frame>`,
})
export class KeineBenutzerrechteDialogComponent {
  private readonly store = inject<Store<object>>(Store);

  protected readonly view: DialogView = {
    titles: ['Dialog_Benutzerrechte_Titel', 'Dialog_Benutzerrechte_Titel2'],
    headline: 'Dialog_Benutzerrechte_HL_DuMusstFahrerSein',
    label: 'Dialog_Benutzerrechte_Lbl_DuMusstFahrerSein',
    refresh: [AppInitAction()],
    refreshKeepsQueries: true,
    buttons: [
      { text: 'Dialog_Benutzerrechte_Btn_Abmelden', run: () => this.store.dispatch(AuthLogoutAction()) },
    ],
  };

  constructor() {
    // No screen module stands around this page.
    registerIcons();
  }
}

/*
 * Shows a fixed dialog saying that containers are still to be unloaded. It reads no state and
 * dispatches nothing; its single button has a text and no action.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { DialogFrameComponent } from '../../elements/dialog/dialog-frame.component';
import { DialogPage } from '../../elements/dialog/dialog-page';
import { type DialogView, dialogTexts } from '../../elements/dialog/dialog-view';

@Component({
  selector: 'app-noch-nicht-alle-container-ausgeladen-page',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [DialogFrameComponent],
  hostDirectives: [DialogPage],
  template: `<app-dialog-frame [view]="view" />`,
})
export class NochNichtAlleContainerAusgeladenPageComponent {
  /**
   * A plain object, so the template reads `view` without calling it as a signal.
   */
  protected readonly view: DialogView = {
    ...dialogTexts('NochNichtAlleContainerAusgeladen'),
    headerIcon: 'checkmark-circle',
    icon: 'container_sauber.svg',
    fadesIn: true,
    buttons: [{ text: 'Dialog_NochNichtAlleContainerAusgeladen_Btn_Zurueck' }],
  };
}

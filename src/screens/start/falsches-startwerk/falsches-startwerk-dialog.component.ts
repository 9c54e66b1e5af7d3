/*
 * Shows a fixed message with an icon, a headline, a label and one button, drawn by the shared
 * dialog frame. It reads nothing from the store and dispatches nothing.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { DialogFrameComponent } from '../../elements/dialog/dialog-frame.component';
import { DialogPage } from '../../elements/dialog/dialog-page';
import type { DialogView } from '../../elements/dialog/dialog-view';

@Component({
  selector: 'app-falsches-startwerk-dialog',
  changeDetection: ChangeDetectionStrategy.OnPush,
  hostDirectives: [DialogPage],
  imports: [DialogFrameComponent],
  template: `<app-dialog-frame [view]="view" />`,
})
export class FalschesStartwerkDialogComponent {
  /**
   * A plain object is enough, as nothing in it changes while the dialog stands. Its button brings
   * no run function of its own.
   */
  protected readonly view: DialogView = {
    titles: ['Dialog_FalschesStartwerk_Titel'],
    icon: 'no_tour.svg',
    headline: 'Dialog_FalschesStartwerk_HL_FalschesStartwerkAusgewaehlt',
    label: 'Dialog_FalschesStartwerk_Lbl_FalschesStartwerkAusgewaehlt',
    buttons: [{ text: 'Dialog_FalschesStartwerk_Btn_Zurueck' }],
    refresh: null,
  };
}

/*
 * Shows a fixed message with one button through the shared dialog frame, without any store or
 * navigation of its own.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { DialogFrameComponent } from '../../elements/dialog/dialog-frame.component';
import { DialogPage } from '../../elements/dialog/dialog-page';
import type { DialogView } from '../../elements/dialog/dialog-view';

@Component({
  selector: 'app-keine-tour-dialog',
  changeDetection: ChangeDetectionStrategy.OnPush,
  hostDirectives: [DialogPage],
  imports: [DialogFrameComponent],
  template: `<app-dialog-frame [view]="view" />`,
})
export class KeineTourDialogComponent {
  /**
   * The null refresh fits a dialog that loads nothing; the pages with lists name their load action
   * there.
   */
  protected readonly view: DialogView = {
    titles: ['Dialog_KeineTour_Titel'],
    icon: 'no_tour.svg',
    headline: 'Dialog_KeineTour_HL_KeineTourAusgewaehlt',
    label: 'Dialog_KeineTour_Lbl_KeineTourAusgewaehlt',
    buttons: [{ text: 'Dialog_KeineTour_Btn_Zurueck' }],
    refresh: null,
  };
}

/*
 * Shows a fixed dialog for a wrong destination plant. Nothing in it depends on the store, so the
 * view is a plain object and no signal. One button has just a text; the other runs a method of
 * this class, which answers with an error signal and a notice and leaves the tour unchanged.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { FeedbackService } from '../../../device/feedback';
import { NotifyInfoAction, notice } from '../../../state/notify';
import { DialogFrameComponent } from '../../elements/dialog/dialog-frame.component';
import { DialogPage } from '../../elements/dialog/dialog-page';
import { type DialogView, dialogTexts } from '../../elements/dialog/dialog-view';
import { Texts } from '../../elements/text/texts';

@Component({
  selector: 'app-falsches-zielwerk-page',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [DialogFrameComponent],
  hostDirectives: [DialogPage],
  template: `<app-dialog-frame [view]="view" />`,
})
export class FalschesZielwerkPageComponent {
  private readonly feedback = inject(FeedbackService);
  private readonly store = inject<Store<object>>(Store);
  private readonly texts = inject(Texts);

  /**
   * The arrow function keeps `this` and delays the call until the button is pressed.
   */
  protected readonly view: DialogView = {
    ...dialogTexts('FalschesZielwerk'),
    icon: 'ios-warning',
    buttons: [
      { text: 'Dialog_FalschesZielwerk_Btn_NochmalScannen' },
      { text: 'Dialog_FalschesZielwerk_Btn_ZielUebernehmen', run: () => this.zielFuerDieseTourHinterlegen() },
    ],
  };

  /** The back end knows no command that changes where a tour ends. */
  private zielFuerDieseTourHinterlegen(): void {
    this.feedback.fehler();
    // Looked up at the press, not when the page is made.
    const message = this.texts.text('Dialog_FalschesZielwerk_Lbl_ZielUebernehmenNichtMoeglich');
    this.store.dispatch(NotifyInfoAction(notice(message)));
  }
}

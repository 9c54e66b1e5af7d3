/*
 * Lets the driver choose a number of remaining containers and sends it when he finishes the stop.
 * The button in the template opens a number wheel through selectNumber, the choice lands in
 * restContainer, and view is computed from that signal. The finish button therefore carries an
 * action with the number shown at that time.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { takeUntil } from 'rxjs';
import { NumberWheel } from '../../../device/number-wheel/number-wheel';
import { ShuttleSauberUnterwegsBeimKundenFertigAction } from '../../../state/actions';
import { ActionButtonComponent } from '../../elements/blocks/action-button.component';
import { DialogFrameComponent } from '../../elements/dialog/dialog-frame.component';
import { DialogPage } from '../../elements/dialog/dialog-page';
import type { DialogView } from '../../elements/dialog/dialog-view';
import { TextKeyComponent } from '../../elements/text/text-key.component';
import { TextComponent } from '../../elements/text/text.component';

/**
 * 31 entries give '0' to '30'. They are strings because the wheel is handed text, including the
 * chosen value.
 */
const values = Array.from({ length: 31 }, (_, count) => String(count));

/** Ends the stop at a customer; the driver tells how much dirty laundry he has to leave there. */
@Component({
  selector: 'app-beim-kunden-fertig-page',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [ActionButtonComponent, DialogFrameComponent, TextComponent, TextKeyComponent],
  hostDirectives: [DialogPage],
  host: { '(ionViewWillEnter)': 'restContainer.set(0)' },
  template: `<app-dialog-frame [view]="view()">
    <div class="count">
      <app-text key="Dialog_BeimKundenFertig_Lbl_AnzahlRestContainer" [keyLine]="false" />
      <app-action-button (pressed)="selectNumber()">{{ restContainer() }}</app-action-button>
    </div>
    <app-text-key key="Dialog_BeimKundenFertig_Lbl_AnzahlRestContainer" />
  </app-dialog-frame>`,
  styles: `
    .count {
      display: flex;
      align-items: center;
      justify-content: center;
      gap: 8px;
    }
  `,
})
export class BeimKundenFertigPageComponent {
  private readonly dialog = inject(DialogPage);
  private readonly wheel = inject(NumberWheel);

  /**
   * Set back to 0 on each ionViewWillEnter. Ionic can keep a page alive between visits, and the
   * number from one customer would otherwise still stand at the next.
   */
  protected readonly restContainer = signal(0);

  /**
   * The action is created along with the view and not on the press. Choosing 4 changes
   * restContainer, which yields a new view whose finish button holds an action with 4.
   */
  protected readonly view = computed<DialogView>(() => ({
    headerIcon: 'checkmark-circle',
    titles: ['Dialog_BeimKundenFertig_Titel', 'Dialog_BeimKundenFertig_Titel2'],
    icon: 'lkw_rein.svg',
    headline: 'Dialog_BeimKundenFertig_HL',
    label: 'Dialog_BeimKundenFertig_Lbl_RestContainer',
    buttons: [
      { text: 'Dialog_BeimKundenFertig_Btn_Zurueck' },
      {
        text: 'Dialog_BeimKundenFertig_Btn_Fertig',
        actions: [ShuttleSauberUnterwegsBeimKundenFertigAction(this.restContainer())],
        back: 'never',
      },
    ],
  }));

  /**
   * Opens the wheel on the current number and turns the answer back from text: '3' is stored as 3.
   * Once the page is left, a late answer is ignored.
   */
  protected selectNumber(): void {
    this.wheel
      .choose({
        title: 'Rest-Container',
        values,
        chosen: String(this.restContainer()),
        ok: 'Ok',
        cancel: 'Abbrechen',
      })
      .pipe(takeUntil(this.dialog.left$))
      .subscribe((chosen) => this.restContainer.set(Number(chosen)));
  }
}

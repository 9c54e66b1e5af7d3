import { Component, computed, inject, input } from '@angular/core';
import { IonContent, IonFooter, IonHeader, IonIcon, IonToolbar } from '@ionic/angular';
import { ActionButtonComponent } from '../blocks/action-button.component';
import { RefresherComponent } from '../blocks/refresher.component';
import { ScanButtonComponent } from '../scan/scan-button.component';
import { ScanPage } from '../scan/scan-page';
import { ScannerBandComponent } from '../scan/scanner-band.component';
import { TextComponent } from '../text/text.component';
import { type DialogButton, type DialogView } from './dialog-view';
import { DialogPage } from './dialog-page';

/**
 * The page of a dialog, drawn from its description. What the description can't say stands between the frame's tags:
 * in the body below the label, or with `header` or `footer` as attribute, there.
 */
@Component({
  selector: 'app-dialog-frame',
  imports: [
    ActionButtonComponent,
    IonContent,
    IonFooter,
    IonHeader,
    IonIcon,
    IonToolbar,
    RefresherComponent,
    ScanButtonComponent,
    ScannerBandComponent,
    TextComponent,
  ],
  templateUrl: './dialog-frame.component.html',
  styleUrl: './dialog-frame.component.css',
})
export class DialogFrameComponent {
  readonly view = input.required<DialogView>();
  /** False for a dialog without pull-to-refresh, or with one of its own. */
  readonly refresher = input(true);

  private readonly dialog = inject(DialogPage);

  /** A dialog that scans gets the scanner's elements as well. */
  protected readonly scans = inject(ScanPage, { optional: true });

  protected readonly icon = computed(() => {
    const icon = this.view().icon;
    return icon?.endsWith('.svg') ? { src: `./assets/tesk/icons/${icon}` } : { name: icon };
  });

  protected press(button: DialogButton): unknown {
    if (button.run) return button.run();
    return button.actions ? this.dialog.finish(...button.actions) : this.dialog.abbrechen();
  }
}

import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { AppDatenRefreshAction } from '../../../state/actions';
import { ActionButtonComponent } from '../blocks/action-button.component';
import { PanelComponent } from '../blocks/panel.component';
import { PictureComponent } from '../blocks/picture.component';
import { RefresherComponent } from '../blocks/refresher.component';
import { CloseButtonComponent } from '../header/close-button.component';
import { ScanButtonComponent } from '../scan/scan-button.component';
import { ScanPage } from '../scan/scan-page';
import { ScannerBandComponent } from '../scan/scanner-band.component';
import { TextComponent } from '../text/text.component';
import { DialogPage } from './dialog-page';
import type { DialogView } from './dialog-view';

/**
 * The page of a dialog, drawn from its description. What the description can't say stands between the frame's tags:
 * in the body below the label, in header or footer with that attribute, or with `slot="start"` before the titles.
 */
@Component({
  selector: 'app-dialog-frame',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    ActionButtonComponent,
    IonContent,
    IonFooter,
    IonHeader,
    IonToolbar,
    CloseButtonComponent,
    PanelComponent,
    PictureComponent,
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
  /** After a pull-to-refresh has dispatched its actions. */
  readonly refreshed = output();

  protected readonly dialog = inject(DialogPage);

  /** A dialog that scans gets the scanner's elements as well. */
  protected readonly scans = inject(ScanPage, { optional: true });
  protected readonly scanButton = computed(() => !!this.scans && (this.view().scanButton ?? true));
  protected readonly headerIcon = computed(() => {
    const { headerIcon } = this.view();
    return headerIcon === undefined ? 'ios-alert' : headerIcon;
  });
  protected readonly refresh = computed(() => {
    const { refresh } = this.view();
    return refresh === undefined ? [AppDatenRefreshAction()] : refresh;
  });
}

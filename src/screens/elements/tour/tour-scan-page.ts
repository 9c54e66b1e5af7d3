import { Directive, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { ContainerScanUiAction, QrCodeScanUiAction } from '../../../state/actions';
import { ScanPage } from '../scan/scan-page';
import { CoveredPage } from './covered-page';

/**
 * A page whose scans belong to the tour: the store decides what each of them means. In its page's `hostDirectives` it
 * stands for `ScanPage` and `CoveredPage` as well, and `app-tour-frame` draws such a page.
 */
@Directive({ hostDirectives: [ScanPage, CoveredPage] })
export class TourScanPage {
  constructor() {
    const store = inject<Store<object>>(Store);
    inject(ScanPage).serve({
      onBarcode: (payload) => store.dispatch(ContainerScanUiAction({ payload })),
      onQrCode: (payload) => store.dispatch(QrCodeScanUiAction({ payload })),
    });
  }
}

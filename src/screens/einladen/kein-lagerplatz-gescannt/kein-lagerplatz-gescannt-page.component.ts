/*
 * Asks for the scan of a storage place that some action had to wait for, and then carries on with
 * that action. The route brings the action's name as next_action. A scan is only dispatched; the
 * page moves on when the store holds a place with an id, which turns the view from asking into a
 * single button. What that button does comes from carryOn.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { Store } from '@ngrx/store';
import { type LagerplatzScan, QrCodeTypes } from '../../../contract/codes';
import { QrCodeScanUiAction, type ReplayableActionName, replayableActions } from '../../../state/actions';
import { getLagerplatz } from '../../../state/selectors';
import { DialogFrameComponent } from '../../elements/dialog/dialog-frame.component';
import type { ButtonDeed, DialogView } from '../../elements/dialog/dialog-view';
import { CodeScanDialog } from '../../elements/scan/code-scan-dialog';
import { lagerplatzSamples } from '../../elements/scan/lagerplatz-samples';
import { ScanSimulatorComponent } from '../../elements/scan/scan-simulator.component';
import { CoveredPage, PAGE_COVER, untilHeld } from '../../elements/tour/covered-page';

/**
 * Serves both as a value to compare with and as a type in carryOn, so the two can't drift apart.
 */
const endOfLoading = 'ShuttleSauberTourEinladenFertigAction';

/** Carries on with what had to wait for a storage place. The end of loading the driver confirms anew. */
function carryOn(postponed: string): ButtonDeed {
  if (postponed === endOfLoading) return { to: 'saubere-waesche/dialoge/alles-eingeladen' };
  // The name comes from the route and may be anything. Object.hasOwn ignores inherited names such
  // as 'toString', and for an unknown name the button dispatches nothing and just leads to the
  // tour.
  const known = Object.hasOwn(replayableActions, postponed);
  // The cast holds only where known is true, which is why the map is read behind that test. The
  // end of loading has returned above, and the others are called without arguments.
  const name = postponed as Exclude<ReplayableActionName, typeof endOfLoading>;
  // A refusal that they open must not lead back here, where the driver would be asked for the same scan again.
  return { actions: known ? [replayableActions[name]()] : [], to: 'saubere-waesche/tour', back: 'before' };
}

@Component({
  selector: 'app-kein-lagerplatz-gescannt-page',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [DialogFrameComponent, ScanSimulatorComponent],
  hostDirectives: [CodeScanDialog, CoveredPage],
  providers: [{ provide: PAGE_COVER, useValue: untilHeld }],
  template: `<app-dialog-frame [view]="view()">
    @if (!scanned() && !isOnItsWay()) {
      <app-scan-simulator [samples]="samples" />
    }
  </app-dialog-frame>`,
})
export class KeinLagerplatzGescanntPageComponent {
  private readonly codes = inject(CodeScanDialog);
  private readonly store = inject<Store<object>>(Store);
  /**
   * Read once when the page is created; a later change of the parameter would not be seen.
   */
  private readonly postponed = inject(ActivatedRoute).snapshot.params['next_action'] ?? '';
  private readonly lagerplatz = this.store.selectSignal(getLagerplatz);

  protected readonly samples = lagerplatzSamples;
  /** Without its tour nobody knows whether a place is the right one. */
  protected readonly isOnItsWay = inject(CoveredPage).covered;
  /** A works picked from the list is stored as a place without an id. */
  protected readonly scanned = computed(() => !!this.lagerplatz()?.lagerplatz_id);

  protected readonly view = computed<DialogView>(() => {
    const titles = ['Dialog_KeinLagerplatzGescannt_Titel', 'Dialog_KeinLagerplatzGescannt_Titel2'];
    // Tested first, so a place that is already stored offers the way on even while the tour is
    // still on its way.
    if (this.scanned()) {
      return {
        titles,
        icon: 'qr_ok.svg',
        headline: 'Dialog_KeinLagerplatzGescannt_Lbl_AusladenBeginnen',
        scanButton: false,
        buttons: [null, { text: 'Dialog_KeinLagerplatzGescannt_Btn_Weiter', ...carryOn(this.postponed) }],
      };
    }
    // Shared by the two views that remain, waiting and asking.
    const buttons = [{ text: 'Dialog_KeinLagerplatzGescannt_Btn_Zurueck' }, null];
    // Switches the scan button off, just as the template hides the simulator, since a code could
    // not be judged yet.
    if (this.isOnItsWay()) {
      const label = 'Dialog_KeinLagerplatzGescannt_Lbl_StandWirdGeladen';
      return { titles, spinner: true, label, scanButton: false, buttons };
    }
    // Read only in this branch, so errors don't show in the other two views. The value ends a text
    // key and needs a text of that name.
    const error = this.codes.error();
    return {
      titles,
      icon: 'qr.svg',
      headline: 'Dialog_KeinLagerplatzGescannt_HL_LagerScannen',
      label: 'Dialog_KeinLagerplatzGescannt_Lbl_LagerScannen',
      errors: error ? [`Dialog_KeinLagerplatzGescannt_Lbl_${error}`] : [],
      buttons,
    };
  });

  constructor() {
    // The action takes the code as it was scanned, so the parsed place is ignored. Nothing
    // navigates here: the stored place changes scanned, and the view follows.
    this.codes.expect<LagerplatzScan>(QrCodeTypes.LAGERPLATZ, (_, qrCode) =>
      this.store.dispatch(QrCodeScanUiAction({ payload: qrCode })),
    );
  }
}

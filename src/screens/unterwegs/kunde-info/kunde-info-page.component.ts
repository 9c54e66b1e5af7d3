/*
 * Shows a customer's addresses and container counts and lets the driver report his arrival. On
 * entering, the id from the route is dispatched as the selection; the page then reads customer,
 * load state and addresses back from the store. The view is computed from these signals: with a
 * customer it offers the arrival, without one a panel for trying again.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { Store } from '@ngrx/store';
import { FenroManagerService } from '../../../server/fenro-manager.service';
import {
  AppDatenRefreshAction,
  ShuttleSauberUnterwegsBeimKundenAngekommenAction,
} from '../../../state/actions';
import { SelectKunde } from '../../../state/entities';
import {
  getKundeLieferadressenContainerZyklen,
  getKundenLoaded,
  getKundenLoading,
  getKundenSelected,
} from '../../../state/selectors';
import { DialogFrameComponent } from '../../elements/dialog/dialog-frame.component';
import { DialogPage } from '../../elements/dialog/dialog-page';
import type { DialogButton, DialogPanel, DialogView } from '../../elements/dialog/dialog-view';
import { HeaderCountersComponent } from '../../elements/header/header-counters.component';
import { TextComponent } from '../../elements/text/text.component';
import { lieferadresseRow, remarks } from './lieferadresse-row';

/** What the driver has to know before he drives into a customer's yard. */
@Component({
  selector: 'app-kunde-info-page',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [DialogFrameComponent, HeaderCountersComponent, TextComponent],
  hostDirectives: [DialogPage],
  host: { '(ionViewWillEnter)': 'entered()' },
  templateUrl: './kunde-info-page.component.html',
  styleUrl: './kunde-info-page.component.css',
})
export class KundeInfoPageComponent {
  private readonly manager = inject(FenroManagerService);
  private readonly store = inject<Store<object>>(Store);
  /**
   * Read once from the snapshot, so this instance keeps the id it was created with.
   */
  private readonly kundeId: string = inject(ActivatedRoute).snapshot.params['kunde_id'];
  private readonly loading = this.store.selectSignal(getKundenLoading);
  private readonly adressen = this.store.selectSignal(getKundeLieferadressenContainerZyklen);

  protected readonly kunde = this.store.selectSignal(getKundenSelected);
  protected readonly loaded = this.store.selectSignal(getKundenLoaded);
  /**
   * The remarks row is appended last and is there even when the customer has no address.
   */
  protected readonly rows = computed(() => [...this.adressen().map(lieferadresseRow), remarks]);

  protected readonly view = computed<DialogView>(() => {
    const kunde = this.kunde();
    const failure: DialogPanel = {
      headline: 'Dialog_KundeInfo_HL_Fehler',
      label: 'Dialog_KundeInfo_Lbl_Fehler',
      buttons: [{ text: 'Dialog_KundeInfo_Btn_NochmalVersuchen', run: () => this.reload() }],
    };
    // Null without a customer, as the action needs the record itself; the second place among the
    // buttons is then empty.
    const arrived: DialogButton | null = kunde && {
      text: 'Dialog_KundeInfo_Btn_Angekommen',
      actions: [ShuttleSauberUnterwegsBeimKundenAngekommenAction({ kunde })],
      back: 'never',
    };
    // When nothing is loading, `false` is spread, which adds no fields. The failure panel depends
    // on the customer alone.
    return {
      titles: ['Dialog_KundeInfo_Titel', 'Dialog_KundeInfo_Titel2'],
      ...(this.loading() && { spinner: true, label: 'Dialog_KundeInfo_Lbl_StandWirdGeladen' }),
      panels: [{ icon: 'ios-business' }, ...(kunde ? [] : [failure])],
      buttons: [{ text: 'Dialog_KundeInfo_Btn_Zurueck' }, arrived],
    };
  });

  /**
   * Ionic can keep a page alive and show it again without creating it anew. The enter event fires
   * then too, so the selection is set again after another page has changed it.
   */
  protected entered(): void {
    this.store.dispatch(SelectKunde({ payload: { kundeId: this.kundeId } }));
  }

  /**
   * Queries are cleared before the refresh is dispatched; the other way round, the clearing could
   * hit what the refresh has just started.
   */
  private reload(): void {
    this.manager.clearQueries();
    this.store.dispatch(AppDatenRefreshAction());
  }
}

/*
 * Lists the customers of the tour and opens a customer's page when his row asks for it. The store
 * supplies the groups and the tour, and shownFor turns the tour into variants. A group is drawn
 * once for each variant: a shuttle that loads in both directions has two rows per customer, and a
 * tour on the road has none.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { getCurrentLanguage } from '../../../state/lang';
import { Navigation } from '../../../state/navigation';
import {
  type ContainerZyklusGruppe,
  getContainerZyklusScanGroupedSelector,
  getTour,
} from '../../../state/selectors';
import { KeptPage } from '../../elements/kept-page';
import { KundenZeileComponent } from './kunden-zeile.component';
import { rowVariants } from './row-variants';
import { shownFor } from './tour-cases';

/** The customers of the tour. A scan changes one row; the others are handed on as they were and stay untouched. */
@Component({
  selector: 'app-kunden-liste',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [KundenZeileComponent],
  template: `@for (row of rows(); track row.container_zyklus_id) {
    @for (variant of variants(); track $index) {
      <app-kunden-zeile [row]="row" [variant]="variant" [language]="language()" (opened)="open(row)" />
    }
  }`,
})
export class KundenListeComponent {
  private readonly store = inject<Store<object>>(Store);
  private readonly navigation = inject(Navigation);
  private readonly tour = this.store.selectSignal(getTour);

  protected readonly rows = inject(KeptPage).keep(
    this.store.selectSignal(getContainerZyklusScanGroupedSelector),
  );
  protected readonly variants = computed(() => shownFor(rowVariants, this.tour()));
  protected readonly language = this.store.selectSignal(getCurrentLanguage);

  protected open({ werk_id, tour_id, kunde_id }: ContainerZyklusGruppe): void {
    // The ids are told apart by their place in the path, so a missing or empty one is replaced by
    // a word instead of leaving a gap.
    const ids = [werk_id || 'keinWerk', tour_id || 'keineTour', kunde_id || 'keinKunde'];
    void this.navigation.open(['saubere-waesche/einladen-kunde', ...ids], null);
  }
}

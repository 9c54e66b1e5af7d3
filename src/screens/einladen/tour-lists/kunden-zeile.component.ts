/*
 * Shows one customer in one variant; what it displays is derived by rowView from the three inputs.
 */
import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import type { ContainerZyklusGruppe } from '../../../state/selectors';
import { PictureComponent } from '../../elements/blocks/picture.component';
import { CounterColumnsComponent } from './counter-columns.component';
import type { RowVariant } from './row-variants';
import { rowView } from './row-view';

/** A customer of the tour: when he is due, where his containers lie and how many are loaded. */
@Component({
  selector: 'app-kunden-zeile',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [CounterColumnsComponent, PictureComponent],
  templateUrl: './kunden-zeile.component.html',
  styleUrl: './kunden-zeile.component.css',
})
export class KundenZeileComponent {
  readonly row = input.required<ContainerZyklusGruppe>();
  readonly variant = input.required<RowVariant>();
  readonly language = input.required<string>();
  /**
   * Carries no value, as the parent knows which row it bound.
   */
  readonly opened = output();

  /**
   * Runs again only when an input is replaced: a change made inside the same row object would go
   * unseen.
   */
  protected readonly view = computed(() => rowView(this.row(), this.variant(), this.language()));
}

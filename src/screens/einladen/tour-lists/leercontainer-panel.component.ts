import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { Store } from '@ngrx/store';
import { getLieferauftraegeAnzahlLeercontainer, getTour } from '../../../state/selectors';
import { BadgeComponent } from '../../elements/blocks/badge.component';
import { LeercontainerCountComponent } from '../../elements/blocks/leercontainer-count.component';
import { PictureComponent } from '../../elements/blocks/picture.component';
import { leercontainerView } from './leercontainer-view';

/** How many empty containers are on the vehicle; a tap shows their numbers. It stays while the customers scroll. */
@Component({
  selector: 'app-leercontainer-panel',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [BadgeComponent, LeercontainerCountComponent, PictureComponent],
  templateUrl: './leercontainer-panel.component.html',
  styleUrl: './leercontainer-panel.component.css',
})
export class LeercontainerPanelComponent {
  private readonly store = inject<Store<object>>(Store);
  private readonly tour = this.store.selectSignal(getTour);
  private readonly ordered = this.store.selectSignal(getLieferauftraegeAnzahlLeercontainer);
  private readonly expanded = signal(false);

  protected readonly view = computed(() => leercontainerView(this.tour(), this.ordered()));
  /** Follows at the end of each movement: the numbers stay until they are folded. */
  protected readonly unfolded = signal(false);
  protected readonly open = computed(() => this.expanded() && !!this.view()?.numbers.length);

  /** Also with nothing to show yet: the numbers then appear with the first container. */
  protected toggle(): void {
    this.expanded.update((expanded) => !expanded);
  }
}

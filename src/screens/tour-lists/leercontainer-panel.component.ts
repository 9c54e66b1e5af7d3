/*
 * Works out whether the panel appears, in which tone and with which container numbers. The tour
 * and the ordered count come from the store; expanded is the only state kept here, and toggle
 * flips it.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { Store } from '@ngrx/store';
import { getLieferauftraegeAnzahlLeercontainer, getTour } from '../../state/selectors';
import { BadgeComponent } from '../elements/blocks/badge.component';
import { LeercontainerCountComponent } from '../elements/blocks/leercontainer-count.component';
import { PictureComponent } from '../elements/blocks/picture.component';
import { leercontainerTones } from './leercontainer-tones';
import { shownFor } from './tour-cases';

/** How many empty containers are on the vehicle; a tap shows their numbers. It stays while the customers scroll. */
@Component({
  selector: 'app-leercontainer-panel',
  imports: [BadgeComponent, LeercontainerCountComponent, PictureComponent],
  templateUrl: './leercontainer-panel.component.html',
  styleUrl: './leercontainer-panel.component.css',
})
export class LeercontainerPanelComponent {
  private readonly store = inject<Store<object>>(Store);
  private readonly tour = this.store.selectSignal(getTour);

  protected readonly expanded = signal(false);
  protected readonly numbers = computed(() => this.tour()?.leer_container_nummern ?? []);
  protected readonly ordered = this.store.selectSignal(getLieferauftraegeAnzahlLeercontainer);
  protected readonly tones = computed(() => shownFor(leercontainerTones, this.tour()));
  /**
   * expanded outlasts an emptied list: the numbers close with the last one and open again when new
   * ones arrive.
   */
  protected readonly open = computed(() => this.expanded() && this.numbers().length > 0);

  /**
   * Numbers on the vehicle are enough for either kind of tour. Without them only a delivery tour
   * that has not started qualifies: with 4 ordered it is shown, and after the start it is not.
   */
  protected readonly shown = computed(() => {
    const tour = this.tour();
    if (!tour?.ist_shuttle_tour && !tour?.ist_auslieferungs_tour) return false;
    if (this.numbers().length > 0) return true;
    return tour.ist_auslieferungs_tour && !tour.ist_gestartet && this.ordered() > 0;
  });

  /** What was ordered counts only where the vehicle comes back to the site it has left. */
  protected readonly withOrdered = computed(() => {
    // Without a tour both ids are undefined and therefore equal, but shown is false in that case.
    const tour = this.tour();
    return this.ordered() > 0 && tour?.start_standort_id === tour?.ziel_standort_id;
  });

  protected toggle(): void {
    this.expanded.update((expanded) => !expanded);
  }
}

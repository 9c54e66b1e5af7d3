/*
 * Prepares one customer's row for its template. The row carries the data, the variant says which
 * counter of a storage place matters, and the language shapes the times; the values below are
 * computed from these inputs.
 */
import { Component, computed, input, output } from '@angular/core';
import type { ContainerZyklusGruppe } from '../../state/selectors';
import { CounterComponent } from '../elements/blocks/counter.component';
import { PictureComponent } from '../elements/blocks/picture.component';
import { localTime } from '../elements/local-time';
import type { RowVariant } from './row-variants';

/** A customer of the tour: when he is due, where his containers lie and how many are loaded. */
@Component({
  selector: 'app-kunden-zeile',
  imports: [CounterComponent, PictureComponent],
  templateUrl: './kunden-zeile.component.html',
  styleUrl: './kunden-zeile.component.css',
})
export class KundenZeileComponent {
  readonly row = input.required<ContainerZyklusGruppe>();
  readonly variant = input.required<RowVariant>();
  readonly language = input.required<string>();
  readonly opened = output();

  /**
   * kunde_id 12 and werk_id 3 give '12-3'; a row with letzterContainerScan set gets the fixed id
   * instead.
   */
  protected readonly id = computed(() => {
    const { letzterContainerScan, kunde_id, werk_id } = this.row();
    return letzterContainerScan ? 'letzterScan' : `${kunde_id}-${werk_id}`;
  });

  /**
   * A pick-up time takes precedence over the delivery time. For the short weekday, 'Mo.' would
   * become 'MO'.
   */
  protected readonly due = computed(() => {
    const { abholung, lieferung_lieferzeit_utc } = this.row();
    const at = abholung ? abholung.abholung_abholzeit_utc : lieferung_lieferzeit_utc;
    const text = (pattern: string) => localTime(at, pattern, this.language());
    return {
      time: text('HH:mm'),
      weekday: text('dddd'),
      date: text('DD.MM.'),
      shortWeekday: text('dd').toUpperCase().replace('.', ''),
    };
  });

  /**
   * Places whose counter is 0 in this variant are left out, so the result can be empty.
   */
  protected readonly lagerplaetze = computed(() =>
    this.row().lagerplaetze.filter((place) => place[this.variant().lagerplatz].value > 0),
  );

  /** Unloading, a dot stands for containers that have no storage place yet. */
  protected readonly withoutLagerplatz = computed(() => {
    // Reads the row's unfiltered list, so a single place counts here even with a value of 0.
    const { lagerplaetze } = this.row();
    return this.variant().fromVehicle && lagerplaetze.length === 1 && !lagerplaetze[0].lagerplatz_id;
  });
}

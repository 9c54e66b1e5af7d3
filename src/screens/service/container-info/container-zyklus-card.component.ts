/*
 * Draws the rows and times that cardRows makes of one cycle, and adds only the look: a badge for
 * the number, a pin for the place, plain text otherwise. A place without a value falls to the
 * plain branch, so no pin stands alone. Rows are tracked by their label, which must therefore be
 * unique within a card; times go by position, because several may be empty at once.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import type { ContainerZyklus } from '../../../contract/records';
import { BadgeComponent } from '../../elements/blocks/badge.component';
import { PictureComponent } from '../../elements/blocks/picture.component';
import { cardRows } from './card-rows';

/** One cycle of a container: what it carries, where it stands and whose it is. */
@Component({
  selector: 'app-container-zyklus-card',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [BadgeComponent, PictureComponent],
  template: `@for (row of view().rows; track row.label) {
      <div class="Kundenzeile">
        <span class="TESK-T-D" lang="de">{{ row.label }}</span>
        <span class="TESK-T-C" lang="de">
          @if (row.look === 'number') {
            <app-badge tone="Gruen">{{ row.value }}</app-badge>
          } @else if (row.look === 'place' && row.value) {
            <span class="TESK-Toolbar-Bottom-Button"><app-picture name="ios-pin" />{{ row.value }}</span>
          } @else {
            {{ row.value }}
          }
        </span>
        <span class="notes TESK-T-F">
          @for (note of row.notes; track note) {
            <span>{{ note }}</span>
          }
        </span>
      </div>
    }
    <div class="Kundenzeile times">
      @for (line of view().times; track $index) {
        @for (text of line; track $index) {
          <span class="TESK-T-D">{{ text }}</span>
        }
      }
    </div>`,
  styleUrl: './container-zyklus-card.component.css',
})
export class ContainerZyklusCardComponent {
  readonly zyklus = input.required<ContainerZyklus>();
  readonly language = input.required<string>();

  /**
   * Worked out again only when the language or the cycle's reference changes, so a changed cycle
   * has to arrive as a new object.
   */
  protected readonly view = computed(() => cardRows(this.zyklus(), this.language()));
}

import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { IonSearchbar } from '@ionic/angular/ion-searchbar';
import { isContainerNumber } from '../../../contract/codes';
import { CollapsibleComponent } from '../blocks/collapsible.component';
import { Texts } from '../text/texts';
import { ScanPage } from './scan-page';

/** The field for a container number that can't be scanned. It keeps what was typed until the next number is begun. */
@Component({
  selector: 'app-manual-entry',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [CollapsibleComponent, IonSearchbar],
  template: `<app-collapsible [open]="open()">
    <ion-searchbar
      type="number"
      inputmode="numeric"
      [debounce]="0"
      [placeholder]="texts.text(placeholder())"
      (beforeinput)="keepToDigits($event)"
      (ionInput)="scan.containerSuchen($event.detail.value)"
    />
  </app-collapsible>`,
})
export class ManualEntryComponent {
  readonly open = input.required<boolean>();
  readonly placeholder = input('Hauptseite_Suche_Containernummer_Placeholder');

  protected readonly scan = inject(ScanPage);
  protected readonly texts = inject(Texts);

  /**
   * A point or a minus that slips in counts as not typed: the driver would else wait for a number to be taken that never
   * is. The next digit would join a complete number, and nothing would happen either. It is put into the field by hand: a
   * web view may drop the character that it is about to insert when the field changes under it, and the driver would book
   * another container. Text that a keyboard composes can't be held back; it comes into the emptied field by itself.
   */
  protected keepToDigits(event: InputEvent): void {
    const field = event.target as HTMLInputElement;
    if (!event.data) return;
    if (!/\d/.test(event.data)) event.preventDefault();
    if (event.defaultPrevented || !isContainerNumber(field.value)) return;
    event.preventDefault();
    field.value = event.cancelable ? event.data : '';
    field.dispatchEvent(new Event('input', { bubbles: true }));
  }
}

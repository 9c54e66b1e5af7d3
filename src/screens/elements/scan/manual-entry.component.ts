import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { IonSearchbar } from '@ionic/angular/ion-searchbar';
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
      (beforeinput)="beginAnew($event)"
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
   * The next digit would else join a complete number, and nothing would happen. It is put into the field by hand: a web
   * view may drop the character that it is about to insert when the field changes under it, and the driver would book
   * another container. Text that a keyboard composes can't be held back; it comes into the emptied field by itself.
   */
  protected beginAnew(event: InputEvent): void {
    const field = event.target as HTMLInputElement;
    if (!event.data || field.value.length !== 6) return;
    event.preventDefault();
    field.value = event.cancelable ? event.data : '';
    field.dispatchEvent(new Event('input', { bubbles: true }));
  }
}

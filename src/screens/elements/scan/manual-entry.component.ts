import { Component, inject, input } from '@angular/core';
import { IonSearchbar } from '@ionic/angular/ion-searchbar';
import { CollapsibleComponent } from '../blocks/collapsible.component';
import { Texts } from '../text/texts';
import { ScanPage } from './scan-page';

/** The field for a container number that can't be scanned. It keeps what was typed until the next number is begun. */
@Component({
  selector: 'app-manual-entry',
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

  /** The next digit would else join a complete number, and nothing would happen. */
  protected beginAnew({ target, data }: InputEvent): void {
    const field = target as HTMLInputElement;
    if (data && field.value.length === 6) field.value = '';
  }
}

/*
 * Lists the menu entries that the store holds and leads to the page of the one tapped. The list is
 * a signal, so it follows the store without a subscription. Labels are looked up in the dictionary
 * by each entry's key, while icons come as markup.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { MenuController } from '@ionic/angular/menu-controller';
import { Store } from '@ngrx/store';
import { addIcons } from 'ionicons/components';
import { defineCustomElement } from 'ionicons/components/ion-icon.js';
import { home } from 'ionicons/icons';
import { Texts } from '../../screens/elements/text/texts';
import { type NaviMenuItem, getNaviMenu } from '../../state/navi';
import { Navigation } from '../../state/navigation';
import { SafeHtmlPipe } from './safe-html.pipe';

/**
 * The icon goes through the safeHtml pipe because Angular's sanitizer would strip a custom element
 * such as ion-icon from bound markup.
 */
@Component({
  selector: 'app-menu-entries',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [IonItem, IonLabel, IonList, SafeHtmlPipe],
  template: `
    <ion-list lines="full">
      @for (entry of entries(); track entry) {
        <ion-item button [detail]="false" (click)="open(entry)">
          <span slot="start" [innerHTML]="entry.icon | safeHtml"></span>
          <ion-label>{{ texts.text(entry.translationKey) }}</ion-label>
        </ion-item>
      }
    </ion-list>
  `,
  styles: `
    ion-list {
      padding: 0;
    }
    ion-item {
      --min-height: 56px;
      font-size: 18px;
    }
    span {
      display: flex;
      font-size: 26px;
    }
  `,
})
export class MenuEntriesComponent {
  private readonly menu = inject(MenuController);
  private readonly navigation = inject(Navigation);

  protected readonly texts = inject(Texts);
  protected readonly entries = inject<Store<object>>(Store).selectSignal(getNaviMenu);

  constructor() {
    // The icons stand in the menu definition as markup, so no import of the kit brings them along.
    defineCustomElement();
    // Registered under its name, the icon is found in memory and need not be fetched as a file. An
    // entry with another icon needs its name added here.
    addIcons({ home });
  }

  protected open({ routerLink }: NaviMenuItem): void {
    // Uses back() where MenuActions uses open(), which would make the present page the way back.
    void this.navigation.back(routerLink);
    void this.menu.close('content-menu');
  }
}

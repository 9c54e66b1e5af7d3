/*
 * Draws the lower buttons of the menu and, for some users, a switch for showing translation keys.
 * Which buttons there are is computed from the language and the login state in the store, and a
 * tap runs the function kept in the button's row. The work itself is done by MenuActions; only the
 * switch dispatches to the store from here.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import type { ToggleCustomEvent } from '@ionic/angular';
import { IonItem } from '@ionic/angular/ion-item';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { Store } from '@ngrx/store';
import { Texts } from '../../screens/elements/text/texts';
import { getIsLoggedIn } from '../../session/auth';
import { getLogistik } from '../../session/zugriff';
import {
  TranslationInfoSichtbarSetzenAction,
  getCurrentLanguage,
  getTranslationInfoSichtbar,
} from '../../state/lang';
import { MenuActions } from './menu-actions';

/**
 * The text is a dictionary key, translated in the template, which also tracks the rows by it, so
 * it must differ from button to button. What act returns is ignored.
 */
interface FooterButton {
  text: string;
  act: () => unknown;
}

@Component({
  selector: 'app-menu-footer',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [IonItem, IonToggle],
  template: `
    @if (mayShowKeys()) {
      <ion-item lines="none">
        <ion-toggle [checked]="keysShown()" (ionChange)="translationChanged($event)">
          {{ texts.text('BTN_TRANSLATION-INFOS') }}
        </ion-toggle>
      </ion-item>
    }
    @for (button of buttons(); track button.text) {
      <button type="button" (click)="button.act()">{{ texts.text(button.text) }}</button>
    }
  `,
  styles: `
    button {
      display: block;
      width: 100%;
      min-height: 48px;
      padding: 0 16px;
      text-align: start;
      font-size: 17px;
    }
    button:active {
      background: var(--paper-soft);
    }
    button:last-child {
      margin-top: 8px;
      border-top: 1px solid var(--line);
    }
  `,
})
export class MenuFooterComponent {
  private readonly store = inject<Store<object>>(Store);
  private readonly actions = inject(MenuActions);
  private readonly language = this.store.selectSignal(getCurrentLanguage);
  private readonly isLoggedIn = this.store.selectSignal(getIsLoggedIn);
  private readonly access = this.store.selectSignal(getLogistik);

  protected readonly texts = inject(Texts);
  protected readonly keysShown = this.store.selectSignal(getTranslationInfoSichtbar);
  /**
   * Compared with true, so that the switch stays hidden as long as no access rights are known.
   */
  protected readonly mayShowKeys = computed(() => this.access()?.ist_globaler_logistik_verwalter === true);

  /**
   * Computed anew when language or login changes. With 'de' and a logged-in driver it gives six
   * buttons: Polish, reload, updates, admin, container info and logout. A language that is neither
   * 'de' nor 'pl' would offer both. Login or logout has to stay last, as the styles set the last
   * button apart.
   */
  protected readonly buttons = computed((): FooterButton[] => [
    ...(this.language() === 'de' ? [] : [this.languageButton('BTN_DEUTSCH', 'de')]),
    ...(this.language() === 'pl' ? [] : [this.languageButton('BTN_POLNISCH', 'pl')]),
    { text: 'BTN_RELOAD', act: () => this.actions.restartApplication() },
    { text: 'BTN_NACH_UPDATES_SUCHEN', act: () => this.actions.update() },
    { text: 'BTN_ADMIN', act: () => this.actions.open('admin') },
    { text: 'BTN_CONTAINER_INFO', act: () => this.actions.open('container-info') },
    this.isLoggedIn()
      ? { text: 'BTN_ABMELDEN', act: () => this.actions.logout() }
      : { text: 'BTN_ANMELDEN', act: () => this.actions.login() },
  ]);

  /**
   * Nothing is kept here: the new position comes back through the store as keysShown.
   */
  protected translationChanged({ detail }: ToggleCustomEvent): void {
    this.store.dispatch(TranslationInfoSichtbarSetzenAction({ sichtbar: detail.checked }));
  }

  private languageButton(text: string, language: 'de' | 'pl'): FooterButton {
    return { text, act: () => this.actions.switchLanguage(language) };
  }
}

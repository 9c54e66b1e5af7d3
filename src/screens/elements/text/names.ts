import { Injectable, computed, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { getCurrentLanguage } from '../../../state/lang';

const german = {
  menu: 'Menü',
  back: 'Zurück',
  scanStart: 'Scanner starten',
  scanStop: 'Scanner stoppen',
  syncList: 'Nicht gesendete Aufträge anzeigen',
  syncSend: 'Jetzt senden',
};
const polish: typeof german = {
  menu: 'Menu',
  back: 'Wstecz',
  scanStart: 'Włącz skaner',
  scanStop: 'Wyłącz skaner',
  syncList: 'Pokaż niewysłane polecenia',
  syncSend: 'Wyślij teraz',
};

/** Names of the buttons that show only a picture, for drivers who have the screen read to them. */
@Injectable({ providedIn: 'root' })
export class Names {
  private readonly language = inject<Store<object>>(Store).selectSignal(getCurrentLanguage);
  readonly current = computed(() => (this.language() === 'pl' ? polish : german));
}

/*
 * Holds the elements' own wording in German and Polish and hands out the set for the current
 * language. The texts are part of the code, so they are there even when a dictionary can't be
 * read. Templates call `current` as a signal and change with the language in the store.
 */
import { Injectable, computed, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { getCurrentLanguage } from '../../../state/lang';

/**
 * The keys under `trouble` are the values of the scanner's trouble signal: the band looks its
 * notice up with them, so "busy" gives the text about another app. A new kind of trouble needs an
 * entry here.
 */
const german = {
  menu: 'Menü',
  reconnect: 'Verbindung erneuern',
  signInAgain: 'Bitte melde dich neu an, dann werden deine Scans gesendet.',
  back: 'Zurück',
  close: 'Schließen',
  scanStart: 'Scanner starten',
  scanStop: 'Scanner stoppen',
  syncList: 'Nicht gesendete Aufträge anzeigen',
  syncSend: 'Jetzt senden',
  unsaved:
    'Scans können gerade nicht gesichert werden. Geht das Telefon aus, sind nicht gesendete verloren. Ist der Speicher voll, schaffe bitte Platz.',
  trouble: {
    refused: 'Die Kamera ist gesperrt. Bitte erlaube sie der App in den Einstellungen des Telefons.',
    missing: 'Dieses Gerät hat keine Kamera. In einer Tour kannst du Containernummern von Hand eingeben.',
    busy: 'Die Kamera wird gerade von einer anderen App benutzt. Bitte schließe diese und versuche es noch einmal.',
    broken:
      'Die Kamera startet nicht. Bitte versuche es noch einmal. In einer Tour kannst du Containernummern auch von Hand eingeben.',
    unloaded:
      'Der Scanner konnte nicht geladen werden. Bitte prüfe die Verbindung und starte ihn noch einmal. In einer Tour kannst du Containernummern auch von Hand eingeben.',
  },
};
/**
 * Typed after the German set: a key missing here, or one too many, fails to compile.
 */
const polish: typeof german = {
  menu: 'Menu',
  reconnect: 'Połącz ponownie',
  signInAgain: 'Zaloguj się ponownie, a Twoje skany zostaną wysłane.',
  back: 'Wstecz',
  close: 'Zamknij',
  scanStart: 'Włącz skaner',
  scanStop: 'Wyłącz skaner',
  syncList: 'Pokaż niewysłane polecenia',
  syncSend: 'Wyślij teraz',
  unsaved:
    'Skanów nie można teraz zapisać w telefonie. Jeśli telefon się wyłączy, niewysłane przepadną. Jeśli pamięć jest pełna, zwolnij miejsce.',
  trouble: {
    refused: 'Aparat jest zablokowany. Zezwól aplikacji na dostęp do aparatu w ustawieniach telefonu.',
    missing: 'To urządzenie nie ma aparatu. W trasie możesz wpisać numery kontenerów ręcznie.',
    busy: 'Aparatu używa teraz inna aplikacja. Zamknij ją i spróbuj ponownie.',
    broken:
      'Aparat nie uruchamia się. Spróbuj ponownie. W trasie możesz też wpisać numery kontenerów ręcznie.',
    unloaded:
      'Nie udało się wczytać skanera. Sprawdź połączenie i włącz go ponownie. W trasie możesz też wpisać numery kontenerów ręcznie.',
  },
};

/** What the elements say themselves: the names of buttons that show only a picture, and what is wrong with the phone. */
@Injectable({ providedIn: 'root' })
export class Names {
  private readonly language = inject<Store<object>>(Store).selectSignal(getCurrentLanguage);
  /**
   * Only "pl" gives Polish; any other language, or none yet, gets German. The sets are shared
   * objects, so nobody may change them.
   */
  readonly current = computed(() => (this.language() === 'pl' ? polish : german));
}

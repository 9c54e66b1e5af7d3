import { HttpClient } from '@angular/common/http';
import { Injectable, InjectionToken, type Provider, effect, inject, signal } from '@angular/core';
import { Store } from '@ngrx/store';
import type { IntlMessageFormat } from 'intl-messageformat';
import { firstValueFrom } from 'rxjs';
import { FirstScreen } from '../../../device/first-screen';
import { getCurrentLanguage } from '../../../state/lang';

export type TextValues = Record<string, string | number | null | undefined>;
/** A text by its key, or by its key and the values that stand in it. */
export type TextRef = string | readonly [key: string, values: TextValues];
type Dictionary = Record<string, string>;

const fallbackLanguage = 'de';

export function keyOf(text: TextRef): string {
  return typeof text === 'string' ? text : text[0];
}

/**
 * For plural forms and choices. Only the module whose texts have some brings it along, as part of its own code: loaded by
 * itself, it might be missing, and all of the module's pages would stand there without words.
 */
export const MessageFormat = new InjectionToken<typeof IntlMessageFormat>('message format');

const TextFolders = new InjectionToken<readonly string[]>('text folders');

/**
 * The dictionary of a screen module, merged from its folders below "assets/i18n/". Modules keep dictionaries of
 * their own: the same key may read differently in two of them.
 */
export function provideTexts(...folders: string[]): Provider[] {
  return [{ provide: TextFolders, useValue: folders }, Texts];
}

const escapes: Record<string, string> = {
  '&': '&amp;',
  '<': '&lt;',
  '>': '&gt;',
  '"': '&quot;',
  "'": '&#39;',
};

function escapeMarkup(value: string): string {
  return value.replace(/[&<>"']/g, (character) => escapes[character]);
}

const place = /\{(\w+)\}/g;

/** More than plain places for values: plural forms, choices or quoting. */
function needsFormat(text: string): boolean {
  return text.includes('{') && /[{}']/.test(text.replace(place, ''));
}

/** Each file is read once for all screen modules. */
@Injectable({ providedIn: 'root' })
export class TextFiles {
  private readonly http = inject(HttpClient);
  private readonly files = new Map<string, Promise<Dictionary>>();
  private brought: Record<string, Record<string, Dictionary>> = {};

  /** Texts that came with the code, by folder and language. */
  bring(texts: Record<string, Record<string, Dictionary>>): void {
    this.brought = texts;
  }

  /** The merged dictionary if it can be had without waiting. */
  atHand(folders: readonly string[], language: string): Dictionary | null {
    const parts = folders.map((folder) => this.brought[folder]?.[language]);
    return parts.every(Boolean) ? Object.assign({}, ...parts) : null;
  }

  async read(folder: string, language: string): Promise<Dictionary> {
    const brought = this.brought[folder]?.[language];
    if (brought) return brought;
    const name = `./assets/i18n/${folder}${language}.json`;
    const file = this.files.get(name) ?? firstValueFrom(this.http.get<Dictionary>(name));
    this.files.set(name, file);
    try {
      return await file;
    } catch (error) {
      this.files.delete(name);
      throw error;
    }
  }
}

@Injectable()
export class Texts {
  private readonly files = inject(TextFiles);
  private readonly folders = inject(TextFolders);
  private readonly language = inject<Store<object>>(Store).selectSignal(getCurrentLanguage);
  private readonly dictionaries = signal<Record<string, Dictionary>>({});
  private readonly formats = new Map<string, IntlMessageFormat>();
  /** The languages of which every file is there. */
  private readonly whole = new Set<string>();
  private readonly Format = inject(MessageFormat, { optional: true });

  constructor() {
    const atHand = [this.language(), fallbackLanguage].map(
      (name) => [name, this.files.atHand(this.folders, name)] as const,
    );
    if (atHand.every(([, dictionary]) => dictionary)) {
      this.dictionaries.set(Object.fromEntries(atHand) as Record<string, Dictionary>);
      for (const [name] of atHand) this.whole.add(name);
    }
    const firstScreen = inject(FirstScreen);
    effect(() => firstScreen.waitFor(this.load(this.language())));
  }

  /** For attributes, notices and alerts: values stand in it unchanged. */
  text(key: string, values: TextValues = {}): string {
    return this.format(key, values, (value) => value);
  }

  /** For a place where the text's own marks count as markup: values are escaped and show literally. */
  markup(key: string, values: TextValues = {}): string {
    return this.format(key, values, escapeMarkup);
  }

  private format(key: string, values: TextValues, show: (value: string) => string): string {
    const language = this.language();
    const dictionaries = this.dictionaries();
    if (!dictionaries[language]) return '';
    const source = dictionaries[language][key] === undefined ? fallbackLanguage : language;
    const text = dictionaries[source]?.[key];
    if (text === undefined) return key;
    if (!text.includes('{')) return text;
    const shown: Record<string, string | number> = {};
    for (const name of text.matchAll(/\{\s*(\w+)/g)) shown[name[1]] = '';
    for (const [name, value] of Object.entries(values)) {
      shown[name] = typeof value === 'number' ? value : show(value ?? '');
    }
    if (!this.Format || !needsFormat(text))
      return text.replace(place, (_, name: string) => String(shown[name]));
    return String(this.formatOf(this.Format, source, text).format(shown));
  }

  private formatOf(Format: typeof IntlMessageFormat, language: string, text: string): IntlMessageFormat {
    const id = `${language} ${text}`;
    const known = this.formats.get(id);
    if (known) return known;
    const format = new Format(text, language, undefined, { ignoreTag: true });
    this.formats.set(id, format);
    return format;
  }

  /** The fallback comes along: a text that a translator forgot must not leave the driver with a bare key. */
  private async load(language: string): Promise<void> {
    await Promise.all([...new Set([language, fallbackLanguage])].map((name) => this.complete(name)));
  }

  /** A page without words is of no use: what can't be had just now is asked for until it is there. */
  private async complete(language: string): Promise<void> {
    if (this.whole.has(language)) return;
    const files = await Promise.allSettled(this.folders.map((folder) => this.files.read(folder, language)));
    try {
      const read = files.map((file) => (file.status === 'fulfilled' ? file.value : {}));
      const dictionary: Dictionary = Object.assign({}, ...read);
      this.dictionaries.update((known) => ({ ...known, [language]: dictionary }));
      const failed = files.find((file) => file.status === 'rejected');
      if (failed) throw failed.reason;
      this.whole.add(language);
    } catch (error) {
      console.error(`Texts:: some in "${language}" can't be read, and are asked for again.`, error);
      setTimeout(() => this.complete(language), 3000);
    }
  }
}

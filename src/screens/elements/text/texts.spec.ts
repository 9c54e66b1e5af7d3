// @vitest-environment jsdom
import { HttpClient } from '@angular/common/http';
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Store } from '@ngrx/store';
import { IntlMessageFormat } from 'intl-messageformat';
import { of, throwError } from 'rxjs';
import { expect, it, vi } from 'vitest';
import { MessageFormat, Texts, provideTexts } from './texts';

/**
 * The Polish file of folder "b" is absent at first, so reading it fails. The last test adds it
 * later.
 */
const files: Record<string, object> = {
  './assets/i18n/a/de.json': {
    Frage: 'Soll <strong>{nummer}</strong> zu {kunde}?',
    Ja: 'Ja',
    Zahl: '{n, plural, one {ein Container} other {# Container}}',
  },
  './assets/i18n/a/pl.json': { Ja: 'Tak' },
  './assets/i18n/b/de.json': { Ja: 'Jawohl' },
};

/**
 * Resolves once the words of the language can be read: until its dictionary is set, `text` returns
 * an empty string.
 */
async function textsIn(language: string, ...folders: string[]) {
  TestBed.configureTestingModule({
    providers: [
      provideTexts(...folders),
      { provide: MessageFormat, useValue: IntlMessageFormat },
      { provide: Store, useValue: { selectSignal: () => signal(language) } },
      {
        provide: HttpClient,
        useValue: { get: (url: string) => (files[url] ? of(files[url]) : throwError(() => new Error(url))) },
      },
    ],
  });
  const texts = TestBed.inject(Texts);
  // Runs the effect that starts the loading.
  TestBed.tick();
  await vi.waitUntil(() => texts.text('Ja') !== '');
  return texts;
}

// "Frage" has plain places only and is filled by replacement; "Zahl" has a plural and goes through
// the message format.
it('shows values literally and a missing one as nothing; only the text itself brings markup', async () => {
  const texts = await textsIn('de', 'a/');
  const values = { nummer: 12345, kunde: '<b>Süd & Co</b>' };
  expect(texts.markup('Frage', values)).toBe(
    'Soll <strong>12345</strong> zu &lt;b&gt;Süd &amp; Co&lt;/b&gt;?',
  );
  expect(texts.text('Frage', values)).toBe('Soll <strong>12345</strong> zu <b>Süd & Co</b>?');
  expect(texts.markup('Frage', { kunde: undefined })).toBe('Soll <strong></strong> zu ?');
  expect(texts.text('Zahl', { n: 3 })).toBe('3 Container');
});

// With one of two Polish files missing, the other still counts: "Ja" is "Tak", while "Frage" comes
// from German.
it('falls back to German, then to the key, and asks for a folder that cannot be read until it is there', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout'] });
  const report = vi.spyOn(console, 'error').mockReturnValue();
  const texts = await textsIn('pl', 'a/', 'b/');
  expect(texts.text('Ja')).toBe('Tak');
  expect(texts.text('Frage', { nummer: 1, kunde: 'X' })).toBe('Soll <strong>1</strong> zu X?');
  expect(texts.text('Nirgends')).toBe('Nirgends');
  // One report, for Polish; both German files could be read.
  expect(report).toHaveBeenCalledOnce();
  files['./assets/i18n/b/pl.json'] = { Ja: 'No tak' };
  // The wait before the next attempt is 3000 ms. Folder "b" is merged after "a", so its "Ja" now
  // wins.
  await vi.advanceTimersByTimeAsync(3000);
  expect(texts.text('Ja')).toBe('No tak');
  vi.useRealTimers();
});

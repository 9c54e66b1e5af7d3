/*
 * Holds the chosen language and whether the translation info is shown, and carries the language
 * over from one start to the next. The actions change the state through the reducer, and the
 * selectors read it back. `keepLanguage` first dispatches the stored language and only then begins
 * to write changes.
 */
import { inject } from '@angular/core';
import { Store, createAction, createReducer, createSelector, on, props } from '@ngrx/store';
import { skip } from 'rxjs';
import { DurableRecords } from '../device/durable-records';

export interface LangState {
  currentLang: string;
  translationInfoSichtbar: boolean;
}

export const initialLangState: LangState = { currentLang: 'de', translationInfoSichtbar: false };

export const SpracheSetzenAction = createAction('[Lang] Sprache setzen', props<{ lang: string }>());
export const TranslationInfoSichtbarSetzenAction = createAction(
  '[Lang] Translation Info Sichtbar setzen',
  props<{ sichtbar: boolean }>(),
);

export const langReducer = createReducer(
  initialLangState,
  on(SpracheSetzenAction, (state, { lang }) => ({ ...state, currentLang: lang })),
  on(TranslationInfoSichtbarSetzenAction, (state, { sichtbar }) => ({
    ...state,
    translationInfoSichtbar: sichtbar,
  })),
);

export const getLangState = (state: object) => (state as { Tesk: { lang: LangState } }).Tesk.lang;
export const getCurrentLanguage = createSelector(getLangState, (lang) => lang.currentLang);
export const getTranslationInfoSichtbar = createSelector(
  getLangState,
  (lang) => lang.translationInfoSichtbar,
);

/** Local storage reaches the disk seconds late: after a sudden end the next start would greet the driver in German. */
export async function keepLanguage(): Promise<void> {
  // `inject` works only in an injection context, which is gone after the first await, so it has to
  // stand ahead of the read.
  const store = inject<Store<object>>(Store);
  const records = new DurableRecords<{ id: string; lang: string }>('lang');
  try {
    // Without a stored record `chosen` is undefined, and the state keeps the language it has.
    const [chosen] = await records.read();
    if (chosen) store.dispatch(SpracheSetzenAction({ lang: chosen.lang }));
  } catch (error) {
    console.error('keepLanguage:: it could not be read; local storage counts alone.', error);
  }
  // `select` emits the current value on subscribing; skipping it keeps a restored or default
  // language from being written straight back.
  store
    .select(getCurrentLanguage)
    .pipe(skip(1))
    .subscribe((lang) => records.write({ id: 'lang', lang }));
}

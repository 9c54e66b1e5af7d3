import { createAction, createReducer, createSelector, on, props } from '@ngrx/store';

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

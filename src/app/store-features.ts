import { provideState, provideStore } from '@ngrx/store';
import { StoreAuthFeature, authFeatureReducer } from '../session/auth';
import { storeZugriffFeature, zugriffReducer } from '../session/zugriff';
import { configReducer } from '../state/app-config';
import { TeskFenroManagerFeature, reducers } from '../state/fenro-manager';
import { websocketFeature } from '../state/hub';
import { langReducer } from '../state/lang';
import { naviReducer } from '../state/navi';
import { notifyReducer } from '../state/notify';
import { mirrored } from '../state/storage-mirror';

/** The store's parts that are there from the start. The driver's own data come with the first screen module. */
export const provideStoreFeatures = () => [
  provideStore(),
  provideState('AppConfig', configReducer),
  provideState('Tesk', { navi: naviReducer, lang: langReducer }, { metaReducers: [mirrored(['lang'])] }),
  provideState(StoreAuthFeature, authFeatureReducer),
  provideState(websocketFeature),
  provideState(storeZugriffFeature, zugriffReducer),
  provideState('Notify', notifyReducer),
  provideState(TeskFenroManagerFeature, reducers, { metaReducers: [mirrored(['fenroManager'])] }),
];

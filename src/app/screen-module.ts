import {
  type EnvironmentProviders,
  type Provider,
  inject,
  provideEnvironmentInitializer,
} from '@angular/core';
import { provideEffects } from '@ngrx/effects';
import { provideState } from '@ngrx/store';
import { Texts, provideTexts } from '../screens/elements/text/texts';
import { accessBinding, storeBindings } from '../server/bindings';
import { zugriffEvaluation } from '../session/zugriff-reactions';
import { acceptedCommandsFeature, acceptedCommandsReducer } from '../state/accepted-commands';
import { provideGlobalAppState } from '../state/global-app-state';
import { appStateReactions } from '../workflows/app-state-start';
import { ausladenReactions } from '../workflows/ausladen';
import { containerInfoReactions } from '../workflows/container-info';
import { einladenReactions } from '../workflows/einladen';
import { insightsReactions } from '../workflows/insights';
import { localUpdateReactions } from '../workflows/local-update';
import { logReactions } from '../workflows/log';
import { scanBarcodeReactions } from '../workflows/scan-barcode';
import { scanQrCodeReactions } from '../workflows/scan-qr-code';
import { appStateWsReactions, tourWsReactions } from '../workflows/server-notifications';
import { tourReactions } from '../workflows/tour-data';
import { tourReloadReactions } from '../workflows/tour-reload';
import { unterwegsReactions } from '../workflows/unterwegs';

/**
 * Every reaction that a screen module registers. The store offers each action to them in this order, and
 * decisions rely on it: what a scan means comes first, then the line to the back end, then the local update.
 * A reaction that a further module registers again adds nothing.
 */
const screenReactions: Parameters<typeof provideEffects> = [
  appStateReactions,
  appStateWsReactions,
  scanQrCodeReactions,
  scanBarcodeReactions,
  einladenReactions,
  unterwegsReactions,
  ausladenReactions,
  containerInfoReactions,
  tourReactions,
  tourWsReactions,
  tourReloadReactions,
  insightsReactions,
  storeBindings,
  // A request action has to reach its binding first.
  localUpdateReactions,
  logReactions,
  zugriffEvaluation,
  accessBinding,
];

/** What each lazily loaded screen module brings along: the app state, the reactions and its own texts. */
export function provideScreenModule(...textFolders: string[]): (Provider | EnvironmentProviders)[] {
  return [
    provideGlobalAppState(),
    provideState(acceptedCommandsFeature, acceptedCommandsReducer),
    provideEffects(...screenReactions),
    ...provideTexts(...textFolders),
    // Read along with the module, in the background: its first page would otherwise open without words.
    provideEnvironmentInitializer(() => void inject(Texts)),
  ];
}

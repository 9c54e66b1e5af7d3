import { HttpClient } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { Store, createAction, createReducer, createSelector, on, props } from '@ngrx/store';
import { BehaviorSubject, firstValueFrom } from 'rxjs';

/** A request whose header "Authorization" holds this marker gets no token. */
export const TokenDisable = 'x-disable-token';

/** The deployment's settings, as "assets/config/app.json" holds them. Any of them may be missing. */
export interface AppConfig {
  Titel?: string;
  /** Base address of all client packages; the empty text selects the addresses per package below. */
  apiUrl?: string;
  wsEndpoint?: string;
  appInsightsInstrumentationKey?: string | null;
  /** Shows the scan simulators. */
  testMode?: boolean;
  lumoAppId?: string;
  lumoChannel?: string;
  lumoUpdateMethod?: string;
  /** Looks for an update at start and whenever the app comes back to the front. */
  lumoAutoUpdate?: boolean;
  logCommandUrl?: string;
  logQueryUrl?: string;
  logStammQueryUrl?: string;
  sharedUrl?: string;
}

export const AppConfigGeladenAction = createAction(
  '[VEXO] AppConfig geladen',
  props<{ payload: AppConfig }>(),
);

export interface ConfigState {
  config: AppConfig | null;
}

export const initialConfigState: ConfigState = { config: null };

export const configReducer = createReducer(
  initialConfigState,
  on(AppConfigGeladenAction, (state, { payload }) => ({ ...state, config: payload })),
);

export const getAppConfig = (state: object) => (state as { AppConfig: ConfigState }).AppConfig;
export const getConfig = createSelector(getAppConfig, ({ config }) => config);

@Injectable({ providedIn: 'root' })
export class AppConfigService {
  private readonly http = inject(HttpClient);
  private readonly store = inject<Store<object>>(Store);
  private readonly config = new BehaviorSubject<AppConfig | null>(null);

  /** Null until the file has been read, which is before the first screen. */
  readonly appConfig$ = this.config.asObservable();

  getConfig(): AppConfig | null {
    return this.config.value;
  }

  async loadConfig(): Promise<void> {
    const headers = { Authorization: TokenDisable };
    const config = await firstValueFrom(this.http.get<AppConfig>('assets/config/app.json', { headers }));
    // An empty file comes as null. Without a back end the driver's scans would pile up unseen.
    if (!config) throw new Error('"assets/config/app.json" is empty.');
    // The key is a secret of the deployment; consoles are copied into reports.
    const shown = { ...config };
    delete shown.appInsightsInstrumentationKey;
    console.log('app config loaded', shown);
    this.config.next(config);
    this.store.dispatch(AppConfigGeladenAction({ payload: config }));
  }
}

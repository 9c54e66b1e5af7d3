import { createAction, createFeature, createReducer, on } from '@ngrx/store';

/** Connects, or connects anew while a connection stands. */
export const WebsocketStartAction = createAction('[WebSocketModule] Websocket starten');
export const WebsocketStopAction = createAction('[WebSocketModule] Websocket stoppen');

/** A connection stands. Whatever the back end reported since the last one never reached the phone. */
export const WebsocketVerbundenAction = createAction('[WebSocketModule] Websocket verbunden');

export interface WebsocketState {
  /** A start has been asked for and no stop since. Whether a connection stands is the hub's `started$`. */
  connected: boolean;
}

export const initialWebsocketState: WebsocketState = { connected: false };

export const websocketFeature = createFeature({
  name: 'Websocket',
  reducer: createReducer(
    initialWebsocketState,
    on(WebsocketStartAction, (state) => ({ ...state, connected: true })),
    on(WebsocketStopAction, (state) => ({ ...state, connected: false })),
  ),
});

export const getConnected = websocketFeature.selectConnected;

import { SplashScreen } from '@capacitor/splash-screen';
import { StatusBar, Style } from '@capacitor/status-bar';

// Where the shell can't do one of these, the screen only looks a little different.
const ignore = () => undefined;

/** Light signs on the dark toolbars, which reach up behind them. */
export async function layOutStatusBar(): Promise<void> {
  await StatusBar.setStyle({ style: Style.Default }).catch(ignore);
  await StatusBar.setOverlaysWebView({ overlay: true }).catch(ignore);
  await StatusBar.setStyle({ style: Style.Dark }).catch(ignore);
}

export function showSplash(): void {
  SplashScreen.show({ autoHide: false }).catch(ignore);
}

export function hideSplash(): void {
  SplashScreen.hide().catch(ignore);
}

import type { Provider } from '@angular/core';
import type { Routes } from '@angular/router';
import { provideIcons } from '../../screens/elements/icons';
import { provideScreenModule } from '../screen-module';

/** A screen module that is loaded after the first screen. Its pages share the dictionary of these folders. */
export function lazyModule(textFolders: readonly string[], pages: Routes, ...more: Provider[]): Routes {
  const providers = [provideIcons(), provideScreenModule(...textFolders), ...more];
  return [{ path: '', providers, children: pages }];
}

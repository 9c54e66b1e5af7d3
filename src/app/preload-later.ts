import { Injectable, inject } from '@angular/core';
import { PreloadAllModules, type PreloadingStrategy, type Route } from '@angular/router';
import { type Observable, from, switchMap } from 'rxjs';
import { FirstScreen } from '../device/first-screen';

/** Loads all screen modules in the background, so that none makes the driver wait, but never beside the first. */
@Injectable({ providedIn: 'root' })
export class PreloadLater implements PreloadingStrategy {
  private readonly firstScreen = inject(FirstScreen);
  private readonly all = inject(PreloadAllModules);

  preload(route: Route, load: () => Observable<unknown>): Observable<unknown> {
    return from(this.firstScreen.shown).pipe(switchMap(() => this.all.preload(route, load)));
  }
}

import { Injectable } from '@angular/core';

/**
 * What the first screen doesn't need waits until it has been painted. Loaded earlier, it would share the line and
 * the processor with the screen that the driver is waiting for.
 */
@Injectable({ providedIn: 'root' })
export class FirstScreen {
  readonly shown = new Promise<void>((resolve) =>
    document.addEventListener(
      'ionViewDidEnter',
      // Nothing is painted in the background, and no frame would ever come.
      () => (document.hidden ? resolve() : requestAnimationFrame(() => setTimeout(resolve))),
      { capture: true, once: true },
    ),
  );
}

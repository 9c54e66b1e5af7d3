import { Injectable } from '@angular/core';
import { afterPaint } from './after-paint';

/**
 * What the first screen doesn't need waits until it has been painted. Loaded earlier, it would share the line and
 * the processor with the screen that the driver is waiting for.
 */
@Injectable({ providedIn: 'root' })
export class FirstScreen {
  private readonly needs: Promise<unknown>[] = [];

  readonly shown = new Promise<void>((resolve) =>
    document.addEventListener(
      'ionViewDidEnter',
      async () => {
        await Promise.allSettled(this.needs);
        afterPaint(resolve);
      },
      { capture: true, once: true },
    ),
  );

  /** The screen is of no use without this. */
  waitFor(need: Promise<unknown>): void {
    this.needs.push(need);
  }
}

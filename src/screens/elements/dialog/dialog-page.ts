import { Directive, inject } from '@angular/core';
import { type Action, Store } from '@ngrx/store';
import { Subject } from 'rxjs';
import { Navigation } from '../../../state/navigation';
import type { ButtonDeed } from './dialog-view';

/**
 * The way back of a dialog page; the page names it in its `hostDirectives`. A dialog is a full page that returns to
 * the one that opened it.
 */
@Directive({ host: { '(ionViewWillEnter)': 'entered()', '(ionViewWillLeave)': 'left$.next()' } })
export class DialogPage {
  private readonly navigation = inject(Navigation);
  private readonly store = inject<Store<object>>(Store);
  private leaving = false;

  /** Ends what a dialog watches while it is shown. */
  readonly left$ = new Subject<void>();

  /**
   * Carries out what a button does. A glove often taps twice: until the dialog is entered again, the second tap would
   * send a command again or meet a scan that the first has cleared.
   */
  async press({ run, actions = [], back = 'after', to }: ButtonDeed): Promise<void> {
    if (this.leaving) return;
    this.leaving = true;
    const here = this.navigation.address;
    const leave = () => (to ? this.navigation.back(`/${to}`) : this.navigation.leave());
    try {
      if (run) await run();
      else if (back === 'before') {
        if (await leave()) this.dispatch(...actions);
      } else {
        // Whoever left all the same would wipe the page off the screen that a reaction wants the driver to see.
        const opened = await this.navigation.openedDuring(() => this.dispatch(...actions));
        if (!opened && back === 'after') await leave();
      }
    } finally {
      this.leaving = this.navigation.address !== here;
    }
  }

  /** Dispatches, then goes back, unless a reaction has meanwhile opened a page that the driver has to see. */
  finish(...actions: readonly Action[]): Promise<void> {
    return this.press({ actions });
  }

  private dispatch(...actions: readonly Action[]): void {
    for (const action of actions) this.store.dispatch(action);
  }

  protected entered(): void {
    this.leaving = false;
    this.left$.next();
  }
}

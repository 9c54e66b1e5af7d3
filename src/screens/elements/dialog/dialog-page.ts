import { Directive, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { type Action, Store } from '@ngrx/store';
import { Subject, takeUntil } from 'rxjs';
import { Navigation } from '../../../state/navigation';
import type { ButtonDeed } from './dialog-view';
import { wayBack } from './way-back';

/**
 * The way back of a dialog page; the page names it in its `hostDirectives`. A dialog is a full page that returns to
 * the one that opened it.
 */
@Directive({ host: { '(ionViewWillEnter)': 'entered()', '(ionViewWillLeave)': 'left$.next()' } })
export class DialogPage {
  private readonly navigation = inject(Navigation);
  private readonly route = inject(ActivatedRoute);
  private readonly store = inject<Store<object>>(Store);
  private leaving = false;

  /** Ends what a dialog watches while it is shown. */
  readonly left$ = new Subject<void>();

  /** The last way back that an opener gave. A return from a later page gives none, and the old one still holds. */
  returnUrl = '';

  goBack(): Promise<boolean> {
    return this.navigation.back(wayBack(this.returnUrl, this.navigation.address));
  }

  abbrechen(): Promise<boolean> {
    return this.goBack();
  }

  /**
   * Carries out what a button does. A glove often taps twice: until the dialog is entered again, the second tap would
   * send a command again or meet a scan that the first has cleared.
   */
  async press({ run, actions = [], back = 'after', to }: ButtonDeed): Promise<void> {
    if (this.leaving) return;
    this.leaving = true;
    const here = this.navigation.address;
    try {
      if (run) await run();
      else if (back === 'before') {
        if (await this.goBack()) this.dispatch(...actions);
      } else {
        // Whoever left all the same would wipe the page off the screen that a reaction wants the driver to see.
        const opened = await this.navigation.openedDuring(() => this.dispatch(...actions));
        if (!opened && back === 'after') await (to ? this.navigation.back(to) : this.goBack());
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
    this.route.queryParams.pipe(takeUntil(this.left$)).subscribe(({ returnUrl }) => {
      // The second of two quick taps opens the dialog once more, from itself: that way back would lead nowhere.
      const itself = returnUrl === this.navigation.address;
      if (typeof returnUrl === 'string' && returnUrl && !itself) this.returnUrl = returnUrl;
    });
  }
}

import { Directive, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { type Action, Store } from '@ngrx/store';
import type { Subscription } from 'rxjs';
import { Navigation } from '../../../state/navigation';
import { wayBack } from './way-back';

/**
 * The way back of a dialog page; the page names it in its `hostDirectives`. A dialog is a full page that returns to
 * the one that opened it.
 */
@Directive({ host: { '(ionViewWillEnter)': 'entered()', '(ionViewWillLeave)': 'left()' } })
export class DialogPage {
  private readonly navigation = inject(Navigation);
  private readonly route = inject(ActivatedRoute);
  private readonly store = inject<Store<object>>(Store);
  private queryParams?: Subscription;

  /** The last way back that an opener gave. A return from a later page gives none, and the old one still holds. */
  returnUrl = '';

  goBack(): Promise<boolean> {
    return this.navigation.back(wayBack(this.returnUrl, this.navigation.address));
  }

  abbrechen(): Promise<boolean> {
    return this.goBack();
  }

  /** Dispatches, then goes back, unless a reaction has meanwhile opened a page that the driver has to see. */
  async finish(...actions: readonly Action[]): Promise<void> {
    const opened = await this.navigation.openedDuring(() => this.dispatch(...actions));
    if (!opened) await this.goBack();
  }

  /** Dispatches on the page below, so that whatever a reaction opens then leads back there. */
  async leaveThen(...actions: readonly Action[]): Promise<void> {
    if (await this.goBack()) this.dispatch(...actions);
  }

  dispatch(...actions: readonly Action[]): void {
    for (const action of actions) this.store.dispatch(action);
  }

  protected entered(): void {
    this.queryParams?.unsubscribe();
    this.queryParams = this.route.queryParams.subscribe(({ returnUrl }) => {
      if (typeof returnUrl === 'string' && returnUrl) this.returnUrl = returnUrl;
    });
  }

  protected left(): void {
    this.queryParams?.unsubscribe();
  }
}

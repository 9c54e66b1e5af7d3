/*
 * Shows the sign-in panel and opens the home page once the store reports a signed-in user. The
 * button just dispatches the login action; its outcome comes back through the login state, which
 * is watched from shortly before the page enters until shortly before it leaves.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { type Subscription, filter } from 'rxjs';
import { AuthLoginAction, getIsLoggedIn } from '../../../session/auth';
import { AuthService } from '../../../session/auth.service';
import { Navigation } from '../../../state/navigation';
import { DialogFrameComponent } from '../../elements/dialog/dialog-frame.component';
import { DialogPage } from '../../elements/dialog/dialog-page';
import type { DialogView } from '../../elements/dialog/dialog-view';
import { AnmeldenPageTestComponent } from './anmelden-page-test.component';

/** Where a sign-out ends, and a sign-in that failed. Its button is the only way on. */
@Component({
  selector: 'app-anmelden-page',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [DialogFrameComponent],
  hostDirectives: [DialogPage],
  host: { '(ionViewWillEnter)': 'watch()', '(ionViewWillLeave)': 'signedIn?.unsubscribe()' },
  template: `<app-dialog-frame [view]="view()" />`,
})
export class AnmeldenPageComponent {
  private readonly store = inject<Store<object>>(Store);
  private readonly navigation = inject(Navigation);
  private readonly auth = inject(AuthService);
  /**
   * Kept for the leave handler. Ionic can hold a page alive after it was left, and a subscription
   * still running there would open the home page at some later sign-in.
   */
  protected signedIn?: Subscription;

  readonly testComponentType = AnmeldenPageTestComponent;

  /**
   * While a sign-in runs there is a spinner and no label, otherwise a lock with both texts. The
   * button belongs to both states.
   */
  protected readonly view = computed<DialogView>(() => ({
    titles: ['Page_Anmelden_Titel', 'Page_Anmelden_Titel2'],
    ...(this.auth.signingIn()
      ? { spinner: true, headline: 'Page_Anmelden_lbl_Unterwegs' }
      : { icon: 'ios-lock', headline: 'Page_Anmelden_lbl_1', label: 'Page_Anmelden_lbl_2' }),
    refresh: null,
    buttons: [{ text: 'Page_Anmelden_Btn_Anmelden', run: () => this.store.dispatch(AuthLoginAction()) }],
  }));

  /**
   * The store hands over its present value on subscribing, so a user who is already signed in is
   * sent on at once; filter(Boolean) holds back the signed-out state.
   */
  protected watch(): void {
    // A page that the sign-in reactions open right after this takes precedence, as the later navigation.
    this.signedIn = this.store
      .select(getIsLoggedIn)
      .pipe(filter(Boolean))
      .subscribe(() => void this.navigation.open('home', null));
  }
}

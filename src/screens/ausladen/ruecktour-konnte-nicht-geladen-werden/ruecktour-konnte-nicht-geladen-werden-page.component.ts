/*
 * Tells the driver that a return trip could not be loaded, with a way home and, on a return tour,
 * a button that tries again. The dialog is derived from two store signals, the tour and whether a
 * search is running, so a reload shows up here as a spinner without further code. On entry the
 * page also listens to the router, so that the browser's back button ends at home as well.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { NavigationStart, Router } from '@angular/router';
import { Store } from '@ngrx/store';
import { filter, takeUntil } from 'rxjs';
import { RuecktourLadenAction } from '../../../state/actions';
import { Navigation } from '../../../state/navigation';
import { getRuecktourGesucht, getTour } from '../../../state/selectors';
import { DialogFrameComponent } from '../../elements/dialog/dialog-frame.component';
import { DialogPage } from '../../elements/dialog/dialog-page';
import { type DialogView, dialogTexts } from '../../elements/dialog/dialog-view';

/**
 * Compared with the router's whole url, so '/home?x=1' would count as another page.
 */
const home = '/home';

@Component({
  selector: 'app-ruecktour-konnte-nicht-geladen-werden-page',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [DialogFrameComponent],
  hostDirectives: [DialogPage],
  template: `<app-dialog-frame [view]="view()" />`,
  host: { '(ionViewWillEnter)': 'entered()' },
})
export class RuecktourKonnteNichtGeladenWerdenPageComponent {
  private readonly dialog = inject(DialogPage);
  private readonly navigation = inject(Navigation);
  private readonly router = inject(Router);
  private readonly store = inject<Store<object>>(Store);
  private readonly tour = this.store.selectSignal(getTour);
  private readonly searching = this.store.selectSignal(getRuecktourGesucht);

  protected readonly view = computed<DialogView>(() => {
    const tour = this.tour();
    // Offered only on a return tour; otherwise the spread below adds nothing and the way home is
    // the only button.
    const neuLaden = {
      text: 'Dialog_RuecktourKonnteNichtGeladenWerden_Btn_NeuLaden',
      actions: [RuecktourLadenAction(tour?.rueckfahrt_id ?? '')],
      back: 'never',
    } as const;
    return {
      ...dialogTexts('RuecktourKonnteNichtGeladenWerden'),
      headerIcon: 'checkmark-circle',
      icon: 'lkw_raus.svg',
      spinner: this.searching(),
      fadesIn: true,
      buttons: [
        { text: 'Dialog_RuecktourKonnteNichtGeladenWerden_Btn_ZurAuswahl', to: 'home' },
        ...(tour?.ist_rueckfahrt ? [neuLaden] : []),
      ],
    };
  });

  /** A browser's back button would lead to a page of the tour that is over. */
  protected entered(): void {
    // Ionic can enter the same page instance again, so this subscription is made at each entry and
    // has to end with left$, or listeners would pile up. A popstate to /home passes, as it already
    // goes where it should.
    this.router.events
      .pipe(
        filter((event) => event instanceof NavigationStart),
        filter(({ navigationTrigger, url }) => navigationTrigger === 'popstate' && url !== home),
        takeUntil(this.dialog.left$),
      )
      .subscribe(() => void this.navigation.back(home));
  }
}

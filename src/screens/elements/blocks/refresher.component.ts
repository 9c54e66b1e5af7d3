import { ChangeDetectionStrategy, Component, inject, input, output, signal } from '@angular/core';
import type { RefresherCustomEvent } from '@ionic/angular';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { type Action, Store } from '@ngrx/store';
import { FirstScreen } from '../../../device/first-screen';
import { FenroManagerService } from '../../../server/fenro-manager.service';
import { AppDatenRefreshAction } from '../../../state/actions';

/**
 * Pull-to-refresh, as the first element of an `ion-content`. Requests that hang go back to their queues first, so
 * that the reload doesn't wait behind them. The data may come later than the control closes.
 */
@Component({
  selector: 'app-refresher',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [IonRefresher, IonRefresherContent],
  // Nobody pulls the first page before it can be seen. On the others the control is there at once.
  template: `@defer (when pullable()) {
    <ion-refresher slot="fixed" class="TESK-Refresher" (ionRefresh)="doRefresh($event)">
      <ion-refresher-content pullingIcon="ios-arrow-round-down" pullingText="Ziehen zum aktualisieren" />
    </ion-refresher>
  }`,
  host: { slot: 'fixed' },
  styles: ':host { display: contents; }',
})
export class RefresherComponent {
  /** What reloads the page's data, in order. */
  readonly actions = input<readonly Action[]>([AppDatenRefreshAction()]);
  /** False for a page whose refresh leaves the request manager alone. */
  readonly clearsQueries = input(true);

  /** After the actions. */
  readonly refreshed = output();

  protected readonly pullable = signal(false);

  private readonly manager = inject(FenroManagerService);
  private readonly store = inject<Store<object>>(Store);

  constructor() {
    void inject(FirstScreen).shown.then(() => this.pullable.set(true));
  }

  protected doRefresh(event: RefresherCustomEvent): void {
    if (this.clearsQueries()) this.manager.clearQueries();
    for (const action of this.actions()) this.store.dispatch(action);
    this.refreshed.emit();
    setTimeout(() => void event.target.complete(), 600);
  }
}

import { ChangeDetectionStrategy, Component, ViewContainerRef, inject, input, output } from '@angular/core';
import type { RefresherCustomEvent } from '@ionic/angular';
import { type Action, Store } from '@ngrx/store';
import { appFile } from '../../../device/app-files';
import { FirstScreen } from '../../../device/first-screen';
import { FenroManagerService } from '../../../server/fenro-manager.service';
import { AppDatenRefreshAction } from '../../../state/actions';

const loadControl = appFile(() => import('./pull-control.component'));

/**
 * Pull-to-refresh, as the first element of an `ion-content`. Requests that hang go back to their queues first, so
 * that the reload doesn't wait behind them. The data may come later than the control closes.
 */
@Component({
  selector: 'app-refresher',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '',
  host: { slot: 'fixed' },
  styles: ':host { display: none; }',
})
export class RefresherComponent {
  /** What reloads the page's data, in order. */
  readonly actions = input<readonly Action[]>([AppDatenRefreshAction()]);
  /** False for a page whose refresh leaves the request manager alone. */
  readonly clearsQueries = input(true);

  /** After the actions. */
  readonly refreshed = output();

  /** Behind this element, among the content's own. */
  private readonly place = inject(ViewContainerRef);
  private readonly manager = inject(FenroManagerService);
  private readonly store = inject<Store<object>>(Store);

  constructor() {
    void inject(FirstScreen).shown.then(() => this.placeControl());
  }

  /**
   * Nobody pulls the first page before it can be seen. On the others the control is there at once. A `@defer` block would
   * do the same, and its machinery would come with the first screen: 1.3 kB.
   */
  private async placeControl(): Promise<void> {
    const { PullControlComponent } = await loadControl();
    const control = this.place.createComponent(PullControlComponent);
    control.instance.pulled.subscribe((event) => this.refresh(event));
  }

  private refresh(event: RefresherCustomEvent): void {
    if (this.clearsQueries()) this.manager.clearQueries();
    for (const action of this.actions()) this.store.dispatch(action);
    this.refreshed.emit();
    setTimeout(() => void event.target.complete(), 600);
  }
}

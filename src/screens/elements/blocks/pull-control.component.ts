/*
 * Draws the pull gesture and hands its event on without acting on it. `RefresherComponent` loads
 * this module on demand, creates the component beside its own element and subscribes to `pulled`;
 * dispatching and closing happen there.
 */
import { ChangeDetectionStrategy, Component, output } from '@angular/core';
import type { RefresherCustomEvent } from '@ionic/angular';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';

/** What the driver pulls; see `RefresherComponent`. */
@Component({
  selector: 'app-pull-control',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [IonRefresher, IonRefresherContent],
  template: `<ion-refresher slot="fixed" class="TESK-Refresher" (ionRefresh)="pulled.emit($event)">
    <ion-refresher-content pullingIcon="ios-arrow-round-down" pullingText="Ziehen zum aktualisieren" />
  </ion-refresher>`,
  host: { slot: 'fixed' },
  styles: ':host { display: contents; }',
})
export class PullControlComponent {
  /**
   * Carries the event itself, because the receiver has to call `complete()` on its target to close
   * the control.
   */
  readonly pulled = output<RefresherCustomEvent>();
}

import { Injectable, inject } from '@angular/core';
import { ModalController } from '@ionic/angular/modal-controller';
import { Observable } from 'rxjs';
import { NumberWheelComponent, type Wheel } from './number-wheel.component';

/** Lets the driver turn a wheel to a number: no keyboard covers the page, and no glove mistypes. */
@Injectable({ providedIn: 'root' })
export class NumberWheel {
  private readonly modals = inject(ModalController);
  private open = false;

  /**
   * Emits the chosen value, if there is one, and completes. Whoever leaves the page unsubscribes: the wheel closes then,
   * and an answer that comes too late changes nothing on another page.
   */
  choose(wheel: Wheel): Observable<string> {
    return new Observable((subscriber) => {
      // A glove taps twice, and the second wheel would lie over the first one.
      if (this.open) return subscriber.complete();
      this.open = true;
      const shown = this.show(wheel);
      shown
        .then((modal) => modal.onWillDismiss<string>())
        .then(({ data }) => data !== undefined && subscriber.next(data))
        .catch((error) => console.error('Error: ', error))
        .finally(() => subscriber.complete());
      return () => {
        this.open = false;
        shown.then((modal) => modal.dismiss()).catch(() => undefined);
      };
    });
  }

  private async show(wheel: Wheel): Promise<HTMLIonModalElement> {
    const modal = await this.modals.create({
      component: NumberWheelComponent,
      componentProps: { wheel },
      cssClass: 'number-wheel',
    });
    await modal.present();
    return modal;
  }
}
